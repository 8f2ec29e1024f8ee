/*
 * Plays a client against a local server and checks how keys, stick, taps and automatic walks move
 * the player. A test places him with StartAt, posts input or calls his methods, lets time run with
 * Seconds, Frames or RunUntil, and then reads his position and whether his Agent has a path. Input
 * takes effect as frames pass, so an assertion without a wait before it would see the old state.
 * Several tests also compare with the other side: what a second client hears, where the server
 * places the player, and how many Corrections have been counted.
 */
using com.proto;
using Kel.LocalServer;

namespace Kel.Tests;

public sealed class SteeringTests : PlayerTest
{
    /// <summary>
    /// The wild steering presses and releases these at random and lets go of them all before its
    /// final checks.
    /// </summary>
    private static readonly Key[] RunningKeys = [Key.W, Key.A, Key.S, Key.D];

    [Fact]
    public void Another_client_hears_of_a_run_at_once_and_then_only_of_changes()
    {
        StartAt(Town, 128, 60);
        using HeadlessClient watcher = Watcher();

        Hold(Key.W);
        Seconds(0.05f);
        // MovesSeenBy yields what has come since it was last asked: this single move is a run and
        // the single one after LetGo is a stop, which one growing list could not satisfy.
        AbsInfo start = Assert.Single(MovesSeenBy(watcher));
        Assert.Equal(PersonBaseStatus.MOVE_PATROL, StateWord.BaseOf(start.status));
        // The first message already names a goal more than 5 m ahead of the start at z = 60, so
        // the watcher can keep the runner moving without hearing more.
        Assert.True(start.targetPosition[0].z > 65);

        Seconds(3);
        Assert.InRange(MovesSeenBy(watcher).Count, 1, 3);
        // The run has lasted 0.05 s and then 3 s, hence 3.05 s at the player's speed, counted from
        // z = 60.
        Assert.Equal(60 + 3.05f * WorldMeasures.MetresPerSecond(Me.Speed), Me.Position.Z, tolerance: 0.2f);

        LetGo(Key.W);
        Seconds(1);
        AbsInfo stop = Assert.Single(MovesSeenBy(watcher));
        Assert.Equal(PersonBaseStatus.STATIC_IDLE, StateWord.BaseOf(stop.status));
        Assert.Equal(0, stop.position!.ToVector3().DistanceXZ(Me.Position), tolerance: 0.01f);
    }

    [Fact]
    public void What_the_player_has_left_behind_is_no_longer_selected()
    {
        StartAt(Heath, 170, 57);
        Monster moth = GameObjectManager.Instance.GetrMapObject<Monster>(monster => monster.CanBeSelect(Me) && monster.CanBeHurt())!;
        UIManager.Instance.SetSelectObject(moth);
        Assert.True(WindowMain.Instance!.uiTop!.IsHeadShown);

        // The jump stays on the same map, so it is the distance of some 194 m that must drop the
        // selection, not a change of map.
        Server.Execute($"teleport {Heath} 192 250");
        Seconds(1);
        Assert.Equal((null, false), (UIManager.Instance.SelectObject, WindowMain.Instance.uiTop.IsHeadShown));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // whoever ran on would be too far away to answer
    public void A_dialog_or_a_talk_stops_a_run_by_keys(bool isTalk)
    {
        StartAt(Town, 128, 60);
        Hold(Key.W);
        Seconds(0.5f);
        // The lines have to be in place before OnQuestTalk is raised, as that call carries none
        // itself.
        QuestManager.Instance.dialogueModel = [new DialogueModel { roleID = 60060, dialogueTxt = "夜还长" }];
        if (isTalk) DelegateManager.OnQuestTalk!(false);
        else App.ShowExitGameDialogBox();
        Seconds(0.3f);
        Vector3 stopped = Me.Position;
        Seconds(1);
        // He must have got beyond z = 61 from 60; otherwise a run that never began would pass as
        // one that was stopped.
        Assert.True(stopped.Z > 61);
        Assert.Equal(stopped, Me.Position);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_key_that_is_held_through_a_door_leads_on_until_it_is_let_go(bool looksAhead)
    {
        StartAt(Heath, 192, 26);
        Orbit.Heading = 180;
        Hold(Key.W);
        WaitForMap(Town);
        Vector3 arrival = Me.Position;
        Seconds(1);
        // Thirty turns of 6 degrees bring the camera right round. The key has been held since
        // before the door, so he must still go on towards smaller z and not turn back with the
        // view.
        for (int turn = 0; looksAhead && turn < 30; turn++)
        {
            Orbit.Heading += 6;
            Frames(1);
        }

        Seconds(3);
        Assert.Equal(Town, Me.MapModelID);
        Assert.True(Me.Position.Z < arrival.Z - 10);

        // Whoever looks ahead steers by the camera again, and the others as soon as they have let go.
        if (looksAhead) Orbit.Heading = 90;
        else LetGo(Key.W);
        Seconds(0.2f);
        Vector3 ahead = Player.SeenFromCamera(Vector3.UnitZ);
        Vector3 turned = Me.Position;
        Hold(Key.W);
        Seconds(1);
        // The dot product measures only the way made along the camera's view, so running 2 m
        // sideways would not do.
        Assert.True(Vector3.Dot(Me.Position - turned, ahead) > 2);
        LetGo(Key.W);
    }

    /// <summary>
    /// The limit is 30 degrees: at 29 the old destination stays, at 30 a new one is set.
    /// </summary>
    [Theory]
    [InlineData(29, false)]
    [InlineData(30, true)]
    public void The_stick_arms_then_runs_and_aims_anew_only_after_a_wide_turn(float turn, bool aimsAnew)
    {
        StartAt(Town, 128, 60);
        Me.OnMove(Vector3.UnitZ);
        // The first push arms the stick and makes no path yet; the run comes with the frames that
        // follow.
        Assert.False(Me.Agent!.HasPath);

        Steer(Vector3.UnitZ, frames: 5);
        Vector3 goal = Me.Agent.Destination;
        Steer(Rotations.Yaw(turn).Turn(Vector3.UnitZ), frames: 5);
        Assert.Equal(aimsAnew, goal != Me.Agent.Destination);

        Me.OnMove(default);
        Assert.False(Me.Agent.HasPath);

        // No frames pass between the steps: with no stick on the screen, each would report its release.
        static void Steer(Vector3 direction, int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                // One OnMove followed by one LateUpdate stands for a frame here.
                Me.OnMove(direction);
                Me.LateUpdate();
            }
        }
    }

    [Theory]
    [InlineData(Ferry, 89, 166)]
    [InlineData(Town, 128, 116)]
    [InlineData(Heath, 200, 106)]
    public void The_server_accepts_two_minutes_of_wild_steering(int map, float x, float z)
    {
        StartAt(map, x, z);
        // The map's number is the seed, so each map gets the same steps in every run and a failure
        // can be repeated.
        var dice = new Random(map);
        float walked = 0;
        for (int i = 0; i < 120; i++)
        {
            Vector3 before = Me.Position;
            // Next leaves out its upper bound: walks end from 25 m below to 24 m above the start
            // on each axis, and the stick gets -1, 0 or 1, so it may also rest in the middle.
            string way = dice.Next(4) switch
            {
                0 => $"walk {x + dice.Next(-25, 25)} {z + dice.Next(-25, 25)}\nwait 1",
                1 => $"stick {dice.Next(-1, 2)} {dice.Next(-1, 2)} 1",
                2 => $"swipe 700 300 {dice.Next(400, 1000)} 300 1",
                _ => "wait 1",
            };
            // Each key is pressed with a chance of one in four and released otherwise, so keys
            // stay down across steps and mix with walks, stick and swipes.
            foreach (Key key in RunningKeys)
                Input.Post(dice.Next(4) == 0 ? InputEvent.KeyDown(key) : InputEvent.KeyUp(key));
            Robot.Play(way);
            // This is the straight line between the two ends of a step, so detours count for less
            // than was really walked.
            walked += before.DistanceXZ(Me.Position);
            Assert.True(Navigation.TryNearest(Me.Position, 0.05f, out _), $"{Me.Position} is off the mesh.");
        }

        foreach (Key key in RunningKeys) LetGo(key);
        // Keys and any walk must end first, as the places on client and server can be compared
        // closely only when he stands.
        Me.Idle();
        Seconds(0.5f);
        Assert.Equal(0, Corrections);
        // Without this, a player who had stood still for two minutes would pass all the other
        // checks.
        Assert.True(walked > 150, $"It has walked only {walked} m.");
        Assert.Equal(0, PlaceOnServer.DistanceXZ(Me.Position), tolerance: 0.15f);
    }

    [Fact]
    public void Keys_stop_at_the_edge_glide_along_it_and_rest_while_typing_or_held_fast()
    {
        StartAt(Ferry, 89, 168);
        Robot.Play("key D 3");
        Vector3 edge = Me.Position;
        Assert.InRange(edge.X, 89.5f, 95);
        Assert.Equal(168, edge.Z, tolerance: 0.3f);

        // A lamp's post stands out of the railing on this way.
        Hold(Key.W);
        Robot.Play("key D 1");
        // W is held together with D, which pushes against the edge; gaining over 3 m in z shows
        // that he glides along it.
        Assert.True(Me.Position.Z - edge.Z > 3);

        // W is still held from here to the end, so he stands because of the open text and then the
        // faint, not for want of a key.
        Input.BeginText(default, 20);
        AssertStands();
        Input.EndText();
        Me.SetBaseStatus(PersonBaseStatus.STATIC_FAINT);
        AssertStands();
        Assert.False(Me.CanTouchMove || Me.CanSkill);

        static void AssertStands()
        {
            // Two frames let the stop take effect before the place is noted, since the comparison
            // below is exact.
            Frames(2);
            Vector3 place = Me.Position;
            Seconds(0.5f);
            Assert.Equal(place, Me.Position);
        }
    }

    [Fact]
    public void A_tap_walks_to_the_ground_or_selects_and_a_drag_does_neither()
    {
        StartAloneInTown();
        var goal = new Vector3(131, 0, 144);
        Vector2 ground = Camera.Main!.WorldToScreenPoint(goal).AsVector2();

        Stroke(ground, new Vector2(5, 0));
        Assert.False(Me.Agent!.HasPath);

        // The screen point was worked out before the drag, which may have turned the camera; the
        // heading must be back at 0 for that point to mean the same ground.
        Orbit.Heading = 0;
        Frames();
        // A shift of 3 pixels still counts as a tap where the 5 above made a drag. The stroke ends
        // exactly on the goal's pixel.
        Stroke(ground - new Vector2(3, 0), new Vector2(3, 0));
        Assert.Equal(0, Stage.Find("fx_walk_mark")!.Position.DistanceXZ(goal), tolerance: 0.1f);
        Seconds(1.5f);
        Assert.Equal(0, Me.Position.DistanceXZ(goal), tolerance: 0.1f);

        NPC npc = GameObjectManager.Instance.GetNearMapObject<NPC>(_ => true)!;
        Stroke(Camera.Main.WorldToScreenPoint(npc.Position + Vector3.UnitY).AsVector2(), default);
        Assert.Same(npc, UIManager.Instance.SelectObject);
        Assert.False(Me.Agent.HasPath);
    }

    [Fact]
    public void A_second_tap_on_a_distant_npc_walks_up_and_talks()
    {
        StartAloneInTown();
        NPC npc = GameObjectManager.Instance.GetNearMapObject<NPC>(_ => true)!;
        // He has to start well out of talking range, or the first tap could open the talk at once.
        Assert.InRange(Me.Position.DistanceXZ(npc.Position), 5, 20);

        for (int i = 0; i < 2; i++)
        {
            // Checked before each tap: on the second round it proves that the first tap has
            // selected and not walked.
            Assert.False(Me.Agent!.HasPath);
            Stroke(Camera.Main!.WorldToScreenPoint(npc.Position + Vector3.UnitY).AsVector2(), default);
            Assert.Same(npc, UIManager.Instance.SelectObject);
        }

        RunUntil(() => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UINPCTalk), seconds: 5);
        Assert.InRange(Me.Position.DistanceXZ(npc.Position), 1, 3);
    }

    [Fact]
    public void A_tap_on_an_npc_in_passing_ends_the_walk()
    {
        StartAloneInTown();
        NPC npc = GameObjectManager.Instance.GetNearMapObject<NPC>(_ => true)!;
        Server.Execute($"teleport {Town} {npc.Position.X + 3} {npc.Position.Z}");
        Seconds(1.5f);
        Me.RunToUI(new Vector3(128, 0, 70));
        Seconds(0.1f);
        // He is tapping from about 3 m away with a walk under way, so one tap must both open the
        // talk and cancel the walk.
        Stroke(Camera.Main!.WorldToScreenPoint(npc.Position + Vector3.UnitY).AsVector2(), default);
        Seconds(1);
        Assert.Equal((true, false), (UIManager.Instance.isActiveWindow(UI_ID_ENUM.UINPCTalk), Me.IsUnderWay));
    }

    [Fact]
    public void A_click_beside_a_quests_page_does_not_lead_away_from_the_quest()
    {
        StartAloneInTown();
        Vector2 ground = Camera.Main!.WorldToScreenPoint(Me.Position).AsVector2() + new Vector2(300, 0);
        MsgManager.Instance.MapObjectMenuMessage(new()
        {
            uiType = (int)NpcPage.Quest,
            taskRecord = new TaskRecord { modelID = 1001005, state = (int)EQuestState.NeeDTalk },
        });
        Seconds(1);
        Stroke(ground, default);
        Assert.True(UIManager.Instance.isActiveWindow(UI_ID_ENUM.UINPCTalk));
        Assert.False(Me.Agent!.HasPath);

        UIManager.Instance.CloseWindow(UI_ID_ENUM.UINPCTalk);
        Seconds(1);
        // The same pixel leads to a walk once the page is closed, which shows that the page had
        // swallowed the first click.
        Stroke(ground, default);
        Assert.True(Me.Agent.HasPath);
    }

    [Fact]
    public void A_stick_that_is_hidden_in_mid_drag_stops_the_player()
    {
        StartAt(Town, 128, 60);
        Vector2 pad = WidgetScreen.ToPointer(Stage.FindAll<Joystick>()[0].Object.Position);
        Input.Post(InputEvent.Press(pad, PointerButton.Left));
        Input.Post(InputEvent.Move(pad + new Vector2(0, 200)));
        Seconds(0.5f);
        Assert.Equal(Vector3.UnitZ, Joystick.GetDir);
        Assert.True(Me.Agent!.HasPath);

        // The button is never released, so the stop must come from hiding the stick, even though
        // the pointer goes on moving.
        DelegateManager.OnUIBottomLeftHide!();
        Input.Post(InputEvent.Move(pad + new Vector2(0, 100)));
        Frames(3);
        Assert.False(Me.Agent.HasPath);
    }

    [Fact]
    public void A_walk_to_another_map_arrives_once_and_any_key_ends_one()
    {
        StartAt(Ferry, 89, 166);
        int arrivals = 0;
        Me.RunTo(Town, new Vector3(128, 0, 80), () => arrivals++);
        RunUntil(() => arrivals > 0, seconds: 30);
        // One more second gives a callback that fires twice the time to show itself.
        Seconds(1);
        Assert.Equal((1, Town, false), (arrivals, Me.MapModelID, Me.IsOnHook));
        Assert.Equal(80, Me.Position.Z, tolerance: 0.6f);

        Me.RunToUI(new Vector3(128, 0, 110));
        Assert.True(Me.IsOnHook);
        // A tenth of a second on one key is enough to end the walk for good; it must not resume in
        // the second after.
        Robot.Play("wait 0.5", "key A 0.1", "wait 1");
        Assert.False(Me.IsOnHook || Me.Agent!.HasPath);
        Assert.Equal(default, Me.RunTo(objID: 77, targetMapID: 0));
        Assert.Equal(0, Corrections);
    }

    /// <summary>Strollers come between the pointer and what a test means.</summary>
    private void StartAloneInTown()
    {
        StartAt(Town, 128, 142);
        // Line may be null for a resident that belongs to none. The wait below lets the client see
        // them leave.
        foreach (Bot bot in Server.Get<BotFeature>().Residents) bot.Line?.Remove(bot);
        Seconds(1.5f);
    }

    /// <summary>
    /// Presses at one point and releases at another with no move event between, so the distance is
    /// known only at the release. A zero way is a plain tap.
    /// </summary>
    private static void Stroke(Vector2 from, Vector2 way)
    {
        Input.Post(InputEvent.Press(from, PointerButton.Left));
        Frames();
        Input.Post(InputEvent.Release(from + way, PointerButton.Left));
        Frames();
    }
}
