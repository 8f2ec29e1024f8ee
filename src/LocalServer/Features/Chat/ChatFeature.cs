using System.Globalization;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using com.proto;

namespace Kel.LocalServer;

public enum ChatText
{
    ChatTooFast = 1050020,
    ChatTooLong = 1050021,
    ChannelClosed = 1050022,
    TooManyUnread = 1050023,
}

/// <summary>A player has spoken in a channel.</summary>
public sealed record Said(Player Player, Protos_ChatType Channel, string Text) : IHappening;

public sealed partial class Player
{
    /// <summary>Each line takes its second of silence, but a few may be said before it.</summary>
    internal long ChatSilenceEndsAt { get; set; }
}

/// <summary>Passes chat lines on, and back to their sender, whose client shows only what it receives.</summary>
public sealed partial class ChatFeature : Feature
{
    internal const int LongestLine = 70;

    private const int SilencePerLine = 1000;
    private const int LinesAtOnce = 5;
    private const int MostLinks = 10;
    private const int WorldChatFunction = 121;

    public static Chat_ResChatMessage Line(Role sender, Protos_ChatType channel, string text) =>
        new() { chatType = channel, playerSnap = sender.Snap(), content = text };

    /// <summary>A line of the quick link table, whose parts fill its text.</summary>
    /// <param name="target">The team or guild that a click is about, if any.</param>
    public static Chat_ResChatMessage Link(Protos_ChatType channel, int link, long? target, IEnumerable<string> parts)
    {
        JsonObject json = target is null ? [] : new() { ["id"] = $"{target}" };
        json["str"] = string.Join('^', parts);
        return new() { chatType = channel, function = link, json = json.ToJsonString() };
    }

    /// <summary>To all who have not put the sender on their black list.</summary>
    public static void Deliver(Chat_ResChatMessage line, IEnumerable<Player> audience)
    {
        foreach (Player listener in audience)
        {
            if (line.playerSnap is not { } sender || !listener.Character.BlackList.Contains(sender.id))
                listener.Send(line);
        }
    }

    internal static string Printable(string text) =>
        string.Concat(text.Where(static character => !char.IsControl(character)));

    /// <summary>Something is left of it without colours, and without letters of no width.</summary>
    internal static bool IsSeen(string text) => TextStyle().Replace(text, "").Any(static letter =>
        !char.IsWhiteSpace(letter)
        && CharUnicodeInfo.GetUnicodeCategory(letter) is not (UnicodeCategory.Format or UnicodeCategory.NonSpacingMark)
        && !NameRules.InvisibleLetters.Contains(letter));

    [GeneratedRegex(@"\[(-|/?[bius]|[0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})\]")]
    private static partial Regex TextStyle();

    /// <summary>
    /// A client turns a number in braces into an item link, and one in angle brackets into a text of the game.
    /// </summary>
    internal static string WithoutReferences(string text) =>
        Reference().Replace(text, static match => match.Value[0] == '{' ? $"｛{match.Value[1..^1]}｝" : $"＜{match.Value[1..^1]}＞");

    [GeneratedRegex(@"\{[0-9]+\}|<[0-9]+>")]
    private static partial Regex Reference();

    /// <summary>Only a chat draws such codes.</summary>
    internal static string WithoutEmoji(string text) => Emoji().Replace(text, "");

    [GeneratedRegex("#[0-9]{2}")]
    private static partial Regex Emoji();

    [Handles(SessionState.Playing)]
    private void OnChat(Player player, Chat_ReqChatMessage request)
    {
        if (!IsSeen(Printable(request.content))) return;

        if (request.content.Length > LongestLine) player.Tell(ChatText.ChatTooLong);
        else if (player.ChatSilenceEndsAt - Server.Uptime > (LinesAtOnce - 1) * SilencePerLine) player.Tell(ChatText.ChatTooFast);
        else if (Audience(player, request.chatType) is not { } audience) player.Tell(ChatText.ChannelClosed);
        else if (request.chatType != Protos_ChatType.LABA || Bag.TryPay(player, HornPrice()))
            Say(player, request, audience);
    }

    private void Say(Player player, Chat_ReqChatMessage request, IEnumerable<Player> audience)
    {
        player.ChatSilenceEndsAt = Math.Max(player.ChatSilenceEndsAt, Server.Uptime) + SilencePerLine;
        Chat_ResChatMessage line = Line(player, request.chatType, WithoutReferences(Printable(request.content)));

        // Only what the sender holds is linked, and as what it is. Nobody's word is taken for its attributes.
        foreach (GoodsInfo link in request.goods.Take(MostLinks))
        {
            if (player.Character.Bag.Find(link.id) is { } item && link.count is >= 0 and < MostLinks)
                line.goods.Add(new GoodsInfo { id = item.Id, modelId = item.ModelId, count = link.count });
        }

        Deliver(line, audience);
        Server.Raise(new Said(player, request.chatType, line.content));
    }

    /// <summary>Null where the player may not speak.</summary>
    internal IEnumerable<Player>? Audience(Player player, Protos_ChatType channel)
    {
        IReadOnlyList<Player> all = Server.Players;
        bool mayAddressAll = player.Level >= Server.OpeningLevel(WorldChatFunction);
        return channel switch
        {
            Protos_ChatType.PARTY when player.Character.Guild is { } guild => Server.Get<GuildFeature>().PlayersOf(guild),
            Protos_ChatType.GROUP => player.Character.Team?.Players,
            Protos_ChatType.WORLD or Protos_ChatType.LABA when mayAddressAll => all,
            Protos_ChatType.SERVER when mayAddressAll => all.Where(other => other.Character.ServerId == player.Character.ServerId),
            Protos_ChatType.FACTION when player.Character.Faction != 0 =>
                all.Where(other => other.Character.Faction == player.Character.Faction),
            _ => null,
        };
    }

    private Amount[] HornPrice() => Amount.Parse(Server.Setting("hornItemID"));

    [ConsoleCommand("say", "has a character or bot speak in the world channel")]
    private void SayByHand(string name, string text)
    {
        Role speaker = Roster.Named(name)?.Role ?? throw new ConsoleException($"{name} is not in the game.");
        Deliver(Line(speaker, Protos_ChatType.WORLD, text), Server.Players);
    }
}
