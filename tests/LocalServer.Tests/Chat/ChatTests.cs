/*
 * Tests public chat, private words, horns and the talk of bots, as clients see them in the
 * messages they receive. SocialTest signs in two players and empties their inboxes, and ChatTests
 * sends through one client and reads through the others. Taking messages removes them, so each
 * check sees only what came since the last one. Several tests reconnect, restart the server or
 * move its clock, because delivery, storage and time stamps must outlast all three.
 */
using System.Text.Json;
using com.proto;

namespace Kel.LocalServer.Tests;

/// <summary>Two players who may speak to the world, with nothing in their inboxes.</summary>
public abstract class SocialTest : ServerTest
{
    protected const int Horn = 1410001;
    protected const int Flower = 1420002;
    protected const int Sword = 1301100;

    protected SocialTest()
    {
        Ann = InWorld("甲一");
        Bo = InWorld("乙二");
        Server.Execute("@甲一 level 12");
        Server.Execute("@乙二 level 12");
        // Discarding comes last, since signing in and levelling both put messages into the
        // inboxes.
        Ann.Discard();
        Bo.Discard();
    }

    protected HeadlessClient Ann { get; }

    protected HeadlessClient Bo { get; }

    protected static void Interact(HeadlessClient client, InteractType type, long target) =>
        client.Send(new ReqClickInteractMessage { type = type, targetID = target });

    /// <summary>
    /// The payload claims to come from sender 7 named "forged", so a test that reads back p or n
    /// also proves that the server has put in the true ones.
    /// </summary>
    protected static void Whisper(HeadlessClient client, long target, string text) =>
        client.Send(new Chat_ReqPrivateChatMessage { chats = JsonSerializer.Serialize(new { p = 7, n = "forged", t = target, c = text }) });

    /// <summary>
    /// One message may carry several chats, each a JSON text of its own; they are flattened in the
    /// order of arrival.
    /// </summary>
    protected static List<JsonElement> Whispers(HeadlessClient client) =>
        [.. client.Take<Chat_ResPrivateChatMessage>().SelectMany(batch => batch.chats).Select(chat => JsonElement.Parse(chat))];
}

public sealed class ChatTests : SocialTest
{
    [Fact]
    public void Chat_reaches_its_channel_under_the_senders_true_name()
    {
        // This role keeps its first level, so its own line further down is refused, while it still
        // hears the others.
        HeadlessClient novice = InWorld("丙三");
        // Six lines at one moment: the first five pass, and "again" is the one refused as too
        // fast.
        foreach (string line in (string[])["hello", "just", "coming", "wait", "there", "again"]) Ann.Send(new Chat_ReqChatMessage { content = line });
        Bo.Send(new Chat_ReqChatMessage { content = "forged", chatType = Protos_ChatType.SYSTEM });
        Bo.Send(new Chat_ReqChatMessage { content = new string('长', 71) });
        // A blank, two characters that show nothing and bare markup: each leaves no visible text,
        // so no line may come of it.
        foreach (string nothing in (string[])[" ", "\u200B\u3164", "[-][00ff00]"]) Bo.Send(new Chat_ReqChatMessage { content = nothing });
        novice.Send(new Chat_ReqChatMessage { content = "too young" });

        AssertTold(Ann, ChatText.ChatTooFast);
        // All three see the same five lines, which proves at once that nothing from Bo or the
        // novice got through to anybody, themselves included.
        Assert.All([Ann, Bo, novice], client =>
            Assert.Equal(["甲一 hello", "甲一 just", "甲一 coming", "甲一 wait", "甲一 there"], client.Take<Chat_ResChatMessage>().Select(line => $"{line.playerSnap!.name} {line.content}")));
    }

    [Fact]
    public void Private_words_that_a_dying_connection_has_swallowed_come_with_the_next()
    {
        // Bo's old client never reads this, so the server has to send it again to the connection
        // that follows.
        Whisper(Ann, Bo.RoleId, "在吗");
        HeadlessClient back = Reconnect(Bo);
        Assert.Equal("在吗", Assert.Single(Whispers(back)).GetProperty("c").GetString());

        // With the new connection among the clients that Pass is given, the word counts as
        // received, and one more reconnect must not repeat it.
        Pass(300, Ann, back);
        back = Reconnect(Bo);
        Assert.Empty(Whispers(back));

        // No more than a client keeps, which would take the older ones for new.
        for (int i = 0; i < 60; i++) Server.Get<WhisperFeature>().Whisper(Of(Ann), Of(Bo), $"{i}");
        // Of the 60 words said just before, 50 come with the new connection and 10 do not. They
        // were spoken through the feature itself, so the limit on fast typing did not stop them.
        Assert.Equal(50, Whispers(Reconnect(Bo)).Count);
    }

    [Fact]
    public void New_words_stand_below_those_that_were_said_while_the_clock_was_ahead()
    {
        Server.Execute("clock +20h");
        Whisper(Ann, Bo.RoleId, "在吗");
        // The stamp is taken while the clock runs 20 hours ahead, as the mark that later words
        // have to beat.
        long early = Whispers(Bo)[0].GetProperty("te").GetInt64();
        Restart();
        // A stamp read straight from the clock would now fall below the earlier one, and the new
        // word would sort above the old. It has to come out higher all the same, and after a
        // restart, so the last stamp cannot live in memory alone.
        Server.Execute("clock -20h");
        Whisper(Return("甲一"), Bo.RoleId, "还在吗");
        Assert.True(Whispers(Return("乙二"))[^1].GetProperty("te").GetInt64() > early);
    }

    [Fact]
    public void Private_words_that_a_dying_connection_has_swallowed_wait_for_the_next_login()
    {
        Whisper(Ann, Bo.RoleId, "read");
        // This second, passed with both clients, lets the server see that "read" has arrived.
        // Otherwise the word would come again at the next login and the single whisper expected
        // there would be two.
        Pass(1, Ann, Bo);
        Bo.Discard();
        Server.Advance(1);
        Whisper(Ann, Bo.RoleId, "在吗");

        // It is waited for in vain, or somebody signs in before anybody has noticed.
        Pass(300, Ann);
        // Bo was left out of the 300 seconds above, so the old connection has gone unanswered; the
        // login brings the one word it never confirmed.
        HeadlessClient back = Return("乙二");
        Assert.Equal("在吗", Assert.Single(Whispers(back)).GetProperty("c").GetString());
        Server.Advance(1);
        Whisper(Ann, Bo.RoleId, "还在吗");
        // Here the login follows at once, while the server still takes the old connection for a
        // living one. Only the last word is checked, so earlier ones may come along.
        Assert.Equal("还在吗", Whispers(Return("乙二"))[^1].GetProperty("c").GetString());
    }

    [Fact]
    public void No_forged_link_item_or_reference_is_passed_on()
    {
        Bag.Give(Of(Ann), [new Amount(Flower, 1)], Reason.Console);
        long held = Of(Ann).Bag.Items.Single(item => item.ModelId == Flower).Id;
        // Each field tries a different forgery: references with numbers in braces and angle
        // brackets, a line break, a function with its json, an owned item under a false model and
        // addition, and an item that does not exist.
        Ann.Send(new Chat_ReqChatMessage
        {
            content = "{1301100}<740553>\n{夜合花}",
            function = 70,
            json = """{"str":"601^1^1"}""",
            goods =
            {
                new GoodsInfo { id = held, modelId = Sword, addition = "0:401,999-999" },
                new GoodsInfo { id = -5, modelId = Sword },
            },
        });

        Chat_ResChatMessage line = Assert.Single(Bo.Take<Chat_ResChatMessage>());
        // Brackets around the numbers turn into full-width ones, which read the same but no longer
        // form a reference, and the line break is gone. The braces around the flower's name stay,
        // and function and json come out empty.
        Assert.Equal(("｛1301100｝＜740553＞{夜合花}", 0, ""), (line.content, line.function, line.json));
        // The id alone is believed: the model is looked up from the held item, so Sword becomes
        // Flower, the addition is dropped, and the link with id -5 vanishes.
        Assert.Equal([(held, Flower, "")], line.goods.Select(link => (link.id, link.modelId, link.addition)));
    }

    [Fact]
    public void Values_fill_a_text_in_order_and_a_marker_that_would_stay_is_a_fault()
    {
        // The first value is itself "%s". Filling the whole text again for each value would put
        // the 3 into it, so the values must go into the markers of the template only.
        Assert.Equal("%s送给你3枝花", Server.Text(FriendText.FlowersReceived, "%s", 3, "花"));
        // The same text took three values above and gets two here, which leaves a marker open and
        // has to be logged as exactly one fault.
        Of(Ann).Tell(FriendText.FlowersReceived, "乙二", 3);
        Assert.Contains("1220111", Assert.Single(Logged.Faults));
    }

    [Fact]
    public void A_horn_costs_its_item()
    {
        Bag.Give(Of(Ann), [new Amount(Horn, 1)], Reason.Console);
        foreach (string text in (string[])["paid", "unpaid"])
        {
            // One horn is in the bag and two lines are sent: the first uses it up, the second
            // finds none and must reach nobody.
            Ann.Send(new Chat_ReqChatMessage { content = text, chatType = Protos_ChatType.LABA });
            Server.Advance(1.1f);
        }

        Assert.Equal("paid", Assert.Single(Bo.Take<Chat_ResChatMessage>()).content);
        Assert.Equal(0, Bag.Count(Of(Ann), Horn));
    }

    [Fact]
    public void A_private_word_reaches_both_with_the_true_sender_and_an_unreadable_one_nobody()
    {
        // In turn: no JSON at all, an array instead of an object, fields of the wrong type, and a
        // well-formed object whose text is half a surrogate pair and so no valid string.
        foreach (string broken in (string[])["", "[]", """{"t":"x","c":1}""", $$"""{"t":{{Bo.RoleId}},"c":"\ud800"}"""])
        {
            Ann.Send(new Chat_ReqPrivateChatMessage { chats = broken });
        }

        Whisper(Ann, Bo.RoleId, "灯");
        // The sender gets the word back as well, and both copies carry Ann's id and name instead
        // of the forged ones. A single whisper for each also shows that no broken payload was
        // passed on.
        Assert.All([Ann, Bo], client => Assert.Equal([(Ann.RoleId, "甲一", Bo.RoleId, "灯")], Whispers(client).Select(word =>
            (
                word.GetProperty("p").GetInt64(),
                word.GetProperty("n").GetString(),
                word.GetProperty("t").GetInt64(),
                word.GetProperty("c").GetString()))));
        // The first word also puts its sender into Bo's relations, so that there is a name and a
        // face to answer.
        Assert.Equal(Ann.RoleId, Assert.Single(Assert.Single(Bo.Take<ResRelationListMessage>()).playerSnaps).id);

        // Whoever types fast loses no word, and whoever floods is stopped.
        for (int i = 0; i < 3; i++) Whisper(Ann, Bo.RoleId, "？");
        // Three more words follow in the same moment: two are delivered and the third is refused.
        Assert.Equal(2, Whispers(Bo).Count);
        AssertTold(Ann, ChatText.ChatTooFast);
    }

    [Fact]
    public void What_is_said_to_someone_away_outlasts_a_restart_and_is_delivered_once()
    {
        // Bo does not sign in again before the word is stored, so the id has to be kept from
        // before the restart.
        long away = Bo.RoleId;
        Restart();
        Whisper(Return("甲一"), away, "回来找我");
        Restart();
        Assert.Single(Whispers(Return("乙二")));
        // The first restart showed that the undelivered word is saved; this one shows that its
        // delivery is saved too.
        Restart();
        Assert.Empty(Whispers(Return("乙二")));
    }

    [Fact]
    public void A_bot_answers_after_a_moment()
    {
        Character bot = Server.Roster.Bots.First();
        Whisper(Ann, bot.Id, "在吗");
        // This is the echo of Ann's own word. Taking it leaves the inbox empty, so the next
        // whisper can only be the bot's.
        Assert.Single(Whispers(Ann));
        Server.Advance(2.1f);
        Assert.Equal(bot.Id, Assert.Single(Whispers(Ann)).GetProperty("p").GetInt64());
    }

    [Fact]
    public void A_greeting_to_the_world_is_answered_by_one_bot_and_other_talk_by_none()
    {
        // They have just congratulated both on their level.
        Server.Advance(10);
        Ann.Discard();
        foreach ((string text, int answers) in (ReadOnlySpan<(string, int)>)[("大家好", 1), ("Hello!", 1), ("今晚吃面", 0)])
        {
            Ann.Send(new Chat_ReqChatMessage { content = text });
            Ann.Discard();
            Server.Advance(2.1f);
            // Ann's own lines are left out of the count, so it holds the answers alone: one for
            // each greeting, none for the remark about noodles.
            Assert.Equal(answers, Ann.Take<Chat_ResChatMessage>().Count(line => line.playerSnap!.id != Ann.RoleId));
        }
    }

    [Fact]
    public void A_greeting_to_the_team_is_answered_there_by_a_bot_of_it()
    {
        Character companion = Server.Roster.Bots.First();
        Interact(Ann, InteractType.InviteTeam, companion.Id);
        // Gives the bot time to accept the invitation; what that brings is then discarded.
        Server.Advance(2.1f);
        Ann.Discard();

        Ann.Send(new Chat_ReqChatMessage { chatType = Protos_ChatType.GROUP, content = "大家好" });
        Server.Advance(2.1f);
        // The order counts: Ann's own line first, then one answer from the companion, and from no
        // bot outside the team.
        Assert.Equal([Ann.RoleId, companion.Id],
            Ann.Take<Chat_ResChatMessage>().Where(line => line.chatType == Protos_ChatType.GROUP).Select(line => line.playerSnap!.id));
    }

    [Fact]
    public void Bots_speak_of_what_has_just_happened_and_repeat_no_line_for_long()
    {
        // Number of neighbouring lines that must all differ.
        const int Rest = 6;
        Server.Execute("@甲一 level 15");
        Server.Advance(10);
        // The new level draws a single remark that names Ann; taking it keeps it out of the ten
        // minutes measured next.
        Assert.Contains("甲一", Assert.Single(Ann.Take<Chat_ResChatMessage>()).content);

        Server.Advance(10 * 60);
        List<string> lines = [.. Ann.Take<Chat_ResChatMessage>().Where(line => line.playerSnap is not null).Select(line => line.content)];
        Assert.InRange(lines.Count, 10, 30);
        // Slides a window of six lines along the talk and fails as soon as one of them stands in
        // it twice.
        Assert.All(Enumerable.Range(0, lines.Count - Rest), first => Assert.Distinct(lines.GetRange(first, Rest)));
        Assert.DoesNotContain(lines, line => line.Contains("%s"));
    }
}
