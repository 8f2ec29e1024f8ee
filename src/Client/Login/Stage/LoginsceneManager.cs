namespace Kel;

/// <summary>
/// Runs the login scene: its sound, its figure, and a camera that glides from the wide view down to the figure.
/// </summary>
public sealed class LoginsceneManager : Component
{
    private const float GlideStrength = 2.6f;

    private readonly LoadedScene _scene = Scenes.Active!;
    private Camera Eye => field ??= Object.GetBelow<Camera>()!;
    private SceneObject Wide => field ??= _scene.Point("camera_login")!;
    private SceneObject Whole => field ??= _scene.Point("camera_role")!;
    private SceneObject Face => field ??= _scene.Point("camera_face")!;
    private int _seenLayers;

    /// <summary>Null while another scene is up.</summary>
    public static LoginsceneManager? Current =>
        Scenes.Active is { Name: SceneManager.LoginScene, IsLoaded: true } scene
            ? scene.Root.GetOrAdd<LoginsceneManager>()
            : null;

    public CreateRole Figure { get; private set; } = null!; // bound in OnCreate

    /// <summary>The camera comes down to the figure; otherwise it looks across the lake.</summary>
    public bool LooksAtFigure { get; set; }

    /// <summary>From 0, the whole figure, to 1, its face.</summary>
    public float Closeness { get; set => field = Maths.Clamp01(value); }

    /// <summary>Behind a picture that covers the screen, nothing needs to be drawn.</summary>
    public bool IsCovered { set => Eye.CullingMask = value ? 0 : _seenLayers; }

    public override void OnCreate()
    {
        _seenLayers = Eye.CullingMask;
        Figure = _scene.Point("role")!.Add<CreateRole>();
        LocalSetting.ApplyVolumes();
    }

    /// <summary>Puts the camera where it is heading.</summary>
    public void Settle() => Glide(1);

    public override void LateUpdate() => Glide(1 - MathF.Exp(-GlideStrength * Time.DeltaTime));

    private void Glide(float share)
    {
        Vector3 place = LooksAtFigure ? Vector3.Lerp(Whole.Position, Face.Position, Closeness) : Wide.Position;
        Quaternion facing = LooksAtFigure ? Quaternion.Slerp(Whole.Rotation, Face.Rotation, Closeness) : Wide.Rotation;
        SceneObject eye = Eye.Object;
        eye.Position = Vector3.Lerp(eye.Position, place, share);
        eye.Rotation = Quaternion.Slerp(eye.Rotation, facing, share);
    }
}
