/*
 * Splits a map line into a keyword, words and options, which readers then take out piece by piece.
 * Words come off a queue in the order written, options are looked up by name, and both are removed
 * once taken. Finish reports what is left, so it must run after the last read. Failures become a
 * ContentException that carries the file and line.
 */
using System.Globalization;

namespace Kel.ContentBuilder.Maps;

/// <summary>One line of a map: a keyword, then words, places ("x,z") and options ("name=value") in any order.</summary>
internal sealed class Statement
{
    private readonly Queue<string> _words = [];
    private readonly Dictionary<string, string> _options = [];

    public Statement(string file, int line, string text)
    {
        File = file;
        Line = line;
        string[] tokens = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        Text = string.Join(' ', tokens);
        // The text must hold at least one token; a blank line would fail here with an index error
        // rather than a ContentException.
        Keyword = tokens[0];
        foreach (string token in tokens.Skip(1))
        {
            // Just one "=" makes an option: "x=" is an option with an empty value, while "a=b=c"
            // splits in three and is queued as a word.
            if (token.Split('=') is not [var name, var value]) _words.Enqueue(token);
            else if (!_options.TryAdd(name, value)) throw Error($"'{name}' is given twice");
        }
    }

    public string File { get; }

    public int Line { get; }

    public string Text { get; }

    public string Keyword { get; }

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can use it in throw
    /// expressions.
    /// </summary>
    public ContentException Error(string reason) => new(new ContentProblem(File, Line, reason));

    public string Word(string what) =>
        _words.TryDequeue(out string? word) ? word : throw Error($"'{Keyword}' needs {what}");

    public T Word<T>() where T : struct, Enum => Choice<T>(Word($"one of {Choices<T>()}"));

    public Vector2 Place() => ToPlace(Word("a place (x,z)"));

    public Vector3 Position() => ToPosition(Word("a position (x,y,z)"));

    /// <summary>All remaining words, as places.</summary>
    public Vector2[] Places(int least)
    {
        // Empties the queue, so other words must be taken before this call.
        var places = new List<Vector2>();
        while (_words.Count > 0) places.Add(Place());
        if (places.Count < least) throw Error($"'{Keyword}' needs at least {least} places");
        // Compares parsed values, so "1,2" and "1.0,2" count as the same place.
        if (places.Distinct().Count() < places.Count) throw Error("a place is listed twice");

        return [.. places];
    }

    /// <summary>
    /// Removing the option marks it as used; asking again for the same name gives null.
    /// </summary>
    public string? Option(string name) => _options.Remove(name, out string? value) ? value : null;

    public string Required(string name) => Option(name) ?? throw Error($"'{Keyword}' needs {name}=");

    public T Option<T>(string name, T fallback) where T : struct, Enum =>
        Option(name) is { } text ? Choice<T>(text) : fallback;

    public T? Option<T>(string name) where T : struct, Enum => Option(name) is { } text ? Choice<T>(text) : null;

    public float? Number(string name) => Option(name) is { } text ? ToNumbers(text, 1)[0] : null;

    /// <summary>
    /// Without a fallback the option is required. A fallback has to pass the same check above zero.
    /// </summary>
    public float Positive(string name, float? fallback = null)
    {
        float value = Number(name) ?? fallback ?? throw Error($"'{Keyword}' needs {name}=");
        return value > 0 ? value : throw Error($"{name} must be above 0");
    }

    public int ToWhole(string text) =>
        int.TryParse(text, out int number) ? number : throw Error($"'{text}' is not a whole number");

    public Vector2 ToPlace(string text) => new(ToNumbers(text, 2));

    public Vector3 ToPosition(string text) => new(ToNumbers(text, 3));

    public uint ToColor(string text) =>
        text.Length == 6 && uint.TryParse(text, NumberStyles.HexNumber, null, out uint color)
            ? color
            : throw Error($"'{text}' is not a colour (rrggbb)");

    /// <summary>Fails on whatever nobody asked for, so that a misspelt option is never ignored.</summary>
    public void Finish()
    {
        if (_words.Concat(_options.Keys).FirstOrDefault() is { } extra)
            throw Error($"'{Keyword}' does not take '{extra}'");
    }

    private static string Choices<T>() where T : struct, Enum =>
        string.Join(", ", Enum.GetNames<T>()).ToLowerInvariant();

    /// <summary>
    /// Underscores are dropped, so "dry_land" would match a member DryLand. TryParse also accepts
    /// numbers, and IsDefined rejects those that no member has.
    /// </summary>
    private T Choice<T>(string text) where T : struct, Enum =>
        Enum.TryParse(text.Replace("_", ""), ignoreCase: true, out T value) && Enum.IsDefined(value)
            ? value
            : throw Error($"'{text}' is none of {Choices<T>()}");

    private float[] ToNumbers(string text, int count)
    {
        // A part that can't be parsed becomes NaN, so the one IsFinite check below catches bad
        // text, empty parts as in "1,,2", and infinities.
        float[] numbers = [.. text.Split(',').Select(part => float.TryParse(part, out float number) ? number : float.NaN)];
        return numbers.Length == count && numbers.All(float.IsFinite)
            ? numbers
            : throw Error($"'{text}' is not {(count == 1 ? "a number" : $"{count} numbers with commas between")}");
    }
}
