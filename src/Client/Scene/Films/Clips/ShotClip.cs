namespace Kel;

/// <summary>
/// A shot: cuts to a camera that glides from one place to another while its aim does the same. It holds
/// until the next cut.
/// </summary>
public sealed class ShotClip : ClipBehaviour
{
    private const int AboveTheRig = 40;

    public Vector3 From;
    public Vector3? To;
    public Vector3 Look;
    public Vector3? LookTo;
    public float FieldOfView = 40;

    private VirtualCamera? _camera;

    public override void OnClipStart() =>
        _camera = new SceneObject("Shot").Add<VirtualCamera>(camera =>
        {
            camera.Priority = AboveTheRig;
            camera.FieldOfView = FieldOfView;
        });

    public override void OnClipFrame(float share)
    {
        if (!_camera.Exists()) return;

        // Never quite at rest, so that a cut doesn't look like a stop.
        float eased = (share + Maths.SmoothStep(0, 1, share)) / 2;
        _camera.Object.Position = Vector3.Lerp(From, To ?? From, eased);
        _camera.Object.LookAt(Vector3.Lerp(Look, LookTo ?? Look, eased));
        _camera.Shake = Player.MainPlayer.CMController.freeLookCinema.Shake;
    }

    public override void OnGraphStop()
    {
        if (_camera.Exists()) _camera.Object.DestroyNow();
    }
}
