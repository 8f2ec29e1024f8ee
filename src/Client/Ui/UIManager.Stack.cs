namespace Kel;

// Which windows are open, and what one's opening and closing does to the others.
public sealed partial class UIManager
{
    // In the order of their opening. A window that another has hidden stays listed.
    private readonly List<Window> _active = [];

    /// <summary>The player looks at something in front of the whole main screen.</summary>
    public bool IsMainScreenBehind => IsMainScreenBehindAnyBut(null);

    /// <summary>
    /// The player is writing or has opened a window, or one is about to open: a talk that comes now would take it away, and the next
    /// letters would turn its pages.
    /// </summary>
    public bool KeepsTalksWaiting =>
        TextInput.IsWriting || IsLoadingWindows || _active.Exists(
            static window => window.Exists()
                && window.uiData is { Layer: UILayer.Second, Passive: false, Urgency: < Urgency.Story } or { Layer: > UILayer.First, HasField: true }
                && window.Object.IsShown);

    /// <summary>
    /// Some window, box or question lies over the main screen. The chat doesn't count while the player plays on beside it, nor once he has
    /// sent his line and begins no other.
    /// </summary>
    public bool IsMainScreenCovered =>
        _active.Exists(
            static window => LiesOverMainScreen(window)
                && !(window.uiData is { Layer: UILayer.First, HasField: true } chat && (chat.HasLostKeys || HasSentLine)));

    /// <summary>The same, and the chat counts: what a guide points at may lie under it.</summary>
    public bool IsMainScreenPartlyCovered => _active.Exists(LiesOverMainScreen);

    /// <summary>Something newly obtained is on a screen of its own.</summary>
    public bool ShowsPrize =>
        _active.Exists(static window => window.Exists() && window.uiData is { Urgency: Urgency.Prize } && window.Object.IsShown);

    /// <param name="asking">What would come onto the screen, and may be there for its first frame.</param>
    public bool IsMainScreenBehindAnyBut(SceneObject? asking)
    {
        // PERF: whatever waits asks in every frame.
        foreach (Window window in _active)
        {
            if (window.Exists()
                && window.Object != asking
                && window.uiData is { Layer: > UILayer.First, Passive: false } or { Urgency: Urgency.Showcase }
                && window.Object.IsShown) return true;
        }

        return false;
    }

    /// <summary>Listed and switched on.</summary>
    public bool isActiveWindow(UI_ID_ENUM id) => GetActiveWindow(id) is { Object.ActiveSelf: true };

    /// <summary>The same, or about to be.</summary>
    public bool IsOpenOrLoading(UI_ID_ENUM id) => isActiveWindow(id) || _loading.GetValueOrDefault(id) is not null;

    /// <summary>The listed window of that id, which may be hidden.</summary>
    public Window? GetActiveWindow(UI_ID_ENUM id)
    {
        for (int i = _active.Count - 1; i >= 0; i--)
        {
            if (_active[i].Exists() && _active[i].uiData!.ID == id) return _active[i];
        }

        return null;
    }

    /// <summary>A window is shown for which something of that urgency waits.</summary>
    /// <param name="asking">What would come onto the screen.</param>
    public bool IsShownAbove(Urgency urgency, SceneObject? asking)
    {
        // PERF: whatever waits asks in every frame.
        foreach (Window window in _active)
        {
            if (window.Exists() && window.uiData!.Urgency > urgency && window.HasAttentionFrom(asking)) return true;
        }

        return false;
    }

    /// <summary>Hides what would lie over it, and what its settings name.</summary>
    public void OnWindowOpen(Window window, bool addToActive)
    {
        if (window.uiData is not { } data) return;

        bool opensAgain = _active.FindLast(static other => other.uiData is { Layer: UILayer.Second, Passive: false }) == window;
        _active.Remove(window);
        if (addToActive) _active.Add(window);
        data.Begin();
        foreach (Window other in _active.FindAll(other => IsShown(other) && data.Hides(other.uiData!)))
        {
            // What the player has opened from the window itself has nowhere to come back to.
            if (opensAgain && !data.HideWindows.Contains(other.uiData!.ID)) other.Close(showLastWindow: false);
            else other.Hide(false, false);
        }
    }

    /// <param name="showLastWindow">Brings back what it has hidden, and the topmost window below it if that was put aside.</param>
    /// <param name="hideBySelf">False keeps it listed, so that it can come back as a last window.</param>
    public void OnWindowClose(Window window, bool showLastWindow, bool hideBySelf)
    {
        if (window.uiData is not { } data) return;

        _active.RemoveAll(other => !other.Exists() || (hideBySelf && other == window));
        if (hideBySelf && data.HideDelete)
        {
            if (GetInstantiateWindow(data.ID) == window) _loaded.Remove(data.ID);
            window.Object.Destroy();
        }

        if (showLastWindow) ShowBelow(window, data);
    }

    /// <summary>Sends a message by name to every window that is shown. Only windows of scripts take any.</summary>
    public void Brocast(string method, object? value = null)
    {
        foreach (Window window in _active.FindAll(IsShown)) window.Object.Send(method, value);
    }

    private static bool HasSentLine => TextInput.Focused is { IsDone: true } && !TextInput.IsWriting;

    private static bool LiesOverMainScreen(Window window) =>
        window.Exists() && window.uiData is { Layer: > UILayer.Bottom, Passive: false } && window.Object.IsShown;

    private static bool IsShown(Window window) => window.Exists() && window.Object.ActiveSelf;

    /// <summary>No window that the player works with is shown in front of it.</summary>
    public bool IsInFront(Window window) => FrontWindow() == window;

    /// <summary>The window that the player looks at: the main screen when no other is open.</summary>
    internal Window? FrontWindow() => Array.Find(FrontToBack(), window => window.Object.IsShown && !window.uiData!.Passive);

    private Window[] FrontToBack() =>
        [.. _active.Where(window => window.Exists()).OrderBy(window => (window.uiData!.Layer, window.uiData.Depth)).Reverse()];

    private void ShowBelow(Window closed, UIData data)
    {
        Window[] topDown = [.. FrontToBack().Where(other => other != closed)];
        Window? last = topDown.FirstOrDefault(other => other.uiData is { Passive: false } below && below.Layer <= data.Layer);

        // The latest first: it covers what has led to it.
        foreach (Window other in topDown.OrderByDescending(_active.IndexOf))
        {
            if (!other.Exists()) continue;

            // What has stayed in view is as the player has left it, and follows all changes by itself.
            bool isDue = !IsShown(other) && (other == last || data.Hides(other.uiData!));
            if (isDue && !IsCovered(other)) Guard(other, () => other.Show());
        }

        if (last.Exists()) UIMoney.Instance?.ReturnTo(last);

        bool noneLeft = topDown.All(other => other.uiData!.Passive);
        bool closedMain = data.ID == UI_ID_ENUM.UIMain;
        if (noneLeft && !closedMain && GameApp.Instance.GameState == GameState.OnlineGame) OpenMainWindow();
    }

    // A window isn't covered by the one from which it was opened.
    private bool IsCovered(Window window) =>
        _active.FindLastIndex(other => IsShown(other) && other.uiData!.Hides(window.uiData!)) > _active.IndexOf(window);
}
