using System.Runtime.CompilerServices;

namespace Kel.Engine;

/// <summary>The space that a camera sees, as six planes that face inwards.</summary>
public readonly struct Frustum
{
    private readonly Planes _planes;

    /// <param name="viewProjection">Maps what is seen to -1..1 on all three axes.</param>
    public Frustum(in Matrix4x4 viewProjection)
    {
        Matrix4x4 columns = Matrix4x4.Transpose(viewProjection);
        for (int i = 0; i < 6; i++)
        {
            Vector4 plane = columns.GetRow(3) + columns.GetRow(i / 2) * (i % 2 == 0 ? 1 : -1);
            _planes[i] = plane / plane.AsVector3().Length();
        }
    }

    /// <summary>False only if nothing of the ball is inside.</summary>
    public bool Touches(Vector3 centre, float radius)
    {
        var point = new Vector4(centre, 1);
        for (int i = 0; i < 6; i++)
        {
            if (Vector4.Dot(_planes[i], point) < -radius) return false;
        }

        return true;
    }

    /// <summary>False only if nothing of the box is inside.</summary>
    public bool Touches(Vector3 centre, Vector3 extents)
    {
        var point = new Vector4(centre, 1);
        for (int i = 0; i < 6; i++)
        {
            if (Vector4.Dot(_planes[i], point) < -Vector3.Dot(Vector3.Abs(_planes[i].AsVector3()), extents)) return false;
        }

        return true;
    }

    [InlineArray(6)]
    private struct Planes
    {
        private Vector4 _first;
    }
}
