/*
 * Checks the message box and the input box: their buttons and keys, the queue of questions,
 * remembered ticks, and invitations that wait for a suitable moment. Ask puts a question into the
 * shared Box and notes its answer in _answers, so a test can ask several, press or click, and
 * compare what was answered and in which order. Questions are shown one after another, and the
 * next appears when the one before is answered. Guild invitations come in by OnUnionInviteMessage
 * as from the server, and DialogTest's peer reads the replies that leave the client.
 */
using com.proto;
using static Kel.EMessageBtnClickType;
using static Kel.EMessageBtnType;

namespace Kel.Tests;

public sealed class MessageBoxTests : DialogTest
{
    /// <summary>
    /// Filled by the callbacks in the order of answering. A question that is dropped without an
    /// answer leaves no entry.
    /// </summary>
    private readonly List<(string, EMessageBtnClickType)> _answers = [];

    /// <summary>
    /// Enter takes the consenting button and Escape the refusing one. Where a set has just one
    /// kind, both keys give the same: BTN_OK agrees even on Escape, and BTN_CLOSE refuses even on
    /// Enter.
    /// </summary>
    [Theory]
    [InlineData(BTN_OK, "btn_ok", Click_OK, Click_OK)]
    [InlineData(BTN_OK_CANEL, "btn_canel btn_ok", Click_OK, Click_Canel)]
    [InlineData(BTN_CLOSE, "Btn_Close btn_canel", Click_Canel, Click_Canel)]
    [InlineData(BTN_OK_CLOSE, "Btn_Close btn_ok", Click_OK, Click_Canel)]
    [InlineData(BTN_Tog_OK_CLOSE, "Btn_Close Toggle btn_ok", Click_OK, Click_Canel)]
    [InlineData(BTN_Tog_OK, "Toggle btn_canel btn_ok", Click_OK, Click_Canel)]
    public void Each_set_has_its_buttons_and_keys(
        EMessageBtnType set, string controls, EMessageBtnClickType enter, EMessageBtnClickType escape)
    {
        Ask("first", set);
        Ask("second", set);
        Assert.Equal(controls, string.Join(' ', Box.Object.GetAllBelow<UIEventSend>().Select(sender => sender.Name)));

        Press(Key.Enter);
        Assert.Equal("second", TextOf(Box, "Box/Content"));
        Press(Key.Escape);

        Assert.Equal([("first", enter), ("second", escape)], _answers);
        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UIMessageTip));
    }

    [Fact]
    public void A_question_after_a_long_text_is_shown_whole()
    {
        // The long text changes the layout of the box. The 30 characters after it must still get
        // their two lines.
        Ask(new string('长', 120), BTN_OK);
        Press(Key.Enter);
        Ask(new string('短', 30), BTN_OK);
        Assert.Equal(2, Box.Find<Label>("Box/Content").LineCount);
    }

    [Fact]
    public void Enter_struck_twice_answers_one_question_and_says_no_to_what_cannot_be_undone()
    {
        Ask("first", BTN_OK_CANEL);
        Ask("second", BTN_OK_CANEL);
        // Lets the pause pass in which a newly opened box ignores keys, so the first of the two
        // strikes counts. The second then falls into the pause of the next question.
        Seconds(0.5f);
        StrikeTwice(Key.Enter);
        Assert.Equal([("first", Click_OK)], _answers);

        Press(Key.Enter);
        Assert.Equal(2, _answers.Count);

        // For a final question Enter means no: the callback must not run, and the box must still
        // be empty afterwards.
        WindowMessageTips.ConfirmFinal("gone for good?", () => Assert.Fail("Enter alone has agreed."));
        Press(Key.Enter);
        Assert.Null(Box.Current);
    }

    [Fact]
    public void A_confirmed_tick_answers_the_waiting_and_later_boxes_of_its_key_and_a_refused_one_does_not()
    {
        // All three share Ask's default key. The tick on the refused one is not kept, so the next
        // has to be ticked again; its confirmation then answers the waiting one, and also the
        // later one, although that has another set of buttons.
        foreach (string text in (string[])["refused", "ticked", "waiting"]) Ask(text, BTN_Tog_OK_CLOSE);
        Ask("other", BTN_Tog_OK_CLOSE, key: "ET_Hero");
        Click(Box, "Box/Toggle");
        Click(Box, "Box/Frame/Btn_Close");
        Click(Box, "Box/Toggle");
        Click(Box, "Box/btn_ok");
        Ask("later", BTN_Tog_OK);

        Assert.Equal(
            [("refused", Click_Canel), ("ticked", Click_OK), ("waiting", Click_OK), ("later", Click_OK)], _answers);
        Assert.Equal("other", Box.Current!.Text);
    }

    [Fact]
    public void What_the_game_asks_again_and_again_is_answered_once_and_takes_a_ticked_no()
    {
        // The second request for the same text is dropped while the first is open, so one click
        // leaves the box empty. Without a tick the question may come back, as the next round
        // needs.
        AskTwice();
        Click(Box, "Box/Frame/Btn_Close");
        Seconds(0.1f);
        Assert.Null(Box.Current);

        AskTwice();
        Click(Box, "Box/Toggle");
        Click(Box, "Box/Frame/Btn_Close");
        // KeepsRefusal makes the ticked no last, unlike in the test above, so nothing is shown
        // now.
        AskTwice();
        Assert.Null(Box.Current);

        static void AskTwice()
        {
            for (int i = 0; i < 2; i++)
            {
                Box.AskWhenFree(new MessageQuestion { Text = "吃力？", Buttons = BTN_Tog_OK_CLOSE, TickKey = "慢", KeepsRefusal = true });
            }
        }
    }

    [Fact]
    public void An_invitation_that_runs_out_takes_no_other_question_with_it()
    {
        Ask("question", BTN_OK_CANEL);
        MessageQuestion invitation = Ask("invitation", BTN_OK_CANEL);
        // The invitation is withdrawn while it waits behind the question. The second call finds it
        // gone and must not close what stands in front.
        Box.CloseCurMessageTipForTeamInvite(invitation);
        Box.CloseCurMessageTipForTeamInvite(invitation);

        Assert.Equal([("invitation", Click_Canel)], _answers);
        Assert.Equal("question", Box.Current!.Text);
    }

    [Fact]
    public void A_long_text_stays_clear_of_the_buttons_and_the_next_box_has_its_usual_size()
    {
        Ask("usual", BTN_OK);
        float usual = Box.Find<Widget>("Box/Frame/Bg").Height;
        Ask(new string('灯', 200), BTN_OK);
        Ask("usual", BTN_OK);
        // Answers the first question, which brings up the long one. Its frame has grown, and the
        // last question must get back the height measured at the start.
        Press(Key.Enter);
        Seconds(0.5f);

        Label content = Box.Find<Label>("Box/Content");
        // The lower bound shows that the text is really long, the upper one that it fits into its
        // label.
        Assert.InRange(content.PrintedSize.Y, usual / 2, content.Height);
        Assert.True(content.WorldBounds.Intersect(Box.Find<Widget>("Box/btn_ok").WorldBounds).IsEmpty);

        Click(Box, "Box/btn_ok");
        Assert.Equal(usual, Box.Find<Widget>("Box/Frame/Bg").Height);
    }

    [Theory]
    [InlineData("btn_ok", true)]
    [InlineData("btn_canel", false)]
    public void A_guild_invitation_is_answered_once_however_often_it_came_meanwhile(string button, bool agrees)
    {
        var invitation = new ResUnionInviteMessage { entity = new UnionEntity { unionEntutyId = 7 }, sendInvitePlayerId = 9 };
        Box.OnUnionInviteMessage(invitation);
        // The same guild asks again while its invitation is open. The two frames after the click
        // would bring up a second box, and Sent would find a second reply.
        Box.OnUnionInviteMessage(invitation);
        Click(Box, $"Box/{button}");
        Frames(2);
        Assert.Null(Box.Current);

        ReqUnionAgreeInviteMessage reply = Assert.Single(Sent<ReqUnionAgreeInviteMessage>());
        Assert.Equal((agrees, 7, 9), (reply.isAgree, reply.unionId, reply.sendInvitePlayerId));
    }

    [Fact]
    public void An_invitation_waits_for_the_end_of_a_death()
    {
        var death = Open<Window>(UI_ID_ENUM.UIDeath);
        Box.OnUnionInviteMessage(new ResUnionInviteMessage { entity = new UnionEntity { unionEntutyId = 7 }, sendInvitePlayerId = 9 });
        Box.ShowMessageTip("mine");
        // A death holds back the invitation, but not a message of the player's own game, which
        // must not queue behind it.
        Assert.Equal("mine", Box.Current?.Text);
        Click(Box, "Box/btn_ok");
        Frames(2);
        Assert.Null(Box.Current);

        death.Close();
        Frames(2);
        Assert.NotNull(Box.Current);

        // Whoever has joined a guild meanwhile is asked into no other.
        Player.MainPlayer.UnionHeadName = "听更小筑";
        Frames(2);
        Assert.Null(Box.Current);
    }

    [Fact]
    public void An_invitation_waits_for_a_pause_in_writing_and_takes_neither_letters_nor_caret()
    {
        // The invitation is held until about ten seconds have passed without a letter: 8 are too
        // few, and the second letter starts the count again, so it is there after 8 + 4.
        var mail = Open<UIMail>(UI_ID_ENUM.UIMail, "客");
        Click(mail, "Box/Letter/Input_msg");
        Write("灯");
        Box.OnUnionInviteMessage(new ResUnionInviteMessage { entity = new UnionEntity { unionEntutyId = 7 } });
        Seconds(8);
        Write("下");
        Seconds(8);
        Assert.Null(Box.Current);

        Seconds(4);
        Click(Box, "Box/btn_canel");
        // Written without another click into the field, so the letter arrives only if the box has
        // given the focus back.
        Write("见");
        Assert.Equal("灯下见", mail.Find<TextInput>("Box/Letter/Input_msg").Value);

        // Whoever reads it after a pause answers it by the keys as well, and then writes on.
        Box.OnUnionInviteMessage(new ResUnionInviteMessage { entity = new UnionEntity { unionEntutyId = 9 } });
        Seconds(11);
        Assert.NotNull(Box.Current);
        Press(Key.Escape);
        Assert.Null(Box.Current);
        Write("。");
        Assert.Equal("灯下见。", mail.Find<TextInput>("Box/Letter/Input_msg").Value);

        // A letter without a pause would outlast it.
        Box.OnUnionInviteMessage(new ResUnionInviteMessage { entity = new UnionEntity { unionEntutyId = 8 } });
        // No pause here is longer than about 8.2 seconds, so the rule above would never let the
        // box through. It is still absent when the fifth letter is written, after some 33 seconds,
        // and must be there after 41, which shows a limit to the whole wait.
        for (int i = 0; i < 5; i++)
        {
            Assert.Null(Box.Current);
            Write("灯");
            Seconds(8.2f);
        }

        Assert.NotNull(Box.Current);

        static void Write(string text)
        {
            Input.Post(InputEvent.Typed(text));
            Frames();
        }
    }

    [Fact]
    public void An_answer_by_Enter_writes_nothing_and_one_that_ends_a_composition_is_no_answer()
    {
        var mail = Open<UIMail>(UI_ID_ENUM.UIMail, "客");
        Click(mail, "Box/Letter/Input_msg");
        Input.Post(InputEvent.Typed("灯"));
        // No box is open yet, so this Enter belongs to the letter and gives the one line break
        // expected at the end.
        Strike(Key.Enter);
        Input.Post(InputEvent.Composing("xia", 3));
        Frames();
        Ask("?", BTN_OK_CANEL);
        Seconds(11);
        // The composition is still open, so this Enter goes to the input method and must not
        // answer the question, even after 11 quiet seconds.
        Strike(Key.Enter);
        Assert.Empty(_answers);

        Input.Post(InputEvent.Typed("下"));
        Seconds(11);
        Input.Post(InputEvent.KeyDown(Key.Enter));
        Frames();
        // The key is still held after its answer closed the box. The repeat must neither answer
        // again nor add a second line break to the letter.
        Input.Post(InputEvent.KeyDown(Key.Enter) with { IsRepeat = true });
        Frames();
        Assert.Single(_answers);
        Assert.Equal("灯\n下", mail.Find<TextInput>("Box/Letter/Input_msg").Value);
    }

    [Fact]
    public void The_press_that_ends_the_writing_reaches_what_it_is_meant_for()
    {
        const string letter = "Box/Letter/Input_msg";
        var mail = Open<UIMail>(UI_ID_ENUM.UIMail, "客");
        Click(mail, letter);
        // One click both ends the writing and reaches the other window, which leaves no field
        // focused.
        Click(Open<UIIntensify>(UI_ID_ENUM.UI_Intensify), "Outside");
        Assert.Null(TextInput.Focused);

        Click(mail, letter);
        Box.OnUnionInviteMessage(new ResUnionInviteMessage { entity = new UnionEntity { unionEntutyId = 7 } });
        // The invitation is pending during this click. It must not come up under the pointer and
        // take the press: the mail closes, and the box follows a little later, without the long
        // pause that writing demands.
        Click(mail, "Box/Frame/Button_close");
        Seconds(0.5f);
        Assert.Equal((false, null), (mail.Object.ActiveSelf, Box.Current));

        Seconds(1);
        Assert.NotNull(Box.Current);
    }

    [Fact]
    public void A_box_that_something_closes_forgets_its_questions_and_an_unseen_invitation_comes_next()
    {
        Ask("seen", BTN_OK);
        Ask("behind it", BTN_OK);
        Box.OnUnionInviteMessage(new ResUnionInviteMessage { entity = new UnionEntity { unionName = "听更小筑" } });
        // Closes the box from outside. Both questions are forgotten with no callback run, while
        // the invitation, which had not been shown yet, takes its turn.
        Ui.CloseFeatureWindows(static _ => true);
        Frames(2);
        Assert.Contains("听更小筑", Box.Current!.Text);

        Press(Key.Escape);
        Assert.Null(Box.Current);
        Assert.Empty(_answers);
    }

    [Fact]
    public void The_input_box_keeps_a_refused_text_and_hands_over_an_accepted_one()
    {
        List<string> names = [];
        WindowInputTips box = WindowInputTips.Instance!;
        box.ShowInputTip("改名", "新名字", 4, names.Add, text => text.Length < 2 ? "太短" : null);
        // The space is trimmed before the check, which leaves one character and brings the fault.
        // The box stays open with its text.
        Input.Post(InputEvent.Typed(" 灯"));
        Press(Key.Enter);
        Assert.Equal("太短", TextOf(box, "Box/Fault"));

        // The field holds at most four characters, the space included: the space, 灯, 守 and 夜. The
        // last letter is cut off, and trimming gives 灯守夜.
        Input.Post(InputEvent.Typed("守夜人"));
        Press(Key.Enter);
        Assert.Equal(["灯守夜"], names);

        box.ShowInputTip("改名", "新名字", 4, names.Add);
        Press(Key.Escape);
        Assert.Single(names);
        Assert.False(box.Object.ActiveSelf);
        Assert.Null(Box.Current);

        // The rename card brings its own rule to the same box, so a single character is refused
        // with the game's message.
        GameObjectManager.Instance.AskForNewName(GoodsTemplateData.FindTemplate(GoodsId.RoleRenameCard)!);
        Input.Post(InputEvent.Typed("灯"));
        Press(Key.Enter);
        Assert.Contains("至少要两个字", TextOf(box, "Box/Fault"));
    }

    /// <summary>
    /// Texts share a tick key unless a test names another. The returned question lets a test
    /// withdraw exactly this one.
    /// </summary>
    private MessageQuestion Ask(string text, EMessageBtnType set, string key = "ET_Boss") =>
        Box.ShowMessageTip(set, text, key, answer => _answers.Add((text, answer)));
}
