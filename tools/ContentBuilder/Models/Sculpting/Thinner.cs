using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// Finds fewer triangles over the vertices that a mesh has, so that both can share them. At a few metres nobody sees a
/// difference: it stops where one would show, and nothing tears, closes up or vanishes, however thin it is.
/// </summary>
internal sealed class Thinner : EdgeCollapse
{
    /// <summary>
    /// What nobody sees at the usual distance, in metres for a part that is a metre thick. Thinner ones may lose less.
    /// </summary>
    private const float GreatestLoss = .06f;

    /// <summary>Between these, thickness matters.</summary>
    private const float Thinnest = .01f, Thickest = .2f;

    /// <summary>By how much a border is dearer. Where a skirt's drew back, one would see what is below.</summary>
    private const float BorderWeight = 2.2f;

    /// <summary>The side of the cubes in which points are looked up.</summary>
    private const float CellSize = .04f;

    private readonly Appearance[] _looks;
    private readonly ILookup<Vector3, Point> _cells;

    /// <summary>For each point, the part that it belongs to: all that hangs together.</summary>
    private readonly int[] _parts;
    private readonly float[] _weights;

    /// <summary>For each point, how much is lost already of what it stands for.</summary>
    private readonly float[] _losses;

    private Thinner(MeshBuilder mesh) : base(mesh)
    {
        _looks = [.. mesh.Vertices.Select(vertex => new Appearance(vertex))];
        _cells = Points.ToLookup(point => CellOf(point.Position));
        _parts = new int[Points.Count];
        _weights = new float[Points.Count];
        _losses = new float[Points.Count];
        int parts = 0;
        foreach (var point in Points)
        {
            if (_parts[point.Index] == 0) AddPart(++parts, point);
        }
    }

    /// <summary>Gives the indices of the triangles that are left.</summary>
    /// <param name="scale">By how much the mesh is enlarged, and each fault with it.</param>
    public static int[] Reduce(MeshBuilder mesh, float scale = 1)
    {
        var thinner = new Thinner(mesh);
        thinner.Run(triangles: 0, thinner.Harms, GreatestLoss / scale);
        return [.. thinner.Corners.Select(corner => corner.Vertex)];
    }

    protected override float LossOf(Point from, Point to)
    {
        float greatest = 0;
        foreach (int vertex in from.Faces.Select(face => face.VertexAt(from)).Distinct())
        {
            // Each side of a texture's seam needs a vertex of its own at the other end.
            var side = from.Faces.FindAll(face => face.VertexAt(from) == vertex);
            if (side.Find(face => face.Has(to)) is not { } shared) return Never;

            var heir = _looks[shared.VertexAt(to)];
            float loss = side.Min(face =>
            {
                int corner = face.CornerOf(from);
                return _looks[vertex].DistanceTo(
                    heir, _looks[face.Vertices[(corner + 1) % 3]], _looks[face.Vertices[(corner + 2) % 3]]);
            });
            greatest = Math.Max(greatest, loss);
        }

        // Of two that cost nothing, the shorter way leaves the better triangles.
        greatest += Vector3.Distance(from.Position, to.Position) * .001f;
        return _losses[from.Index] + greatest * _weights[from.Index];
    }

    protected override void Inherit(Point from, Point to) =>
        _losses[to.Index] = Math.Max(_losses[to.Index], LossOf(from, to));

    private static Vector3 CellOf(Vector3 place) => Vector3.Round(place / CellSize);

    /// <summary>Whether a tube would close up, or a small body become flat.</summary>
    private static bool Pinches(Point from, Point to)
    {
        int between = from.Faces.Count(face => face.Has(to));
        if (from.Neighbours.Intersect(to.Neighbours).Count() > between) return true;

        return from.Faces.Exists(face =>
            !face.Has(to) && to.Faces.Exists(other => Array.TrueForAll(face.Points, point => point == from || other.Has(point))));
    }

    private bool Harms(Point from, Point to) =>
        Turns(from, to, cosine: .5f) || Pinches(from, to)
            || from.Faces.Exists(face => !face.Has(to) && Passes(face, from, to));

    /// <summary>Whether a triangle would pass a point of another part, so that an ear came through the hair.</summary>
    private bool Passes(Face face, Point from, Point to)
    {
        int corner = face.CornerOf(from);
        var a = to.Position - from.Position;
        var b = face.Points[(corner + 1) % 3].Position - from.Position;
        var c = face.Points[(corner + 2) % 3].Position - from.Position;
        float volume = Vector3.Dot(Vector3.Cross(a, b), c);
        if (MathF.Abs(volume) < 1e-10f) return false;

        var min = Vector3.Min(Vector3.Min(a, b), Vector3.Min(c, Vector3.Zero));
        var max = Vector3.Max(Vector3.Max(a, b), Vector3.Max(c, Vector3.Zero));
        return PointsBetween(from.Position + min, from.Position + max).Any(point =>
        {
            var place = point.Position - from.Position;
            float u = Vector3.Dot(Vector3.Cross(place, b), c) / volume;
            float v = Vector3.Dot(Vector3.Cross(a, place), c) / volume;
            float w = Vector3.Dot(Vector3.Cross(a, b), place) / volume;
            bool isOnTheWay = Math.Min(u, Math.Min(v, w)) > -.001f && u + v + w is > .01f and < 1;
            return isOnTheWay && _parts[point.Index] != _parts[from.Index];
        });
    }

    private IEnumerable<Point> PointsBetween(Vector3 min, Vector3 max)
    {
        var (first, last) = (CellOf(min), CellOf(max));
        for (float x = first.X; x <= last.X; x++)
        {
            for (float y = first.Y; y <= last.Y; y++)
            {
                for (float z = first.Z; z <= last.Z; z++)
                {
                    foreach (var point in _cells[new(x, y, z)]) yield return point;
                }
            }
        }
    }

    /// <summary>The thinner a part, the dearer are its points: whiskers, fingers, eyes.</summary>
    private void AddPart(int part, Point first)
    {
        List<Point> points = [first];
        List<float> ways = [0];
        _parts[first.Index] = part;
        for (int i = 0; i < points.Count; i++)
        {
            foreach (var neighbour in points[i].Neighbours.Where(neighbour => _parts[neighbour.Index] == 0))
            {
                _parts[neighbour.Index] = part;
                points.Add(neighbour);
                ways.Add(ways[i] + Vector3.Distance(points[i].Position, neighbour.Position));
            }
        }

        var min = points.Select(point => point.Position).Aggregate(Vector3.Min);
        var max = points.Select(point => point.Position).Aggregate(Vector3.Max);
        float area = points.SelectMany(point => point.Faces).Sum(face => face.Normal().Length()) / 6;

        // A loop of hair is longer than the box around it.
        float length = Math.Max(Vector3.Distance(min, max), ways.Max());
        float thickness = Math.Clamp(area / MathF.PI / Math.Max(length, .001f), Thinnest, Thickest);
        foreach (var point in points)
        {
            bool isOnBorder = point.Faces.Count != point.Neighbours.Count();
            _weights[point.Index] = (isOnBorder ? BorderWeight : 1) / MathF.Sqrt(thickness);
        }
    }
}
