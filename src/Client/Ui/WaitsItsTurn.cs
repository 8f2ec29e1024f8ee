namespace Kel;

/// <summary>
/// Keeps its window out of sight while something more pressing has the screen. A card of the main screen, up to
/// <see cref="Urgency.Aside"/>, also waits while the player is in some window, and until its place is free.
/// </summary>
public sealed class WaitsItsTurn : HoldsPlace
{
    public Urgency Urgency;

    /// <summary>The notice is seen beside any window.</summary>
    public bool GoesWithWindows;

    private bool _hasHidden;

    /// <summary>Open, but out of sight.</summary>
    internal bool IsWaiting => _hasHidden && Object.ActiveSelf && Object.HiddenByScale;

    private bool MustWait =>
        (GoesWithWindows || Urgency > Urgency.Aside ? Attention.IsTakenFrom(Urgency, Object) : Attention.IsMainScreenTakenFrom(Urgency, Object))
        || (Urgency <= Urgency.Aside && FindsPlaceTaken());

    public override void OnEnable()
    {
        base.OnEnable();
        Newcomers.Add(Object, isUnasked: true);
    }

    public override void LateUpdate()
    {
        bool waits = MustWait;
        if (waits ? !Object.IsShown : !_hasHidden) return;

        _hasHidden = waits;
        Object.SetActiveScale(!waits);
        Newcomers.Add(Object, isUnasked: true);
    }
}
