/*
 * Answers ray, touch and push queries with a world-space TurnedBox, which Fit rebuilds and which
 * is up to date only once Extent has been read.
 */
namespace Kel.Engine;

public sealed class BoxCollider : Collider
{
    private TurnedBox _box;

    public Vector3 Center { get; set => Reshape(ref field, value); }

    public Vector3 Size { get; set => Reshape(ref field, value); } = Vector3.One;

    internal override bool Raycast(Ray ray, float maxDistance, out float distance, out Vector3 normal) =>
        _box.Raycast(ray, out distance, out normal);

    internal override bool Touches<TShape>(in TShape shape, Extent extent) => Convex.Touch(_box, shape);

    internal override Vector3 Repel(Capsule body) => Repel(_box, body);

    private protected override Extent Fit()
    {
        // Abs keeps a mirroring scale from making the half size negative, which the clamp in
        // TurnedBox.Closest couldn't work with.
        _box = new TurnedBox(Object.ToWorld(Center), Vector3.Abs(Size * Object.WorldScale) / 2, Object.Rotation);
        return _box.Extent;
    }
}
