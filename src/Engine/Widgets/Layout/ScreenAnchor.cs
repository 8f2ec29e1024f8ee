namespace Kel.Engine;

public enum ScreenFit
{
    /// <summary>Keeps its distance from the edge.</summary>
    Follow,

    /// <summary>Grows by as much as the screen is larger than 1280x720.</summary>
    Fill,

    /// <summary>Is scaled, keeping its shape, until it covers the screen.</summary>
    Cover,

    /// <summary>Is scaled sideways to the screen's width.</summary>
    Span,
}

/// <summary>
/// Suits its object to a window that isn't 16:9. Its local position stays what it is on a screen of 1280x720.
/// </summary>
public sealed class ScreenAnchor : LayoutComponent
{
    [Cloned]
    private Vector2 _grownBy;

    public Pivot Edge { get; set; } = Pivot.Center;

    public ScreenFit Fit { get; set; }

    private static Vector2 Surplus => Screen.Size - Screen.DesignSize;

    private Vector2 Shift => Surplus * (Edge.Share() - new Vector2(0.5f));

    public override void OnEnable()
    {
        base.OnEnable();
        Settle();
    }

    private protected override void Settle()
    {
        Object.Shift = new Vector3(Shift - (Object.Parent?.GetAbove<ScreenAnchor>()?.Shift ?? default), 0);
        if (Fit == ScreenFit.Fill && Get<Area>() is { } area)
        {
            area.Size += Surplus - _grownBy;
            _grownBy = Surplus;
        }
        else if (Fit == ScreenFit.Cover && !Object.HiddenByScale)
        {
            Vector2 ratio = Screen.Size / Screen.DesignSize;
            Object.LocalScale = new Vector3(Math.Max(ratio.X, ratio.Y));
        }
        else if (Fit == ScreenFit.Span && !Object.HiddenByScale)
        {
            Object.LocalScale = new Vector3(Screen.Size.X / Screen.DesignSize.X, 1, 1);
        }
    }
}
