namespace Kel.Engine;

/// <summary>
/// Places the shown children of its object in sibling order, from its origin to the right and downwards.
/// </summary>
public abstract class ChildLayout : LayoutComponent, ITakesRoom
{
    private int _arrangedFor;

    /// <summary>
    /// Has it arranged before this frame is drawn. Enabling it does so too, and so does showing or hiding a child.
    /// </summary>
    public bool ArrangeNextFrame { get; set; }

    /// <summary>
    /// Whether it looks for changes of its children in every frame. Where there are hundreds, their owners ask instead.
    /// </summary>
    public bool Watches { get; set; } = true;

    /// <summary>The point of the whole that lies on its object's origin.</summary>
    public Pivot Origin { get; set; } = Pivot.TopLeft;

    public Action? Arranged { get; set; }

    /// <summary>What the children took when they were last arranged.</summary>
    public Bounds2 Room { get; private set; } = Bounds2.Empty;

    private protected override bool WantsToSettle => ArrangeNextFrame || (Watches && Object.IsShown);

    /// <summary>Arranges inside the call, the layouts below it first.</summary>
    public void Arrange()
    {
        using var placed = Scratch<SceneObject>.Rent();
        foreach (SceneObject child in Object.Children)
        {
            if (HasPlace(child)) placed.Items.Add(child);
        }

        ArrangeNextFrame = false;
        Vector2 size = Place(placed.Items);
        Vector2 min = -size * Origin.Share();
        if (Origin != Pivot.TopLeft)
        {
            foreach (SceneObject child in placed.Items)
                Put(child, child.LocalPosition.AsVector2() + min + new Vector2(0, size.Y));
        }

        Room = placed.Items.Count == 0 ? Bounds2.Empty : new Bounds2(min, min + size);
        _arrangedFor = Fingerprint();
        Arranged?.Invoke();
    }

    public override void OnEnable()
    {
        base.OnEnable();
        ArrangeNextFrame = true;
    }

    /// <summary>Has the layouts on and below an object do now what they would do before the frame is drawn.</summary>
    internal static void ArrangeDue(SceneObject target)
    {
        if (!WidgetBounds.TakesPart(target)) return;

        for (int i = 0; i < target.ChildCount; i++) ArrangeDue(target.Children[i]);
        if (target.Get<FitAround>() is { Enabled: true } bubble) bubble.Fit();
        if (target.Get<ChildLayout>() is { Enabled: true } layout) layout.Settle();
    }

    private protected virtual bool HasPlace(SceneObject child) => WidgetBounds.TakesPart(child);

    /// <returns>The size of what is shown.</returns>
    private protected abstract Vector2 Place(List<SceneObject> children);

    /// <summary>Whatever about a child, beside its being there, decides the places.</summary>
    private protected virtual int FingerprintOf(SceneObject child) => 0;

    private protected static void Put(SceneObject child, Vector2 place) =>
        child.LocalPosition = new Vector3(place, child.LocalPosition.Z);

    private protected override void Settle()
    {
        if (ArrangeNextFrame || Fingerprint() != _arrangedFor) Arrange();
    }

    private int Fingerprint()
    {
        var hash = new HashCode();
        foreach (SceneObject child in Object.Children)
        {
            if (WidgetBounds.TakesPart(child)) hash.Add(HashCode.Combine(child, FingerprintOf(child)));
        }

        return hash.ToHashCode();
    }
}
