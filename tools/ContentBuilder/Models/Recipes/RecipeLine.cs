/*
 * Splits one line of recipe text into a command, its words and its key=value options, and turns
 * their text into numbers, vectors, colours and enum values. The readers that take a key go
 * through Option, which records that key, and then through a converter, which throws an error with
 * the file and line number if the text does not parse. They must therefore run before
 * RejectUnaskedOptions, which reports the first key that nobody recorded.
 */
using System.Globalization;
using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// One line of a recipe: <c>command word word key=value</c>. It notes which keys were asked for, to
/// expose misspelt ones.
/// </summary>
public sealed class RecipeLine
{
    private readonly SourceFile _file;
    private readonly int _number;
    private readonly HashSet<string> _asked = [];

    /// <summary>
    /// The text must hold at least one word, since the first becomes the command. An option is cut
    /// at its first '=' only, so a=b=c stores b=c under a.
    /// </summary>
    public RecipeLine(SourceFile file, int number, string text)
    {
        (_file, _number, Text) = (file, number, text);
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Command = words[0];
        Words = [.. words.Skip(1).Where(word => !word.Contains('='))];
        foreach (string[] pair in words.Where(word => word.Contains('=')).Select(word => word.Split('=', 2)))
        {
            if (!Options.TryAdd(pair[0], pair[1])) throw Error($"'{pair[0]}' is given twice");
        }
    }

    public string Text { get; }
    public string Command { get; }
    public IReadOnlyList<string> Words { get; }
    public Dictionary<string, string> Options { get; } = [];

    /// <summary>What a <c>use</c> line brings in.</summary>
    public IReadOnlyList<RecipeLine> Children { get; set; } = [];

    public string Place => $"{_file.Path}({_number})";

    /// <summary>
    /// The new line keeps the place for error messages, but starts with no children and no keys
    /// asked for.
    /// </summary>
    public RecipeLine Reworded(string text) => new(_file, _number, text);

    public ContentException Error(string reason) => _file.Error(_number, reason);

    public string Word(int index) =>
        index < Words.Count ? Words[index] : throw Error($"'{Command}' needs {index + 1} or more words");

    /// <summary>
    /// A key counts as asked for even when the line lacks it. The result is then null, which lets
    /// callers fall back on a default.
    /// </summary>
    public string? Option(string key)
    {
        // Several pictures may ask the same model at once.
        lock (_asked) _asked.Add(key);
        return Options.GetValueOrDefault(key);
    }

    public float Number(string key, float otherwise) => Option(key) is { } text ? ToNumber(text) : otherwise;

    public float[] Numbers(string key) => ToNumbers(Option(key) ?? throw Error($"'{Command}' needs {key}="));

    public Vector3 Vector(string key, Vector3 otherwise = default) =>
        Option(key) is { } text ? ToVector(text) : otherwise;

    public uint? Color(string key) => Option(key) is { } text ? ToColor(text) : null;

    public float ToNumber(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out float value) && float.IsFinite(value)
            ? value
            : throw Error($"'{text}' is not a number");

    public float[] ToNumbers(string text) => [.. text.Split(',').Select(ToNumber)];

    /// <summary>"x,y,z", or one number for all three.</summary>
    public Vector3 ToVector(string text) => ToNumbers(text) switch
    {
        [var all] => new(all),
        [var x, var y, var z] => new(x, y, z),
        _ => throw Error($"'{text}' is not x,y,z"),
    };

    /// <summary>"b8402e", or "b8402e*.6" for a darker shade of it.</summary>
    public uint ToColor(string text)
    {
        string[] factors = text.Split('*');
        // The length is tested as well because the parse alone would accept a shorter number such
        // as fff.
        if (factors[0].Length != 6 || !uint.TryParse(factors[0], NumberStyles.HexNumber, null, out uint color))
            throw Error($"'{text}' is not a colour");

        return factors.Skip(1).Select(ToNumber).Aggregate(color, Rgb.Scale);
    }

    /// <summary>
    /// TryParse also takes numerals, so IsDefined is needed to turn away a number that belongs to
    /// no member.
    /// </summary>
    public T ToChoice<T>(string text) where T : struct, Enum =>
        Enum.TryParse(text, ignoreCase: true, out T choice) && Enum.IsDefined(choice)
            ? choice
            : throw Error($"'{text}' is none of {string.Join(", ", Enum.GetNames<T>()).ToLowerInvariant()}");

    /// <summary>For a line that is left out on purpose.</summary>
    public void Excuse()
    {
        // Marking the keys as asked for keeps RejectUnaskedOptions quiet about a line that nobody
        // reads.
        _asked.UnionWith(Options.Keys);
        foreach (var child in Children) child.Excuse();
    }

    public void RejectUnaskedOptions()
    {
        if (Options.Keys.FirstOrDefault(key => !_asked.Contains(key)) is { } unknown)
            throw Error($"nothing reads '{unknown}' here");
    }

    public override string ToString() => Children.Count == 0 ? Text : $"{Text} {{ {string.Join('\n', Children)} }}";
}
