/*
 * Checks how the main player's state follows the server, changes of map, riding and the stick.
 * Most tests change one condition, by a server command, a message or a field set directly, and
 * compare the state before and after. The camera, the tips and the icon are read as well, because
 * they have to follow that state.
 */
using com.proto;

namespace Kel.Tests;

public sealed class PlayerStateTests : PlayerTest
{
    [Fact]
    public void The_server_changes_its_state_but_neither_moves_nor_removes_it()
    {
        StartAt(Ferry, 89, 170);
        Player player = Me;
        // The status in this record must take effect, while its position, 30 units further on,
        // must be ignored.
        player.UpdateAbsInfo(new AbsInfo { status = 125060, type = 1, position = new Vector3(89, 0, 200).ToProtoVector3() });
        player.Destroy();
        player.DelayDestroy(0.1f);
        // Outlasts the delayed removal, so the player would be gone by now if it were carried out.
        Seconds(1);

        Assert.Same(player, Me);
        Assert.Equal(
            (PersonBaseStatus.STATIC_FAINT, 170, false), (player.BaseStatus, player.Position.Z, player.CanTouchMove));
        // A later status lifts the faint and gives back both moving and skills.
        player.UpdateAbsInfo(new AbsInfo { status = 5060 });
        Assert.True(player.CanTouchMove && player.CanSkill);
    }

    [Fact]
    public void A_change_of_map_ends_the_automatic_fight_and_a_pause()
    {
        StartAt(Ferry, 89, 170);
        Me.SetAutoFight(AutoState.Fight);
        Me.PauseAI(true);
        Assert.True(Me.IsOnHook && Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoFight));

        Server.Execute("teleport 600");
        WaitForMap(Town);
        // The pause must go as well, or the tasks on the new map would stand still.
        Assert.False(Me.IsOnHook || Me.IsAutoFight || Me.AiTaskContainer.Pause);
        Assert.True(Me.AiTaskContainer.ContainsAiTask(AITaskType.AutoPickUp));
    }

    [Fact]
    public void Riding_is_refused_with_its_reason_and_getting_off_needs_no_answer()
    {
        StartAt(Ferry, 89, 170);
        Maps.msgScene.noRide = true;
        Me.SetMountOn(true, tip: true);
        // Riding is refused without a word as long as the account lacks function 222, even though
        // a tip was asked for.
        Assert.Empty(UINormalTips.Instance!.Shown);

        // With the function present, the same refusal has to give its reason.
        GameApp.Account.SelectPlayer!.functionValue.Add(222);
        Me.SetMountOn(true, tip: true);
        Assert.Contains(LanguageTemplateData.GetString(720315), UINormalTips.Instance.Shown);

        float onFoot = Orbit.LookAt!.LocalPosition.Y;
        Assert.Equal(CreateTemplateData.FindTemplate(1)!.q_cameraheight, onFoot);
        Me.SetMountID(10001);
        // The camera needs time to rise, and again to sink after the player gets off.
        Seconds(1);
        Assert.True(Orbit.LookAt.LocalPosition.Y > onFoot);

        Me.SetMountOn(false, tip: true);
        // Checked at once, since getting off does not wait for the server.
        Assert.False(Me.IsRide);
        Seconds(1);
        Assert.Equal(onFoot, Orbit.LookAt.LocalPosition.Y);
    }

    [Theory]
    [InlineData(UIIconTip.Treasure, false, false)]
    [InlineData(UIIconTip.GuildFlag, true, false)]
    [InlineData(1, true, true)]
    public void An_icon_that_belongs_to_a_place_goes_when_the_player_leaves_it(int type, bool outlastsWalk, bool outlastsLineChange)
    {
        StartAt(Town, 128, 60);
        // Measured from here, the first walk goes 4 units and keeps the icon, while the second
        // ends 6 units away and removes only the treasure's.
        Me.TreasurePos = Me.Position;
        UIManager.Instance.ShowIconTips("fn_settings", "hud_plate", null, type, "0,0,0");
        Robot.Play("goto 128 64");
        Assert.True(UIIconTip.Instance!.Object.ActiveSelf);

        Robot.Play("goto 128 66");
        Assert.Equal(outlastsWalk, UIIconTip.Instance.Object.ActiveSelf);

        new ReqChangLineMessage { lineId = 2 }.Send();
        RunUntil(() => Maps.mapLine == 2);
        Assert.Equal(outlastsLineChange, UIIconTip.Instance.Object.ActiveSelf);
    }

    [Fact]
    public void A_drag_on_the_stick_calls_off_an_automatic_jump()
    {
        StartAt(Ferry, 89, 170);
        int calls = 0;
        DelegateManager.CancelAutoJumpOnDragJoystick = () => calls++;
        // The first drag comes while no automatic jump is under way and must not call the handler,
        // so the total stays at one.
        Robot.Play("stick 0 1 0.1");
        Me.IsAutoJump = true;
        Robot.Play("stick 0 1 0.1");
        Assert.Equal(1, calls);
    }

    /// <summary>
    /// The edge lies between 176 and 180 on the X axis. On Heath, even 200 does not count.
    /// </summary>
    [Theory]
    [InlineData(Town, 180, true)]
    [InlineData(Town, 176, false)]
    [InlineData(Heath, 200, false)]
    public void The_feast_is_near_only_on_its_own_map(int map, float x, bool isNear)
    {
        // No world is entered; the map and the place are set by hand.
        StartClient();
        Maps.msgScene.MapModelID = map;
        Me.Position = new Vector3(x, 0, 200);
        Assert.Equal(isNear, Me.IsMarringLocal());
    }
}
