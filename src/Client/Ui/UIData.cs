namespace Kel;

/// <summary>From the back to the front. Each is an object of that name under the interface's root.</summary>
public enum UILayer
{
    /// <summary>Backdrops.</summary>
    Under,

    /// <summary>The main screen.</summary>
    Bottom,

    /// <summary>Screen effects and small things over the main screen.</summary>
    First,

    /// <summary>The windows of features.</summary>
    Second,

    /// <summary>What those open.</summary>
    Third,

    Tip,
    Dialog,

    /// <summary>The guide, broadcasts and the wait for the server.</summary>
    Top,

    Loading,

    /// <summary>What must be seen even while a map loads.</summary>
    System,
}

/// <summary>How a window stacks, as its template says.</summary>
public sealed class UIData : Component
{
    /// <summary>A window that is opened by id gets it from there.</summary>
    public UI_ID_ENUM ID;

    public UILayer Layer = UILayer.Second;

    /// <summary>Within a layer, a window stays in front of all with a lower depth.</summary>
    public int Depth;

    /// <summary>Where every opening puts it; unless given, where the template has it.</summary>
    public Vector3 Position;

    /// <summary>Windows that are hidden while this one is open.</summary>
    public UI_ID_ENUM[] HideWindows = [];

    /// <summary>
    /// An overlay such as the toasts, or a page of another window. It covers nothing, keys still reach the
    /// world, and it is nobody's "last window".
    /// </summary>
    public bool Passive;

    /// <summary>What is less pressing waits while this window is shown.</summary>
    public Urgency Urgency;

    /// <summary>Closing destroys it, so that the next opening starts afresh.</summary>
    public bool HideDelete;

    /// <summary>The window has been made a part of another, and stays there when it opens.</summary>
    public bool IsInSlot { get; set; }

    /// <summary>One can write in it. The main screen also carries windows of others.</summary>
    internal bool HasField { get; private set; }

    /// <summary>The player has pressed the game beside it since it opened or was last pressed itself.</summary>
    internal bool HasLostKeys { get; set; }

    /// <summary>The player works in it: what the server opens has an <see cref="Urgency"/>.</summary>
    private bool IsOwn =>
        this is { Urgency: Urgency.None, Passive: false, IsInSlot: false, Layer: >= UILayer.Second and < UILayer.Dialog };

    /// <summary>What is more than a help to the player's own work comes by itself.</summary>
    internal bool IsUnasked => Urgency != Urgency.None && Layer != UILayer.Dialog;

    public override void OnCreate()
    {
        if (Position.IsZero()) Position = Object.LocalPosition;
    }

    /// <summary>The window opens, or asks something else.</summary>
    internal void Begin()
    {
        HasField = Layer > UILayer.Bottom && Object.GetBelow<TextInput>(includeInactive: true) is not null;
        HasLostKeys = false;
        Newcomers.Add(Object, IsUnasked);
    }

    /// <summary>What the player opens is never behind what has led there.</summary>
    internal bool Hides(UIData other) =>
        HideWindows.Contains(other.ID) || (Layer == UILayer.Second && other.Layer > Layer && IsOwn && other.IsOwn);
}
