/*
 * Gives typed access to the tokens of one line and turns bad input into an error that carries its
 * row. Option lookups pass through Text, which notes the name in _asked. RefuseUnknownOptions
 * compares the line's options with that set, so it must run after all readers of the line are
 * done, lazy ones included.
 */
namespace Kel.ContentBuilder.Sounds;

/// <summary>A line of a recipe: words, and options written as name=value.</summary>
internal sealed class RecipeLine(SourceFile file, int number, string[] tokens)
{
    /// <summary>
    /// Indexed by letter from A to G. C to G are negative because octave numbers change at C: F#5
    /// is 440 * 2^(1 + (-4 + 1) / 12), about 740.
    /// </summary>
    private static readonly int[] SemitonesAboveA = [0, 2, -9, -7, -5, -4, -2];

    private readonly HashSet<string> _asked = [];

    public string[] Words { get; } = [.. tokens.Where(token => !token.Contains('='))];

    public int Row => number;

    public string Word(int index) =>
        index < Words.Length ? Words[index] : throw Error($"'{Words.FirstOrDefault()}' needs more words");

    public string? Text(string option)
    {
        // Noted even when the option is absent, since the lookup is what makes a name known.
        _asked.Add(option);
        return tokens.FirstOrDefault(token => token.StartsWith(option + '=', StringComparison.Ordinal))?[(option.Length + 1)..];
    }

    public float Number(string option, float otherwise) => Text(option) is { } text ? Number(text) : otherwise;

    /// <summary>"0.2,0.5", or one number for both.</summary>
    public (float Least, float Most) Range(string option, float otherwise)
    {
        if (Text(option) is not { } text) return (otherwise, otherwise);

        string[] ends = text.Split(',');
        return (Number(ends[0]), Number(ends[^1]));
    }

    /// <summary>
    /// The range check also rejects NaN and the infinities.
    /// </summary>
    public float Number(string text) =>
        float.TryParse(text, out float value) && value is > -1e5f and < 1e5f
            ? value
            : throw Error($"'{text}' is no number");

    /// <summary>A frequency, or a note such as A4 or F#5.</summary>
    public float Hertz(string text) => text is [>= 'A' and <= 'G', .., >= '0' and <= '8']
        ? 440 * MathF.Pow(2, text[^1] - '4' + (SemitonesAboveA[text[0] - 'A'] + (text[1] == '#' ? 1 : 0)) / 12f)
        : Number(text);

    public Instrument Instrument(int index) =>
        Enum.TryParse(Word(index), ignoreCase: true, out Instrument found)
            ? found
            : throw Error($"there is no instrument '{Word(index)}'");

    /// <summary>A misspelt option would otherwise do nothing, silently.</summary>
    public void RefuseUnknownOptions()
    {
        string? unknown = tokens.FirstOrDefault(token => token.Contains('=') && !_asked.Contains(token.Split('=')[0]));
        if (unknown is not null) throw Error($"'{unknown}' means nothing here");
    }

    public ContentException Error(string reason) => file.Error(number, reason);
}
