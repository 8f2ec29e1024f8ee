using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>Thins a mesh out by pulling in edges, those first that change its shape and colours least.</summary>
public sealed class Simplifier
{
    private const float BorderWeight = .25f, LengthWeight = .001f, ColorWeight = .1f;

    private readonly MeshBuilder _source;
    private readonly List<Point> _points = [];
    private readonly List<Face> _faces = [];
    private readonly PriorityQueue<(Point From, Point To, int Age), float> _edges = new();
    private int _facesLeft;

    private Simplifier(MeshBuilder source)
    {
        _source = source;
        Dictionary<Vector3, Point> welded = [];
        Point PointOf(int vertex)
        {
            var position = source.Vertices[vertex].Position;
            uint color = source.Vertices[vertex].Finish.Color;
            var key = Vector3.Round(position * 5000) + Vector3.One;
            if (!welded.TryGetValue(key, out var point)) _points.Add(welded[key] = point = new(position, Rgb.Unpack(color)));
            return point;
        }

        foreach (int[] vertices in source.Indices.Chunk(3))
        {
            var face = new Face(vertices, [.. vertices.Select(PointOf)]);
            if (face.Points.Distinct().Count() < 3) continue;

            _faces.Add(face);
            foreach (var point in face.Points) point.Faces.Add(face);
        }
        _facesLeft = _faces.Count;
        _faces.ForEach(Weigh);
    }

    public static MeshBuilder Reduce(MeshBuilder mesh, int triangles) => new Simplifier(mesh).Run(triangles);

    private MeshBuilder Run(int triangles)
    {
        // The second round, if it is needed at all, no longer minds triangles that turn over.
        foreach (bool careful in (bool[])[true, false])
        {
            foreach (var point in _points) Offer(point, bothWays: false);
            while (_facesLeft > triangles && _edges.TryDequeue(out var edge, out _))
            {
                bool current = edge.Age == edge.From.Age + edge.To.Age && edge.From.Faces.Exists(face => face.Has(edge.To));
                if (current && !(careful && TurnsOver(edge.From, edge.To))) Collapse(edge.From, edge.To);
            }
        }

        var result = new MeshBuilder();
        Dictionary<(int, Point), int> made = [];
        foreach (var (vertex, point) in _faces.Where(face => !face.IsGone).SelectMany(face => face.Vertices.Zip(face.Points)))
        {
            if (made.TryAdd((vertex, point), made.Count)) result.Vertices.Add(_source.Vertices[vertex] with { Position = point.Position });
            result.Indices.Add(made[(vertex, point)]);
        }
        return result;
    }

    private static void Weigh(Face face)
    {
        var normal = face.Normal();
        for (int corner = 0; corner < 3; corner++)
        {
            Point point = face.Points[corner];
            Point next = face.Points[(corner + 1) % 3];
            point.Hold(normal, normal.Length());
            if (point.Faces.Count(other => other.Has(next)) > 1) continue;

            // Hems and the rims of leaves keep their outline.
            var edge = next.Position - point.Position;
            point.Hold(Vector3.Cross(edge, normal), edge.LengthSquared() * BorderWeight);
            next.Hold(Vector3.Cross(edge, normal), edge.LengthSquared() * BorderWeight);
        }
    }

    private void Offer(Point point, bool bothWays)
    {
        foreach (var other in point.Faces.SelectMany(face => face.Points).Where(other => other != point).Distinct())
        {
            Enqueue(point, other);
            if (bothWays) Enqueue(other, point);
        }

        void Enqueue(Point from, Point to)
        {
            var place = new Vector4(to.Position, 1);
            float error = Vector4.Dot(Vector4.Transform(place, from.Planes + to.Planes), place);
            float stretch = Curves.Square(Vector3.DistanceSquared(from.Position, to.Position));
            float smear = Vector3.DistanceSquared(from.Color, to.Color);
            _edges.Enqueue((from, to, from.Age + to.Age), error + stretch * (LengthWeight + ColorWeight * smear));
        }
    }

    private static bool TurnsOver(Point from, Point to) =>
        from.Faces.Exists(face => !face.Has(to) && Vector3.Dot(face.Normal(), face.Normal(from, to)) < 0);

    private void Collapse(Point from, Point to)
    {
        // A corner takes over the vertex from its own side of a texture seam.
        Dictionary<int, int> heirs = [];
        foreach (var face in from.Faces.FindAll(face => face.Has(to)))
        {
            heirs[face.Vertices[face.CornerOf(from)]] = face.Vertices[face.CornerOf(to)];
            foreach (var point in face.Points) point.Faces.Remove(face);
            face.IsGone = true;
            _facesLeft--;
        }

        foreach (var face in from.Faces)
        {
            int corner = face.CornerOf(from);
            face.Vertices[corner] = heirs.GetValueOrDefault(face.Vertices[corner], face.Vertices[corner]);
            face.Points[corner] = to;
            to.Faces.Add(face);
        }
        from.Faces.Clear();
        to.Planes += from.Planes;
        to.Age++;
        Offer(to, bothWays: true);
    }

    private sealed class Point(Vector3 position, Vector3 color)
    {
        public Vector3 Color => color;
        public Vector3 Position => position;
        public List<Face> Faces { get; } = [];
        public int Age { get; set; }

        /// <summary>Measures the summed squared distance of a place to the planes that this point stands for.</summary>
        public Matrix4x4 Planes { get; set; }

        public void Hold(Vector3 normal, float weight)
        {
            if (normal.LengthSquared() < 1e-24f) return;

            normal = Vector3.Normalize(normal);
            var plane = new Vector4(normal, -Vector3.Dot(normal, position));
            Planes += Matrix4x4.Create(plane * plane.X, plane * plane.Y, plane * plane.Z, plane * plane.W) * weight;
        }
    }

    private sealed class Face(int[] vertices, Point[] points)
    {
        public int[] Vertices => vertices;
        public Point[] Points => points;
        public bool IsGone { get; set; }

        public int CornerOf(Point point) => points[0] == point ? 0 : points[1] == point ? 1 : points[2] == point ? 2 : -1;

        public bool Has(Point point) => CornerOf(point) >= 0;

        public Vector3 Normal(Point? moved = null, Point? to = null)
        {
            Vector3 At(int corner) => (points[corner] == moved ? to! : points[corner]).Position;

            return Vector3.Cross(At(1) - At(0), At(2) - At(0));
        }
    }
}
