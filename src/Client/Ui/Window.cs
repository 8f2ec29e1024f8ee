namespace Kel;

/// <summary>
/// A view that is really switched off when it closes, which ends its routines. With <see cref="UIData"/> beside it, it
/// takes part in the stacking of windows; without, it is a page of another.
/// </summary>
public class Window : UIController
{
    public UIData? uiData => field ??= Get<UIData>();

    public override void Open(params object?[] args)
    {
        base.Open(args);
        Object.Layer = Layers.UI;
        if (UIManager.Instance.Exists()) UIManager.Instance.OnWindowOpen(this, addToActive: true);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        if (UIManager.Instance.Exists()) UIManager.Instance.OnWindowClose(this, showLastWindow, hideBySelf);
    }

    public override void SetActive(bool active)
    {
        // Hosts hide their pages by scale too. A card that waits comes by itself: shown too soon, it would take a click for a frame.
        if (active && !Object.LocalScale.IsView() && Get<WaitsItsTurn>() is not { IsWaiting: true }) Object.SetActiveScale(true);
        Object.SetActive(active);
    }

    /// <summary>
    /// Escape or Enter, while no window in front has taken it. It clicks the button whose template says <c>key="…"</c>,
    /// as every close button does for Escape.
    /// </summary>
    public virtual bool OnKey(Key key) => HitArea.ClickByKey(Object, key);

    /// <summary>Whatever is less pressing has to wait for this window now.</summary>
    /// <param name="asking">What would come onto the screen.</param>
    public virtual bool HasAttentionFrom(SceneObject? asking) => Object.IsShown;

    protected override void SortLayer()
    {
        if (uiData is null) Log.Error($"uiData == null {Name}");
        else if (!uiData.IsInSlot && UIManager.Instance.Exists()) UIManager.Instance.PutOnTop(uiData);
    }
}
