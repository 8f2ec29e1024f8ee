/*
 * Runs the window manager against a started client with real monsters, roles and server commands.
 * It covers the ring under the selected object, the figures shown inside windows, the gathering
 * bar and the notice board. The common concern is what arrives late or twice: loads may finish
 * after the choice has changed, and opening again must not build a second copy.
 */
namespace Kel.Tests;

/// <summary>What the window manager does with the objects of the world.</summary>
public sealed class WorldWindowTests : RegistryTest
{
    private static UIManager Ui => UIManager.Instance;

    [Fact]
    public void One_ring_follows_the_selection_however_fast_it_changes()
    {
        StartClient();
        Monster first = Build<Monster>(Thing(11));
        Monster second = Build<Monster>(Thing(12));
        // Rings counts every effect below the object, so the number before the selection is the
        // base for both monsters.
        int before = Rings(first);

        // No frame passes between the three selections, so rings that are still loading for an
        // earlier choice have to be given up.
        foreach (MapObject target in (MapObject[])[first, second, first]) Ui.SetSelectObject(target);
        Seconds(1);
        Assert.Equal((before + 1, before), (Rings(first), Rings(second)));

        // Cancelling an object that is not selected changes nothing. Selecting the player himself,
        // below, clears the selection and takes the ring away.
        Ui.CancelSelectObject(second.ID);
        Assert.Same(first, Ui.SelectObject);
        Ui.SetSelectObject(Player.MainPlayer);
        Frames(2);
        Assert.Equal((null, before), (Ui.SelectObject, Rings(first)));

        static int Rings(MapObject under) => under.Object.GetAllBelow<Effect>().Count;
    }

    [Fact]
    public void Windows_share_one_figure_and_a_team_has_one_for_each_member()
    {
        StartClient();
        List<RoleObject> figures = [];
        Ui.ShowUIPlayer<RoleObject>(Role(1).person, figures.Add);
        Seconds(1);
        Ui.ShowUIPlayer<RoleObject>(Role(2).person, figures.Add);
        foreach (long id in (long[])[3, 4, 3]) Ui.ShowUIPlayerForTeam<RoleObject>(Role(id).person, figures.Add);
        Seconds(1);

        // IndexOf gives the first place where the same figure appears. The second window gets
        // figure 0 again, roles 3 and 4 get their own at 2 and 3, and asking for role 3 once more
        // returns the one at 2.
        Assert.Equal([0, 0, 2, 3, 2], figures.Select(figure => figures.IndexOf(figure)));
        Assert.All(figures, figure => Assert.Equal(Layers.UI, figure.MainModel?.Layer));
        Assert.Empty(Logged.Faults);
    }

    [Fact]
    public void Gathering_holds_the_pose_until_the_player_steers_away()
    {
        EnterWorld();
        Server.Execute("gather 点灯 5");
        Seconds(1);
        // Going into the fight stance and out again must not replace the gathering pose or end the
        // bar; only steering does.
        Player.MainPlayer.SetFightStatus(PersonBaseStatus.Fight);
        Player.MainPlayer.SetFightStatus(PersonBaseStatus.Nofight);
        Assert.True(UIMyProgressBar.Instance!.IsLoading && Player.MainPlayer.IsInBehaviourType(BehaviourType.Gather));

        Input.Post(InputEvent.KeyDown(Key.W));
        Seconds(0.3f);
        Assert.False(UIMyProgressBar.Instance.IsLoading);
    }

    [Fact]
    public void The_notice_board_shows_the_notices_of_the_server()
    {
        StartConnected();
        UINotice.OpenBoard();
        // The second call comes before the first board has had time to load, and still only one
        // may exist.
        UINotice.OpenBoard();
        Seconds(1);
        UINotice board = Assert.Single(Stage.FindAll<UINotice>());
        Assert.Equal("欢迎来到昏晓洲", TextOf(board, "Box/Title"));

        Click(board, "Box/Tabs/Grid/Tab2");
        // The chosen page has to stay: seven seconds later its title is still there.
        Seconds(7);
        Assert.Equal("守好你的灯", TextOf(board, "Box/Title"));
    }
}
