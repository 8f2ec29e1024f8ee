/*
 * Checks the camera rig from the outside: the tests set up an orbit camera, let frames pass and
 * read where the eye object ends up. The constructor gives each test case an eye with a
 * CameraDirector, and an orbit camera that follows and looks at a hero at the origin. Changes to
 * the orbit reach the eye only when frames run, so each test steps before it measures.
 */
namespace Kel.Engine.Tests;

public sealed class CameraRigTests : EngineTest
{
    private readonly SceneObject _eye;
    private readonly SceneObject _hero;
    private readonly OrbitCamera _orbit;

    public CameraRigTests()
    {
        _eye = new SceneObject("Eye");
        _hero = new SceneObject("Hero");
        _orbit = new SceneObject("Orbit").Add<OrbitCamera>();
        _eye.Add<CameraDirector>();
        _orbit.Follow = _orbit.LookAt = _hero;
    }

    /// <summary>
    /// Heights 0, 0.5 and 1 give radii of 4, 12 and 7 at 3.5, 7.5 and 12 metres up. The last case
    /// also shows the limits: height 7 counts as 1, and heading 540 as 180, which puts the eye at
    /// positive z.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 3.5f, -4)]
    [InlineData(0.5f, 90, -12, 7.5f, 0)]
    [InlineData(7, 540, 0, 12, 7)]
    public void It_passes_through_its_orbits_and_looks_at_its_target(float height, float heading, float x, float y, float z)
    {
        _orbit.Height = height;
        _orbit.Heading = heading;
        Frames();

        Assert.True(Vector3.Distance(new Vector3(x, y, z), _eye.Position) < 0.001f);
        // The hero stands at the origin, so the negated position of the eye points at him.
        Assert.Equal(0, Maths.Angle(_eye.Forward, -_eye.Position), 0.01f);
    }

    [Fact]
    public void From_above_it_looks_through_walls_and_at_eye_level_one_pulls_it_in_until_it_is_gone()
    {
        _orbit.Height = 0.5f;
        _orbit.Object.Add<CameraCollider>(collider =>
        {
            collider.KeepsHeight = true;
            collider.Damping = 3;
        });
        // The wall reaches from z -4.1 to -3.9. The eye at -12 is behind it and must stay there at
        // the middle height, but not at the nearest zoom.
        var wall = new SceneObject("Wall") { Position = new Vector3(0, 0, -4), Layer = Layers.BlockCamera };
        wall.Add<BoxCollider>().Size = new Vector3(10, 30, 0.2f);
        Frames();
        Assert.Equal(-12, _eye.Position.Z, 0.01f);

        _orbit.Zoom = OrbitCamera.NearestZoom;
        Vector3 free = _orbit.Offset;
        Seconds(2);
        Assert.Equal(free.Y, _eye.Position.Y, 0.001f);
        // The eye now stands on the hero's side of the wall, at its unhindered height because of
        // KeepsHeight.
        Assert.InRange(_eye.Position.Z, -3.9f, -3.4f);

        wall.Destroy();
        Seconds(0.3f);
        // Damping lets the eye drift back, so shortly after the wall is gone it has moved only a
        // little.
        Assert.InRange(_eye.Position.Z, -4.4f, -3.6f);
        Seconds(5);
        Assert.Equal(free.Z, _eye.Position.Z, 0.01f);
    }

    [Fact]
    public void On_the_way_in_the_followed_figure_sinks_no_lower_than_it_ends()
    {
        _orbit.LookOffset = Vector3.UnitY;
        _orbit.Zoom = OrbitCamera.NearestZoom;
        Frames();
        float lowest = DegreesToFeet();

        // Zoom shrinks by 12% a step: 1, 0.88, 0.774 and so on. The angle down to the feet must
        // not exceed the one measured at the nearest zoom.
        for (float zoom = 1; zoom > OrbitCamera.NearestZoom; zoom *= 0.88f)
        {
            _orbit.Zoom = zoom;
            Frames();
            Assert.InRange(DegreesToFeet(), 0, lowest);
        }

        float DegreesToFeet() => Maths.Angle(_eye.Forward, _hero.Position - Vector3.UnitY * 1.5f - _eye.Position);
    }

    [Fact]
    public void Recentering_waits_and_then_takes_the_short_way_round()
    {
        _hero.Rotation = Rotations.Yaw(300);
        _orbit.Recentering = true;
        Seconds(0.9f);
        Assert.Equal(0, _orbit.Heading);
        Seconds(1);
        // From 0 to 300 the short way is 60 degrees backwards, so the heading passes through
        // values just below 360 instead of climbing.
        Assert.InRange(_orbit.Heading, 305, 355);
        Seconds(3);
        Assert.Equal(300, _orbit.Heading, 1f);
    }

    [Fact]
    public void A_higher_priority_cuts_in()
    {
        new SceneObject("Film") { Position = Vector3.One }.Add<VirtualCamera>().Priority = 30;
        Frames();

        // The positions must be exactly equal, so the cut leaves no blend between the two cameras.
        Assert.Equal(Vector3.One, _eye.Position);
    }
}
