using System.Text.Encodings.Web;
using System.Text.Json;
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>Private messages that came while it was away, as they will be sent.</summary>
    public List<string> Whispers { get; init; } = [];

    /// <summary>The moment of the last private word with each partner.</summary>
    public Dictionary<long, long> RecentContacts { get; init; } = [];
}

public sealed partial class Player
{
    /// <summary>Each private word takes its pause, but a few may be said before it: a refused one is lost.</summary>
    internal long WhisperPauseEndsAt { get; set; }

    /// <summary>What has gone out to it lately, and when: the connection may have been dead already.</summary>
    internal List<(long At, string Message)> LateWhispers { get; } = [];
}

/// <summary>
/// Private messages. The history is the clients' to keep. Who comes back soon is handed the latest once more, and its client knows
/// those that had arrived.
/// </summary>
public sealed class WhisperFeature : Feature
{
    private const int PauseMilliseconds = 400;
    private const int WordsAtOnce = 3;
    private const int MostWaiting = 200;
    private const int MostWaitingOfOne = 20;
    private const int MostContacts = 30;

    // A client keeps as many of a conversation, and would take an older one for new.
    private const int MostLate = 50;

    // A silent connection is noticed after two minutes, and its role waits for another one and a half.
    private const int LongestOutage = 210_000;

    private static readonly JsonSerializerOptions Compact = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public void Whisper(Character sender, Character receiver, string text)
    {
        // Clients sort a conversation by these, and the clock may have been ahead when the last word was said.
        long last = Math.Max(sender.RecentContacts.GetValueOrDefault(receiver.Id), receiver.RecentContacts.GetValueOrDefault(sender.Id));
        long moment = Math.Max(last + 1, Server.Now);
        string message = JsonSerializer.Serialize(
            new { p = sender.Id, su = sender.UserId, n = sender.Name, t = receiver.Id, tu = receiver.UserId, te = moment, c = text },
            Compact);
        Hand(sender, receiver, message, moment);
        Hand(receiver, sender, message, moment);
        if (receiver.IsBot && !sender.IsBot) Server.Get<BotFeature>().Ponder(() => AnswerAsBot(receiver, sender, text));
    }

    [Handles(SessionState.Playing)]
    private void OnWhisper(Player player, Chat_ReqPrivateChatMessage request)
    {
        if (Read(request.chats) is not var (receiverId, text))
        {
            player.Session!.Complain(((IMessage)request).Id, "it holds no private message");
            return;
        }

        if (!ChatFeature.IsSeen(text)) return;

        if (text.Length > ChatFeature.LongestLine) player.Tell(ChatText.ChatTooLong);
        else if (player.WhisperPauseEndsAt - Server.Uptime > (WordsAtOnce - 1) * PauseMilliseconds) player.Tell(ChatText.ChatTooFast);
        else if (Roster.Find(receiverId) is not { } receiver || receiver.Id == player.Id) player.Tell(FriendText.NoSuchPlayer);
        else if (receiver.BlackList.Contains(player.Id)) player.Tell(FriendText.Shunned);
        else if (!HasRoomFor(player, receiver)) player.Tell(ChatText.TooManyUnread);
        else
        {
            player.WhisperPauseEndsAt = Math.Max(player.WhisperPauseEndsAt, Server.Uptime) + PauseMilliseconds;
            Whisper(player, receiver, text);
        }
    }

    [On]
    private void OnEntered(Entered entered)
    {
        Player player = entered.Player;
        ForgetOld(player);
        player.Character.Whispers.InsertRange(0, player.LateWhispers.Select(static late => late.Message));
        player.LateWhispers.Clear();
        SendWaiting(player);
    }

    // Most come back by a new login, which may be before anybody has noticed the lost connection.
    [On]
    private static void OnDisconnected(Disconnected gone)
    {
        if (gone.Session.Player is { } player) TakeBack(player, gone.Session);
    }

    [On]
    private static void OnLeaving(Leaving leaving)
    {
        if (leaving.Player.Session is { } session) TakeBack(leaving.Player, session);
    }

    /// <summary>Has those wait that went out after the client's last sign of life.</summary>
    private static void TakeBack(Player player, Session session)
    {
        int arrived = player.LateWhispers.Count(late => late.At <= session.LastFrameAt);
        player.Character.Whispers.AddRange(player.LateWhispers.Skip(arrived).Select(static late => late.Message));
        player.LateWhispers.RemoveRange(arrived, player.LateWhispers.Count - arrived);
    }

    /// <summary>The receiver and the text are all that a client is believed.</summary>
    private static (long Receiver, string Text)? Read(string json)
    {
        try
        {
            using var document = JsonDocument.Parse(json);
            return (
                document.RootElement.GetProperty("t").GetInt64(),
                ChatFeature.Printable(document.RootElement.GetProperty("c").GetString() ?? ""));
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or KeyNotFoundException or FormatException)
        {
            return null;
        }
    }

    /// <summary>Nobody can fill another's inbox alone, and strangers together can't close it to friends.</summary>
    private static bool HasRoomFor(Character sender, Character receiver) =>
        (receiver.Whispers.Count < MostWaiting || receiver.Friends.ContainsKey(sender.Id))
        && receiver.Whispers.Count(message => message.StartsWith(Beginning(sender), StringComparison.Ordinal)) < MostWaitingOfOne;

    /// <summary>How each message of that sender begins, as <see cref="Whisper"/> writes it.</summary>
    private static string Beginning(Character sender) => $$"""{"p":{{sender.Id}},""";

    private void ForgetOld(Player player) => player.LateWhispers.RemoveAll(late => Server.Uptime - late.At > LongestOutage);

    private void SendWaiting(Character character)
    {
        if (character.Whispers.Count == 0 || character is not { IsOnline: true, Player: { } player }) return;

        ForgetOld(player);
        player.LateWhispers.AddRange(character.Whispers.Select(message => (Server.Uptime, message)));
        player.LateWhispers.RemoveRange(0, Math.Max(0, player.LateWhispers.Count - MostLate));
        var batch = new Chat_ResPrivateChatMessage();
        batch.chats.AddRange(character.Whispers);
        character.Whispers.Clear();
        character.Send(batch);
    }

    private void Hand(Character to, Character partner, string message, long moment)
    {
        if (to.IsBot) return;

        // A client opens a conversation through this list, so it comes first.
        Dictionary<long, long> contacts = to.RecentContacts;
        contacts[partner.Id] = moment;
        if (contacts.Count > MostContacts) contacts.Remove(contacts.MinBy(contact => contact.Value).Key);
        Server.Get<FriendFeature>().SendList(to, RelationType.RecentContacts);
        to.Whispers.Add(message);
        SendWaiting(to);
    }

    private void AnswerAsBot(Character bot, Character asker, string heard)
    {
        if (Roster.Find(asker.Id) is not null && !asker.BlackList.Contains(bot.Id)) Whisper(bot, asker, ReplyTo(heard));
    }

    /// <summary>What a bot says to these words when they are meant for it.</summary>
    internal string ReplyTo(string heard)
    {
        List<TableRow> fitting = Replies(heard);
        return Dice.Pick(fitting.Count > 0 ? fitting : [.. Tables["srv_BotReply"].Where(row => row.Text("cues") == "")]).Text("text");
    }

    /// <summary>What a bot says to these words when they are meant for all; null if they call for no answer.</summary>
    internal string? AnswerAloud(string heard) =>
        Replies(heard).FindAll(row => row.Bool("aloud")) is [_, ..] fitting ? Dice.Pick(fitting).Text("text") : null;

    private List<TableRow> Replies(string heard) =>
    [
        .. Tables["srv_BotReply"].Where(row => row.Text("cues").Split(',', StringSplitOptions.RemoveEmptyEntries)
            .Any(cue => heard.Contains(cue, StringComparison.OrdinalIgnoreCase))),
    ];
}
