namespace Kel;

/// <summary>
/// A view that is really switched off when it closes, which ends its routines. With <see cref="UIData"/> beside it, it
/// takes part in the stacking of windows; without, it is a page of another.
/// </summary>
public class Window : UIController
{
    private const double SecondsUntilAway = 60;

    public UIData? uiData => field ??= Get<UIData>();

    /// <summary>Whoever has touched nothing for a minute is away, and isn't held by a question that others have put in front.</summary>
    private bool IsRead =>
        Object.IsShown && (UIManager.Instance.IsInFront(this) || Time.Now - Input.LastTouched > SecondsUntilAway);

    public override void Open(params object?[] args)
    {
        base.Open(args);
        Object.Layer = Layers.UI;
        if (UIManager.Instance.Exists()) UIManager.Instance.OnWindowOpen(this, addToActive: true);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        CancelTimer(nameof(AnswerIn));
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

    /// <summary>
    /// Gives an answer in the player's stead, unless the window closes before. The seconds count only while he can read the question.
    /// </summary>
    /// <param name="seconds">The first is gone at once. 0 for never.</param>
    /// <param name="show">Is told every second how many are left.</param>
    protected void AnswerIn(int seconds, Action answer, Action<int>? show = null)
    {
        CancelTimer(nameof(AnswerIn));
        if (seconds > 0) StartTimer(nameof(AnswerIn), Count, 0, 1);

        void Count()
        {
            if (!IsRead) return;

            seconds--;
            show?.Invoke(seconds);
            if (seconds > 0) return;

            CancelTimer(nameof(AnswerIn));
            answer();
        }
    }

    protected override void SortLayer()
    {
        if (uiData is null) Log.Error($"uiData == null {Name}");
        else if (!uiData.IsInSlot && UIManager.Instance.Exists()) UIManager.Instance.PutOnTop(uiData);
    }
}
