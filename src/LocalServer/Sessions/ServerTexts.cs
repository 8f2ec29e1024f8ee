using System.Globalization;
using com.proto;

namespace Kel.LocalServer;

/// <summary>What the server tells players. Each feature names its ids of the language table in an enum of its own, called <c>…Text</c>.</summary>
public static class ServerTexts
{
    /// <summary>For the few messages that carry words and no id.</summary>
    public static string Text(this GameServer server, int id) => server.Tables["LanguageTemplate"].Find("id", id)?.Text("value") ?? "";

    public static string Text(this GameServer server, Enum text, params ReadOnlySpan<object> values) =>
        string.Format(CultureInfo.InvariantCulture, server.Text(IdOf(text)), values);

    public static int IdOf(Enum text) => Convert.ToInt32(text, CultureInfo.InvariantCulture);

    internal static ResPopMessage Tip(Enum text, ReadOnlySpan<object> values)
    {
        var tip = new ResPopMessage { contentID = IdOf(text) };
        foreach (object value in values) tip.@params.Add(Convert.ToString(value, CultureInfo.InvariantCulture) ?? "");
        return tip;
    }
}
