using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>Thins a mesh out by pulling points into their neighbours, those first whose loss matters least.</summary>
internal abstract class EdgeCollapse
{
    /// <summary>The loss of what must not be done.</summary>
    protected const float Never = float.MaxValue;

    private readonly PriorityQueue<(Point From, Point To, int Age), float> _edges = new();
    private int _facesLeft;

    protected EdgeCollapse(MeshBuilder mesh)
    {
        Dictionary<Vector3, Point> welded = [];
        Point PointOf(int vertex)
        {
            var position = mesh.Vertices[vertex].Position;
            uint color = mesh.Vertices[vertex].Finish.Color;
            var key = Vector3.Round(position * 5000) + Vector3.One;
            if (!welded.TryGetValue(key, out var point))
                Points.Add(welded[key] = point = new(Points.Count, position, Rgb.Unpack(color)));
            return point;
        }

        foreach (int[] vertices in mesh.Indices.Chunk(3))
        {
            var face = new Face(vertices, [.. vertices.Select(PointOf)]);
            if (face.Points.Distinct().Count() < 3) continue;

            Faces.Add(face);
            foreach (var point in face.Points) point.Faces.Add(face);
        }
        _facesLeft = Faces.Count;
    }

    protected List<Point> Points { get; } = [];
    protected List<Face> Faces { get; } = [];

    /// <summary>
    /// The corners of all triangles that are left: a vertex of the mesh, and the point where it is now.
    /// </summary>
    protected IEnumerable<(int Vertex, Point Point)> Corners =>
        Faces.Where(face => !face.IsGone).SelectMany(face => face.Vertices.Zip(face.Points));

    protected abstract float LossOf(Point from, Point to);

    /// <summary>Hands on what is known of a point to the one that it is pulled into.</summary>
    protected abstract void Inherit(Point from, Point to);

    /// <summary>Goes on until few enough triangles are left, or the next loss would be too great.</summary>
    protected void Run(int triangles, Func<Point, Point, bool> isForbidden, float greatestLoss = Never)
    {
        foreach (var point in Points) Offer(point, bothWays: false);
        while (_facesLeft > triangles && _edges.TryDequeue(out var edge, out float loss) && loss < greatestLoss)
        {
            bool current = edge.Age == edge.From.Age + edge.To.Age && edge.From.Faces.Exists(face => face.Has(edge.To));
            if (current && !isForbidden(edge.From, edge.To)) Collapse(edge.From, edge.To);
        }
    }

    /// <summary>Whether a triangle would turn by more than the angle of this cosine.</summary>
    protected static bool Turns(Point from, Point to, float cosine) => from.Faces.Exists(face =>
    {
        var before = face.Normal();
        var after = face.Normal(from, to);
        return !face.Has(to) && Vector3.Dot(before, after) < cosine * before.Length() * after.Length();
    });

    private void Offer(Point point, bool bothWays)
    {
        foreach (var other in point.Neighbours)
        {
            Enqueue(point, other);
            if (bothWays) Enqueue(other, point);
        }

        void Enqueue(Point from, Point to) => _edges.Enqueue((from, to, from.Age + to.Age), LossOf(from, to));
    }

    private void Collapse(Point from, Point to)
    {
        Inherit(from, to);

        // A corner takes over the vertex from its own side of a texture seam.
        Dictionary<int, int> heirs = [];
        foreach (var face in from.Faces.FindAll(face => face.Has(to)))
        {
            heirs[face.VertexAt(from)] = face.VertexAt(to);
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
        to.Age++;
        Offer(to, bothWays: true);
    }

    protected sealed class Point(int index, Vector3 position, Vector3 color)
    {
        public int Index => index;
        public Vector3 Position => position;
        public Vector3 Color => color;
        public List<Face> Faces { get; } = [];
        public IEnumerable<Point> Neighbours =>
            Faces.SelectMany(face => face.Points).Where(point => point != this).Distinct();
        public int Age { get; set; }
    }

    protected sealed class Face(int[] vertices, Point[] points)
    {
        public int[] Vertices => vertices;
        public Point[] Points => points;
        public bool IsGone { get; set; }

        public int CornerOf(Point point) =>
            points[0] == point ? 0 : points[1] == point ? 1 : points[2] == point ? 2 : -1;

        public bool Has(Point point) => CornerOf(point) >= 0;

        public int VertexAt(Point point) => vertices[CornerOf(point)];

        public Vector3 Normal(Point? moved = null, Point? to = null)
        {
            Vector3 At(int corner) => (points[corner] == moved ? to! : points[corner]).Position;

            return Vector3.Cross(At(1) - At(0), At(2) - At(0));
        }
    }
}
