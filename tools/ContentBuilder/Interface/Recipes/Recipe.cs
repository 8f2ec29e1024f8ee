/*
 * Gives typed access to the values of one line, found by column name. The readers either return a
 * usable value or throw the exception built by Error, which carries file and line so that the
 * mistake can be found. Defaults exist only where a caller passes one to Number.
 */
using SkiaSharp;

namespace Kel.ContentBuilder.Interface;

/// <summary>One line of a recipe file.</summary>
internal sealed class Recipe(SourceFile file, int line, string[] columns, string[] values)
{
    public string Name => values[0];

    /// <summary>
    /// The column must be one of the kind's header; for any other, IndexOf gives -1 and the access
    /// throws an IndexOutOfRangeException without file or line.
    /// </summary>
    public string this[string column] => values[Array.IndexOf(columns, column)];

    public override string ToString() => string.Join(',', values);

    public ContentException Error(string message) => file.Error(line, message);

    public string[] Words(string column) =>
        this[column].Split(' ', StringSplitOptions.RemoveEmptyEntries) is { Length: > 0 } words
            ? words
            : throw Error($"{column} is empty");

    public double Number(string column, double whenEmpty) =>
        this[column] == "" ? whenEmpty
        : double.TryParse(this[column], out double number) && double.IsFinite(number) ? number
        : throw Error($"{column}: '{this[column]}' is not a number");

    public int[] Pair(string column) =>
        Words(column) is [var first, var second] && int.TryParse(first, out int x) && int.TryParse(second, out int y)
            ? [x, y]
            : throw Error($"{column} must be two whole numbers");

    public SKColor[] Colors(string column) =>
        Words(column) is { Length: > 1 } words
            ? [.. words.Select(ParseColor)]
            : throw Error($"{column} needs at least two colours");

    public SKColor Color(string column) => ParseColor(this[column]);

    public SKColor ParseColor(string text) =>
        text.Length == 6 && SKColor.TryParse(text, out SKColor color)
            ? color
            : throw Error($"'{text}' is not a colour like 3F8F78");

    public Shape Outline(string column) =>
        SKPath.ParseSvgPathData(this[column]) is { IsEmpty: false } path
            ? path
            : throw Error($"{column} is not SVG path data");

    public T Choice<T>(string column) where T : struct, Enum => ParseChoice<T>(this[column]);

    public T ParseChoice<T>(string text) where T : struct, Enum =>
        Enum.TryParse(text, ignoreCase: true, out T choice) && char.IsLetter(text[0])
            ? choice
            : throw Error($"'{text}' is none of {string.Join(", ", Enum.GetNames<T>()).ToLowerInvariant()}");
}
