namespace Kel;

/// <summary>Whether the pointer is the world's, or a window's.</summary>
public static class WorldPointer
{
    /// <summary>Marks a widget that lets presses count as presses on the world.</summary>
    public const string PassThroughTag = "UI_NO_EVENT";

    /// <summary>A press that moves further than this, in interface units, is a drag.</summary>
    public const float TapSlack = 4;

    /// <summary>The current press began on the world.</summary>
    public static bool PressedWorld => IsWorld(Touch.Pressed);

    /// <summary>
    /// The wheel is the world's also over a button of the main screen, or over some notice that has come
    /// under the pointer.
    /// </summary>
    public static bool HasWheel =>
        IsWorld(Touch.Hovered) || !(UIManager.Instance.IsMainScreenCovered || Touch.IsOverScrollArea);

    private static bool IsWorld(SceneObject? widget) => widget is null or { Tag: PassThroughTag };
}
