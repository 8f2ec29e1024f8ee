/*
 * Checks jumps made by hand, jumps from the saddle and the jump points that carry a player over
 * water. The tests start a jump through the player, the keys or a Robot script, let time pass, and
 * wait for IsJump or HasControls to show that it is over. Several then demand that Corrections is
 * still zero, meaning that the server accepted the whole flight without putting the player back.
 */
using Kel.LocalServer;

namespace Kel.Tests;

public sealed class JumpTests : PlayerTest
{
    /// <summary>
    /// Template ids of two jump points. Each has two ends in the scene, which is why the switch
    /// list test expects counts of 2.
    /// </summary>
    private const int OverRiver = 90001;
    private const int OverLake = 90002;

    private static readonly Vector3 SouthBank = new(177, 0, 134);
    private static readonly Vector3 NorthBank = new(177, 0, 165);

    /// <summary>
    /// The end of the jump alone is not enough: steering must work and the main window, hidden
    /// during an automatic jump, must be back.
    /// </summary>
    private static bool HasControls => !Me.IsJump && !Me.IsAutoJump && !Me.isDisableDirController && WindowMain.isShow;

    /// <summary>
    /// Ends that exist but are switched off are left out.
    /// </summary>
    private static List<AutoJumpStart> ShownEnds(int id) =>
        Stage.FindAll<AutoJumpStart>().FindAll(end => end.Id == id && end.Object.ActiveInHierarchy);

    [Fact]
    public void Four_presses_make_four_leaps_and_a_fifth_none()
    {
        StartAt(Heath, 192, 60);
        using HeadlessClient watcher = Watcher();
        for (int press = 0; press < 5; press++)
        {
            Me.DoJump();
            Seconds(0.6f);
        }

        RunUntil(() => !Me.IsJump, seconds: 10);
        // Gives the last move time to reach the watcher.
        Seconds(0.2f);
        // Integer division leaves the stage of a move, so a status of 345060 would give 34, while
        // 125060 gives 12 and is filtered out. The fifth press must add nothing to the list.
        Assert.Equal(
            [30, 33, 34, 35, 36], MovesSeenBy(watcher).Select(move => move.status / 10000).Where(stage => stage >= 30));
        Assert.Equal(0, Corrections);
    }

    [Fact]
    public void A_jump_from_the_saddle_follows_the_getting_off()
    {
        StartAt(Heath, 192, 60);
        Me.SetMountID(10001);
        Seconds(0.5f);
        // Has to be set before the mount is taken away, because the jump begins inside that call,
        // as the check without a frame in between shows.
        MountManger.Instance.JumpAfterDownMount = true;
        Me.SetMountID(0);
        Assert.True(Me is { IsJump: true, IsRide: false });
        RunUntil(() => !Me.IsJump, seconds: 5);
        Assert.Equal(0, Corrections);
    }

    [Fact]
    public void Whoever_is_struck_in_the_air_can_strike_back_after_the_landing()
    {
        StartAt(Heath, 192, 60);
        Me.DoJump();
        Seconds(0.4f);
        // The blow lands on the server 0.4 seconds into the jump, while the player is in the air.
        Server.Get<Combat>().Engage(Server.Get<RoleFeature>().Players[0]);
        RunUntil(() => !Me.IsJump, seconds: 5);
        Seconds(0.2f);
        Assert.Equal(PersonBaseStatus.Fight, Me.FightStatus);
        Assert.True(Me.CanUseSkill());
    }

    [Fact]
    public void The_keys_steer_a_jump_and_the_run_goes_on_after_it()
    {
        StartAt(Heath, 192, 60);
        Hold(Key.W);
        Seconds(0.5f);
        Vector3 start = Me.Position;
        // Taken before the jump, so the dot product counts only progress in the direction of the
        // run: 8 ahead and 3 aside would count as 8.
        Vector3 ahead = Me.Object.Forward;
        Me.DoJump();
        RunUntil(() => !Me.IsJump, seconds: 5);
        Assert.InRange(Vector3.Dot(Me.Position - start, ahead), 5, 15);

        // The key is still held, so the run must resume without a new press.
        Seconds(0.3f);
        Assert.True(Me.IsUnderWay);
        Assert.Equal(0, Corrections);
    }

    [Fact]
    public void A_jump_point_carries_across_the_river_and_after_a_rest_back()
    {
        StartAt(Heath, 177, 130);
        Seconds(0.5f);
        Me.RunByHand(SouthBank);
        RunUntil(() => Me.IsAutoJump, seconds: 3);
        Assert.False(WindowMain.isShow);
        // The river is crossed along Z, so the jump's own heading lies on the lane and a heading
        // along X does not.
        Assert.True(TriggerTransmitTemplateData.IsOnLane(Heath, Me.Position, Me.AutoJumpDir.Flat().Normalized()));
        Assert.False(TriggerTransmitTemplateData.IsOnLane(Heath, Me.Position, Vector3.UnitX));

        RunUntil(() => HasControls, seconds: 10);
        // Standing on the far point for this long must not carry the player back.
        Seconds(4);
        Assert.True(Me.Position.DistanceXZ(NorthBank) < 1 && PlaceOnServer.DistanceXZ(NorthBank) < 1);

        // Steps off the point by 3 units and onto it again, which triggers the way back.
        Robot.Play("goto 177 168", "walk 177 165");
        RunUntil(() => Me.Position.DistanceXZ(SouthBank) < 1 && HasControls, seconds: 10);
        Assert.Equal(0, Corrections);
    }

    [Theory]
    [InlineData(false, 177, 174, 1)]
    [InlineData(true, 160, 174, 0)]
    public void An_automatic_walk_is_carried_only_towards_its_goal(bool isOnNorthBank, float toX, float toZ, int jumps)
    {
        StartAt(Heath, 177, 120);
        Vector3 point = isOnNorthBank ? NorthBank : SouthBank;
        Vector3 goal = new(toX, 0, toZ);
        List<Vector3> way = [];
        Navigation.FindPath(point, goal, way);
        // Puts the start 4 units behind the point, seen from the way to the goal, so that the walk
        // leads over it. If the way from (177, 134) led straight north, the start would be (177,
        // 130). Corners within 1 unit are skipped because they give no usable direction.
        Vector3 behindPoint = point - (4 * (way.First(corner => corner.DistanceXZ(point) > 1) - point).Flat().Normalized());
        Server.Execute($"teleport {Heath} {behindPoint.X} {behindPoint.Z}");
        Seconds(0.5f);
        int begun = 0;
        DelegateManager.OnMainPlayerJumpStart += () => begun++;
        Me.RunToUI(goal);

        RunUntil(() => !Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoFindPath), seconds: 30);
        // Several jumps on the way count as one; what matters is whether there was any.
        Assert.Equal(jumps, Math.Min(begun, 1));
        Assert.InRange(Me.Position.DistanceXZ(goal), 0, 2);
    }

    [Fact]
    public void A_point_that_asks_first_waits_for_the_answer_and_never_lands_in_the_lake()
    {
        StartAt(Heath, 227, 49);
        Robot.Play("wait 0.5", "walk 230 49", "wait open UIMessageTip", "wait 1");
        // The question has been open for a second, and the player still stands.
        Assert.False(Me.IsJump);

        Robot.Play("key Enter", "wait 1");
        RunUntil(() => HasControls, seconds: 10);
        Robot.Play("wait 1", "expect near 270 56");
        Assert.Equal(0, Corrections);
    }

    [Fact]
    public void A_change_of_map_in_mid_jump_gives_the_controls_back()
    {
        StartAt(Heath, 177, 131);
        Robot.Play("wait 0.5", "walk 177 134", "wait 1.5");
        // Makes sure that the teleport below really interrupts a jump.
        Assert.True(Me.IsAutoJump);

        Server.Execute($"teleport {Town}");
        WaitForMap(Town);
        Seconds(0.5f);
        Assert.True(HasControls);
        Robot.Play("expect near 128 60", "goto 128 66");
        // The jump points of the map left behind must be gone too.
        Assert.Empty(Stage.FindAll<AutoJumpStart>());
    }

    [Fact]
    public void A_switch_list_shows_what_it_names_whatever_else_is_in_it()
    {
        StartAt(Heath, 192, 60);
        TriggerTransmitManager triggers = TriggerTransmitManager.Instance;
        // Hidden by default, the lake's ends can appear only because the list names them. The
        // template outlives this test, so the finally block restores it.
        TriggerTransmitTemplateData.GetTemplate(OverLake)!.q_default_display = 0;
        try
        {
            triggers.ClearTriggerTransmitDic();
            // An unknown id and a word that is no number must not keep the last entry from being
            // read.
            triggers.ShowTTsByMessage($"404,gate,{OverLake}");
            triggers.CreateTriggerTransmitsInScene(Heath);
            // The second call must not double the ends.
            triggers.CreateTriggerTransmitsInScene(Heath);
            Seconds(0.5f);
            Assert.Equal((2, 2), (ShownEnds(OverRiver).Count, ShownEnds(OverLake).Count));

            triggers.ShowTTsByMessage("");
            // An empty list hides the lake again but leaves the river, which is shown by default.
            Assert.Equal((2, 0), (ShownEnds(OverRiver).Count, ShownEnds(OverLake).Count));
        }
        finally
        {
            TriggerTransmitTemplateData.GetTemplate(OverLake)!.q_default_display = 1;
        }
    }

    [Fact]
    public void A_jump_on_the_move_crosses_the_water_and_walks_the_rest()
    {
        StartAt(Heath, 183, 138);
        var goal = new Vector3(190, 0, 166);
        Assert.True(Me.Object.Add<AutoJumpOnMove>().Init(Me, goal, isAutoWay: false));
        // Landing is not enough: the player must also walk the rest to the goal and have the
        // controls back.
        RunUntil(() => Me.Position.DistanceXZ(goal) < 0.5f && HasControls, seconds: 15);
        Assert.Equal(0, Corrections);
    }
}
