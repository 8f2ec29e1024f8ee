/*
 * Checks rays, overlaps, character movement and triggers against small scenes. Queries are made
 * right after objects are created or moved, without a frame between, so colliders must follow
 * their objects at once. Triggers are different: Doorman notes visits as frames pass. AddSlope
 * supplies the ground for the tests of rays and of the mover.
 */
namespace Kel.Engine.Tests;

public sealed class PhysicsTests : EngineTest
{
    [Theory]
    [InlineData("box", 8.586f)]
    [InlineData("sphere", 9.5f)]
    [InlineData("capsule", 9.5f)]
    [InlineData("mesh", 10f)]
    public void Rays_and_overlaps_find_a_shape_on_its_layer_and_follow_it(string shape, float distance)
    {
        var target = new SceneObject("Target") { Position = new Vector3(0, 0, 10), Rotation = Rotations.Yaw(45), Layer = Layers.Monster };
        Collider collider = shape switch
        {
            "box" => target.Add<BoxCollider>(box => box.Size = new Vector3(2)),
            "sphere" => target.Add<SphereCollider>(),
            "capsule" => target.Add<CapsuleCollider>(),
            _ => target.Add<MeshCollider>(mesh => mesh.Mesh = new CollisionMesh([new(-1, -1, 0), new(1, -1, 0), new(0, 1, 0)], [0, 1, 2])),
        };
        var ray = new Ray(default, Vector3.UnitZ);
        var found = new List<Collider>();

        Assert.True(Physics.Raycast(ray, out RayHit hit, mask: Layers.Mask(Layers.Monster)));
        Assert.Equal(distance, hit.Distance, 0.001f);
        Assert.True(hit.Normal.Z < 0);
        // The ray ends a centimetre short of the shape and must miss it.
        Assert.False(Physics.Raycast(ray, out _, distance - 0.01f));
        Assert.False(Physics.Raycast(ray, out _, mask: Layers.Mask(Layers.Walk)));

        Physics.OverlapSphere(default, distance + 0.01f, found);
        Assert.Equal([collider], found);
        // The sizes are measured from the centre, so the long side, turned to lie along z, reaches
        // one centimetre into the shape.
        Physics.OverlapBox(default, new Vector3(distance + 0.01f, 0.1f, 0.1f), Rotations.Yaw(90), found);
        Assert.Equal([collider], found);

        target.Position += Vector3.UnitX * 3;
        Assert.False(Physics.Raycast(ray, out _));
        // The list still holds the collider from before, so the query has to empty it even when it
        // finds nothing.
        Physics.OverlapBox(default, new Vector3(20, 0.1f, 0.1f), Rotations.Yaw(90), found);
        Assert.Empty(found);
    }

    [Fact]
    public void Rays_meet_the_ground_from_above_only()
    {
        AddSlope();

        Assert.True(Physics.Raycast(new Ray(new Vector3(5, 1000, 5), -Vector3.UnitY), out RayHit down));
        Assert.Equal(1, down.Point.Y, 0.001f);
        // The slope rises 2 metres over 10, so a level line at height 1 meets it at x 5.
        Assert.True(Physics.Linecast(new Vector3(-5, 1, 5), new Vector3(9, 1, 5), out RayHit level));
        Assert.Equal(5, level.Point.X, 0.01f);
        // At x 5 the ground is at height 1, so this ray starts beneath it. The next one starts
        // beyond the 10 metres of ground.
        Assert.False(Physics.Raycast(new Ray(new Vector3(5, 0.5f, 5), -Vector3.UnitY), out _));
        Assert.False(Physics.Raycast(new Ray(new Vector3(15, 9, 5), -Vector3.UnitY), out _));
    }

    [Fact]
    public void A_mover_lands_on_the_ground_and_glides_along_a_wall()
    {
        AddSlope();
        new SceneObject("Wall") { Position = new Vector3(5, 0, 6) }.Add<BoxCollider>().Size = new Vector3(10, 20, 0.1f);
        CharacterMover mover = new SceneObject("Body") { Position = new Vector3(2, 5, 5) }.Add<CharacterMover>();

        // This leaves the mover at height 4, well above the ground at 0.4.
        mover.Move(new Vector3(0, -1, 0));
        Assert.False(mover.IsGrounded);
        // Unhindered it would reach (5, -6, 8). The ground stops it at height 1, and the wall,
        // whose face is at z 5.95, keeps it 0.3 away, while x still gets its full 3 metres.
        mover.Move(new Vector3(3, -10, 3));

        Assert.True(mover.IsGrounded);
        Assert.True(
            Vector3.Distance(new Vector3(5, 1, 5.65f), mover.Object.Position) < 0.01f, $"{mover.Object.Position}");
    }

    [Fact]
    public void A_trigger_reports_each_visit_once_also_when_the_visitor_is_destroyed()
    {
        var door = new SceneObject("Door");
        door.Add<CapsuleCollider>().IsTrigger = true;
        List<string> heard = door.Add<Doorman>().Heard;
        var visitor = new SceneObject("Visitor");
        visitor.Add<CapsuleCollider>();

        // The capsules touch below a distance of 1. The visitor is thus outside, inside, still
        // inside, outside and inside again, and three frames at each place would show up any
        // repeated report.
        foreach (float x in (float[])[3, 0.9f, 0.2f, 1.1f, 0])
        {
            visitor.Position = new Vector3(x, 0, 0);
            Frames(3);
        }

        // The visitor is inside when it is destroyed, which must give the last "out".
        visitor.Destroy();
        Frames(3);
        Assert.Equal(["in", "out", "in", "out"], heard);
    }

    /// <summary>
    /// Makes one cell of ground, 10 metres wide, with height 0 at x 0 and 2 at x 10, the same for
    /// all z.
    /// </summary>
    private static void AddSlope()
    {
        var heights = new HeightField(1, 1, 10);
        heights[1, 0] = heights[1, 1] = 2;
        new SceneObject("Ground").Add<GroundCollider>().Heights = heights;
    }

    private sealed class Doorman : Component, ITriggerListener
    {
        public List<string> Heard { get; } = [];

        public void OnTriggerEnter(Collider other) => Heard.Add("in");

        public void OnTriggerExit(Collider other) => Heard.Add("out");
    }
}
