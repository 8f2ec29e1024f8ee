/*
 * Checks path finding, walking agents, obstacles and the stored form of a navigation mesh. Bake
 * turns a rule for walkable points into a mesh, and AgentBeforeWall puts such a mesh into the
 * scene with a walker on it. Tests of the mesh alone call it directly, while those of agents set a
 * destination and step frames. West and East lie on either side of the wall, and their heights fit
 * the slope of 0.1 that AgentBeforeWall bakes.
 */
namespace Kel.Engine.Tests;

public sealed class NavigationTests : EngineTest
{
    private static readonly Vector3 West = new(5, 0.5f, 5);
    private static readonly Vector3 East = new(15, 1.5f, 5);

    [Fact]
    public void Paths_among_rocks_stay_on_the_mesh_and_make_no_garbage()
    {
        var random = new Random(7);
        Vector3 Anywhere() => new(random.NextSingle() * 80, 0, random.NextSingle() * 80);
        // The rocks must be drawn into an array first. A lazy sequence would draw new ones each
        // time the rule below is asked about a point.
        Vector3[] rocks = [.. Enumerable.Range(0, 90).Select(_ => Anywhere())];
        NavMesh mesh = Bake(80, point => rocks.All(rock => Vector3.Distance(rock, point) > 3));
        var corners = new List<Vector3>(64);

        for (int i = 0; i < 300; i++)
        {
            // Start and end may fall among the rocks, and even then some path must be found.
            Assert.NotEqual(PathStatus.None, mesh.FindPath(Anywhere(), Anywhere(), corners));
            foreach ((Vector3 from, Vector3 to) in corners.Zip(corners.Skip(1)))
            {
                // Each leg is sampled about every fiftieth of its length, and each sample must
                // have mesh within 0.07.
                for (float share = 0; share <= 1; share += 0.02f)
                {
                    Assert.True(mesh.TryNearest(Vector3.Lerp(from, to, share), 0.07f, out _), $"{from} to {to} leaves the mesh");
                }
            }
        }

        // Measured after 300 searches, so buffers that grow on first use have had their chance to
        // do so.
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        mesh.FindPath(default, new Vector3(40, 0, 40), corners);
        Assert.Equal(allocated, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void An_agent_takes_the_shortest_way_round_a_wall_and_arrives_exactly()
    {
        NavAgent agent = AgentBeforeWall();

        Assert.True(agent.SetDestination(East));
        // The wall fills x 9 to 11 up to z 16. Each slanting leg spans 4 by 11 metres, about 11.7,
        // and the passage adds 2, which makes about 25.4 in all.
        Assert.Equal(2 * MathF.Sqrt(4 * 4 + 11 * 11) + 2, agent.RemainingDistance, 0.2f);
        Assert.Equal(agent.Corners[1], agent.SteeringTarget);
        Seconds(1);
        Assert.Equal(5, agent.Velocity.Flat().Length(), 0.01f);

        agent.IsStopped = true;
        Vector3 halted = agent.Object.Position;
        Seconds(1);
        Assert.Equal(halted, agent.Object.Position);

        // IsStopped is not set back here, yet the walker must arrive, so dropping the path and
        // setting a new one has to end the halt.
        agent.ResetPath();
        agent.SetDestination(East);
        RunUntil(() => !agent.HasPath);
        Assert.True(agent.Object.Position.IsNear(East));
    }

    [Fact]
    public void A_body_swings_round_where_its_agent_turns_at_once()
    {
        NavAgent agent = AgentBeforeWall();
        // At 10,000 degrees a second the agent finishes its quarter turn within one frame, while
        // the body, though its child, still faces the old way.
        agent.AngularSpeed = 10_000;
        agent.Body = new SceneObject("Body", agent.Object);
        agent.SetDestination(West + Vector3.UnitX);
        FrameLoop.Step();
        Assert.Equal(90, Rotations.YawOf(agent.Object.Forward), 0.1f);
        // The difference of angles is compared because a yaw near 0 may also read as almost 360.
        Assert.Equal(0, Maths.DeltaAngle(0, Rotations.YawOf(agent.Body.Forward)), 0.1f);

        Seconds(0.1f);
        Assert.InRange(Rotations.YawOf(agent.Body.Forward), 45, 89);
        Seconds(0.4f);
        Assert.Equal(90, Rotations.YawOf(agent.Body.Forward), 0.1f);
    }

    [Fact]
    public void An_obstacle_closes_the_gap_for_as_long_as_it_stands()
    {
        NavAgent agent = AgentBeforeWall();
        agent.SetDestination(East);
        // Scale 5 makes the gate 5 metres long and 0.25 thick, and the yaw lays its length along
        // z. It covers z 15.5 to 20.5 and thus the whole gap from 16 to 20.
        var gate = new SceneObject("Gate") { Position = new Vector3(10, 0, 18), Rotation = Rotations.Yaw(90), LocalScale = new Vector3(5) };
        gate.Add<NavObstacle>().Size = new Vector3(1, 1, 0.05f);
        Frames();
        Assert.Equal(PathStatus.Partial, agent.PathStatus);
        RunUntil(() => !agent.HasPath);
        Assert.True(agent.Object.Position.X < 10);

        gate.Destroy();
        // No frame runs after the gate is destroyed, so the way must be open again at once.
        agent.SetDestination(East);
        Assert.Equal(PathStatus.Complete, agent.PathStatus);
    }

    [Fact]
    public void An_agent_off_the_mesh_refuses_to_go_until_it_is_warped()
    {
        NavAgent agent = AgentBeforeWall();
        // This point is in the middle of the wall strip, a metre from the mesh on either side.
        agent.Object.Position = new Vector3(10, 1, 5);

        Assert.False(agent.SetDestination(East));
        Assert.False(agent.Warp(new Vector3(-30, 0, 0)));
        // Warping to its own place succeeds because the mesh is near enough, unlike the point 30
        // metres out.
        Assert.True(agent.Warp(agent.Object.Position));
        Assert.False(agent.SetDestination(new Vector3(float.NaN, 0, 0)));
        Assert.True(agent.SetDestination(East));
    }

    [Fact]
    public void Pushing_into_a_slanting_wall_glides_along_it()
    {
        NavMesh mesh = Bake(20, point => point.X < point.Z);
        var place = new Vector3(2, 0, 3);
        // The pushes add up to 9.6 metres. About 1 metre reaches the slanting edge, and half of
        // the other 8.6 goes into z, so z ends near 7.3.
        for (int i = 0; i < 120; i++) place = mesh.Slide(place, place + new Vector3(0.08f, 0, 0));

        Assert.True(mesh.IsWalkable(place));
        Assert.InRange(place.Z, 6, 10);
    }

    [Fact]
    public void A_mesh_survives_its_file_and_a_cut_file_is_refused()
    {
        byte[] bytes = Bake(20, point => point.X is < 9 or > 11, slope: 0.1f).ToBytes();
        NavMesh mesh = NavMesh.FromBytes(bytes);

        // Without the gap beyond z 16 the strip cuts the ground into two regions.
        Assert.Equal(2, mesh.RegionCount);
        Assert.Equal(East.Y, mesh.HeightAt(East), 0.001f);
        Assert.Throws<InvalidDataException>(() => NavMesh.FromBytes(bytes[..^1]));
    }

    private static NavAgent AgentBeforeWall()
    {
        new SceneObject("Ground").Add<NavSurface>().Mesh = Bake(
            20, point => point.X is < 9 or > 11 || point.Z > 16, slope: 0.1f);
        return new SceneObject("Walker") { Position = West }.Add<NavAgent>(agent => agent.Speed = 5);
    }

    /// <summary>
    /// Bakes a square mesh with cells of half a metre. Heights belong to the corners of cells and
    /// rise along x, so slope 0.1 gives 0.5 at x 5. Whether a cell is walkable is decided at its
    /// centre.
    /// </summary>
    private static NavMesh Bake(int metres, Func<Vector3, bool> walkable, float slope = 0)
    {
        var grid = new WalkGrid(metres * 2, metres * 2, 0.5f);
        // There is one more row and column of corners than of cells, hence the inclusive limits
        // here and the narrower test before a cell is set.
        for (int row = 0; row <= grid.Rows; row++)
        {
            for (int column = 0; column <= grid.Columns; column++)
            {
                grid.SetHeight(column, row, column * 0.5f * slope);
                if (row < grid.Rows && column < grid.Columns)
                {
                    // Halving turns cell units into metres: column 3 has its centre at 1.75.
                    grid.SetWalkable(column, row, walkable(new Vector3(column + 0.5f, 0, row + 0.5f) / 2));
                }
            }
        }

        return NavMesh.Bake(grid);
    }
}
