/*
 * Puts the camera on its own object and builds a separate orbit rig in OnCreate, which must have
 * run before Follow or Update use Orbit. Update then turns drag and wheel into the rig's heading,
 * height and zoom.
 */
namespace Kel.Game.Showcases;

/// <summary>The game's orbit round a target, turned by dragging and zoomed by the wheel.</summary>
internal sealed class FollowingCamera : Component
{
    private const float DegreesPerUnit = 0.25f, HeightPerUnit = 0.0025f, ZoomPerNotch = 0.9f;
    private const float FarthestZoom = 2.5f;
    private const float EyeHeight = 1.5f;

    private Vector2 _pointer;

    public OrbitCamera Orbit { get; private set; } = null!; // bound in OnCreate

    public override void OnCreate()
    {
        Object.Add<Camera>();
        Object.Add<CameraDirector>();
        var rig = new SceneObject("Orbit");
        rig.Add<CameraCollider>(collider =>
        {
            collider.Damping = 0.8f;
            collider.KeepsHeight = true;
        });
        Orbit = rig.Add<OrbitCamera>(orbit => orbit.Height = 0.5f);
    }

    /// <summary>
    /// The point is a child of the target and so moves along with it.
    /// </summary>
    public void Follow(SceneObject target) =>
        Orbit.Follow = Orbit.LookAt = new SceneObject("Head", target) { LocalPosition = Vector3.UnitY * EyeHeight };

    public override void Update()
    {
        // The frame of the press counts as no drag, or a finger set down elsewhere would swing the
        // view.
        Vector2 drag = Input.IsHeld(PointerButton.Left) && !Input.WasPressed(PointerButton.Left)
            ? Input.Pointer - _pointer
            : default;
        _pointer = Input.Pointer;
        Orbit.Heading += drag.X * DegreesPerUnit;
        Orbit.Height -= drag.Y * HeightPerUnit;
        // Each notch multiplies, so two make .81 of the zoom.
        Orbit.Zoom = Math.Clamp(
            Orbit.Zoom * MathF.Pow(ZoomPerNotch, Input.Wheel), OrbitCamera.NearestZoom, FarthestZoom);
    }
}
