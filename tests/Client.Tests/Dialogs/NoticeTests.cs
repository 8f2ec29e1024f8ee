/*
 * Checks what the client tells the player without being asked: toasts, the wait window, running
 * banners, centre notices, short remarks and the progress bar. Each test triggers a notice through
 * the window's own call or a server message, lets time pass with Seconds and then looks at what is
 * shown or sent. Limits are tested from both sides, just before and just after the moment. Time
 * adds up within a test, so changing one step shifts the later ones.
 */
using com.proto;

namespace Kel.Tests;

public sealed class NoticeTests : DialogTest
{
    private static bool IsWaiting => Ui.isActiveWindow(UI_ID_ENUM.UIWaitServer);

    /// <summary>
    /// Repeats and the empty text are dropped on entry, so six calls leave three toasts. While
    /// others wait, the front one is gone within 1.2 s. The last one stays longer: it is still
    /// there 1.6 s after the second was last seen gone, and has left a second later.
    /// </summary>
    [Fact]
    public void Toasts_come_one_by_one_without_repeats_and_go_by_themselves()
    {
        foreach (string text in (string[])["一", "一", "", "二", "二", "三"]) UINormalTips.ShowNormalTip(text);
        Assert.Equal(["一", "二", "三"], Toasts);

        Seconds(1.2f);
        Assert.Equal(["二", "三"], Toasts);
        Seconds(1.2f);
        Assert.Equal(["三"], Toasts);
        Seconds(1.6f);
        Assert.Equal(["三"], Toasts);
        Seconds(1);
        Assert.Empty(Toasts);

        // The loading screen stops a toast from ageing unseen: nine seconds behind it cost
        // nothing, and the toast goes within six seconds of the screen closing.
        WindowLoading.Instance!.Open();
        UINormalTips.ShowNormalTip("账号在别处登录");
        Seconds(9);
        WindowLoading.Instance.Close();
        Assert.Single(Toasts);
        Seconds(6);
        Assert.Empty(Toasts);
    }

    [Fact]
    public void Only_the_newest_time_limit_ends_the_wait()
    {
        // The first limit would end the wait at 1.0 s. The second, set at 0.5 s, moves the end to
        // 2.5 s, so the wait still stands at 2.4 s and is gone at 2.6 s.
        WindowWaitServer.ShowWaitUI(1);
        Seconds(0.5f);
        WindowWaitServer.ShowWaitUI(2);
        Seconds(1.9f);
        Assert.True(IsWaiting);
        Seconds(0.2f);
        Assert.False(IsWaiting);
    }

    [Fact]
    public void A_wait_without_end_takes_all_input_until_it_offers_the_way_out()
    {
        // Opened without a time limit, the wait has to swallow clicks and Escape alike: the touch
        // lands on Block, and Escape neither closes the wait nor brings up a question. The button
        // to give up can be clicked after seven seconds.
        WindowWaitServer._Open();
        Press(Key.Escape);
        Assert.Equal("Block", Touch.HitTest(new Vector2(100, 100))?.Name);
        Assert.True(IsWaiting && Box.Current is null);

        Seconds(7);
        Click(WindowWaitServer.Instance!, "Face/Btn_GiveUp");
        Assert.False(IsWaiting);
    }

    [Fact]
    public void Giving_up_a_reconnect_leads_to_the_question_of_the_lost_connection()
    {
        SceneManager.Instance.currentScene = "map3800";
        WindowWaitServer._Open(WindowWaitServer.Reconnect, 60.0);
        // An ordinary wait of one second, asked for during a reconnect, must not replace it. The
        // label still counts the first attempt at second 7, long after that limit.
        WindowWaitServer.ShowWaitUI(1);
        Seconds(7);
        Assert.Contains("第1次", TextOf(WindowWaitServer.Instance!, "Face/Label"));

        Press(Key.Escape);
        MsgManager.Instance.OnOffline();
        Assert.Equal(LanguageTemplateData.GetString(711082), Box.Current?.Text);
    }

    [Fact]
    public void Ten_notices_wait_and_the_important_ones_come_first()
    {
        // Eleven notices go into a queue that keeps ten. The one that is lost is 0, the oldest of
        // the lowest rank; then 7 with rank 2 comes out first, 5 and 9 with rank 1 follow, and the
        // rest keep their order of arrival. Range reads Count once, before the first Dequeue
        // shrinks it.
        var queue = new NoticeQueue();
        for (int i = 0; i < 11; i++) queue.Add($"{i}", i switch { 5 or 9 => 1, 7 => 2, _ => 0 });

        Assert.Equal(
            "7 5 9 1 2 3 4 6 8 10", string.Join(' ', Enumerable.Range(0, queue.Count).Select(_ => queue.Dequeue())));
    }

    [Fact]
    public void A_banner_runs_to_its_end_before_the_next_and_names_its_items()
    {
        // The number in braces becomes the coloured name of the goods, and the one in angle
        // brackets becomes a text.
        Ui.ShowBroadcastTip("得到{1102001}<727112>");
        Ui.ShowBroadcastTip("其二");
        Label banner = UIBroadcast.Instance!.Find<Label>("top/clip/Label_Notice");
        Assert.Matches(@"^得到\[\w+\]【元宝】\[-\]加入$", banner.Text);

        // A question, as a result, holds it up.
        MessageQuestion question = Box.ShowMessageTip("？");
        Seconds(3);
        Assert.False(banner.Object.IsShown);
        question.Answer(EBtnType.OK);
        Press(Key.Enter);
        // The banner travels its own width plus 288 at 70 a second, so a width of 132 would take 6
        // s. The whole run is still ahead once the question is answered. The checks fall 0.1 s
        // before and 0.1 s after the end, and Width must be read while the first text is still in
        // the label.
        Seconds((banner.Width + 288) / 70 - 0.1f);
        Assert.StartsWith("得到", banner.Text);
        Seconds(0.2f);
        Assert.Equal("其二", banner.Text);
        Seconds(6);
        Assert.False(banner.Object.IsShown);
    }

    [Fact]
    public void Centre_notices_wait_at_the_login_and_then_follow_one_another()
    {
        SceneManager.Instance.currentScene = SceneManager.LoginScene;
        Ui.ShowHoveringTip("其一");
        Ui.ShowHoveringTip("其二");
        Label notice = UIBroadcast.Instance!.Find<Label>("center/clip/Label_Notice");
        Seconds(1);
        // A notice that comes at the login is kept, not dropped: it shows once the scene has
        // changed, and the second takes its place within the next three seconds.
        Assert.False(notice.Visible);

        SceneManager.Instance.currentScene = "map3800";
        Seconds(3);
        Assert.Equal(("其一", true), (notice.Text, notice.Visible));
        Seconds(3);
        Assert.Equal(("其二", true), (notice.Text, notice.Visible));
    }

    /// <summary>
    /// The remark is opened behind a question. After one second of waiting it still appears once
    /// the question is answered; after ten it is out of date and dropped.
    /// </summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(10, false)]
    public void Two_remarks_that_answer_each_other_are_told_soon_or_not_at_all(float secondsOfWaiting, bool areTold)
    {
        const int FirstForm = 1000043;
        MessageQuestion question = Box.ShowMessageTip("？");
        Ui.OpenTriggerCaseUI(FirstForm);
        Seconds(secondsOfWaiting);
        question.Answer(EBtnType.OK);
        Press(Key.Enter);
        Seconds(1);

        Assert.Equal(areTold, Ui.isActiveWindow(UI_ID_ENUM.UITriggerCase));
    }

    /// <summary>
    /// Both times are in milliseconds. An end time in the future beyond the countdown wins (3000
    /// over 2000), one that is already reached leaves the countdown in force, and a negative
    /// countdown still gives a bar of one second.
    /// </summary>
    [Theory]
    [InlineData(2000, 0, 2)]
    [InlineData(2000, 3000, 3)]
    [InlineData(-5, 0, 1)]
    public void A_full_bar_sends_its_choice_back_once(int countDown, long endsIn, float seconds)
    {
        GameApp.ServerTime = 1_000_000;
        UIMyProgressBar bar = UIMyProgressBar.Instance!;
        bar.ProgressBar = new ResProgressBarMessage
        {
            menuChoice = new MenuChoice { id = 5 },
            countDown = countDown,
            endTime = 1_000_000 + endsIn,
        };
        Seconds(seconds - 0.1f);
        Assert.True(bar.IsLoading);

        Seconds(0.3f);
        Assert.False(bar.IsLoading);
        Assert.Equal(5, Assert.Single(Sent<ReqMenuChoiceMessage>()).MenuChoice!.id);
    }

    [Fact]
    public void Walking_away_or_closing_ends_a_bar_without_an_answer()
    {
        UIMyProgressBar bar = UIMyProgressBar.Instance!;
        bar.ProgressBar = new ResProgressBarMessage { menuChoice = new MenuChoice { type = 9 }, countDown = 1000 };
        // A single unit of movement is enough to break off the first bar; the second is ended by
        // closing its window. Each gets two seconds, twice its countdown, in which a late answer
        // would show up.
        Player.MainPlayer.Object.Position += Vector3.UnitX;
        Seconds(2);
        bar.ProgressBar = new ResProgressBarMessage { menuChoice = new MenuChoice(), countDown = 1000 };
        Ui.CloseWindow(UI_ID_ENUM.UIProgressBar);
        Seconds(2);

        Assert.False(bar.IsLoading);
        Assert.Empty(Sent<ReqMenuChoiceMessage>());
    }
}
