namespace Kel.Data;

public enum PathStatus
{
    None,

    /// <summary>The goal can't be reached; the path ends as near to it as one can get.</summary>
    Partial,
    Complete,
}

/// <summary>
/// The walkable ground of a map, one storey of it, with the questions that client and server ask. They allocate
/// nothing, and share buffers: one mesh belongs to one thread.
/// </summary>
public sealed partial class NavMesh
{
    // Paths keep this far from the corners that they pass, so that rounding never puts a walker into a wall.
    private const float CornerGap = 0.04f;

    private readonly WalkGrid _grid;
    private readonly List<CutOut> _cutOuts = [];
    private PatchMap? _map;
    private PathSearch? _search;

    private NavMesh(WalkGrid grid) => _grid = grid;

    public HeightField Heights => _grid.Heights;

    /// <summary>How many areas there are between which nobody can walk.</summary>
    public int RegionCount => Map.RegionCount;

    /// <summary>Changes with each cut-out: paths found before may be blocked.</summary>
    public int Version { get; private set; }

    private PatchMap Map => _map ??= new PatchMap(_grid, _cutOuts);

    public static NavMesh Bake(WalkGrid grid) => new(grid) { _map = new PatchMap(grid, []) };

    /// <exception cref="InvalidDataException">The bytes are no whole mesh.</exception>
    public static NavMesh FromBytes(byte[] bytes) => Bake(WalkGrid.FromBytes(bytes));

    /// <summary>The mesh as baked, without cut-outs.</summary>
    public byte[] ToBytes() => _grid.ToBytes();

    /// <summary>
    /// Whether there is walkable ground straight below or above the point. For some leeway use
    /// <see cref="TryNearest"/>.
    /// </summary>
    public bool IsWalkable(Vector3 point) => IsOpen(FromAbove(point));

    public float HeightAt(Vector3 point) => Heights.At(point);

    /// <summary>The number of the area that holds the point, or -1 where it isn't walkable.</summary>
    public int RegionAt(Vector3 point) =>
        Map.At(FromAbove(point)) is var patch and not PatchMap.None ? Map.Patches[patch].Region : -1;

    /// <summary>
    /// The nearest point of the mesh, if it is within the distance, height included; otherwise the point itself.
    /// </summary>
    public bool TryNearest(Vector3 point, float maxDistance, out Vector3 nearest)
    {
        nearest = point;
        if (Snap(FromAbove(point)) is not { } place || !(Vector3.Distance(point, OnGround(place)) <= maxDistance))
            return false;

        nearest = OnGround(place);
        return true;
    }

    /// <summary>
    /// Fills the list with the corners of a way between the mesh's points nearest to the two, both ends included.
    /// </summary>
    public PathStatus FindPath(Vector3 from, Vector3 to, List<Vector3> corners)
    {
        corners.Clear();
        if (Snap(FromAbove(from)) is not { } start || Snap(FromAbove(to)) is not { } goal) return PathStatus.None;

        int region = Map.Patches[Map.At(start)].Region;
        bool reachable = Map.Patches[Map.At(goal)].Region == region;
        if (!reachable) goal = Map.Patches[Map.Nearest(goal, region)].Nearest(goal);

        corners.Add(OnGround(start));
        if (!IsClear(start, goal)) AddBends((_search ??= new PathSearch(Map)).Find(start, goal), corners);
        corners.Add(OnGround(goal));
        return reachable ? PathStatus.Complete : PathStatus.Partial;
    }

    public void AddCutOut(CutOut cutOut)
    {
        _cutOuts.Add(cutOut);
        Outdate();
    }

    public void RemoveCutOut(CutOut cutOut)
    {
        if (_cutOuts.Remove(cutOut)) Outdate();
    }

    private void Outdate()
    {
        _map = null;
        _search = null;
        Version++;
    }

    /// <summary>
    /// Adds the inner corners, without those that the corridor forced on the string but the ground doesn't.
    /// </summary>
    private void AddBends(List<Vector2> way, List<Vector3> corners)
    {
        for (int i = 1; i < way.Count - 1; i++) way[i] = OffTheWall(way[i]);
        for (int at = 0; at < way.Count - 2;)
        {
            int next = way.Count - 1;
            while (next > at + 1 && !IsClear(way[at], way[next])) next--;
            if (next < way.Count - 1) corners.Add(OnGround(way[next]));
            at = next;
        }
    }

    private Vector2 OffTheWall(Vector2 corner)
    {
        Vector2 away = default;
        foreach (Vector2 diagonal in (ReadOnlySpan<Vector2>)[new(1, 1), new(1, -1), new(-1, 1), new(-1, -1)])
        {
            if (!IsOpen(corner + diagonal * CornerGap)) away -= diagonal * CornerGap;
        }

        return corner + away;
    }

    private Vector2? Snap(Vector2 place)
    {
        if (IsOpen(place)) return place;
        return Map.Nearest(place) is var patch and not PatchMap.None ? Map.Patches[patch].Nearest(place) : null;
    }

    private bool IsOpen(Vector2 place) => Map.At(place) != PatchMap.None;

    private Vector3 OnGround(Vector2 place) => new(place.X, Heights.At(new Vector3(place.X, 0, place.Y)), place.Y);

    private static Vector2 FromAbove(Vector3 point) => new(point.X, point.Z);
}
