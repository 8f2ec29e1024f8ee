/*
 * Holds the shipped tables against icons, ways to get items and walkable ground. The tests read
 * the packages in PackageFolder.Shipped, so they judge the last build and not the sources. Lists
 * of faults are gathered first and reported together.
 */
using Kel.ContentBuilder.Tables;

namespace Kel.ContentBuilder.Tests.Tables;

/// <summary>The tables against the rest of the content.</summary>
public sealed class ShippedTableTests
{
    private const int Currency = 1;
    private const int QuestItem = 270, Ring = 315;

    /// <summary>No button of the game offers what these two would do.</summary>
    private static readonly int[] OutOfUse = [1214001, 1261001];

    [Fact]
    public void Every_icon_that_a_row_names_is_in_an_atlas()
    {
        MissingAsset[] icons = [.. MissingAssets.Find(PackageFolder.Shipped).Where(missing => missing.Kind == MissingAssets.Sprite)];
        Assert.True(icons.Length == 0, string.Join('\n', icons.AsEnumerable()));
    }

    [Fact]
    public void Each_thing_that_is_not_plain_equipment_can_be_had_somewhere()
    {
        PackedTableSet tables = PackedTableSet.Open(PackageFolder.Shipped, PackedTableSet.ClientAsset);
        // The items to which at least one way leads, by their id.
        HashSet<int> found = [.. tables["CommonGotoTemplate"].Select(way => way.Int("q_goods_id"))];
        // Currency, equipment of the types 301 to 310, quest items, rings and what is out of use
        // need no way; anything else without one is listed.
        string[] lacking = [.. tables["GoodsTemplate"]
            .Where(item => item.Int("s_type") != Currency && item.Int("q_Equiptype") is not (>= 301 and <= 310))
            .Where(item => item.Int("s_subType") is not (QuestItem or Ring) && !OutOfUse.Contains(item.Int("q_id")))
            .Where(item => !found.Contains(item.Int("q_id")))
            .Select(item => $"{item.Place}: srv_Way finds no way to get {item.Text("q_name")}")];
        Assert.True(lacking.Length == 0, string.Join('\n', lacking));
    }

    [Fact]
    public void Whatever_stands_on_a_built_map_can_be_walked_to_from_its_entrance()
    {
        PackedTableSet tables = PackedTableSet.Open(PackageFolder.Shipped);
        TableRow[] maps = [.. tables["MapTemplate"].Where(map => MapPlan.IsShipped(map.Int("MAPRESOURCE")))];
        // Without a single shipped map the loop would pass without checking anything.
        Assert.NotEmpty(maps);
        foreach (TableRow map in maps)
        {
            NavMesh mesh = MapPlan.OpenShippedMesh(map.Int("MAPRESOURCE"));
            // Rows name a map by its s_modelid, while its mesh is found by MAPRESOURCE. Points
            // come before spawns, so placed[0], the start that the others are measured against, is
            // a point if the map has any.
            TableRow[] placed = [.. tables["srv_Point"].Concat(tables["srv_Spawn"]).Where(row => row.Int("map") == map.Int("s_modelid"))];
            Assert.All(placed, row =>
            {
                // A row may be off the mesh by 1 at most. The nearest ground, not the point
                // itself, is then used to compare regions.
                Assert.True(
                    mesh.TryNearest(row.Point("point"), 1, out Vector3 ground), $"{row.Place} is off the ground");
                Assert.True(
                    mesh.RegionAt(ground) == mesh.RegionAt(placed[0].Point("point")), $"{row.Place} is cut off");
            });
        }
    }
}
