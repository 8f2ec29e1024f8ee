namespace Kel.Engine;

/// <summary>
/// Has the panel of its object, which hangs in the world, drawn flat and on whole pixels at the place where that object
/// is seen. Its units are then those of a window, however the object is turned and scaled. Widgets in it can't be
/// turned, don't light up under the pointer and are never drawn beside others.
/// </summary>
public sealed class FlatOnScreen : Component
{
    // Each size needs glyphs of its own.
    private const float SizeSteps = 16;
    private const float YieldingSeconds = 0.2f;

    private const float LookSeconds = 0.12f;

    private readonly KeptWidgets _yielding = new();
    private readonly KeptWidgets _lasting = new();
    private bool _yields;
    private double _fadedAt = double.NegativeInfinity;
    private double _looksAgainAt = double.NegativeInfinity;
    private bool _isBehindWall;

    /// <summary>
    /// The distances from the camera between which it shrinks from its full size to <see cref="FarScale"/>.
    /// </summary>
    public Vector2 ShrinksBetween { get; set; } = new(18, 40);

    public float FarScale { get; set; } = 0.75f;

    /// <summary>The distances between which it fades away.</summary>
    public Vector2 FadesBetween { get; set; } = new(42, 50);

    /// <summary>
    /// What it needs to itself on the screen, in its own units. Of two that would overlap, one fades;
    /// without room it never does.
    /// </summary>
    public Bounds2 Room { get; set; } = Bounds2.Empty;

    /// <summary>The higher rank keeps its room, and of like ranks the nearer.</summary>
    [field: Cloned(false)]
    public Func<int>? Rank { get; set; }

    /// <summary>
    /// A branch right below the panel, drawn over the rest, that shows even while the rest has faded.
    /// </summary>
    public SceneObject? NeverYields
    {
        get;
        set
        {
            field = value;
            _yielding.Forget();
            _lasting.Forget();
        }
    }

    /// <summary>
    /// From near by, what never yields would fly off behind the screen's own panels. It keeps to this part of the screen, in
    /// units from its middle, while the camera is nearer than <see cref="NearBelow"/>.
    /// </summary>
    public Bounds2? NearArea { get; set; }

    public float NearBelow { get; set; } = 9;

    /// <summary>
    /// How far above the screen's middle its <see cref="Room"/> reaches at most, in units. Over a giant it would be out of the picture.
    /// </summary>
    public float? Ceiling { get; set; }

    /// <summary>1 while it has its room, falling to 0 while another has.</summary>
    internal float Presence { get; private set; } = 1;

    /// <summary>It was not seen of late, so nobody knows whether it has its room.</summary>
    internal bool IsUnsettled => Time.Now - _fadedAt > YieldingSeconds;

    /// <summary>All widgets but those that never yield.</summary>
    internal ReadOnlySpan<KeptWidget> YieldingWidgets => _yielding.Find(Object, Object, except: NeverYields);

    internal ReadOnlySpan<KeptWidget> LastingWidgets => NeverYields.Exists() ? _lasting.Find(Object, NeverYields) : [];

    /// <summary>Whether a wall stands between it and the eye.</summary>
    internal bool IsBehindWall(Vector3 eye)
    {
        // PERF: not in each frame, since nobody notices a name that goes a moment late.
        if (Time.Now < _looksAgainAt) return _isBehindWall;

        _looksAgainAt = Time.Now + LookSeconds;
        return _isBehindWall = Sight.IsBlocked(Object.Position, eye, Layers.Mask(Layers.BlockCamera));
    }

    internal void Yield(bool yields)
    {
        _yields = yields;
        Fade();
    }

    /// <summary>Goes on as it was told last.</summary>
    internal void Fade()
    {
        float step = (float)Math.Min((Time.Now - _fadedAt) / YieldingSeconds, 1);
        Presence = Maths.Clamp01(Presence + (_yields ? -step : step));
        _fadedAt = Time.Now;
    }

    internal float ScaleAt(float distance) =>
        MathF.Round(float.Lerp(1, FarScale, Maths.InverseLerp(ShrinksBetween.X, ShrinksBetween.Y, distance)) * SizeSteps) / SizeSteps;

    internal Vector2 PlaceForLasting(Vector2 place, float distance, float pixelsPerUnit) =>
        NearArea is { } area && distance < NearBelow
            ? Vector2.Clamp(place, area.Min * pixelsPerUnit, area.Max * pixelsPerUnit)
            : place;

    internal float AlphaAt(float distance) => 1 - Maths.InverseLerp(FadesBetween.X, FadesBetween.Y, distance);
}
