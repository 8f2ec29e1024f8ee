namespace Kel;

/// <summary>Follows another object and its turning, at the height above it that it had when it was joined.</summary>
public sealed class MyFixedJoint : Component
{
    private Vector3 _offset;

    public SceneObject? Parent
    {
        get;
        set
        {
            field = value;
            if (value.Exists()) _offset = new Vector3(0, Object.Position.Y - value.Position.Y, 0);
        }
    }

    // After the parent has been moved and animated, or a rider would look back for a frame whenever its mount turns round.
    public override void LateUpdate()
    {
        if (!Parent.Exists()) return;

        Object.Position = Parent.Position + _offset;
        Object.Rotation = Parent.Rotation;
    }
}
