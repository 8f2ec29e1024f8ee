namespace Kel.Engine;

/// <summary>
/// Finds the closed surfaces of a mesh, such as a trunk or a head, among the open ones, such as a skirt. Nobody sees
/// the inside of a closed one, so whoever draws it may leave out its far side.
/// </summary>
internal sealed class ClosedSurfaces
{
    /// <summary>Vertices that are this many to the metre apart are one point: seams of the texture part them.</summary>
    private const float PointsPerMetre = 5000;

    private readonly int[] _points;
    private readonly int[] _surfaces;
    private readonly HashSet<int> _open = [];

    private ClosedSurfaces(ReadOnlySpan<int> triangles, ReadOnlySpan<MeshVertex> vertices)
    {
        Dictionary<Vector3, int> known = new(triangles.Length / 4);
        _points = new int[triangles.Length];
        for (int i = 0; i < triangles.Length; i++)
        {
            Vector3 place = Vector3.Round(vertices[triangles[i]].Position * PointsPerMetre);
            if (!known.TryGetValue(place, out _points[i])) known[place] = _points[i] = known.Count;
        }

        _surfaces = [.. Enumerable.Range(0, known.Count)];
        FindOpen();
        FindInsideOut(triangles, vertices);
    }

    /// <summary>Puts the triangles of closed surfaces first, and tells how many indices these have.</summary>
    public static int PutFirst(Span<int> triangles, ReadOnlySpan<MeshVertex> vertices)
    {
        var surfaces = new ClosedSurfaces(triangles, vertices);
        int[] all = triangles.ToArray();
        int closed = 0;
        int next = 0;
        foreach (bool isOpen in (ReadOnlySpan<bool>)[false, true])
        {
            for (int i = 0; i < all.Length; i += 3)
            {
                if (surfaces._open.Contains(surfaces.SurfaceOf(i)) != isOpen) continue;

                all.AsSpan(i, 3).CopyTo(triangles[next..]);
                next += 3;
            }

            if (!isOpen) closed = next;
        }

        return closed;
    }

    /// <summary>
    /// Joins what hangs together, and marks as open what has an edge that is not walked as often one way as the other.
    /// </summary>
    private void FindOpen()
    {
        Dictionary<(int, int), int> walks = new(_points.Length / 2);
        for (int i = 0; i < _points.Length; i++)
        {
            int from = _points[i];
            int to = _points[i % 3 == 2 ? i - 2 : i + 1];
            if (from == to) continue;

            _surfaces[Root(from)] = Root(to);
            (int, int) edge = (Math.Min(from, to), Math.Max(from, to));
            walks[edge] = walks.GetValueOrDefault(edge) + (from < to ? 1 : -1);
        }

        foreach (((int point, _), int balance) in walks)
        {
            if (balance != 0) _open.Add(Root(point));
        }
    }

    /// <summary>A surface whose fronts look inwards has a negative volume. Its backs are what one sees.</summary>
    private void FindInsideOut(ReadOnlySpan<int> triangles, ReadOnlySpan<MeshVertex> vertices)
    {
        var volumes = new float[_surfaces.Length];
        for (int i = 0; i < triangles.Length; i += 3)
        {
            Vector3 a = vertices[triangles[i]].Position;
            Vector3 b = vertices[triangles[i + 1]].Position;
            Vector3 c = vertices[triangles[i + 2]].Position;
            volumes[SurfaceOf(i)] += Vector3.Dot(a, Vector3.Cross(b, c));
        }

        for (int i = 0; i < volumes.Length; i++)
        {
            if (volumes[i] < 0) _open.Add(i);
        }
    }

    private int SurfaceOf(int index) => Root(_points[index]);

    private int Root(int point)
    {
        while (_surfaces[point] != point) point = _surfaces[point] = _surfaces[_surfaces[point]];
        return point;
    }
}
