namespace Kel;

/// <summary>The rig of the scene browser's character, which has no map to take a heading from.</summary>
public sealed class CamrigControllerSceneTest : CamrigController
{
    public override void InitCameraRotate()
    {
    }
}
