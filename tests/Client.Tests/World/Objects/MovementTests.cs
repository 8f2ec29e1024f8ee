/*
 * Checks where a role is, how it faces and which pose it shows while it runs, casts, dashes, jumps
 * or rides on the level test field. Orders come in two ways: records as a server sends them go
 * through UpdateAbsInfo, and local orders through calls such as RunTo, PlayUseSkill or
 * PlayTranslate. After an order the tests step time and compare position and pose, so many of the
 * waits are worked out from distance and speed. An unmounted role covers 5 metres a second.
 */
using static Kel.PersonBaseStatus;

namespace Kel.Tests;

public sealed class MovementTests : ObjectTest
{
    private const int Hero = 1008;

    /// <summary>
    /// Home to East and East to Corner are 5 metres each, so either leg takes one second on foot.
    /// </summary>
    private static readonly Vector3 East = Home + new Vector3(5, 0, 0);
    private static readonly Vector3 Corner = East + new Vector3(0, 0, 5);

    [Fact]
    public void A_player_runs_through_the_announced_corners_without_a_halt_and_then_stands()
    {
        RoleObject role = Spawn();
        role.UpdateAbsInfo(Record(MOVE_PATROL, Home, Home, East, Corner));
        // The 10 metres take two seconds. The loop ends just short of that, so each checked frame
        // lies within the run.
        for (float time = 0; time < 1.9f; time += FrameLoop.DrivenStep)
        {
            Vector3 before = role.Position;
            Frames();
            Assert.Equal("run", Pose(role));
            // The lower bound catches a halt at a corner, the upper one a jump ahead: no frame may
            // cover more than its share of 5 metres a second.
            Assert.InRange(before.DistanceXZ(role.Position), 1e-6f, 5 * FrameLoop.DrivenStep + 0.001f);
        }

        Seconds(0.3f);
        AssertAt(Corner, role);
        Assert.Equal(("stand", STATIC_IDLE), (Pose(role), role.BaseStatus));
    }

    [Fact]
    public void A_new_course_keeps_the_stride_and_a_late_stop_keeps_the_facing()
    {
        RoleObject role = Spawn();
        role.UpdateAbsInfo(Record(MOVE_PATROL, Home, East));
        Seconds(0.5f);
        float stride = role.Animator!.NormalizedTime;
        role.UpdateAbsInfo(Record(MOVE_PATROL, role.Position, East + Vector3.UnitX));
        // With no next state and an unchanged time, the running animation was neither restarted
        // nor faded when the course changed.
        Assert.Equal((null, stride), (role.Animator.NextState, role.Animator.NormalizedTime));

        // The stop lies 0.4 metres behind the runner. It has to go back there without turning
        // round, so the yaw stays at 90 degrees, which is east.
        Vector3 stop = role.Position - new Vector3(0.4f, 0, 0);
        role.UpdateAbsInfo(Record(STATIC_IDLE, stop));
        Seconds(0.3f);
        AssertAt(stop, role);
        Assert.Equal(90, role.LocalRotation.Y, 1f);
    }

    [Fact]
    public void A_course_outlasts_the_wait_for_a_model_and_a_skill()
    {
        // The course is given before the model has arrived and must be kept until then.
        RoleObject role = Announce(Record(MOVE_PATROL, Home, East));
        Seconds(2);
        AssertAt(East, role);

        // The skill lasts 0.8 seconds and blocks movement for the first 0.5, so at 0.4 the role
        // still stands at East. The run takes one second and is checked at 1.7, so it must start
        // when the block ends; after the full skill it would arrive at 1.8.
        role.PlayUseSkill(ActionID.ATK_1, 0.8f, 0.5f);
        role.UpdateAbsInfo(Record(MOVE_PATROL, East, Corner));
        Seconds(0.4f);
        AssertAt(East, role);
        Seconds(1.3f);
        AssertAt(Corner, role);
    }

    [Fact]
    public void Who_turns_into_a_hero_on_the_way_runs_on()
    {
        RoleObject role = Spawn();
        Vector3 goal = Home + Vector3.UnitZ * 8;
        role.UpdateAbsInfo(Record(MOVE_PATROL, Home, goal));
        // Turns into the hero and back again while the same course is under way. Neither change of
        // model may stop it.
        foreach (int form in (int[])[Hero, 0])
        {
            role.SetHeroID(form);
            Seconds(0.5f);
            Assert.Equal("run", Pose(role));
        }

        Seconds(1.5f);
        AssertAt(goal, role);
        Assert.Equal("stand", Pose(role));
    }

    [Fact]
    public void A_change_of_speed_holds_at_once()
    {
        RoleObject role = Spawn();
        role.RunTo(East);
        // The speed changes after the run was ordered, so the distance of 3.5 metres shows that a
        // run in progress takes it over.
        role.SetSpeed(3500);
        Seconds(1);
        AssertAt(Home + new Vector3(3.5f, 0, 0), role);
    }

    /// <summary>
    /// The wanted speed is metres divided by time, held between 5 and 10: 12 in 2 gives 6, 50 in 2
    /// would be 25 and is cut to 10, and 1 in 2 is raised to 5. A time of zero or less behaves like
    /// a tenth of a second, so 0.7 metres give 7 and 3 metres reach the limit.
    /// </summary>
    [Theory]
    [InlineData(12, 2, 6)]
    [InlineData(50, 2, 10)]
    [InlineData(1, 2, 5)]
    [InlineData(3, 0, 10)]
    [InlineData(0.7f, -1, 7)]
    public void A_timed_run_lies_between_the_own_speed_and_the_limit(float metres, float time, float speed)
    {
        RoleObject role = Spawn();
        role.RunToInTime(Home + new Vector3(metres, 0, 0), time);
        Assert.Equal(speed, role.Get<NavAgent>()!.Speed, 0.01f);
    }

    [Fact]
    public void Only_a_run_that_arrives_calls_back()
    {
        RoleObject role = Spawn();
        var target = new SceneObject("Target") { Position = East };
        List<string> calls = [];
        // The role already stands at Home, and this callback is still not among the calls at the
        // end.
        role.RunTo(Home, () => calls.Add("on the spot"));
        role.RunTo(Corner, () => calls.Add("interrupted"));
        role.RunTo(target, 2, () => calls.Add("followed"));
        // The target moves after the order, but the run keeps to the place it had at the order.
        // East is 5 metres off and the run stops 2 short, hence the 3 metres from Home below.
        target.Position = Corner;
        Seconds(2);
        Assert.Equal(["followed"], calls);
        Assert.Equal(3, role.Position.DistanceXZ(Home), 0.1f);
        // The target at Corner is about 5.4 metres away, within the 10 allowed. No run starts, the
        // result is false and the callback runs at once.
        Assert.False(role.RunTo(target, 10, () => calls.Add("near enough")));
        Assert.Equal(["followed", "near enough"], calls);
    }

    [Fact]
    public void A_skill_yields_only_to_force_and_an_end_callback_runs_once()
    {
        RoleObject role = Spawn();
        role.RunTo(Corner);
        StatusBase status = role.PlayUseSkill(ActionID.ATK_2, 0.8f, 0.5f)!;
        List<int> ended = [];
        status.StatusEndCallback = () => ended.Add(1);
        // A plain Idle is refused while the skill blocks, and the refusal must not set off the end
        // callback.
        Assert.False(role.Idle());
        Assert.False(role.CanMove());
        Assert.Empty(ended);

        // Assigning a second callback does not drop the first: the list at the end holds both, in
        // this order.
        status.StatusEndCallback = () => ended.Add(2);
        Seconds(0.6f);
        AssertAt(Home, role);
        // After 0.6 seconds the block of 0.5 is over but the attack pose, which lasts 0.8, still
        // shows. The earlier run to Corner is not taken up again.
        Assert.Equal(("attack2", true), (Pose(role), role.CanMove()));
        Seconds(0.3f);
        Assert.Equal("stand", Pose(role));
        // The skill has already ended by itself, so stopping it twice by force must add no further
        // calls.
        status.StopAction(true);
        status.StopAction(true);
        Assert.Equal([1, 2], ended);
    }

    [Fact]
    public void A_dash_ends_at_its_goal_and_frees_the_caster()
    {
        RoleObject role = Spawn();
        role.PlayTranslate(new SkillTemplate { moveType = 2, q_movetime = 500, MoveHide = true }, East);
        // At 0.3 seconds the caster is already at the goal but still hidden. Only after the 0.5 of
        // the move is the model back and the caster free.
        Seconds(0.3f);
        AssertAt(East, role);
        Assert.False(role.MainModel!.ActiveSelf);
        Seconds(0.3f);
        Assert.True(role.MainModel.ActiveSelf);
        Assert.True(role.Idle());
    }

    /// <summary>
    /// The move distance is 4. Type 1 stops 1 metre before its target and goes no further than 4,
    /// so an aim of 10 gives 4, 3 gives 2 and 0.8 stays put. Type 2 goes the full 4 although the
    /// aim is 1. Type 0 stops half a metre short: 3 gives 2.5 and 0.3 stays put.
    /// </summary>
    [Theory]
    [InlineData(1, 10, true, 4)]
    [InlineData(1, 3, true, 2)]
    [InlineData(1, 0.8f, true, 0)]
    [InlineData(2, 1, false, 4)]
    [InlineData(0, 3, true, 2.5f)]
    [InlineData(0, 0.3f, false, 0)]
    public void Where_a_moving_skill_ends(int moveType, float aim, bool hasTarget, float end)
    {
        RoleObject caster = Announce();
        Vector3 point = Home + new Vector3(aim, 0, 0);
        RoleObject? target = hasTarget ? Announce(Record(STATIC_IDLE, point)) : null;
        Vector3 found = caster.GetPositionBySkill(
            new SkillTemplate { moveType = moveType, moveDistance = 4 }, point, target);
        Assert.Equal(0, found.DistanceXZ(Home + new Vector3(end, 0, 0)), 0.01f);
    }

    [Fact]
    public void Another_players_jump_is_replayed_and_a_run_follows_the_landing_at_once()
    {
        RoleObject role = Spawn();
        // In a jump record the target is a direction, not a place: the role moves on from x 10
        // along X, and after the next record along Z as well.
        role.UpdateAbsInfo(Record(DODGE_START, Home, Vector3.UnitX));
        Seconds(0.2f);
        role.UpdateAbsInfo(Record(DODGE_MOVE, role.Position, Vector3.UnitZ));
        float height = role.Position.Y;
        Seconds(0.1f);
        Assert.True(role.IsJump && role.Position.Y > height && height > 1);
        Assert.True(role.Position is { X: > 11, Z: > 10.5f });

        role.UpdateAbsInfo(Record(DODGE_JUMP_2, role.Position));
        Seconds(0.3f);
        Assert.Equal(("jump2", true), (Pose(role), role.Position.Y > 3));
        Seconds(0.4f);
        // The second leap is over but no landing has been announced, so it shows the falling pose
        // and waits.
        Assert.Equal("jumpdown", Pose(role));

        role.UpdateAbsInfo(Record(DODGE_FALL, East));
        Assert.Equal(("jumpend", false), (Pose(role), role.IsJump));
        role.UpdateAbsInfo(Record(MOVE_PATROL, East, Corner));
        // The 5 metres take one second, which leaves a tenth to spare. The landing pose may not
        // hold up the run.
        Seconds(1.1f);
        AssertAt(Corner, role);
    }

    [Fact]
    public void A_jump_whose_landing_is_lost_still_ends()
    {
        RoleObject role = Spawn();
        role.UpdateAbsInfo(Record(DODGE_START, Home));
        // No landing record follows the start. The jump must end by itself and leave the role on
        // the ground, able to stand.
        Seconds(3);
        AssertAt(Home, role);
        Assert.Equal((StatusType.Run, false, "stand"), (role.StatusType, role.IsJump, Pose(role)));
    }

    [Theory]
    [InlineData(110)]
    [InlineData(120)]
    public void Either_sex_sits_in_the_saddle_of_every_mount(int model)
    {
        RoleObject role = Spawn(person => person.modelId = model);
        foreach (MountTemplate row in MountTemplateData.Rows)
        {
            role.SetMountID(row.q_ID);
            Seconds(0.5f);
            AssertSeated("mstand");
            // Picks the end of the leg that is further than a metre away, so that each mount has
            // some distance to run.
            role.RunTo(role.Position.DistanceXZ(East) > 1 ? East : Home);
            Seconds(0.3f);
            AssertSeated("mrun");
            // Lets the run finish, so that the next mount is tried on a standing rider.
            Seconds(3);

            // A seated rider has a riding pose, and its model lies within 2 centimetres of the
            // seat point of the mount's model.
            void AssertSeated(string pose)
            {
                Assert.Equal(pose, Pose(role));
                Assert.InRange(Vector3.Distance(role.Mount!.MainModel!.Find(row.seatpoint)!.Position, role.MainModel!.Position), 0, 0.02f);
            }
        }
    }

    [Fact]
    public void Nobody_sits_before_the_mount_is_there()
    {
        RoleObject role = Spawn();
        role.SetMountID(Mule);
        Frames();
        // The mount object exists at once but its model does not. Until that has loaded, the role
        // must not sit on thin air.
        Assert.Equal((false, "stand"), (role.Mount!.CarriesRider, Pose(role)));

        RunUntil(() => role.Mount!.CarriesRider);
        Frames();
        Assert.Equal("mstand", Pose(role));
    }

    [Fact]
    public void A_rider_and_its_mount_run_and_halt_together()
    {
        RoleObject role = Spawn();
        role.UpdateAbsInfo(Record(MOVE_PATROL, Home, East, Corner));
        Assert.True(role.SetMountID(Mule));
        Seconds(1);
        MountObject mount = role.Mount!;
        Assert.Equal(("mrun", "run"), (Pose(role), Pose(mount)));
        // Only the body is lifted to the saddle. The role's own position stays on the ground,
        // which the check at Corner relies on.
        Assert.True(role.MainModel!.Position.Y > 0.3f && role.MainModel.Position.DistanceXZ(role.Position) < 0.5f);
        Seconds(1.5f);
        AssertAt(Corner, role);
        Assert.Equal(("mstand", "stand"), (Pose(role), Pose(mount)));

        Assert.False(role.SetMountID(0));
        Frames();
        // Dismounting has to clear the offset of the saddle, or the body would float beside the
        // role's position.
        Assert.Equal(("stand", Vector3.Zero, false), (Pose(role), role.MainModel.LocalPosition, mount.Exists()));
    }

    [Theory]
    [InlineData(Swordswoman)]
    [InlineData(20120)]
    public void A_rider_stays_in_the_saddle_of_every_mount_while_it_runs(int body)
    {
        foreach (MountTemplate row in MountTemplateData.Rows)
        {
            RoleObject role = Spawn(person =>
            {
                person.modelId = body;
                person.horseID = row.q_ID;
            });
            RunUntil(() => role.Mount?.MainModel is not null);
            role.RunTo(Home + Vector3.UnitX * 20);
            // Samples the run at eight moments, since the seat moves with the mount's animation
            // and one sample could miss a slip.
            for (int i = 0; i < 8; i++)
            {
                Seconds(0.1f);
                Assert.Equal(0, Vector3.Distance(role.MainModel!.Position, role.Mount!.MainModel!.Find(row.seatpoint)!.Position), 0.02f);
            }
        }
    }

    [Fact]
    public void A_crowd_changes_its_courses_without_garbage()
    {
        RoleObject[] crowd = [.. Enumerable.Range(0, 10).Select(_ => Spawn())];
        // The records are built before the measuring starts, so that their own memory is not
        // counted.
        com.proto.AbsInfo[] orders = [Record(MOVE_PATROL, Home, East, Corner), Record(STATIC_IDLE, Home)];
        // The lowest of three rounds is taken: a first round may still fill caches, and one round
        // without any allocation is proof enough.
        Assert.Equal(0, Enumerable.Range(0, 3).Min(_ => GarbageOfARound()));

        long GarbageOfARound()
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            foreach (com.proto.AbsInfo order in orders)
            {
                foreach (RoleObject role in crowd) role.UpdateAbsInfo(order);
                // Long enough to finish the 10 metre course, and then to stand at Home again for
                // the next round.
                Seconds(2.5f);
            }

            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }
}
