namespace Kel;

/// <summary>Turns its object's front to the main camera, about the vertical axis only.</summary>
public sealed class Billboard : Component
{
    public override void LateUpdate()
    {
        if (Camera.Main is { } camera)
            Object.Rotation = Rotations.Yaw(Rotations.YawOf(camera.Object.Position - Object.Position));
    }
}
