/*
 * Loads shipped maps and compares the built scene with the map plan of the same id. The points
 * named in the plan tie together the scene, the walkable physics layer and the navigation mesh,
 * which have to agree on where the ground is. A second test samples single spots for the kind of
 * ground found there.
 */
namespace Kel.Engine.Tests;

public sealed class ShippedMapTests : EngineTest
{
    [Theory]
    [InlineData(3800)]
    [InlineData(600)]
    [InlineData(601)]
    public void Scene_and_server_agree_on_the_ground_of_a_shipped_map(int id)
    {
        MapPlan plan = MapPlan.OpenShipped(id);
        LoadedScene scene = Scenes.Load(MapPlan.SceneName(id))!;

        Assert.Equal(1, MapPlan.OpenShippedMesh(id).RegionCount);
        Assert.NotNull(Stage.FindWithTag("Light")?.Get<SunLight>());
        Assert.Equal(plan.Size * 3, Assets.Load<Texture>($"mini{id}")!.Width);
        Assert.All(plan.SafeZones, zone =>
            Assert.InRange(
                Vector3.Distance(Assets.Load<SceneObject>(zone.Name)!.GetBelow<MeshRenderer>()!.Mesh!.Centre, zone.Centre), 0, 0.2f));
        Assert.All(plan.Points, point =>
        {
            // The ray starts 500 above the point and runs 1000, so it finds ground down to 500
            // below it.
            var down = new Ray(scene.Point(point.Name)!.Position + Vector3.UnitY * 500, -Vector3.UnitY);
            Assert.True(Physics.Raycast(down, out RayHit hit, 1000, Layers.Mask(Layers.Walk)));
            // The planned height is replaced by 0, so the ground must lie within 0.05 of height 0.
            Assert.InRange(Vector3.Distance(hit.Point, point.Position with { Y = 0 }), 0, 0.05f);
            Assert.True(Navigation.Mesh!.IsWalkable(hit.Point));
        });
    }

    [Theory]
    [InlineData(3800, 89, 166, GroundKind.Planks)]
    [InlineData(600, 128, 76, GroundKind.Stone)]
    [InlineData(600, 128, 121, GroundKind.Stone)]
    [InlineData(601, 192, 76, GroundKind.Stone)]
    [InlineData(601, 120, 110, GroundKind.Grass)]
    [InlineData(603, 51, 60, GroundKind.Water)]
    public void The_ground_knows_what_it_is_made_of(int id, float x, float z, GroundKind kind)
    {
        Scenes.Load(MapPlan.SceneName(id));
        Assert.Equal(kind, GroundCover.At(new Vector3(x, 0, z)));
    }
}
