/*
 * Checks how the radar scrolls its map picture, turns and moves the player's arrow and draws dots
 * for objects nearby. The properties look their parts up again at every read, and PixelsPerMetre
 * converts distances on the picture into world positions, so the tests can state their numbers in
 * pixels. Positions are set first; then Radar.CountTime, or running time, brings the radar up to
 * date before it is read.
 */
namespace Kel.Tests;

public sealed class RadarTests : RegistryTest
{
    private static Player Me => Player.MainPlayer;

    private static UIRadarMap Radar => WindowMain.Instance!.uiTopRight!.uiRadarMap;

    private static SceneObject Sheet => Radar.Find("Panel_map/Texture_map");

    private static SceneObject Arrow => Radar.Find("Panel_map/Sprite_main");

    private static Picture View => Radar.Find<Picture>("Panel_map/View");

    private static float PixelsPerMetre => (float)View.Image!.Height / SceneManager.Instance.GetCurMapInfo()!.MapHight;

    private static string[] Dots =>
        [.. Sheet.Children.Where(dot => dot.IsShown).Select(dot => dot.Get<Sprite>()!.SpriteName)];

    [Fact]
    public void The_picture_scrolls_until_its_edge_where_the_arrow_moves_on_inside_the_rim()
    {
        EnterWorld();
        Me.Object.LocalEuler = new Vector3(0, 90, 0);
        // The player stands 100 pixels right and 150 up on the picture, so the sheet shifts by as
        // much the other way and the arrow stays in the centre.
        Me.Object.Position = new Vector3(100, 0, 150) / PixelsPerMetre;
        Radar.CountTime();
        AssertNear(new Vector3(-100, -150, 0), Sheet.LocalPosition);
        AssertNear(Vector3.Zero, Arrow.LocalPosition);
        AssertNear(Vector3.UnitX, Vector3.Transform(Vector3.UnitY, Arrow.LocalRotation));
        Assert.Equal(150 + 70, (1 - View.Region.Y) * View.Image!.Height, 0.1f);

        Me.Object.Position = Vector3.Zero;
        Radar.CountTime();
        // The sheet stops at 70 pixels and the arrow covers the rest. The whole way (-70, -70) is
        // 99 long, so it is cut to 65, about (-46, -46).
        AssertNear(new Vector3(-70, -70, 0), Sheet.LocalPosition);
        AssertNear(Vector3.Normalize(new Vector3(-1, -1, 0)) * 65, Arrow.LocalPosition);
    }

    [Fact]
    public void Near_monsters_npcs_and_team_members_get_dots()
    {
        EnterWorld();
        foreach (long id in Registry.Objects.Where(built => built is not Player).Select(built => built.ID).ToArray())
            Exit(id);
        Announce(Role(901), Role(902), Thing(903), Thing(904), Drop(905));
        Seconds(1.5f);
        TeamManagerNew.Instance.uti = new UserTeamInfo { teamMember = { [901] = new(), [Me.ID] = new() } };
        foreach (MapObject built in Registry.Objects) built.Object.Position = Me.Position;
        Built(903)!.Object.Position += new Vector3(0, 0, 40 / PixelsPerMetre);
        // 904 is beyond the radar's reach at 76 pixels, while 903 is within it at 40.
        Built(904)!.Object.Position += new Vector3(0, 0, 76 / PixelsPerMetre);
        Radar.CountTime();
        Assert.Equal(["guaiwu", "daguaiwu"], Dots);
        // A dot is placed relative to the sheet, so the sheet's shift is added to get its distance
        // from the arrow.
        AssertNear(new Vector3(0, 40, 0), Sheet.LocalPosition + Sheet.Children[0].LocalPosition - Arrow.LocalPosition);

        Built(903)!.Object.Position = Built(904)!.Position;
        Seconds(0.1f);
        Assert.Equal(["daguaiwu"], Dots);

        Server.Execute("teleport 600 128 118");
        RunUntil(() => Me.MapModelID == 600 && Dots.Contains("NPC"), seconds: 20);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.1f, $"{actual}, not {expected}");
}
