namespace Kel.Engine;

/// <summary>
/// Turns a model about its upright axis while the pointer is dragged over this object. A click is meant for the card on which the model stands.
/// </summary>
public sealed class DragRotate : Component, IDragHandler
{
    public SceneObject? Target { get; set; }

    /// <summary>Degrees for each unit.</summary>
    public float Speed { get; set; } = 0.5f;

    public override void OnCreate() => Object.GetOrAdd<HitArea>().TakesOnlyDrags = true;

    public void OnDrag(Vector2 delta)
    {
        if (Target.Exists()) Target.LocalRotation = Quaternion.Normalize(Rotations.Yaw(-delta.X * Speed) * Target.LocalRotation);
    }
}
