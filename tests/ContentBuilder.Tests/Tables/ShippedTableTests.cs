using Kel.ContentBuilder.Tables;

namespace Kel.ContentBuilder.Tests.Tables;

/// <summary>The tables against the rest of the content.</summary>
public sealed class ShippedTableTests
{
    [Fact]
    public void Every_icon_that_a_row_names_is_in_an_atlas()
    {
        MissingAsset[] icons = [.. MissingAssets.Find(PackageFolder.Shipped).Where(missing => missing.Kind == MissingAssets.Sprite)];
        Assert.True(icons.Length == 0, string.Join('\n', icons.AsEnumerable()));
    }

    [Fact]
    public void Whatever_stands_on_a_built_map_can_be_walked_to_from_its_entrance()
    {
        PackedTableSet tables = PackedTableSet.Open(PackageFolder.Shipped);
        TableRow[] maps = [.. tables["MapTemplate"].Where(map => MapPlan.IsShipped(map.Int("MAPRESOURCE")))];
        Assert.NotEmpty(maps);
        foreach (TableRow map in maps)
        {
            NavMesh mesh = MapPlan.OpenShippedMesh(map.Int("MAPRESOURCE"));
            TableRow[] placed = [.. tables["srv_Point"].Concat(tables["srv_Spawn"]).Where(row => row.Int("map") == map.Int("s_modelid"))];
            Assert.All(placed, row =>
            {
                Assert.True(
                    mesh.TryNearest(row.Point("point"), 1, out Vector3 ground), $"{row.Place} is off the ground");
                Assert.True(
                    mesh.RegionAt(ground) == mesh.RegionAt(placed[0].Point("point")), $"{row.Place} is cut off");
            });
        }
    }
}
