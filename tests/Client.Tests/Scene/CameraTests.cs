/*
 * Steers the orbit camera with mouse, wheel and keys, or by setting Orbit directly, and checks its
 * distance, its direction and where player and foe fall in the picture. StartAt comes first and
 * puts the player on a map. The camera is updated by frames, so each change needs some to pass
 * before a result is read. Picture positions are viewport fractions, with 0.5 in the middle. Drag
 * goes on from the current pointer and expects a button to be held already.
 */
namespace Kel.Tests;

public sealed class CameraTests : PlayerTest
{
    private static readonly Vector2 Middle = new(640, 400);

    [Fact]
    public void A_drag_turns_along_one_axis_at_a_time_and_a_new_map_puts_the_camera_back()
    {
        StartAt(Town, 128, 60);
        Input.Post(InputEvent.Press(Middle, PointerButton.Right));
        // Four pixels are too little to count as a drag, so the heading does not move at all.
        Drag(new Vector2(4, 0));
        Assert.Equal(0, Orbit.Heading);

        // Mostly sideways: the 316 pixels turn the camera to 90 degrees, while the 30 along the
        // other axis must leave the height at exactly 0.67.
        Drag(new Vector2(316, 30));
        Assert.Equal((90, 0.67f), (MathF.Round(Orbit.Heading), Orbit.Height));

        // Now along the other axis only: 108 pixels lower the height by about 0.3 and the heading
        // stays.
        Drag(new Vector2(0, 108));
        Assert.Equal(90, Orbit.Heading, tolerance: 0.5f);
        Assert.Equal(0.37f, Orbit.Height, tolerance: 0.02f);
        Assert.Equal(90, Camera.Main!.Object.Euler.Y, tolerance: 0.5f);

        // The right button is still held. With the left one down as well, a drag no longer turns
        // the camera.
        Input.Post(InputEvent.Press(Input.Pointer, PointerButton.Left));
        Drag(new Vector2(-100, 0));
        Assert.Equal(90, Orbit.Heading, tolerance: 0.5f);

        Server.Execute("teleport 601");
        WaitForMap(Heath);
        Assert.Equal((0, 0.67f), (Orbit.Heading, Orbit.Height));
    }

    [Fact]
    public void The_wheel_zooms_within_bounds_and_windows_keep_their_drags_and_wheel()
    {
        StartAt(Town, 128, 60);
        float usual = Distance();
        // 50 notches go well past the limit, so the camera stops at its nearest, between 0.3 and
        // 0.5 of the usual distance.
        Robot.Play("wheel 50 640 300", "wait 1");
        Assert.InRange(Distance() / usual, 0.3f, 0.5f);

        float near = Distance();
        WindowMessageTips.Instance!.ShowMessageTip("?", EMessageBtnType.BTN_OK);
        // Swipe and wheel both happen over the message window, so neither may reach the camera.
        Robot.Play("wait 0.5", "swipe 640 330 900 330", "wheel -5 640 330", "wait 1");
        Assert.Equal(0, Orbit.Heading);
        Assert.Equal(near, Distance(), tolerance: 0.01f);
    }

    [Fact]
    public void A_dash_keeps_the_player_in_the_middle_and_the_picture_steady()
    {
        StartAt(Town, 128, 60);
        Vector3 before = Camera.Main!.Object.Position;
        Me.PushTo(Me.Position + new Vector3(0, 0, 5));
        Frames(1);
        // The player is pushed 5 units at once, but the camera may move no more than 1.5 in the
        // first frame.
        Assert.InRange(Vector3.Distance(Camera.Main.Object.Position, before), 0, 1.5f);

        // The drawn model is measured, not the player's own position, because the model is what
        // has to stay in the middle.
        Vector3 body = Me.CurModel!.Position;
        Assert.Equal(0.5f, Camera.Main.WorldToViewportPoint(body).X, tolerance: 0.02f);
        Assert.InRange(Camera.Main.WorldToViewportPoint(body).Y, 0.2f, 0.5f);

        Frames(20);
        // After 20 more frames the camera has made up the full 5 units and has its old offset
        // again.
        Assert.Equal(before + new Vector3(0, 0, 5), Camera.Main.Object.Position, (one, other) => Vector3.Distance(one, other) < 0.1f);
    }

    [Fact]
    public void The_player_is_in_the_picture_from_head_to_foot_at_every_height_and_zoom()
    {
        StartAt(Ferry, 89, 166);
        // Each pair is a number of wheel notches and the lowest height to try with it. Close up
        // the low heights are left out, because there the camera looks up and the feet leave the
        // picture.
        foreach ((int notches, float lowest) in ((int, float)[])[(0, 0), (4, 0.6f), (50, 0.6f), (-50, 0)])
        {
            Robot.Play($"wheel {notches} 640 300", "wait 1");
            foreach (float height in (float[])[lowest, 0.7f, 0.85f, 1])
            {
                Orbit.Height = height;
                Frames(3);
                Assert.InRange(Camera.Main!.WorldToViewportPoint(Me.Position).Y, 0.02f, 0.5f);
                // 1.8 units above the feet stands for the top of the head.
                Assert.InRange(Camera.Main.WorldToViewportPoint(Me.Position + Vector3.UnitY * 1.8f).Y, 0.2f, 0.9f);
            }
        }
    }

    [Fact]
    public void From_near_by_one_sees_the_horizon_and_looks_up_to_the_sky_with_the_head_still_in_the_picture()
    {
        StartAt(Town, 128, 60);
        Robot.Play("wheel 50 640 300", "wait 1");
        // At its nearest the camera is about as high as the player's eyes and looks level or
        // slightly down.
        Assert.InRange(Camera.Main!.Object.Position.Y - Me.Position.Y, 1.4f, 2.2f);
        Assert.InRange(Camera.Main.Object.Forward.Y, -0.12f, 0);

        Orbit.Height = 0;
        Frames(2);
        // Forward.Y is above zero here, so at height 0 the view points upwards.
        Assert.InRange(Camera.Main.Object.Forward.Y, 0.4f, 0.6f);
        Assert.InRange(Camera.Main.WorldToViewportPoint(Me.Position + Vector3.UnitY * 1.8f).Y, 0.02f, 0.5f);
    }

    [Fact]
    public void At_eye_level_only_lower_walls_come_between_and_the_camera_stays_above_the_ground()
    {
        StartAt(Town, 128, 60);
        Robot.Play("wheel 50 640 300", "wait 1");
        float free = Distance();
        int pulledIn = 0;
        for (int i = 0; i < 200; i++)
        {
            Me.Position = new Vector3(Chance.Range(70f, 190), 0, Chance.Range(70f, 190)).OnGround();
            Orbit.Heading = Chance.Range(0f, 360);
            Orbit.Height = Chance.Range(0f, 1);
            // Every round jumps to a random place and view. The cut keeps the camera from gliding
            // there from the last one, so one frame is enough to judge it.
            Orbit.Cut();
            Frames();

            Vector3 eye = Camera.Main!.Object.Position;
            // Below 1.7 units there is no room to dodge a wall, so only the height above the
            // ground is checked.
            bool hasNoRoom = Distance() < 1.7f;
            if (!hasNoRoom && Physics.Linecast(Orbit.LookAt!.Position, eye, out RayHit hit, Layers.Mask(Layers.BlockCamera)))
            {
                // Centre plus half the height is the top of the wall. A wall of height 2 centred
                // at 1 ends at 2, so the eye must be above 3.
                Assert.True(hit.Collider.Object.Position.Y + ((BoxCollider)hit.Collider).Size.Y / 2 < eye.Y - 1);
            }

            Assert.True(eye.Y > Navigation.Mesh!.HeightAt(eye) + 0.4f);
            pulledIn += Distance() < free - 0.5f ? 1 : 0;
        }

        // If no place had pulled the camera in, the 200 rounds would have proved nothing about
        // walls.
        Assert.NotEqual(0, pulledIn);
    }

    [Fact]
    public void It_steps_back_for_a_foe_on_its_own_side_and_returns_when_that_is_gone()
    {
        StartAt(Heath, 192, 76);
        Robot.Play("wheel 7 640 300", "wait 1");
        float near = Distance();
        Server.Execute("spawn 60103");
        Robot.Play("wait 1", "key Tab");

        // It grazes, so the player keeps up with it.
        MapObject foe = UIManager.Instance.SelectObject!;
        for (int i = 0; i < 120; i++)
        {
            Me.Position = foe.Position + Vector3.UnitZ * 3.5f;
            Frames();
        }

        // With the foe selected and 3.5 units away, the camera must be more than 1 unit further
        // back than the zoom alone put it.
        Assert.True(Distance() > near + 1);
        Assert.InRange(Camera.Main!.WorldToViewportPoint(foe.Position + Vector3.UnitY).Y, 0.09f, 0.5f);

        Server.Execute("clear");
        Seconds(3);
        // Once the foe is gone, three seconds are enough to return to the distance the wheel had
        // set.
        Assert.Equal(near, Distance(), tolerance: 0.1f);
    }

    [Fact]
    public void With_a_wall_behind_it_rests_where_the_foe_is_in_the_picture()
    {
        StartAt(Town, 134, 100.5f);
        Robot.Play("wheel 50 640 300", "wait 1");
        Server.Execute("spawn 60104");
        Seconds(1);
        Me.Position += Vector3.UnitZ;
        Orbit.Heading = 320;
        Robot.Play("wait 3", "key Tab", "wait 4");

        float resting = Distance();
        for (int i = 0; i < 120; i++)
        {
            Frames();
            // The wall pushes the camera in and the foe draws it out. Over 120 frames it may not
            // swing between the two.
            Assert.Equal(resting, Distance(), tolerance: 0.3f);
        }

        MapObject foe = UIManager.Instance.SelectObject!;
        Assert.InRange(Camera.Main!.WorldToViewportPoint(foe.Position + Vector3.UnitY).Y, 0.09f, 0.9f);
    }

    [Fact]
    public void It_follows_without_a_leap_through_the_south_gate()
    {
        StartAt(Town, 128, 99);
        Frames(2);
        Vector3 last = Camera.Main!.Object.Position;
        Hold(Key.S);
        // Walking south lowers Z from 99 to 80. The loop ends only when the player gets through,
        // and no single frame may move the camera more than 0.5.
        while (Me.Position.Z > 80)
        {
            Frames();
            Assert.InRange(Vector3.Distance(last, Camera.Main.Object.Position), 0, 0.5f);
            last = Camera.Main.Object.Position;
        }

        LetGo(Key.S);
    }

    [Fact]
    public void Shake_zoom_pulse_and_boss_view_all_end_in_the_usual_view()
    {
        StartAt(Ferry, 89, 170);
        SceneObject eye = Camera.Main!.Object;
        Vector3 usual = eye.Position;
        CamrigController rig = Me.CMController;

        rig.SetShakeParam(ShakeTemplateData.GetTemplate(2)!);
        rig.TweenFieldOfView();
        Frames(2);
        Assert.NotEqual(usual, eye.Position);
        // The usual field of view is 40, so two frames into the pulse it is clearly narrower.
        Assert.InRange(Camera.Main.FieldOfView, 25, 32);

        rig.SetBossCameraView(new SceneObject("boss") { Position = new Vector3(89, 0, 214) }, camID: 1);
        Frames();
        // The boss view begins 9 units beyond the boss along Z, 214 + 9 = 223, and 3 units up.
        Assert.True(Vector3.Distance(new Vector3(89, 3, 223), eye.Position) < 0.1f);
        Seconds(1);
        Assert.InRange(eye.Position.X, 91, 92);
        // After a second X has moved on by 2 to 3 units while the level distance is still 9, so
        // the camera circles the boss.
        Assert.Equal(9, eye.Position.DistanceXZ(new Vector3(89, 0, 214)), 0.01f);

        rig.RemoveBossCameraView();
        Frames();
        // Exact equality: neither shake nor pulse may leave a remainder once the boss view is
        // removed.
        Assert.Equal((usual, 40), (eye.Position, Camera.Main.FieldOfView));
    }

    [Fact]
    public void A_script_can_frame_a_fight()
    {
        StartAt(Ferry, 89, 170);
        SceneObject rig = Me.Object.Find("groupTarget")!;
        SceneObject fight = rig.Find("group")!;
        OrbitCamera camera = rig.Find("freeLookCinemaGroup")!.Get<OrbitCamera>()!;

        // The monster is 11 units away and the group's centre comes to lie 1 unit from the player,
        // one eleventh of the way, so the player weighs ten times as much.
        rig.Find("monster")!.Position = Me.Position + new Vector3(11, 0, 0);
        camera.Follow = camera.LookAt = fight;
        // One more than the current priority makes this camera the active one, which
        // freeLookCinema then returns.
        camera.Priority = Me.CMController.freeLookCinema.Priority + 1;
        Frames(2);

        Assert.Same(camera, Me.CMController.freeLookCinema);
        Assert.Equal(Me.Position.X + 1, fight.Position.X, 0.01f);
    }

    /// <summary>
    /// Measured from the point the camera looks at, not from the player's feet.
    /// </summary>
    private static float Distance() => Vector3.Distance(Camera.Main!.Object.Position, Orbit.LookAt!.Position);

    private static void Drag(Vector2 way)
    {
        const int Steps = 40;
        // Lets input that was posted earlier take effect, so that the pointer read next is up to
        // date.
        Frames(6);
        Vector2 from = Input.Pointer;
        for (int i = 1; i <= Steps; i++)
        {
            // Each point is worked out from the fixed start, so no rounding adds up and step 40
            // lands exactly on the full way. One frame per step makes it a movement and not a
            // jump.
            Input.Post(InputEvent.Move(from + way * i / Steps));
            Frames();
        }
    }
}
