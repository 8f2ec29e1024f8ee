using System.Text.Json;
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// The recruiting channel. Its lines carry a link into the sender's own team, whichever the client has named.
/// </summary>
public sealed class RecruitingFeature : Feature
{
    private const int TeamLink = 1;
    private const int MostLetters = 40;

    // A little less than the client waits.
    private const int Pause = 9000;

    private readonly Dictionary<long, long> _nextAt = [];

    /// <summary>The leader's words, with the link into its team.</summary>
    internal static Chat_ResChatMessage Line(Team team, string text)
    {
        Chat_ResChatMessage line = ChatFeature.Link(Protos_ChatType.RECRUIT, TeamLink, team.Id, [text]);
        line.playerSnap = team.Leader.Role!.Snap();
        return line;
    }

    [Handles(SessionState.Playing, Type = Protos_ChatType.RECRUIT, By = nameof(Chat_ReqChatMessage.chatType))]
    private void OnRecruit(Player player, Chat_ReqChatMessage request)
    {
        // A caret would part the text, of which a link shows one part.
        string text = ChatFeature.WithoutReferences(ChatFeature.Printable(TextOf(request.json)).Replace('^', '＾')).Trim();
        if (text == "") return;

        if (player.Character.Team is not { } team || team.Leader != player.Character) player.Tell(TeamText.OnlyLeader);
        else if (text.Length > MostLetters) player.Tell(ChatText.ChatTooLong);
        else if (Server.Uptime < _nextAt.GetValueOrDefault(player.Id)) player.Tell(TeamText.RecruitsTooFast);
        else
        {
            _nextAt[player.Id] = Server.Uptime + Pause;
            ChatFeature.Deliver(Line(team, text), Server.Players);
            Server.Get<TeamFeature>().AnswerRecruiting(team);
        }
    }

    private static string TextOf(string json)
    {
        try
        {
            return JsonElement.Parse(json).GetProperty("str").GetString() ?? "";
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or KeyNotFoundException or ArgumentException)
        {
            return "";
        }
    }
}
