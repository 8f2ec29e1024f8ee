/*
 * Checks how newly opened functions are presented to the player one after another, and how a guide
 * follows. ShowNewFunByType puts a function in line; when its showcase ends, NewFunctionEnd is
 * raised and the function is found in Unlocked. The player's tasks are paused meanwhile, and a
 * following guide keeps them so. Tests that expect a guide first clear DoneGroupIdList, since a
 * group listed there counts as done.
 */
namespace Kel.Tests;

public sealed class ShowcaseTests : PlayerTest
{
    private static List<int> Unlocked => GameApp.Account.SelectPlayer!.functionValue;

    [Fact]
    public void Functions_are_shown_in_turn_and_the_notice_moves_on_to_the_next()
    {
        StartAt(Town, 128, 60);
        List<(int Function, double At)> ends = [];
        DelegateManager.NewFunctionEnd += id => ends.Add((id, Time.Now));
        // All three are asked for at once, so the order and the gaps between their ends show that
        // they wait for each other.
        foreach (int function in new[] { 100, 101, 226 }) DataManager.Instance.ShowNewFunByType(function);
        Seconds(1);
        Assert.True(Me.AiTaskContainer.Pause);
        // A function is not unlocked when it is asked for, but only later in its showcase.
        Assert.DoesNotContain(100, Unlocked);

        RunUntil(() => ends.Count == 3, seconds: 15);
        Seconds(0.5f);
        Assert.Equal([100, 101, 226], ends.Select(end => end.Function));
        // Measured from one end to the next: 3.25 seconds for 101 and 2.25 for 226, each give or
        // take 0.2.
        Assert.Equal(3.25, ends[1].At - ends[0].At, 0.2);
        Assert.Equal(2.25, ends[2].At - ends[1].At, 0.2);
        Assert.False(Me.AiTaskContainer.Pause);
        Assert.Equal("坐骑", TextOf(WindowMain.Instance!.uiFunctionNotice!, "Content/TitleLabel"));

        Click(WindowMain.Instance.uiFunctionNotice!, "Content/CommonIcon");
        RunUntil(() => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIFunctionNoticeTip));
        Assert.Contains(
            "灯骡", TextOf(UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UIFunctionNoticeTip)!, "DetailInfo"));
    }

    [Fact]
    public void A_showcase_gives_way_to_the_greeting_and_its_guide_keeps_the_tasks_paused()
    {
        StartAt(Town, 128, 60);
        NoviceGuideManager.Instance.DoneGroupIdList.Clear();
        DataManager.Instance.ShowNewFunByType(226);
        Seconds(1);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_FirstGame);
        // Longer than a whole showcase takes, so a function that is still locked shows that the
        // greeting holds it up.
        Seconds(4);
        Assert.False(UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UINewFunction)!.Find("FlyObj").IsShown || Unlocked.Contains(226));

        UIManager.Instance.CloseWindow(UI_ID_ENUM.UI_FirstGame);
        Seconds(3);
        // The showcase is over by now, so it is the guide that keeps the pause; GuideOver then has
        // to lift it.
        Assert.True(Unlocked.Contains(226) && NoviceGuideManager.Instance.IsOnGuiding && Me.AiTaskContainer.Pause);
        WindowNoviceGuide.Instance!.GuideOver();
        Assert.False(Me.AiTaskContainer.Pause);
    }

    [Fact]
    public void A_guide_waits_until_the_window_is_closed_that_was_opened_during_the_showcase()
    {
        StartAt(Town, 128, 60);
        NoviceGuideManager.Instance.DoneGroupIdList.Clear();
        DataManager.Instance.ShowNewFunByType(2);
        Seconds(1);
        Window window = Open<UIAchievement>(UI_ID_ENUM.UI_Achievement);
        Seconds(8);
        // Eight seconds are ample for the showcase itself, so only the open window can be holding
        // the guide back.
        Assert.False(NoviceGuideManager.Instance.IsOnGuiding);

        window.Close();
        RunUntil(() => NoviceGuideManager.Instance.IsOnGuiding, seconds: 6);

        // Opened while the guide is already on, the same window must not end it.
        Open<UIAchievement>(UI_ID_ENUM.UI_Achievement);
        Seconds(8);
        window.Close();
        Seconds(1);
        Assert.True(NoviceGuideManager.Instance.IsOnGuiding);
    }

    [Fact]
    public void The_icon_lands_on_its_button_in_a_list_that_was_folded()
    {
        StartAt(Town, 128, 60);
        WindowMain.Instance!.uiTopRight!.OnSetTopRightButList(false);
        Seconds(1);
        // NaN is not less than 5, so the test also fails if the event is never raised.
        float missed = float.NaN;
        // Measured inside the event, at the moment of landing.
        DelegateManager.NewFunctionEnd += id => missed = Vector3.Distance(
            UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UINewFunction)!.Find("FlyObj").Position,
            UIManager.Instance.FindFunctionButton(id)!.Position);

        DataManager.Instance.ShowNewFunByType(1520);
        RunUntil(() => Unlocked.Contains(1520));
        Assert.True(UIManager.Instance.IsShowTopRight && missed < 5, $"It missed by {missed}.");
    }

    [Fact]
    public void A_guide_waits_for_the_item_that_it_speaks_of_and_stays_away_once_its_quest_is_done()
    {
        const int Friends = 125;
        const int TreasureHunt = 1626;
        StartAt(Town, 128, 60);
        NoviceGuideManager.Instance.DoneGroupIdList.Clear();
        DataManager.Instance.ShowNewFunByType(TreasureHunt);
        Seconds(3);
        // The function's showcase has had its time, but the item is not in the bag yet, so no
        // guide may begin.
        Assert.False(NoviceGuideManager.Instance.IsOnGuiding);

        Server.Execute("give 1472001 1");
        Server.Execute($"teleport {Heath} 192 22");
        WaitForMap(Heath);
        RunUntil(() => NoviceGuideManager.Instance.IsOnGuiding);
        WindowNoviceGuide.Instance!.GuideOver();

        // Put straight into the client's list as finished, so the function still unlocks but its
        // guide is left out.
        QuestManager.Instance.AllQuestList.Add(new Quest { modelID = 1001016, mQuestState = EQuestState.Over });
        DataManager.Instance.ShowNewFunByType(Friends);
        Seconds(3);
        Assert.True(Unlocked.Contains(Friends) && !NoviceGuideManager.Instance.IsOnGuiding);
    }
}
