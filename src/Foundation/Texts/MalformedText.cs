namespace Kel;

/// <summary>
/// A wrong cell of a table costs its own value and one line in the log, never the window that reads it.
/// </summary>
public static class MalformedText
{
    private const int MostRemembered = 1024;

    // Some texts are read in every frame.
    private static readonly HashSet<string> Reported = [];

    static MalformedText() => FrameLoop.Resetting += Reported.Clear;

    /// <param name="kind">What the text should have been, such as "opening time".</param>
    public static void Report(string kind, string text)
    {
        if (Reported.Count == MostRemembered) Reported.Clear();
        if (Reported.Add(text)) Log.Error($"Malformed {kind}: '{text}'");
    }

    /// <summary>What a strict reader makes of the text, or the neutral value when it fails.</summary>
    public static T ReadOr<T>(T neutral, string kind, string text, Func<string, T> read)
    {
        try
        {
            return read(text);
        }
        catch (Exception error) when (error is FormatException or OverflowException or ArgumentException)
        {
            Report(kind, text);
            return neutral;
        }
    }

    /// <summary>
    /// For readers that pass over what is no whole number: reports a text that has such a field. Empty fields are none.
    /// </summary>
    public static void ReportUnlessNumbers(string kind, string? text, params ReadOnlySpan<char> separators)
    {
        ReadOnlySpan<char> fields = text;
        foreach (Range field in fields.SplitAny(separators))
        {
            if (!fields[field].IsEmpty && !int.TryParse(fields[field], out _)) Report(kind, text!);
        }
    }
}
