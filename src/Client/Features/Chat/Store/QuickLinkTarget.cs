using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Kel;

/// <summary>
/// What a quick link leads to: a team or guild, and the texts that fill the link's own, joined by "^".
/// </summary>
public readonly record struct QuickLinkTarget(long Id, string Text)
{
    public string[] Parts => Text == "" ? [] : Text.Split('^');

    /// <summary>What can't be read leads nowhere.</summary>
    public static QuickLinkTarget Read(string json)
    {
        if (json == "") return new QuickLinkTarget(0, "");

        try
        {
            using var document = JsonDocument.Parse(json);
            JsonElement link = document.RootElement;
            return new QuickLinkTarget(
                link.TryGetProperty("id", out JsonElement id) ? ChatManagerNew.bInt64(id) : 0,
                link.TryGetProperty("str", out JsonElement text) ? ChatManagerNew.OneLine(text.ToString()) : "");
        }
        catch (Exception error) when (ChatManagerNew.IsUnreadableJson(error))
        {
            Log.Error($"A chat line's link can't be read: {error.Message}");
            return new QuickLinkTarget(0, "");
        }
    }

    public string ToJson() =>
        new JsonObject { ["id"] = Id.ToString(CultureInfo.InvariantCulture), ["str"] = Text }.ToJsonString();
}
