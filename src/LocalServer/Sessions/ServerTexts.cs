using System.Globalization;
using System.Text.RegularExpressions;
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// What the server tells players. Each feature names its ids of the language table in an enum of its own, called
/// <c>…Text</c>. A value's place is always marked "%s", whether the server fills it or the client does.
/// </summary>
public static partial class ServerTexts
{
    /// <summary>For the few messages that carry words and no id.</summary>
    public static string Text(this GameServer server, int id) =>
        server.Tables["LanguageTemplate"].Find("id", id)?.Text("value") ?? "";

    public static string Text(this GameServer server, Enum text, params ReadOnlySpan<object> values)
    {
        server.CheckMarkers(IdOf(text), values.Length);
        return Fill(server.Text(IdOf(text)), Words(values));
    }

    /// <summary>
    /// Puts the words in the places that are marked for them, in order. Those without a place are left out.
    /// </summary>
    public static string Fill(string text, IReadOnlyList<string> words)
    {
        var left = new Queue<string>(words);
        return Marker().Replace(text, marker => left.TryDequeue(out string? word) ? word : marker.Value);
    }

    public static int IdOf(Enum text) => Convert.ToInt32(text, CultureInfo.InvariantCulture);

    internal static List<string> Words(ReadOnlySpan<object> values) =>
        [.. values.ToArray().Select(static value => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "")];

    internal static ResPopMessage Tip(this GameServer server, Enum text, ReadOnlySpan<object> values)
    {
        server.CheckMarkers(IdOf(text), values.Length);
        var tip = new ResPopMessage { contentID = IdOf(text) };
        tip.@params.AddRange(Words(values));
        return tip;
    }

    /// <summary>Reports a fault if a player would see a marker of that text.</summary>
    internal static void CheckMarkers(this GameServer server, int id, int values)
    {
        string text = server.Text(id);
        if (Marker().Count(text) > values || NumberedMarker().IsMatch(text))
        {
            Log.Fault($"Server: {values} values leave a marker in the text {id}: {text}");
        }
    }

    [GeneratedRegex("%[a-z]")]
    private static partial Regex Marker();

    [GeneratedRegex(@"\{[0-9]\}")]
    private static partial Regex NumberedMarker();
}
