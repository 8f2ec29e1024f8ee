/*
 * Drives the chat window as a player would, with posted keys, typed text and pointer clicks, and
 * checks what is drawn, what stays in the input field and which requests go out. The constructor
 * selects the world channel and opens the window, and xUnit runs it anew for each test case, so
 * tests start from a fresh window. Incoming lines enter through Chat.SetNewChat and are drawn only
 * when frames run, which is why a call to Frames or Seconds stands between an action and its
 * check. Expected values are often compared as tuples, so that one failure shows the related
 * states together.
 */
using com.proto;

namespace Kel.Tests;

public sealed class ChatWindowTests : ChatTest
{
    /// <summary>
    /// Ten wide characters that push the text after them to another place in the line, so that
    /// awkward text meets the wrapping at more than one position.
    /// </summary>
    private const string Filler = "一二三四五六七八九十";

    private readonly UIChatNew _window;

    public ChatWindowTests()
    {
        Unlock(121);
        Chat.NewGetChannel = Protos_ChatType.WORLD;
        _window = Open<UIChatNew>(UI_ID_ENUM.UI_Chat_New);
        Seconds(0.5f);
    }

    private TextInput Field => _window.Find<TextInput>("Panel_input/Sprite_input");

    private SceneObject List => _window.Find("Panel_chat/ScrollView_chat/Table");

    private UIChatMsgItem[] Lines => [.. List.GetAllBelow<UIChatMsgItem>()];

    /// <summary>
    /// Reads one label of each line in the order of the table, so a comparison with it checks order
    /// and number as well as words.
    /// </summary>
    private string[] Texts => [.. Lines.Select(line => TextOf(line, "tra_label/Label_Ord"))];

    [Fact]
    public void Lines_of_one_frame_are_drawn_together_and_blocking_hides_that_very_sender()
    {
        // The same ID is added twice to show that the stored list keeps it once, as "12345|".
        BlockedSenders.Add(12345);
        BlockedSenders.Add(12345);
        Assert.Equal("12345|", Settings.Get("7shieldchatlist"));
        // Both 234 and 5 are contained in the digits of 12345. They must still be drawn, so a
        // sender has to be matched by the whole ID and not by a search in the stored text.
        foreach (long sender in (long[])[234, 12345, 5]) Chat.SetNewChat(Line($"{sender}", sender: sender));
        Assert.Empty(Texts);
        Frames();
        Assert.Equal(["234", "5"], Texts);

        BlockedSenders.Add(234);
        Frames();
        Assert.Equal(["5"], Texts);

        // The line of 12345 was never drawn before this point and yet appears in its old place.
        // Blocked lines must therefore be kept and only hidden, not thrown away on arrival.
        BlockedSenders.Clear();
        Frames();
        Assert.Equal(["234", "12345", "5"], Texts);
    }

    [Fact]
    public void The_button_says_so_where_the_channel_is_not_open_yet()
    {
        Field.Value = "在吗";
        Assert.True(IsOffered(_window, "Button_send"));
        // Readiness is asked anew at each check, so the button changes its answer without the
        // window being reopened.
        GameApp.Account.SelectPlayer!.functionValue.Clear();
        Assert.False(IsOffered(_window, "Button_send"));
    }

    [Fact]
    public void Enter_struck_twice_sends_a_line_and_leaves_the_chat_open()
    {
        Click(_window, "Panel_input/Sprite_input");
        Input.Post(InputEvent.Typed("在吗"));
        // The first Enter empties the field. The second comes 0.15 seconds later and finds it
        // empty, which would normally close the chat, as the single Enter further down does after
        // half a second. A strike that follows so closely must be ignored.
        StrikeTwice(Key.Enter);
        Seconds(0.5f);
        Assert.Equal(("", true), (Field.Value, UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_Chat_New)));

        Strike(Key.Enter);
        Seconds(0.5f);
        Assert.False(UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_Chat_New));
    }

    [Fact]
    public void Enter_struck_twice_at_the_end_of_a_talk_sends_no_half_written_line()
    {
        Click(_window, "Panel_input/Sprite_input");
        Input.Post(InputEvent.Typed("半句"));
        // The tap takes the caret out of the field but leaves the text, so Enter is free to go to
        // the talk that opens next.
        Robot.Play("tap 300 300");
        Assert.False(Input.IsTyping);

        QuestManager.Instance.dialogueModel = [new DialogueModel()];
        Ui.OpenWindow(UI_ID_ENUM.UI_QuestTalk);
        Seconds(1);
        Assert.False(_window.Object.IsShown);
        // The first Enter ends the talk of one dialogue and brings the chat back. The second then
        // meets a visible chat with text in its field, and must neither send that text nor close
        // the window.
        StrikeTwice(Key.Enter);
        Assert.Equal((true, "半句"), (_window.Object.IsShown, Field.Value));
        Assert.Empty(Sent<Chat_ReqChatMessage>());
    }

    [Fact]
    public void Enter_struck_twice_at_a_question_sends_no_line_that_is_only_begun()
    {
        Click(_window, "Panel_input/Sprite_input");
        Input.Post(InputEvent.Typed("半句"));
        Frames();
        WindowMessageTips box = WindowMessageTips.Instance!;
        box.ShowMessageTip("?");
        // Eleven seconds make the text old, so it no longer counts as just written when Enter is
        // struck. The first Enter answers the box, and the second must not fall through to the
        // chat.
        Seconds(11);
        StrikeTwice(Key.Enter);
        Assert.Equal((null, "半句"), (box.Current, Field.Value));
        Assert.Empty(Sent<Chat_ReqChatMessage>());
    }

    /// <summary>
    /// The flag says whether Enter still reaches the chat while that window is in front. The emoji
    /// picker and the death window let it through; the others must hold it back and leave the text
    /// as it was.
    /// </summary>
    [Theory]
    [InlineData(UI_ID_ENUM.UIDragCard, false)]
    [InlineData(UI_ID_ENUM.UISelectDoubleCard, false)]
    [InlineData(UI_ID_ENUM.UIBattleGroundClearing, false)]
    [InlineData(UI_ID_ENUM.UIRuneUnlockShow, false)]
    [InlineData(UI_ID_ENUM.UI_Exhibition, false)]
    [InlineData(UI_ID_ENUM.UINPCTalk, false)]
    [InlineData(UI_ID_ENUM.UI_ChatEmpression, true)]
    [InlineData(UI_ID_ENUM.UIDeath, true)]
    public void Enter_sends_no_half_written_line_from_behind_what_has_come_by_itself(UI_ID_ENUM front, bool sends)
    {
        Me.MapModelID = 600;
        if (front == UI_ID_ENUM.UIDeath) Me.SetBaseStatus(PersonBaseStatus.STATIC_DIE);
        Click(_window, "Panel_input/Sprite_input");
        Input.Post(InputEvent.Typed("半句"));
        Seconds(11);
        Window window = Open<Window>(front);
        Seconds(1);
        // Without this check a window that failed to come to the front would make the cases fail
        // or pass for the wrong reason.
        Assert.True(Ui.IsInFront(window));
        Strike(Key.Enter);
        Seconds(0.5f);
        Assert.Equal((sends ? 1 : 0, sends ? "" : "半句"), (Sent<Chat_ReqChatMessage>().Count, Field.Value));
    }

    /// <summary>
    /// From typing to Enter about 15.5 seconds pass in the first two cases (11 + 3 + 0.5 + 1) and
    /// about 6.5 in the last (2 + 3 + 0.5 + 1). Only the last may send.
    /// </summary>
    [Theory]
    [InlineData(11, false, false)]
    [InlineData(11, true, false)]
    [InlineData(2, false, true)]
    public void After_a_journey_Enter_sends_only_a_line_that_was_just_written(float pause, bool leavesField, bool sends)
    {
        Click(_window, "Panel_input/Sprite_input");
        Input.Post(InputEvent.Typed("半句"));
        Seconds(pause);
        if (leavesField) Strike(Key.Escape);
        // Hiding and showing the window by its scale imitates the journey without closing it, so
        // the text in the field survives.
        _window.Object.SetActiveScale(false);
        Seconds(3);
        _window.Object.SetActiveScale(true);
        Seconds(0.5f);
        // The caret is back even where Escape had left the field. Having the caret can therefore
        // not be the sign that a line was just written.
        Assert.True(Input.IsTyping);

        WindowMessageTips box = WindowMessageTips.Instance!;
        box.ShowMessageTip("?");
        Seconds(1);
        Strike(Key.Enter);
        // One Enter does one thing: either the line goes out and the box stays open, or the box is
        // answered and the line stays.
        Assert.Equal((sends, sends ? "" : "半句"), (box.Current is not null, Field.Value));
        Assert.Equal(sends ? 1 : 0, Sent<Chat_ReqChatMessage>().Count);
    }

    [Fact]
    public void Who_joins_a_team_or_guild_while_the_window_is_open_can_speak_there_at_once()
    {
        Chat.NewGetChannel = Protos_ChatType.GROUP;
        Assert.False(Field.Get<HitArea>()!.Enabled);

        TeamManagerNew.Instance.uti = new UserTeamInfo();
        Me.UnionHeadName = "宗";
        // Membership is set directly on the managers, with no event raised here, so the window has
        // to notice the change by itself while frames run.
        Frames();
        Assert.True(Field.Get<HitArea>()!.Enabled);
        Click(_window, "Table_channel/Item_Channel_2");
        Assert.True(Field.Get<HitArea>()!.Enabled);
    }

    /// <summary>
    /// The texts cover unclosed and nested markup, joined emoji and flags, stacked accents,
    /// invisible and direction characters, and a long run of punctuation.
    /// </summary>
    [Theory]
    [InlineData("[求组]来三位能打的朋友，今晚一起通关")]
    [InlineData("[sprite=一二三四五六七八九十一二三四五")]
    [InlineData("{12 <5 [ff00 [u [/ [ff0000 {} <> []")]
    [InlineData("今天也辛苦了早点休息明天见一路平安晚安好梦呀❤\uFE0F☀\uFE0F")]
    [InlineData("\U0001F468\u200D\U0001F469\u200D\U0001F467\U0001F1E8\U0001F1F3\U0001F44D\U0001F3FD\u200D\u200D\uFE0F")]
    [InlineData("e\u0301\u0301\u0301\u0301\u0301\u0301\u0301\u0301\u0301\u0301\u0301\u0301\u0301\u0301\u0301\u0301\u0301\u0301\u0301")]
    [InlineData("\u202E\u2066\u200B\uFEFF\u0001\u00AD\uFFFC\uFFFF")]
    [InlineData("！！！！！！！！！！！！！！！！！！！！！！！！！！！！！！！！！！！")]
    public void Whatever_is_said_is_drawn_in_every_place(string text)
    {
        // Each text comes once at the start and once after ten other characters, so it is cut by
        // the line width at different places.
        string said = $"{text}{Filler}{text}{Filler}";
        var recruiting = new Chat_ResChatMessage
        {
            function = 1,
            json = new QuickLinkTarget(9, said).ToJson(),
            chatType = Protos_ChatType.WORLD,
        };
        foreach (Chat_ResChatMessage line in (Chat_ResChatMessage[])[recruiting, Line(said), Line("after")]) Chat.SetNewChat(line);
        Frames();
        Assert.Equal("after", TextOf(Lines[^1], "tra_label/Label_Ord"));
        // The shown labels are joined first, because one message may be spread over several of
        // them. Contains is used since a line also shows words besides the message.
        foreach (UIChatMsgItem line in Lines[..2]) Assert.Contains(Seen(said), Seen(string.Concat(ShownTexts(line))));

        // The small chat on the main screen draws the same lines by itself and is checked too,
        // once the large window no longer stands in its place.
        _window.Close();
        Frames();
        Assert.Equal("after", ShownTexts(Main.Object.GetBelow<MainChatUI>()!).Last());

        // Control characters such as U+0001 are left out on both sides of the comparison. Format
        // characters such as U+200B are not control characters, so this filter keeps them.
        static string Seen(string words) => string.Concat(Markup.Strip(words).Where(character => !char.IsControl(character)));
    }

    [Fact]
    public void A_line_that_cannot_be_drawn_is_left_out_once_and_for_all()
    {
        Chat_ResChatMessage broken = Line("{broken");
        // The null item makes drawing fail although the message itself was accepted into the chat.
        broken.goods.Add(null!);
        Logged.Allow("can't be drawn");
        foreach (Chat_ResChatMessage line in (Chat_ResChatMessage[])[Line("before"), broken, Line("after")]) Chat.SetNewChat(line);
        Frames();
        int widgets = List.ChildCount;
        Assert.Equal(["before", "after"], Texts);

        Chat.SetNewChat(Line("later"));
        // Five frames give a line that is wrongly tried again time to leave more widgets behind.
        // Exactly one new child, for "later", shows that the broken one is not retried.
        Frames(5);
        Assert.Equal(["before", "after", "later"], Texts);
        Assert.Equal(widgets + 1, List.ChildCount);
    }

    [Fact]
    public void A_bad_line_harms_no_other_and_the_view_follows_a_steady_stream_unless_it_is_locked()
    {
        // About a million characters in one message, followed by broken markup with half a
        // surrogate pair. The second line must still be drawn, with its unknown sprite tag as
        // plain text.
        Chat.SetNewChat(Line(new string('长', 1 << 20)));
        Chat.SetNewChat(Line("[ff00[u]\ud800{<[sprite=zonghe]\n#0"));
        Frames();
        Assert.Contains(
            "[sprite=zonghe]", Markup.Strip(string.Concat(Lines[1].Find("tra_label").GetAllBelow<Label>().Select(label => label.Text))));
        for (int i = 0; i < 60; i++)
        {
            Chat.SetNewChat(Line($"{i}"));
            Seconds(0.05f);
        }

        // The view has to stay near the end, where the value is 1, although lines came faster than
        // one would scroll by hand.
        Assert.InRange(_window.Find<ScrollArea>("Panel_chat/ScrollView_chat").Value, 0.9f, 1);
        Click(_window, "Toggle_lock");
        Chat.SetNewChat(Line("unseen"));
        Frames();
        // Of the 60 numbered lines only the last 30 remain, 30 to 59; the two bad lines have gone
        // with the older ones. "unseen" is missing because the list was locked before it came.
        Assert.Equal(Enumerable.Range(30, 30).Select(i => $"{i}"), Texts);
    }

    [Fact]
    public void Links_are_numbered_within_their_kind_and_only_those_in_the_text_are_sent()
    {
        // The first link of a kind has no number and the second gets 1. Linking ID 2 again adds
        // nothing and gives a toast instead.
        foreach (long id in (long[])[1, 2, 2]) Link(id);
        Assert.Equal(("{传音喇叭}{传音喇叭1}", "这件东西已经在话里了"), (Field.Value, Toasts[0]));

        // Removing the first link from the text frees its place, so ID 3 becomes the one without a
        // number. ID 4 gets 2, and is cut out of the text again before sending.
        Field.Value = "{传音喇叭1}";
        Link(3);
        Link(4);
        Field.Value = Field.Value.Replace("{传音喇叭2}", "");
        Click(_window, "Button_send");
        Chat_ReqChatMessage sent = Assert.Single(Sent<Chat_ReqChatMessage>());
        // Each sent link carries its ID and its number: ID 2 with 1 and ID 3 with 0. IDs 1 and 4
        // stay out because the text no longer names them.
        Assert.Equal([(2, 1), (3, 0)], sent.goods.Select(link => ((int)link.id, link.count)));
        Assert.Equal(("{传音喇叭1}{传音喇叭}", ""), (sent.content, Field.Value));

        static void Link(long id) => DelegateManager.AddGoods!(new Goods { ID = id, goodindex = Horn });
    }

    /// <summary>
    /// An emoji adds three characters. 32 + 3 gives 35 and is accepted, while 33 + 3 would give 36
    /// and leaves the field unchanged. The picker closes in both cases.
    /// </summary>
    [Theory]
    [InlineData(32, 35)]
    [InlineData(33, 33)]
    public void An_emoji_is_added_while_it_fits(int typed, int length)
    {
        Field.Value = new string('a', typed);
        Click(_window, "Panel_input/Button_brow");
        RunUntil(() => UIChatEmpression.IsOpen);
        Click(Ui.GetActiveWindow(UI_ID_ENUM.UI_ChatEmpression)!, "content/Panel/Grid/Item_Brow");
        Assert.Equal((length, false), (Field.Value.Length, UIChatEmpression.IsOpen));
    }

    [Fact]
    public void A_reused_line_keeps_neither_the_side_nor_the_moving_emoji_of_its_last_message()
    {
        Chat.SetNewChat(Line("mine#25 and more", sender: Me.ID));
        Frames();
        UIChatMsgItem line = Lines[0];
        Sprite emoji = line.Find<Sprite>("tra_Brow/Brow_Item");
        RunUntil(() => emoji.SpriteName == "giggle2");
        Assert.True(line.Find("headbord").LocalPosition.X > 200);

        // The same line object is filled again while its emoji is still moving. The wait gives a
        // leftover animation time to overwrite the new sprite, and text pieces of the longer
        // message must be hidden.
        line.SetData(Line("hers#01"));
        Seconds(0.7f);
        Assert.Equal(("emoji_01", true), (emoji.SpriteName, line.Find("headbord").LocalPosition.X < 200));
        Assert.Single(line.Find("tra_label").Children, piece => piece.IsShown);
    }

    [Fact]
    public void Typing_at_the_caret_reaches_no_key_of_the_world()
    {
        Assert.Equal(Field, TextInput.Focused);
        Field.Value = "灯火";
        // Moves the caret between the two characters. The composed text then shows there in the
        // label, while Value stays as it was until the input method commits the word.
        Press(Key.Left);
        Input.Post(InputEvent.Composing("xia", 3));
        Frames();
        Assert.Equal(("灯xia火", "灯火", false), (Field.Label!.Text, Field.Value, Ui.KeysReachWorld));

        Input.Post(InputEvent.Typed("下"));
        Press(Key.Enter);
        Assert.Equal("灯下火", Assert.Single(Sent<Chat_ReqChatMessage>()).content);

        // Nobody can write there, but that is seen only afterwards.
        Chat.NewGetChannel = Protos_ChatType.COMPOSITE;
        Frames(2);
        Assert.Equal((null, false), (TextInput.Focused, Ui.KeysReachWorld));

        // One can go on playing beside the chat, and quests go on leading.
        Assert.True(Ui.IsMainScreenCovered);
        // Losing the caret alone did not give the keys back to the world. A tap beside the window
        // does, and a tap into it takes them away again.
        Robot.Play("tap 900 350");
        Assert.Equal((true, false), (Ui.KeysReachWorld, Ui.IsMainScreenCovered));
        Robot.Play("tap 300 300");
        Assert.False(Ui.KeysReachWorld);

        Chat.NewGetChannel = Protos_ChatType.WORLD;
        Press(Key.Enter);
        // Enter in the empty field frees the keys at once, while the window is still visible on
        // its way out.
        Assert.Equal((true, true), (_window.Object.IsShown, Ui.KeysReachWorld));
        Seconds(1);
        Assert.False(_window.Object.IsShown);
    }

    /// <summary>
    /// A tap at 300 lands in the input field and one at 900 beside the window. Hiding and showing
    /// the whole interface must restore either state.
    /// </summary>
    [Theory]
    [InlineData(300, true)]
    [InlineData(900, false)]
    public void After_a_map_has_loaded_the_keys_are_where_they_were(int pressedAt, bool isWriting)
    {
        Robot.Play($"tap {pressedAt} 690");
        Ui.HideAllUI(true);
        Frames(2);
        Ui.HideAllUI(false);
        Frames(2);
        Assert.Equal((isWriting, !isWriting), (Input.IsTyping, Ui.KeysReachWorld));
    }

    [Theory]
    [InlineData(UI_ID_ENUM.UICharacter)]
    [InlineData(UI_ID_ENUM.UIMail)]
    public void Whoever_plays_on_beside_it_has_the_keys_after_another_window_too(UI_ID_ENUM id)
    {
        Robot.Play("tap 900 690");
        Assert.True(Ui.KeysReachWorld);
        Ui.OpenWindow(id);
        Seconds(1);
        Robot.Play("tap 640 300", "wait 1");

        // A door on the way.
        Ui.HideAllUI(true);
        Frames(2);
        Ui.HideAllUI(false);
        Frames(2);
        // Closing the other window shows the chat in front again, which must not put the caret
        // back into its field.
        Ui.CloseWindow(id);
        Frames(2);
        Assert.Equal((false, true), (Input.IsTyping, Ui.KeysReachWorld));
    }

    [Fact]
    public void A_horn_is_not_sent_without_its_item()
    {
        Click(_window, "Button_horn");
        Seconds(0.5f);
        _window.Find<TextInput>("Panel_horn/Sprite_input").Value = "喂";
        Press(Key.Enter);
        Assert.Empty(Sent<Chat_ReqChatMessage>());
        Assert.False(IsOffered(_window, "Panel_horn/Button_send"));
    }

    [Fact]
    public void The_tracker_and_the_small_chat_come_back_when_the_window_is_closed_from_outside()
    {
        _window.Close();
        MainChatUI small = Main.Object.GetBelow<MainChatUI>()!;
        // Listening starts after the first close, so the list holds only the opening and closing
        // that follow.
        List<bool> toldTracker = [];
        DelegateManager.OnOpenOrCloseChatUI += toldTracker.Add;
        Frames();
        small._OnClick("Panel_big", null);
        Seconds(0.5f);
        Assert.False(small.Object.IsShown);

        _window.Close(showLastWindow: false);
        Seconds(0.5f);
        Assert.True(small.Object.IsShown);
        Assert.Equal([true, false], toldTracker);
    }

    /// <summary>
    /// Link 2 is refused with a toast for a member, and link 5 does nothing without a guild. Where
    /// the hall opens the chat gives way, otherwise it stays.
    /// </summary>
    [Theory]
    [InlineData(2, "宗", false, "你已经有宗门了")]
    [InlineData(5, "", false, "")]
    [InlineData(5, "宗", true, "")]
    [InlineData(32, "宗", true, "")]
    public void The_links_of_guilds_depend_on_membership(int link, string guild, bool opensGuild, string toast)
    {
        Window hall = StandIn(UI_ID_ENUM.UIClansman);
        Me.UnionHeadName = guild;
        QuickLinks.UserQuickJump(link, new QuickLinkTarget(9, "").ToJson());
        Seconds(0.5f);
        Assert.Equal((opensGuild, !opensGuild, toast), (hall.Object.IsShown, _window.IsShow, string.Concat(Toasts)));
    }

    /// <summary>
    /// Level 19 is enough and 10 is not. The last case has the level, so it is the sender alone
    /// that stops it.
    /// </summary>
    [Theory]
    [InlineData(20, 19, true)]
    [InlineData(20, 10, false)]
    [InlineData(7, 19, false)]
    public void The_link_to_an_activity_needs_the_level_and_another_sender(long sender, int level, bool isFollowed)
    {
        Window calendar = StandIn(UI_ID_ENUM.UI_ActivityNew);
        Me.SetLevel(level);
        Chat_ResChatMessage link = Line("", sender: sender);
        link.function = 4;
        Chat.SetNewChat(link);
        Frames();
        Click(Lines[0], "Sprite_bg");
        Seconds(0.5f);
        Assert.Equal((isFollowed, !isFollowed), (calendar.Object.IsShown, _window.IsShow));
    }
}
