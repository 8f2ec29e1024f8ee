/*
 * Solves each query in the box's own space, where its sides lie along the axes, and turns the
 * resulting point or normal back into the world.
 */
namespace Kel.Engine;

internal readonly record struct TurnedBox(Vector3 Center, Vector3 HalfSize, Quaternion Rotation) : IConvex
{
    public Extent Extent
    {
        get
        {
            // Adds up how far the three turned half edges reach along each world axis: half size
            // 1, turned 45 degrees about Y, reaches 0.707 + 0.707 = 1.414 along X.
            Vector3 reach = Vector3.Abs(Rotation.Turn(Vector3.UnitX * HalfSize))
                + Vector3.Abs(Rotation.Turn(Vector3.UnitY * HalfSize))
                + Vector3.Abs(Rotation.Turn(Vector3.UnitZ * HalfSize));
            return new Extent(Center - reach, Center + reach);
        }
    }

    public Vector3 Closest(Vector3 point) =>
        Center + Rotation.Turn(Vector3.Clamp(Unturn(point - Center), -HalfSize, HalfSize));

    public bool Raycast(Ray ray, out float distance, out Vector3 normal)
    {
        normal = default;
        var local = new Ray(Unturn(ray.Origin - Center), Unturn(ray.Direction));
        // Turning keeps lengths, so this distance holds in the world too. A negative one means
        // that the ray starts inside.
        if (!new Extent(-HalfSize, HalfSize).Clip(local, out distance, out _) || distance < 0) return false;

        Vector3 point = local.At(distance);
        // On the face that was entered the depth is about 0; taking the smallest allows for
        // rounding.
        Vector3 depth = HalfSize - Vector3.Abs(point);
        int face = depth.X <= depth.Y && depth.X <= depth.Z ? 0 : depth.Y <= depth.Z ? 1 : 2;
        normal[face] = local.Direction[face] > 0 ? -1 : 1;
        normal = Rotation.Turn(normal);
        return true;
    }

    private Vector3 Unturn(Vector3 vector) => Quaternion.Conjugate(Rotation).Turn(vector);
}
