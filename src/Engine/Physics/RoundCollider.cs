/*
 * Turns centre, radius and length into one world-space Capsule, against which rays and touches are
 * tested. A sphere is the case of length 0. Only Fit sets Shape, so Extent must be read before
 * Shape is used.
 */
namespace Kel.Engine;

/// <summary>The shape of a being. These set off triggers, and stand in nobody's way.</summary>
public abstract class RoundCollider : Collider
{
    public Vector3 Center { get; set => Reshape(ref field, value); }

    public float Radius { get; set => Reshape(ref field, value); } = 0.5f;

    internal Capsule Shape { get; private set; }

    private protected abstract float Length { get; }

    internal override bool Raycast(Ray ray, float maxDistance, out float distance, out Vector3 normal) =>
        Shape.Raycast(ray, out distance, out normal);

    internal override bool Touches<TShape>(in TShape shape, Extent extent) => Convex.Touch(Shape, shape);

    private protected override Extent Fit()
    {
        Vector3 scale = Vector3.Abs(Object.WorldScale);
        Vector3 center = Object.ToWorld(Center);
        float radius = Radius * Math.Max(scale.X, scale.Z);
        // The round ends count towards the length: height 2 with radius 0.5 at scale 1 puts each
        // end of the segment 2 / 2 - 0.5 = 0.5 from the centre. A length below the diameter gives
        // 0, and so a sphere.
        Vector3 half = Object.Up * Math.Max(Length * scale.Y / 2 - radius, 0);
        Shape = new Capsule(center - half, center + half, radius);
        return Shape.Extent;
    }
}

public sealed class SphereCollider : RoundCollider
{
    private protected override float Length => 0;
}

/// <summary>Upright in its object's space.</summary>
public class CapsuleCollider : RoundCollider
{
    /// <summary>From end to end.</summary>
    public float Height { get; set => Reshape(ref field, value); } = 2;

    private protected override float Length => Height;
}
