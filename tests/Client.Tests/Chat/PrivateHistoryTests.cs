/*
 * Checks how private talks are kept in memory, saved to the settings and loaded again. Each
 * account has one entry, "Chat_" and its ID, with messages separated by "^", and "ChatUserList"
 * names the accounts in the order of their last save. Enter switches to an account and role, and
 * AddNewPrivateChat takes raw messages. Saving is then brought about by clearing the singletons,
 * by quitting or by letting six seconds pass.
 */
using com.proto;

namespace Kel.Tests;

public sealed class PrivateHistoryTests : ChatTest
{
    /// <summary>
    /// This is 2^53 + 1, the first whole number a double can't hold. An ID that went through one
    /// would come back as another partner.
    /// </summary>
    private const long Partner = 9_007_199_254_740_993;

    [Fact]
    public void The_history_is_saved_under_its_account_on_leaving_and_loaded_once()
    {
        Enter(account: 5, role: 7);
        // The batch mixes a text containing the separator, a broken message, one far too long and
        // one of the player's own. Only the first and last may survive.
        Registry.OnChatResPrivateChatMessage(new Chat_ResPrivateChatMessage
        {
            chats = { Whisper(Partner, 7, "a^b"), "{", Whisper(Partner, 7, new string('x', 1 << 20)), Whisper(7, Partner, "mine") },
        });
        SingletonManager.Clear();
        Assert.Equal(("5", false), (Settings.Get("ChatUserList"), Settings.Has("Chat_0")));

        Settings.Set("Chat_5", "^broken^" + Settings.Get("Chat_5"));
        Enter(account: 5, role: 7);
        // Enter has loaded already. A second load must not double the messages, and loaded ones
        // don't count as unread.
        Chat.LoadChatManagerXml();
        Assert.Empty(Chat.unReadDic);
        Assert.Equal(
            [("a^b", false), ("mine", true)], Chat.GetChatLogByPlayerID(Partner)!.Select(message => (message.sendMsg, message.meSend)));

        // A newer version may know what it means.
        Chat.AddNewPrivateChat(Whisper(Partner, 7, "灯"));
        SingletonManager.Clear();
        // The entry that couldn't be read is written back, while the empty one before it is
        // dropped.
        Assert.StartsWith("broken^", Settings.Get("Chat_5"));
    }

    [Fact]
    public void Characters_of_one_account_neither_see_nor_overwrite_each_others_words()
    {
        foreach (long role in (long[])[7, 8, 7])
        {
            Enter(account: 5, role);
            Chat.AddNewPrivateChat(Whisper(role, Partner, $"{role}"));
            // Role 8 must not take the words of role 7 for a talk with a partner 7.
            Assert.Null(Chat.GetChatLogByPlayerID(7));
        }

        Assert.Equal(["7", "7"], Chat.GetChatLogByPlayerID(Partner)!.Select(message => message.sendMsg));
        Enter(account: 5, role: 8);
        Assert.Single(Chat.GetChatLogByPlayerID(Partner)!);
    }

    [Fact]
    public void Words_that_come_again_after_a_reconnect_are_known()
    {
        Enter(account: 5, role: 7);
        string arrived = Whisper(Partner, 7, "在吗");
        Chat.AddNewPrivateChat(arrived);
        Assert.Single(Chat.GetChatLogByPlayerID(Partner)!);

        Chat.AddNewPrivateChat(arrived);
        Assert.Empty(Chat.unReadDic);
        // The same words in a new message count again, so only an identical raw message is taken
        // as a repeat. Unread is 1 because reading the log had cleared it.
        Chat.AddNewPrivateChat(Whisper(Partner, 7, "在吗"));
        Assert.Equal(1, Chat.unReadDic[Partner]);
        Assert.Equal(2, Chat.GetChatLogByPlayerID(Partner)!.Count);
    }

    [Fact]
    public void The_fourth_account_pushes_out_the_one_that_saved_longest_ago()
    {
        // Account 1 saves again and moves behind 3, leaving 2 as the oldest when 4 arrives.
        foreach (long account in (long[])[1, 2, 3, 1, 4])
        {
            Enter(account, role: 7);
            Chat.AddNewPrivateChat(Whisper(Partner, 7, "灯"));
        }

        Seconds(6);
        Assert.Equal(
            ("3,1,4", false, true), (Settings.Get("ChatUserList"), Settings.Has("Chat_2"), Settings.Has("Chat_3")));
    }

    [Fact]
    public void An_account_that_another_game_on_the_same_data_plays_keeps_its_history()
    {
        string path = Folder["settings.json"];
        Settings.Open(path);
        Enter(account: 5, role: 7);
        // The file changes behind the open settings. Saving must merge with it, giving "9,5".
        File.WriteAllText(path, """{"ChatUserList": "9"}""");
        Chat.AddNewPrivateChat(Whisper(Partner, 7, "灯"));

        Seconds(6);
        Assert.Equal("9,5", Settings.Get("ChatUserList"));

        // An account whose last talk was in the other game signs in here. Both have stored theirs in the same moment.
        string stored = File.ReadAllText(path).Replace("ChatUserList\": \"9,5", "ChatUserList\": \"5").Replace("Chat_5", "Chat_6");
        // Clearing comes before the file is replaced, since leaving saves and would overwrite it.
        // Account 6 then has a history but no place in the list.
        SingletonManager.Clear();
        File.WriteAllText(path, stored);
        Enter(account: 6, role: 7);
        Assert.Equal("灯", Assert.Single(Chat.GetChatLogByPlayerID(Partner) ?? []).sendMsg);
    }

    [Fact]
    public void The_oldest_message_and_partner_go_and_quitting_saves()
    {
        Enter(account: 5, role: 7);
        for (int partner = 100; partner <= 130; partner++) Chat.AddNewPrivateChat(Whisper(partner, 7, "灯"));
        for (int i = 0; i < 50; i++) Chat.AddNewPrivateChat(Whisper(130, 7, $"{i}"));
        // Of 31 partners 30 stay. The log of 130 holds its last 50 messages, while its unread
        // count goes on to 51.
        Assert.Equal((30, 51), (Chat.unReadDic.Count, Chat.unReadDic[130]));
        Assert.Null(Chat.GetChatLogByPlayerID(100));
        Assert.Equal("0", Chat.GetChatLogByPlayerID(130)![0].sendMsg);

        Stage.NotifyQuit();
        Assert.Equal(29 + 50, Settings.Get("Chat_5").Split('^').Length);
    }

    private static void Enter(long account, long role)
    {
        // Clearing comes before the IDs change, while the old account and role still stand.
        Chat.Clear();
        Me.userID = account;
        Me.ID = role;
        Chat.LoadChatManagerXml();
    }
}
