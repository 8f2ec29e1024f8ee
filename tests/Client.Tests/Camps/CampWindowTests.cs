/*
 * Checks the window with the shares of the two camps, the window for joining one and the score
 * panel of their battle. Messages go to a window or to Hub, and simulated seconds then drive the
 * countdowns, whose lengths the waits are chosen to straddle.
 */
using com.proto;

namespace Kel.Tests;

public sealed class CampWindowTests : HudTest
{
    private static MsgManager Hub => MsgManager.Instance;

    /// <summary>
    /// Missing, single or zero counts give halves. 9 against 1 would be 90% and is held at 60%. 17
    /// of 40 is 42.5%, shown as 42%, and the other camp gets the rest, 58%, so that both make 100.
    /// </summary>
    [Theory]
    [InlineData("50%", "50%")]
    [InlineData("50%", "50%", 7)]
    [InlineData("50%", "50%", 0, 0)]
    [InlineData("60%", "40%", 9, 1)]
    [InlineData("42%", "58%", 17, 23)]
    public void The_shares_of_the_camps_are_whole_and_near_each_other(string dawn, string dusk, params int[] counts)
    {
        UIFaction window = Open<UIFaction>(UI_ID_ENUM.UIFaction);
        var info = new ResFactionInfoMessage();
        info.nums.AddRange(counts);
        window.OnResFactionInfoMessage(info);
        Assert.Equal((dawn, dusk), (TextOf(window, "Box/Shares/Dawn"), TextOf(window, "Box/Shares/Dusk")));
        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UIWaitServer));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_player_without_a_camp_is_given_the_proposed_one_after_half_a_minute(bool hasNone)
    {
        var window = Open<UIJoinFaction>(UI_ID_ENUM.UIJoinFaction);
        Hub.ResFactionChoiceMessage(new() { bySystem = hasNone, faction = 2 });
        Seconds(25);
        Assert.Equal(0, Assert.Single(Sent<ReqFactionChoiceMessage>()).type);

        // It rests while he is asked whether to join the other one, unless he has gone away over that.
        Click(window, "Box/Camp1/JoinCamp1");
        // 25 seconds of the half minute have gone, so without the rest the choice would be sent 5
        // seconds into these 50.
        Seconds(50);
        Assert.Empty(Sent<ReqFactionChoiceMessage>());

        Seconds(20);
        // After 70 seconds with the question open, a player without a camp gets the proposed one,
        // faction 2, and the question closes. For the other it stays and nothing is sent.
        Assert.Equal(!hasNone, WindowMessageTips.Instance!.Object.ActiveSelf);
        Assert.Equal(
            hasNone ? [(2, 2)] : [], Sent<ReqFactionChoiceMessage>().Select(choice => (choice.type, choice.faction)));
    }

    [Fact]
    public void The_score_panel_follows_the_camps_battle_and_closes_at_its_latest_end()
    {
        UICampBattleScore panel = WindowMain.Instance!.uiBottomRight!.CampBattleScorePanel;
        // The second message moves the end from 1 second to 6, so at 4 seconds the panel must
        // still be open, and at 9 closed.
        foreach (int seconds in new[] { 1, 6 })
            Hub.OnResFactionBattleInfoMessage(
                new() { timeEnd = GameApp.ServerTime + seconds * 1000, aIntegral = 1, bIntegral = 2, meIntegral = 3 });
        // This message has no own score, so the 3 from before has to remain.
        Hub.OnResFactionBattleIntegralMessage(new() { aIntegral = 40, bIntegral = 50 });
        Seconds(4);
        Assert.Equal(("40", "50", "我的积分 3"), (TextOf(panel, "LbXianScore"), TextOf(panel, "LbMoScore"), TextOf(panel, "LbMyScore")));
        Assert.True(panel.Object.IsActiveSelf());

        Seconds(5);
        Assert.False(panel.Object.IsActiveSelf());
        // An own score alone opens the panel again, but the 40 of the ended battle must be gone.
        Hub.OnResFactionBattleMeIntegralMessage(new() { integral = 7 });
        Assert.True(panel.Object.IsActiveSelf());
        Assert.Equal(("", "我的积分 7"), (TextOf(panel, "LbXianScore"), TextOf(panel, "LbMyScore")));

        Hub.Raise(new MapLeaving(null));
        Assert.False(panel.Object.IsActiveSelf());
    }
}
