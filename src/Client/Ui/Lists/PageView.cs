/*
 * Notes where a press on its object began and compares it with the position once the touch is up,
 * to call the previous or next page delegate, which a wheel notch does at once.
 */
namespace Kel;

/// <summary>Turns pages by a sideways swipe over its object, or by the wheel.</summary>
public sealed class PageView : Component
{
    private const float SwipeLength = 50;

    /// <summary>Off for a page that scrolls.</summary>
    public bool TakesWheel = true;

    private float? _pressedAt;

    public override void OnEnable() => Touch.PressedAnywhere += OnPressed;

    public override void OnDisable()
    {
        Touch.PressedAnywhere -= OnPressed;
        _pressedAt = null;
    }

    public override void Update()
    {
        if (TakesWheel && Input.Wheel != 0 && Touch.Hovered?.IsWithin(Object) == true) Turn(back: Input.Wheel > 0);
        if (_pressedAt is not { } start || Touch.IsDown) return;

        _pressedAt = null;
        // A way of 60 turns back, -60 turns on, and 50 either way is still a tap.
        float way = Touch.Position.X - start;
        if (Math.Abs(way) > SwipeLength) Turn(back: way > 0);
    }

    private static void Turn(bool back) =>
        (back ? DelegateManager.OnPreviousPage : DelegateManager.OnNextPage)?.Invoke();

    /// <summary>
    /// A press elsewhere clears the start.
    /// </summary>
    private void OnPressed(SceneObject? pressed) =>
        _pressedAt = pressed?.IsWithin(Object) == true ? Touch.Position.X : null;
}
