/*
 * Tests the social window, the menu for a player and the window for giving flowers. Relation lists
 * and chat messages are handed straight to Registry and Chat, as if the server had sent them, with
 * Snap and Lists building the input. A list given before a window opens is its starting state, and
 * a later one is an update that the open window must take in. The results are read from the
 * labels, from the caches of the registry and from the requests that Sent returns.
 */
using com.proto;
using static Kel.EOpenBtnListType;

namespace Kel.Tests;

public sealed class FriendsWindowTests : ChatTest
{
    [Fact]
    public void A_message_that_is_being_typed_stays_with_its_partner()
    {
        Lists(RelationType.RecentContacts, Snap(20, chatTime: 9), Snap(21, chatTime: 5));
        UISocial window = Open<UISocial>(UI_ID_ENUM.UI_Social, RelationObject.From(Snap(21)));
        TextInput field = window.Find<TextInput>("Box/Main/Chat/Sprite_input");
        field.Value = "only for you";
        // Player 22 enters at the head of the list while the text is half typed. A window that
        // remembered its partner by position would now send the words to somebody else.
        Lists(RelationType.RecentContacts, Snap(22, chatTime: 12), Snap(20, chatTime: 9), Snap(21, chatTime: 5));
        Chat.AddNewPrivateChat(Whisper(22, Me.ID, "other"));
        Chat.AddNewPrivateChat(Whisper(21, Me.ID, "partner"));
        Click(window, "Box/Main/Chat/Button_send");
        Assert.Contains("\"t\":21,", Assert.Single(Sent<Chat_ReqPrivateChatMessage>()).chats);
        // The words of 21 count as read because that talk is open, so 22 alone is left as unread.
        Assert.Equal([22], Chat.unReadDic.Keys);

        field.Value = "unfinished";
        // The first row is 22 by now. Changing the partner empties the field, so the unfinished
        // words cannot go to the new one.
        Click(window, "Box/Main/Scroll/List/playerItem");
        Assert.Equal(("客22", ""), (TextOf(window, "Box/Main/Chat/Partner/Label"), field.Value));

        // Neither what comes behind the search for friends nor what comes later has been read.
        window._OnClick("addFriendlList", null);
        Lists(RelationType.RecentContacts, Snap(22, chatTime: 12), Snap(20, chatTime: 9), Snap(21, chatTime: 5));
        Chat.AddNewPrivateChat(Whisper(22, Me.ID, "behind"));
        Assert.Equal([22], Chat.unReadDic.Keys);
        // Going back shows the talk with 22 again, and only that counts as reading.
        Click(window, "Box/Add/Return");
        Assert.Empty(Chat.unReadDic);

        window.Close();
        Chat.AddNewPrivateChat(Whisper(22, Me.ID, "later"));
        Assert.Equal([22], Chat.unReadDic.Keys);
    }

    [Fact]
    public void A_press_in_the_moment_in_which_the_list_sorts_itself_opens_no_talk_with_the_neighbour()
    {
        Lists(RelationType.RecentContacts, Snap(20, chatTime: 9), Snap(21, chatTime: 5));
        UISocial window = Open<UISocial>(UI_ID_ENUM.UI_Social, RelationObject.From(Snap(20)));
        Click(window, "Box/Main/Scroll/List/playerItem");
        Seconds(2);
        // The list changes places, so 21 now belongs in the row that was just clicked. The press
        // comes one frame later at the same position, while the rows are still settling, and the
        // talk must stay with 20.
        Lists(RelationType.RecentContacts, Snap(21, chatTime: 12), Snap(20, chatTime: 9));
        Frames();
        Input.Post(InputEvent.Press(Touch.Position, PointerButton.Left));
        Frames();
        Input.Post(InputEvent.Release(Touch.Position, PointerButton.Left));
        Frames();
        Assert.Equal("客20", TextOf(window, "Box/Main/Chat/Partner/Label"));
    }

    [Fact]
    public void A_friend_who_leaves_is_seen_to_be_away_also_among_the_recent_contacts()
    {
        Lists(RelationType.Friend, Snap(20));
        Lists(RelationType.RecentContacts, Snap(20));
        UISocial window = Open<UISocial>(UI_ID_ENUM.UI_Social);
        // The object carries only an id, so isOnline keeps its default of false and reports the
        // friend as gone. Both tabs must show it, though just one update was sent.
        Registry.OnResRelationListUpdate(new ResRelationListUpdateMessage { result = true, reObjs = { new() { id = 20 } } });
        foreach (string tab in (string[])["recentListBtn", "friendListBtn"])
        {
            window._OnClick(tab, null);
            Assert.Equal(SocialText.Offline.Format(), TextOf(window, "Box/Main/Scroll/List/playerItem/Offline"));
        }
    }

    [Fact]
    public void Words_of_somebody_who_is_listed_no_longer_do_not_count_as_unread_for_ever()
    {
        Chat.AddNewPrivateChat(Whisper(20, Me.ID, "here"));
        Chat.AddNewPrivateChat(Whisper(21, Me.ID, "gone"));
        // This list does not contain 21, so the unread words of 21 are dropped when it arrives;
        // there is no row left through which they could be read.
        Lists(RelationType.RecentContacts, Snap(20));
        Assert.Equal([20], Chat.unReadDic.Keys);
    }

    [Fact]
    public void An_application_leaves_the_black_list_on_the_screen_and_is_answered_from_its_own_table()
    {
        Lists(RelationType.BlankList, Snap(30));
        UISocial window = Open<UISocial>(UI_ID_ENUM.UI_Social);
        Click(window, "Box/Tabs/blackListBtn");
        // Both applications come from 31 while the black list is on the screen. The button must
        // still act on 30 and not on the newcomer.
        Registry.OnResClickInteract(new ResClickInteractMessage { type = InteractType.AddFriend, playerSnap = Snap(31) });
        Registry.OnResClickInteract(new ResClickInteractMessage { type = InteractType.AddEnemy, playerSnap = Snap(31) });
        Click(window, "Box/Second/Actions/deleteBlackList");
        Assert.Equal(30, Assert.Single(Sent<ReqClickInteractMessage>()).targetID);

        Click(window, "Box/Tabs/enemyBtn");
        Click(window, "Box/Main/applyListBtn");
        Click(window, "Box/Second/Actions/refuse");
        // Only the application as an enemy is refused. The one as a friend comes from the same
        // player and stays, which gives the counts 1 and 0.
        Assert.Equal(RelationType.Enemy, Assert.Single(Sent<ReqRespondApplyMessage>()).type);
        Assert.Equal((1, 0), (Registry.friendApplyList.Count, Registry.enemyApplyList.Count));
    }

    [Fact]
    public void A_new_level_of_friendship_is_told_and_updates_only_patch_friends()
    {
        Lists(RelationType.Friend, Snap(20, intimacy: 19), Snap(21, intimacy: 50));
        Assert.Empty(Toasts);
        // The first list only sets the starting values and tells nothing. Here 19 to 20 reaches
        // level 1 and is told, while 50 to 60 stays within its level and is not.
        Lists(RelationType.Friend, Snap(20, intimacy: 20), Snap(21, intimacy: 60));
        Seconds(0.5f);
        Assert.Equal(["你与客20的交情升到了1级"], Toasts);

        // With result true the known friend 20 is patched to offline but keeps its intimacy of 20,
        // the unknown 99 is not added, and delIDs is passed over. The second message leaves result
        // at false, and there delIDs does remove 21.
        Registry.OnResRelationListUpdate(
            new ResRelationListUpdateMessage { result = true, reObjs = { new() { id = 20 }, new() { id = 99 } }, delIDs = { 20 } });
        Registry.OnResRelationListUpdate(new ResRelationListUpdateMessage { delIDs = { 21 } });
        Assert.Equal([(20, false, 20)], Registry.FriendCache.Values.Select(friend => ((int)friend.id, friend.isOnline, friend.intimacy)));
    }

    [Theory]
    [InlineData(EOBLT_Common, 7, 0, "checkAtt")]
    [InlineData(EOBLT_Common, 21, 5, "checkAtt privateChat friend teamApply ivateJoinFaction")]
    [InlineData(EOBLT_Friend, 20, 0, "checkAtt privateChat flower team ivateJoinFaction shieldingchat addBlack deleteFriend")]
    [InlineData(EOBLT_Team, 21, 5, "checkAtt privateChat friend")]
    [InlineData((EOpenBtnListType)9, 21, 0, "")]
    public void The_menu_offers_what_fits_the_player(EOpenBtnListType type, long player, long team, string buttons)
    {
        // Only 20 is a friend, so 21 is offered the friend button, and a team number adds
        // teamApply to the common menu alone.
        Lists(RelationType.Friend, Snap(20));
        Ui.OpenSocialBtnListUI(new RelationObject { id = player, job = 1, teamId = team }, 1270, 700, 0, type);
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UI_SocialBtnList));
        Window menu = Ui.GetActiveWindow(UI_ID_ENUM.UI_SocialBtnList)!;
        Assert.Equal(buttons, string.Join(
            ' ', menu.Find("Box/Grid").Children.Where(button => button.IsShown).Select(button => button.Name.Replace("Button_", ""))));
        Assert.Equal(new Vector3(499, 130, 0), menu.Find("Box").LocalPosition);
    }

    [Theory]
    [InlineData("deleteFriend")]
    [InlineData("Button_addBlack")]
    public void Whoever_has_grown_close_is_given_up_only_after_a_yes(string button)
    {
        Lists(RelationType.Friend, Snap(20));
        // Sent hands over only what is new since the last call. At 0 the request leaves at once
        // and is counted as 1; at 5 nothing is sent until btn_ok is pressed in the question.
        foreach (int intimacy in (int[])[0, 5])
        {
            Registry.FriendCache[20].intimacy = intimacy;
            Ui.OpenSocialBtnListUI(new RelationObject { id = 20, job = 1 }, 100, 100, 0, EOBLT_Friend);
            RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UI_SocialBtnList));
            Ui.GetActiveWindow(UI_ID_ENUM.UI_SocialBtnList)!._OnClick(button, null);
            Assert.Equal(intimacy == 0 ? 1 : 0, Sent<ReqClickInteractMessage>().Count);
        }

        Box._OnClick("btn_ok", null);
        Assert.Single(Sent<ReqClickInteractMessage>());
    }

    /// <summary>
    /// The first count is the largest int. The second is 2 to the power of 32 plus 1, which would
    /// shrink to 1 in an int, so it must be held back and not sent as a single flower.
    /// </summary>
    [Theory]
    [InlineData("2147483647", true)]
    [InlineData("4294967297", false)]
    [InlineData("0", false)]
    public void Only_a_count_of_flowers_that_the_message_can_carry_is_sent(string typed, bool isSent)
    {
        var window = Open<UISocialPresentFlowers>(UI_ID_ENUM.UI_SocialPresentFlowers, RelationObject.From(Snap(20)));
        TextInput count = window.Find<TextInput>("Box/Count/Input");
        // The bag holds as many flowers as an int allows, so that the stock does not limit the
        // largest count.
        Me.PackegGoods.Add(new Goods { goodindex = window.Find("Box/Flowers/Grid").Children[0].Get<UICostItemShow>()!.cfg!.q_id, Amount = int.MaxValue });
        count.Value = typed;
        count.Changed!();
        // The preview shows the typed number in full even beyond the range of an int, and stays
        // empty for zero.
        Assert.Equal(typed == "0" ? "" : typed, TextOf(window, "Box/Intimacy/Next"));
        Click(window, "Box/presentBtn");
        Assert.Equal(isSent ? [typed] : [], Sent<ReqSendFlowerToFriendMessage>().Select(gift => $"{gift.num}"));
    }

    [Fact]
    public void A_count_of_flowers_is_begun_anew_by_a_gift_and_not_by_a_friend_who_comes_or_goes()
    {
        Lists(RelationType.Friend, Snap(20));
        var window = Open<UISocialPresentFlowers>(UI_ID_ENUM.UI_SocialPresentFlowers, Registry.FriendCache[20]);
        TextInput count = window.Find<TextInput>("Box/Count/Input");
        count.Value = "12";
        // An update about a friend's presence must leave the typed 12 alone. The full list that
        // follows raises the intimacy, as a gift does, and puts the count back to 1.
        Registry.OnResRelationListUpdate(new ResRelationListUpdateMessage { type = RelationType.Friend, result = true, reObjs = { new() { id = 20 } } });
        Assert.Equal("12", count.Value);
        Lists(RelationType.Friend, Snap(20, intimacy: 12));
        Assert.Equal("1", count.Value);
    }

    [Fact]
    public void Other_recommendations_can_be_asked_for_every_ten_seconds()
    {
        UISocial window = Open<UISocial>(UI_ID_ENUM.UI_Social);
        Click(window, "Box/Tabs/addFriendlList");
        // The clicks fall at about 0, 9 and 11.1 seconds. The second comes too early and sends
        // nothing, so two clicks count, and opening the tab accounts for the one request more.
        foreach (float pause in (float[])[0, 9, 2.1f])
        {
            Seconds(pause);
            Click(window, "Box/Add/Change");
        }

        Assert.Equal(1 + 2, Sent<ReqClickInteractMessage>().Count);
    }

    [Fact]
    public void Asking_about_the_feast_every_second_does_not_put_the_request_off_for_ever()
    {
        MsgManager hub = MsgManager.Instance;
        hub.ResMarryInTimeInfoMessage(new ResMarryInTimeInfoMessage { gatherTableCount = -1, curIntimacy = -1 });
        // Five requests come 1.1 seconds apart. If each one started the timer anew, it would still
        // be waiting after the loop; the first start has to stand, so that the timer runs out.
        for (int second = 0; second < 5; second++)
        {
            hub.ReqMarryInTimeInfoMessage();
            Assert.True(hub.HasTimer(nameof(hub.DelayToSend)));
            Seconds(1.1f);
        }

        Assert.False(hub.HasTimer(nameof(hub.DelayToSend)));
    }

    /// <summary>
    /// Players are online unless a test says otherwise, and the name is built from the id, which
    /// the expected labels and toasts rely on.
    /// </summary>
    private static PlayerSnap Snap(long id, long chatTime = 0, int intimacy = 0) =>
        new() { id = id, name = $"客{id}", job = 1, sex = 2, isOnline = true, chatTime = chatTime, intimacy = intimacy };

    private static void Lists(RelationType type, params PlayerSnap[] players)
    {
        var list = new ResRelationListMessage { type = type };
        list.playerSnaps.AddRange(players);
        Registry.OnResRelationList(list);
    }
}
