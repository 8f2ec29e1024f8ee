namespace Kel.Engine;

/// <summary>
/// On the parent of a list's rows: whenever the player lets go, the nearest row glides to the middle of the view.
/// </summary>
public sealed class ScrollCentring : Component
{
    private ScrollArea? _area;
    private bool _isGliding;

    public float Strength { get; set; } = 10;

    /// <summary>The row that is in the middle, or on its way there.</summary>
    public SceneObject? Centred { get; private set; }

    /// <summary>A row was chosen for the middle.</summary>
    public Action<SceneObject>? CentredOn { get; set; }

    /// <summary>The row has arrived in the middle.</summary>
    public Action? Finished { get; set; }

    public void CentreOn(SceneObject row)
    {
        if (_area is null) return;

        ChildLayout.ArrangeDue(Object);
        _area.Stop();
        Vector3 way = new(_area.Direction.Onward() * FromMiddle(_area, row), 0);
        _area.Object.GetOrAdd<Spring>().MoveTo(_area.Object.LocalPosition - way, Strength);
        Centred = row;
        _isGliding = true;
        CentredOn?.Invoke(row);
    }

    public void CentreOnNearest()
    {
        if (_area is not { } area) return;
        if (Object.Children.Where(WidgetBounds.TakesPart).MinBy(row => Math.Abs(FromMiddle(area, row))) is { } nearest)
            CentreOn(nearest);
    }

    public override void OnEnable()
    {
        _area = Object.GetAbove<ScrollArea>();
        if (_area is null) return;

        _area.IsHeldByOthers = true;
        _area.DragEnded += CentreOnNearest;
        _area.Stopped += CentreOnNearest;
    }

    public override void OnDisable()
    {
        if (_area is null) return;

        _area.IsHeldByOthers = false;
        _area.DragEnded -= CentreOnNearest;
        _area.Stopped -= CentreOnNearest;
    }

    public override void LateUpdate()
    {
        if (!_isGliding || _area is null || _area.Get<Spring>() is { Enabled: true }) return;

        _isGliding = false;
        if (Centred.Exists() && Math.Abs(FromMiddle(_area, Centred)) < 1) Finished?.Invoke();
    }

    private static float FromMiddle(ScrollArea area, SceneObject row) =>
        Vector2.Dot(
            WidgetBounds.Lift(default, row, area.Object).Centre - area.Panel.Bounds.Centre, area.Direction.Onward());
}
