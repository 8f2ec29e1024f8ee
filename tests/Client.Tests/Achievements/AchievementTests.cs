/*
 * Checks the achievement window and the tip that announces finished stages. Chain builds a chain's
 * state as the server would tell it, and Tell hands a whole list to the store's handler directly,
 * after which the window is read back by the stage ids in its grids. The tip is fed through the
 * handler for a single change instead. The steps of a test share one store and one window, so
 * their order matters.
 */
using com.proto;

namespace Kel.Tests;

public sealed class AchievementTests : HudTest
{
    private static GameObjectManager Store => GameObjectManager.Instance;

    [Fact]
    public void The_overview_shows_the_claimed_stage_while_the_list_shows_the_present_one()
    {
        // 1012 carries a claim time but is not marked as claimed, so the claim counts for the
        // stage before it: the overview names 1011 and the list 1012. Stage 77 is full, yet must
        // turn up nowhere.
        Tell(
            Chain(1012, reached: 3, claimedAt: 50),
            Chain(1021, reached: 10, finishedAt: 7),
            Chain(1031, reached: 0),
            Chain(1052, reached: 10, claimedAt: 90, isClaimed: true),
            Chain(5011, reached: 10, finishedAt: 9), Chain(77, reached: 10));
        UIAchievement window = Open<UIAchievement>(UI_ID_ENUM.UI_Achievement);
        // What waits to be claimed comes first, the latest finish leading (9, then 7), then what
        // was claimed (90, then 50).
        Assert.Equal([5011, 1021, 1052, 1011], Stages(window, "overView/recent/Grid"));
        Click(window, "AkeytogetBtn");
        Assert.Equal([102, 501], Assert.Single(Sent<ReqAchAwardMessage>()).subType);

        Click(window, "types/sortItem1");
        Assert.Equal([1021, 1031, 1012, 1052], Stages(window, "AchivementItemContent/panel/Grid"));

        Store.ResAchChangeMessage(new() { ach = Chain(5012, reached: 1) });
        Assert.Equal([1021, 1031, 1012, 1052], Stages(window, "AchivementItemContent/panel/Grid"));

        Store.Clear();
        Assert.Empty(Store.AchievementInfoDic);
    }

    [Fact]
    public void The_tip_shows_each_announced_stage_in_turn_and_leads_to_it()
    {
        UIAchivementTip tip = UIAchivementTip.Instance!;
        // 1021 has popType 0 and is passed over, so 5011 follows 1011.
        foreach ((int stage, int pop) in new[] { (1011, 1), (1021, 0), (5011, 1) })
        {
            AchInfo chain = Chain(stage, reached: 10);
            chain.popType = pop;
            Store.ResAchChangeMessage(new() { ach = chain });
        }

        Assert.Equal("初点灯", TextOf(tip, "content/name"));
        Seconds(5.5f);
        Assert.False(Shows(tip, "content"));
        Seconds(1);
        Assert.Equal("赶蛾子", TextOf(tip, "content/name"));

        // It would lie on the foe.
        Me.SetFightStatus(PersonBaseStatus.Fight);
        // Six seconds are longer than a showing lasts, so the tip returns afterwards only if the
        // fight does not use up its time.
        Seconds(6);
        Assert.False(Shows(tip, "content"));
        Me.SetFightStatus(PersonBaseStatus.Nothing);
        Seconds(0.5f);
        Assert.True(Shows(tip, "content"));

        // Nor is it lost behind a talk or a film, which take the main screen away.
        Main.Hide(false, false);
        Seconds(8);
        Main.Show();
        Frames(2);
        Assert.True(Shows(tip, "content"));

        Robot.Play("drag UI_AchievementTip/content 40 0");
        Assert.True(Shows(tip, "content"));
        Click(tip, "content");
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UI_Achievement));
        // Stage 5011 is listed under type 5, so the click must ask for that list and select that
        // stage.
        Assert.Equal(5, Assert.Single(Sent<ReqAchsMessage>()).type);
        Assert.True(UIAchievement.Instance!.Find<Toggle>("AchivementItemContent/panel/Grid/achiveItem5011").Value);
    }

    /// <summary>
    /// Every condition asks for 10, so a reached of 10 is a full stage. The chain's id is the stage
    /// without its last digit: 1012 gives 101.
    /// </summary>
    private static AchInfo Chain(int stage, long reached, long finishedAt = 0, long claimedAt = 0, bool isClaimed = false) => new()
    {
        subType = stage / 10,
        modelId = stage,
        finishTime = finishedAt,
        awardTime = claimedAt,
        isAward = isClaimed,
        conditions = { new AchCondition { value = 10, curValue = reached } },
    };

    private static void Tell(params AchInfo[] chains)
    {
        var list = new ResAchsMessage();
        list.achs.AddRange(chains);
        Store.ResAchsMessage(list);
    }

    private static IEnumerable<int> Stages(UIAchievement window, string grid) =>
        window.Find(grid).Children
            .Where(cell => cell.IsShown)
            .Select(cell => cell.Get<UIAchivementItem>()!.achiveServerData!.achiveData.q_id);
}
