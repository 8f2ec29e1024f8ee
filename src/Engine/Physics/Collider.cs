namespace Kel.Engine;

/// <summary>
/// A shape that <see cref="Physics"/> finds while it runs, on its object's layer. It belongs to the 3D
/// world, not to widgets.
/// </summary>
public abstract class Collider : Component
{
    private int? _fittedTo;
    private Extent _extent;

    /// <summary>
    /// A trigger stops no <see cref="CharacterMover"/>, and reports to the
    /// <see cref="ITriggerListener"/>s of its object.
    /// </summary>
    public bool IsTrigger { get; set; }

    /// <summary>
    /// Reading it also brings the shape up to date: queries look at it before they look at the shape.
    /// </summary>
    internal Extent Extent
    {
        get
        {
            if (_fittedTo != Object.WorldVersion)
            {
                _extent = Fit();
                _fittedTo = Object.WorldVersion;
            }

            return _extent;
        }
    }

    public override void OnEnable() => Physics.Colliders.Add(this);

    public override void OnDisable() => Physics.Colliders.Remove(this);

    /// <summary>A ray that starts inside a solid doesn't hit it.</summary>
    internal abstract bool Raycast(Ray ray, float maxDistance, out float distance, out Vector3 normal);

    internal abstract bool Touches<TShape>(in TShape shape, Extent extent) where TShape : struct, IConvex;

    /// <summary>The shortest move that frees a body from it.</summary>
    internal virtual Vector3 Repel(Capsule body) => default;

    /// <summary>Works out the shape in the world.</summary>
    private protected abstract Extent Fit();

    private protected void Reshape<T>(ref T measure, T value)
    {
        measure = value;
        _fittedTo = null;
    }

    private protected static Vector3 Repel<TShape>(in TShape shape, Capsule body) where TShape : struct, IConvex
    {
        (Vector3 onAxis, Vector3 onShape) = Convex.Gap(body with { Radius = 0 }, shape);
        return (onAxis - onShape).Normalized() * Math.Max(body.Radius - Vector3.Distance(onAxis, onShape), 0);
    }
}
