/*
 * Turns key presses, clicks and taps into orders for the Figure on the same object. Each Update
 * handles the jump and the strike first, then walking, which needs a main camera. A tap sends the
 * figure to the point where a ray from the pointer meets the walk layer; held direction keys are
 * read after it and replace that goal in the same frame.
 */
namespace Kel.Game.Showcases;

/// <summary>Lets the player steer the figure beside it.</summary>
internal sealed class Visitor : Component
{
    private const float Speed = 6;

    /// <summary>A press that travels further is a drag, which belongs to the camera.</summary>
    private const float TapSlack = 8;

    private Vector2? _pressedAt;

    public Figure Figure => Get<Figure>()!;

    public override void OnCreate()
    {
        Figure.Agent.Speed = Speed;

        // Others give way to him, and not he to himself.
        Object.SetLayerRecursively(Layers.MainPlayer);
    }

    public override void Update()
    {
        if (Input.WasPressed(Key.Space)) Figure.Jump();
        if (Input.WasPressed(Key.J) || Input.WasPressed(PointerButton.Right)) Figure.Strike();
        if (Camera.Main is not { } camera) return;

        FollowTaps(camera);
        var keys = new Vector3(Input.Horizontal, 0, Input.Vertical);
        // Keys are turned by the camera's yaw. The goal is set 0.6 ahead again on each frame, so
        // letting go leaves only a short step to walk.
        if (keys != default)
            Figure.Agent.SetDestination(Ahead(Rotations.Yaw(camera.Object.Euler.Y).Turn(keys.Normalized()) * 0.6f));
    }

    private Vector3 Ahead(Vector3 step) =>
        Navigation.Mesh?.Slide(Object.Position, Object.Position + step) ?? Object.Position;

    private void FollowTaps(Camera camera)
    {
        if (Input.WasPressed(PointerButton.Left)) _pressedAt = Input.Pointer;
        if (_pressedAt is { } start && Vector2.Distance(start, Input.Pointer) > TapSlack) _pressedAt = null;
        if (_pressedAt is null || !Input.WasReleased(PointerButton.Left)) return;

        _pressedAt = null;
        if (Physics.Raycast(camera.ScreenPointToRay(Input.Pointer), out RayHit hit, mask: Layers.Mask(Layers.Walk)))
        {
            Figure.Agent.SetDestination(hit.Point);
        }
    }
}
