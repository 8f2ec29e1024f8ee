using System.Runtime.Intrinsics;

namespace Kel.Engine;

/// <summary>The space that a camera sees, as six planes that face inwards.</summary>
public readonly struct Frustum
{
    private const int Planes = 6;

    // PERF: side by side, so that one step tests them all. The first two stand there twice.
    private readonly Vector256<float> _x;
    private readonly Vector256<float> _y;
    private readonly Vector256<float> _z;
    private readonly Vector256<float> _offset;

    /// <param name="viewProjection">Maps what is seen to -1..1 on all three axes.</param>
    public Frustum(in Matrix4x4 viewProjection)
    {
        Matrix4x4 columns = Matrix4x4.Transpose(viewProjection);
        for (int i = 0; i < Vector256<float>.Count; i++)
        {
            int side = i % Planes;
            Vector4 plane = columns.GetRow(3) + columns.GetRow(side / 2) * (side % 2 == 0 ? 1 : -1);
            plane /= plane.AsVector3().Length();
            _x = _x.WithElement(i, plane.X);
            _y = _y.WithElement(i, plane.Y);
            _z = _z.WithElement(i, plane.Z);
            _offset = _offset.WithElement(i, plane.W);
        }
    }

    /// <summary>False only if nothing of the ball is inside.</summary>
    public bool Touches(Vector3 centre, float radius) =>
        !Vector256.LessThanAny(DistancesOf(centre), Vector256.Create(-radius));

    /// <summary>False only if nothing of the box is inside.</summary>
    public bool Touches(Vector3 centre, Vector3 extents)
    {
        Vector256<float> reach = Vector256.Abs(_x) * extents.X + Vector256.Abs(_y) * extents.Y + Vector256.Abs(_z) * extents.Z;
        return !Vector256.LessThanAny(DistancesOf(centre), -reach);
    }

    private Vector256<float> DistancesOf(Vector3 point) => _x * point.X + _y * point.Y + _z * point.Z + _offset;
}
