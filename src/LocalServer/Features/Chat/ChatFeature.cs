using com.proto;

namespace Kel.LocalServer;

public enum ChatText
{
    ChatTooFast = 1050020,
    ChatTooLong = 1050021,
    ChannelClosed = 1050022,
    NotOnline = 1050023,
}

public sealed partial class Player
{
    internal long NextChatAt { get; set; }
}

/// <summary>Passes chat lines on, and back to their sender, whose client shows only what it receives.</summary>
public sealed class ChatFeature : Feature
{
    private const int LongestLine = 300;
    private const int PauseMilliseconds = 1000;

    public static Chat_ResChatMessage Line(Role sender, Protos_ChatType channel, string text) =>
        new() { chatType = channel, playerSnap = sender.Snap(), content = text };

    [Handles(SessionState.Playing)]
    private void OnChat(Player player, Chat_ReqChatMessage request)
    {
        if (string.IsNullOrWhiteSpace(request.content)) return;

        if (request.content.Length > LongestLine) player.Tell(ChatText.ChatTooLong);
        else if (Server.Uptime < player.NextChatAt) player.Tell(ChatText.ChatTooFast);
        else if (Audience(player, request) is { } audience) Say(player, request, audience);
        else player.Tell(request.chatType == Protos_ChatType.PRIVATE ? ChatText.NotOnline : ChatText.ChannelClosed);
    }

    private void Say(Player player, Chat_ReqChatMessage request, IEnumerable<Player> audience)
    {
        player.NextChatAt = Server.Uptime + PauseMilliseconds;
        Chat_ResChatMessage line = Line(player, request.chatType, request.content);
        if (request.chatType == Protos_ChatType.PRIVATE) line.targetIDs.Add(request.target);
        foreach (Player listener in audience) listener.Send(line);
    }

    private IEnumerable<Player>? Audience(Player player, Chat_ReqChatMessage request)
    {
        IReadOnlyList<Player> all = Server.Players;
        return request.chatType switch
        {
            Protos_ChatType.WORLD => all,
            Protos_ChatType.SERVER => all.Where(other => other.Character.ServerId == player.Character.ServerId),
            Protos_ChatType.FACTION when player.Character.Faction != 0 =>
                all.Where(other => other.Character.Faction == player.Character.Faction),
            Protos_ChatType.PRIVATE when all.Any(other => other.Id == request.target && other.Session is not null) =>
                all.Where(other => other == player || other.Id == request.target),
            _ => null,
        };
    }
}
