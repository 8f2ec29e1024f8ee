namespace Kel.Engine;

/// <summary>Roughly where a mesh has surface, as a cloud of points: a gate is in the way with its roof, and not with its opening.</summary>
internal sealed class MeshBulk
{
    /// <summary>The distance between the points.</summary>
    private const float Grain = 1;

    /// <summary>What is lower than this above the subject, a figure's head, hides nobody.</summary>
    private const float Headroom = 1.4f;

    /// <summary>The radius of what is kept in sight round the subject: room for those whom it fights.</summary>
    private const float Clearing = 2.4f;

    private readonly Vector3[] _points;

    public MeshBulk(Mesh mesh)
    {
        HashSet<Vector3> points = [];
        ReadOnlySpan<MeshVertex> vertices = mesh.Vertices;
        for (ReadOnlySpan<int> rest = mesh.Indices; rest.Length >= 3; rest = rest[3..])
        {
            Vector3 corner = vertices[rest[0]].Position, first = vertices[rest[1]].Position - corner, second = vertices[rest[2]].Position - corner;
            int steps = (int)(Math.Max(first.Length(), second.Length()) / Grain) + 1;
            for (int i = 0; i <= steps; i++)
            {
                for (int j = 0; i + j <= steps; j++) points.Add(Vector3.Round((corner + (first * i + second * j) / steps) / Grain) * Grain);
            }
        }

        _points = [.. points];
    }

    /// <summary>The quick test, on the ball round a copy.</summary>
    public static bool MayHide(Vector3 centre, float radius, Vector3 eye, Vector3 subject)
    {
        Vector3 sight = subject - eye;
        float share = Maths.Clamp01(Vector3.Dot(centre - eye, sight) / sight.LengthSquared());
        return centre.Y + radius > subject.Y + Headroom && Vector3.Distance(centre, eye + sight * share) < radius + Clearing + Grain;
    }

    /// <summary>Whether a copy reaches into the cone from the eye to the subject.</summary>
    public bool Hides(in BoneMatrix toWorld, Vector3 eye, Vector3 subject)
    {
        Vector3 sight = subject - eye;
        foreach (Vector3 point in _points)
        {
            Vector3 place = toWorld.Transform(point);
            float share = Vector3.Dot(place - eye, sight) / sight.LengthSquared();
            if (place.Y > subject.Y + Headroom && share is > 0 and < 1
                && Vector3.Distance(place, eye + sight * share) < Clearing * share + Grain) return true;
        }

        return false;
    }
}
