/*
 * Takes notices from Global's two queues and shows one at a time in each place. Both Global and
 * Update call the Show methods, which dequeue only when their place is free, so a call at the
 * wrong moment loses nothing. The banner is busy while tipsBroadTimes is above zero, the notice
 * while its panel is active and for the pause after it.
 */
namespace Kel;

/// <summary>
/// The server's announcements: a banner that scrolls across the top, and a notice that fades below it.
/// </summary>
public sealed class UIBroadcast : WindowSingleton<UIBroadcast>
{
    private const float RunOut = 288;
    private const float UnitsPerSecond = 70;
    private const float PauseSeconds = 1;
    private const float BetweenPanels = -60;
    private const float BesideChat = 80;

    private SceneObject tra_bro => field ??= Find("top");
    private Label lab_bro => field ??= Find<Label>("top/clip/Label_Notice");
    private ClipPanel centerWight => field ??= Find<ClipPanel>("center");
    private TweenAlpha centerAlpha => field ??= Find<TweenAlpha>("center");
    private Label lab_hov => field ??= Find<Label>("center/clip/Label_Notice");
    private StandsAside Aside => field ??= Find<StandsAside>("top");
    private TweenPosition Scroll => field ??= Find<TweenPosition>("top/clip/Label_Notice");
    private float tipsBroadTimes;
    private float _pause;

    // A result has the screen to itself, up to its title at the upper edge.
    private static bool MustWait => SceneManager.Instance.IsLoginScene || Attention.IsTakenFrom(Urgency.Showcase);

    public override bool Init()
    {
        // Hiding the panel frees the place, and the pause keeps the next notice off for a second.
        centerAlpha.Finished = () =>
        {
            _pause = PauseSeconds;
            centerWight.Object.SetActive(false);
        };
        Empty();
        return base.Init();
    }

    /// <summary>
    /// What is on show was already dequeued and won't return; what still waits stays in the queues.
    /// </summary>
    public override void OnDisable() => Empty();

    public override void Update()
    {
        _pause -= Time.UnscaledDeltaTime;
        ShowHoveringTips();

        Aside.Home = Aside.Home with { X = UIChatNew.KeepClear(BetweenPanels, BesideChat) };

        // Beside a window the toasts have the same place, and go first.
        bool mustPause = MustWait || (Aside.IsAside && UINormalTips.Instance is { IsAnyShown: true });
        tra_bro.SetActiveScale(!mustPause);
        // The scroll halts together with its countdown, which the return below skips, so the
        // banner goes on from where it stood.
        if (tipsBroadTimes > 0) Scroll.Enabled = !mustPause;
        if (mustPause) return;

        tipsBroadTimes -= Time.UnscaledDeltaTime;
        ShowBroadcastTips();
        // Comes after the attempt to show the next one, which sets a new time and so keeps the
        // banner up.
        if (tipsBroadTimes <= 0) tra_bro.SetActive(false);
    }

    public void ShowBroadcastTips()
    {
        if (!IsRunning || tipsBroadTimes > 0 || Global.Instance.BroadcastTip.Count == 0 || MustWait) return;

        tra_bro.SetActive(true);
        lab_bro.Text = Helper.Instance.DealLanguage(Global.Instance.BroadcastTip.Dequeue()).ReplaceLineEndings(" ");
        // Needs the new text in place, as the way depends on its width.
        Scroll.To = new Vector3(-lab_bro.Width - RunOut, 0, 0);
        // Scroll and countdown share one length, so they end together: a width of 412 takes (412 +
        // 288) / 70 = 10 seconds.
        Scroll.Duration = tipsBroadTimes = (lab_bro.Width + RunOut) / UnitsPerSecond;
        Scroll.Restart();
    }

    public void ShowHoveringTips()
    {
        if (!IsRunning || centerWight.Object.ActiveSelf || _pause > 0 || Global.Instance.HoverringTip.Count == 0
            || MustWait) return;
        // Holds back only this notice; the banner has no such condition.
        if (UIManager.Instance.IsMainScreenBehind) return;

        lab_hov.Text = Helper.Instance.DealLanguage(Global.Instance.HoverringTip.Dequeue());
        centerWight.Object.SetActive(true);
        centerAlpha.Restart();
    }

    private void Empty()
    {
        tra_bro.SetActive(false);
        centerWight.Object.SetActive(false);
        tipsBroadTimes = 0;
        _pause = 0;
    }
}
