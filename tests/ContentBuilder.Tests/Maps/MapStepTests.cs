/*
 * Builds small maps from text and checks the mistakes reported, or the plan and navigation mesh
 * that come out. Each test appends lines to the same meadow and runs them through Build, which
 * writes the map to a temporary folder, runs the single planned job and returns its package. Paths
 * and heights are then asked of the mesh as read back from its bytes.
 */
using Kel.ContentBuilder.Maps;

namespace Kel.ContentBuilder.Tests;

public sealed class MapStepTests
{
    private const string Meadow = """
        scene map1 size=64
        bounds 4,4 60,4 60,60 4,60
        point spawn 32,10

        """;

    /// <summary>
    /// Covers z from 28 to 36 over the whole width, so nothing beyond it can be reached from the
    /// spawn without a bridge.
    /// </summary>
    private const string River = "river width=8 -30,32 94,32\n";

    [Theory]
    [InlineData("door 190 32,50", 4, "no target")]
    [InlineData("door 190 32,50 to=2", 4, "map 2, which does not exist")]
    [InlineData(River, 1, "square metres round")]
    [InlineData("prop house 32,40\npoint chest 32,40", 5, "'chest' can't be reached")]
    [InlineData("prop well 32,10", 3, "nobody can stand")]
    [InlineData("point spawn 9,9", 4, "already named in line 3")]
    [InlineData("prop castle 9,9", 4, "no prop 'castle'")]
    [InlineData("prop well 9,9 yaww=3", 4, "'yaww'")]
    [InlineData("hill 9,x radius=3 height=2", 4, "'9,x'")]
    public void A_mistake_is_reported_with_its_line(string lines, int line, string reason)
    {
        ContentProblem problem = Assert.Single(Assert.Throws<ContentException>(() => Build(Meadow + lines)).Problems);

        Assert.Equal(("content/Maps/map1.map", line), (problem.File, problem.Line));
        Assert.Contains(reason, problem.Reason);
    }

    [Fact]
    public void The_way_over_a_river_leads_across_its_bridge()
    {
        PackageDraft package = Build(Meadow + River + "prop stone_bridge 16,32\ndoor 190 32,54 to=1\nsafe safe_1 32,10 radius=5");
        byte[] Entry(string name) => package.Entries.Single(entry => entry.Name == name).Bytes;
        MapPlan plan = MapPlan.Parse(Entry("map1.plan"));
        NavMesh mesh = NavMesh.FromBytes(Entry("map1.nav"));
        List<Vector3> corners = [];

        Assert.Equal(PathStatus.Complete, mesh.FindPath(plan.Find("spawn")!.Position, plan.Doors[0].Position, corners));
        // Both ends lie near x = 32, so a corner near 16 shows that the path makes the detour over
        // the bridge.
        Assert.Contains(corners, corner => Math.Abs(corner.X - 16) < 2);
        Assert.InRange(mesh.HeightAt(new Vector3(16, 0, 32)), 1.3f, 1.5f);
        // The circle has radius 5 round 32,10: x = 36 is 4 away and inside, although it is 9 high,
        // while x = 38 is 6 away and outside.
        Assert.Equal((true, false), (plan.IsSafe(new Vector3(36, 9, 10)), plan.IsSafe(new Vector3(38, 0, 10))));
    }

    [Fact]
    public void A_narrow_gap_stays_open_though_nobody_brushes_the_walls_beside_it()
    {
        const float Half = 2.7f, Gap = 1.3f;
        // The centres lie 2.7 + 0.65 = 3.35 from the middle, which leaves the walls facing each
        // other at 31.35 and 32.65.
        const float Aside = Half + Gap / 2;
        // Commas separate coordinates, so the numbers need a decimal point whatever the machine's
        // culture.
        PackageDraft package = Build(Meadow + FormattableString.Invariant($"prop bastion {32 - Aside},32.2 {32 + Aside},32.2"));
        NavMesh mesh = NavMesh.FromBytes(package.Entries.Single(entry => entry.Name == "map1.nav").Bytes);
        List<Vector3> corners = [];

        Assert.Equal(PathStatus.Complete, mesh.FindPath(new Vector3(32, 0, 26), new Vector3(32, 0, 38), corners));
        Assert.All(corners, corner => Assert.InRange(corner.X, 31, 33));
        // Beside the bastion the usual distance from walls still holds: z = 35.3 is too close,
        // 35.7 is free.
        Assert.Equal(
            (false, true), (mesh.IsWalkable(new Vector3(35, 0, 35.3f)), mesh.IsWalkable(new Vector3(35, 0, 35.7f))));
    }

    private static PackageDraft Build(string text)
    {
        using var folder = new TemporaryFolder();
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(folder.Path, "content", "Maps")).FullName, "map1.map"), text);
        var output = new JobOutput();
        new MapStep().Plan(new ContentSources(folder.Path, new PackageManifest([]))).Single().Build(output);
        return output.Package("scenes/map1");
    }
}
