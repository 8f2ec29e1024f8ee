/*
 * Finds the nearest triangle along a ray without testing them all. The constructor copies the
 * triangles out of the mesh, so later edits to it are not seen, and Split sorts them into nested
 * boxes, halving each group until a leaf is small enough. The nodes lie in one array, parents
 * first, which lets Cast walk the tree with a single index and no stack.
 */
namespace Kel.ContentBuilder.Modelling;

/// <summary>A tree of boxes round a mesh's triangles, for casting rays.</summary>
public sealed class TriangleTree
{
    private const int LeafSize = 4;

    private readonly Triangle[] _triangles;
    private readonly Node[] _nodes;
    private int _nodeCount;

    public TriangleTree(MeshBuilder mesh)
    {
        _triangles = new Triangle[mesh.Triangles];
        for (int i = 0; i < _triangles.Length; i++)
        {
            Vector3 Corner(int corner) => mesh.Vertices[mesh.Indices[i * 3 + corner]].Position;
            _triangles[i] = new(Corner(0), Corner(1) - Corner(0), Corner(2) - Corner(0));
        }
        // Halving groups of more than four never needs more than two nodes per triangle; the extra
        // one is for the root of an empty mesh.
        _nodes = new Node[_triangles.Length * 2 + 1];
        Split(0, _triangles.Length, new float[_triangles.Length]);
    }

    /// <summary>
    /// The distance to the first triangle on the ray, or <paramref name="reach"/> when none is nearer.
    /// </summary>
    public float Cast(Vector3 origin, Vector3 direction, float reach)
    {
        var inverse = Vector3.One / direction;
        for (int index = 0; index < _nodeCount;)
        {
            ref var node = ref _nodes[index];
            Vector3 a = (node.Min - origin) * inverse;
            Vector3 b = (node.Max - origin) * inverse;
            Vector3 enter = Vector3.MinNative(a, b);
            Vector3 leave = Vector3.MaxNative(a, b);
            float from = float.MaxNative(float.MaxNative(enter.X, enter.Y), float.MaxNative(enter.Z, 0));
            // Reach shrinks with each hit, so boxes beyond the nearest hit so far are missed too.
            float to = float.MinNative(float.MinNative(leave.X, leave.Y), float.MinNative(leave.Z, reach));
            if (from > to)
            {
                index = node.Next;
                continue;
            }

            for (int i = node.First; i < node.First + node.Count; i++)
                reach = _triangles[i].Hit(origin, direction, reach);
            // The next node is the first child after an inner node, whose Count is 0 so that the
            // loop above does nothing, and the following subtree after a leaf.
            index++;
        }
        return reach;
    }

    /// <summary>
    /// Every level shares keys as scratch space: a group is done with them once it is sorted,
    /// before its halves overwrite them.
    /// </summary>
    private void Split(int first, int count, float[] keys)
    {
        var triangles = _triangles.AsSpan(first, count);
        Vector3 min = new(float.MaxValue);
        Vector3 max = new(float.MinValue);
        foreach (var (corner, edgeA, edgeB) in triangles)
        {
            min = Vector3.Min(min, corner + Vector3.Min(Vector3.Zero, Vector3.Min(edgeA, edgeB)));
            max = Vector3.Max(max, corner + Vector3.Max(Vector3.Zero, Vector3.Max(edgeA, edgeB)));
        }

        // The slot is taken before the children take theirs, but filled only after them, when
        // _nodeCount has moved past the whole subtree and can serve as Next.
        int index = _nodeCount++;
        if (count > LeafSize)
        {
            var size = max - min;
            int axis = size.X > size.Y && size.X > size.Z ? 0 : size.Y > size.Z ? 1 : 2;
            // This is the sum of the three corners, three times the middle of the triangle, which
            // sorts just as well without a division.
            for (int i = 0; i < count; i++)
                keys[i] = (triangles[i].Corner * 3 + triangles[i].EdgeA + triangles[i].EdgeB)[axis];
            keys.AsSpan(0, count).Sort(triangles);
            Split(first, count / 2, keys);
            Split(first + count / 2, count - count / 2, keys);
        }
        _nodes[index] = new(min, max, first, count > LeafSize ? 0 : count, _nodeCount);
    }

    // Children follow their parent; Next is where to go on when the ray misses the box.
    private readonly record struct Node(Vector3 Min, Vector3 Max, int First, int Count, int Next);

    private readonly record struct Triangle(Vector3 Corner, Vector3 EdgeA, Vector3 EdgeB)
    {
        public float Hit(Vector3 origin, Vector3 direction, float reach)
        {
            var across = Vector3.Cross(direction, EdgeB);
            float determinant = Vector3.Dot(EdgeA, across);
            // The ray runs along the triangle's plane, or the triangle has no area. The sign is
            // not tested, so both sides stop a ray.
            if (MathF.Abs(determinant) < 1e-12f) return reach;

            var offset = origin - Corner;
            float u = Vector3.Dot(offset, across) / determinant;
            if (u is < 0 or > 1) return reach;

            var normal = Vector3.Cross(offset, EdgeA);
            float v = Vector3.Dot(direction, normal) / determinant;
            float distance = Vector3.Dot(EdgeB, normal) / determinant;
            // u and v are the shares of EdgeA and EdgeB at the point where the ray meets the
            // plane; it lies inside while neither is negative and they add up to at most 1.
            return v >= 0 && u + v <= 1 && distance > 0 && distance < reach ? distance : reach;
        }
    }
}
