namespace Kel;

/// <summary>Keeps the text above it upright and facing along the camera's view.</summary>
public sealed class HeadHudShow : Component
{
    private Label? textName;

    public override void OnCreate() => textName = Object.GetAbove<Label>();

    public override void Update()
    {
        if (textName.Exists() && Camera.Main is { } camera)
        {
            textName.Object.Rotation = Rotations.Yaw(Rotations.YawOf(camera.Object.Forward));
        }
    }
}
