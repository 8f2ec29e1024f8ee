using System.Text;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public static partial class MyJson
{
    private const int BUILDER_CAPACITY = 2000;
    private const int SnippetBefore = 5;
    private const int SnippetAfter = 15;

    /// <summary>The value as JSON; null when it holds something that JSON can't express.</summary>
    public static string? jsonEncode(object? json)
    {
        var text = new StringBuilder(BUILDER_CAPACITY);
        return TryWrite(json, text) ? text.ToString() : null;
    }

    public static bool lastDecodeSuccessful() => lastErrorIndex == NoError;

    public static int getLastErrorIndex() => lastErrorIndex;

    /// <summary>The input around the place where the last decoding failed.</summary>
    public static string getLastErrorSnippet()
    {
        if (lastErrorIndex == NoError || lastDecode is null) return "";

        int start = Math.Max(0, lastErrorIndex - SnippetBefore);
        int end = Math.Min(lastDecode.Length, lastErrorIndex + SnippetAfter + 1);
        return lastDecode[start..end];
    }

    /// <summary>Cuts a list of flat objects into the objects' texts.</summary>
    public static string[] jsonDispers(string jsonstr) => jsonstr[1..^3].Replace("},{", "|").Split('|');
}
