using com.proto;

namespace Kel.LocalServer;

/// <summary>A row of <c>srv_Point</c>: a place where players arrive.</summary>
public readonly record struct TransmitPoint(int Id, Vector3 Position, float Yaw);

/// <summary>One map: its row, its ground, and its lines, each of which is a whole copy of it.</summary>
public sealed class MapInfo
{
    /// <summary>Reported and authored points may miss the mesh by this much.</summary>
    public const float Tolerance = 0.75f;

    private const int PublicType = 0;
    private const int CampType = 8;
    private const int PublicLines = 3;
    private const float SearchRadius = 8;

    private readonly List<Vector3> _corners = [];
    private readonly MapPlan? _plan;

    internal MapInfo(TableRow row, NavMesh mesh, MapPlan? plan, IReadOnlyList<TransmitPoint> points)
    {
        (Row, Mesh, Points) = (row, mesh, points);
        Id = row.Int("s_modelid");
        Type = row.Int("s_type");
        _plan = plan;
        Spawn = points.FirstOrDefault(point => point.Id == row.Int("s_revived_transmit_id_local"), points[0]);
        Lines = [.. Enumerable.Range(1, Type == PublicType ? PublicLines : 1).Select(number => new MapLine(this, number))];
    }

    public int Id { get; }
    public int Type { get; }
    public TableRow Row { get; }
    public NavMesh Mesh { get; }
    public IReadOnlyList<TransmitPoint> Points { get; }
    public TransmitPoint Spawn { get; }
    public IReadOnlyList<MapLine> Lines { get; }

    /// <summary>One may travel there from anywhere, not only through a door.</summary>
    public bool IsOpenCountry => Type is PublicType or CampType;

    public bool ForbidsJumps => Row.Int("s_no_fly") == 1;

    public MapLine LineWithRoom() =>
        Lines.FirstOrDefault(line => !line.IsFull) ?? Lines.MinBy(line => line.Players.Count)!;

    public IEnumerable<MapLineInfo> DescribeLines() =>
        Lines.Select(line => new MapLineInfo { mapLine = line.Number, mapLineStatus = line.Load });

    public bool IsSafe(Vector3 point) => _plan?.IsSafe(point) ?? false;

    public Vector3 OnGround(Vector3 point) => point with { Y = Mesh.HeightAt(point) };

    /// <summary>The nearest walkable point, if there is one close by.</summary>
    public bool TryStand(Vector3 point, out Vector3 ground, float within = SearchRadius) =>
        Mesh.TryNearest(OnGround(point), within, out ground);

    /// <summary>The nearest walkable point, or else the other place.</summary>
    public Vector3 GroundNear(Vector3 point, Vector3 otherwise) =>
        TryStand(point, out Vector3 ground) ? ground : otherwise;

    /// <summary>How far one gets on the straight way, sliding along what is in it.</summary>
    public Vector3 Reach(Vector3 from, Vector3 to) =>
        Mesh.Slide(from, to) is var end && Mesh.IsClear(from, end) ? OnGround(end) : from;

    /// <summary>The corners after the start, in a list that the next call reuses; null when there is no way.</summary>
    public IReadOnlyList<Vector3>? FindWay(Vector3 from, Vector3 to)
    {
        _corners.Clear();
        if (Mesh.IsClear(from, to)) _corners.Add(to);
        else if (Mesh.FindPath(from, to, _corners) == PathStatus.Complete) _corners.RemoveAt(0);
        else return null;
        return _corners;
    }

    /// <summary>The length of the shortest walk; infinite when there is none.</summary>
    public float WalkingDistance(Vector3 from, Vector3 to)
    {
        if (FindWay(from, to) is not { } corners) return float.PositiveInfinity;

        float length = 0;
        for (int i = 0; i < corners.Count; from = corners[i++]) length += from.FlatDistanceTo(corners[i]);
        return length;
    }
}
