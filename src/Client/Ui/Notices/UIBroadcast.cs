namespace Kel;

/// <summary>The server's announcements: a banner that scrolls across the top, and a notice that fades below it.</summary>
public sealed class UIBroadcast : WindowSingleton<UIBroadcast>
{
    private const float RunOut = 288;
    private const float UnitsPerSecond = 70;
    private const float PauseSeconds = 1;
    private const float BetweenPanels = -60;
    private const float BesideChat = 80;
    private const float AboveFrames = 95;

    private SceneObject tra_bro => field ??= Find("top");
    private Label lab_bro => field ??= Find<Label>("top/clip/Label_Notice");
    private ClipPanel centerWight => field ??= Find<ClipPanel>("center");
    private TweenAlpha centerAlpha => field ??= Find<TweenAlpha>("center");
    private Label lab_hov => field ??= Find<Label>("center/clip/Label_Notice");
    private float tipsBroadTimes;
    private float _pause;
    private float _usualY;

    private static bool MustWait => SceneManager.Instance.IsLoginScene;

    public override bool Init()
    {
        _usualY = tra_bro.LocalPosition.Y;
        centerAlpha.Finished = () => _pause = PauseSeconds;
        Empty();
        return base.Init();
    }

    public override void OnDisable() => Empty();

    public override void Update()
    {
        tipsBroadTimes -= Time.UnscaledDeltaTime;
        _pause -= Time.UnscaledDeltaTime;
        ShowBroadcastTips();
        ShowHoveringTips();
        if (tipsBroadTimes <= 0) tra_bro.SetActive(false);
        else KeepOutOfTheWay();
    }

    public void ShowBroadcastTips()
    {
        if (!IsRunning || tipsBroadTimes > 0 || Global.Instance.BroadcastTip.Count == 0 || MustWait) return;

        tra_bro.SetActive(true);
        lab_bro.Text = Helper.Instance.DealLanguage(Global.Instance.BroadcastTip.Dequeue()).ReplaceLineEndings(" ");
        TweenPosition scroll = lab_bro.Get<TweenPosition>()!;
        scroll.To = new Vector3(-lab_bro.Width - RunOut, 0, 0);
        scroll.Duration = tipsBroadTimes = (lab_bro.Width + RunOut) / UnitsPerSecond;
        scroll.Restart();
    }

    public void ShowHoveringTips()
    {
        if (!IsRunning || centerWight.Alpha != 0 || _pause > 0 || Global.Instance.HoverringTip.Count == 0 || MustWait) return;

        lab_hov.Text = Helper.Instance.DealLanguage(Global.Instance.HoverringTip.Dequeue());
        centerAlpha.Restart();
    }

    private void KeepOutOfTheWay()
    {
        // On a wider screen the chat window is further to the left.
        float x = UIChatNew.IsOnScreen ? Math.Max(BetweenPanels, BesideChat - (Screen.Size.X - Screen.DesignSize.X) / 2) : BetweenPanels;
        Vector3 place = PaperFrame.IsAnyShown ? new(0, _usualY + AboveFrames, 0) : new(x, _usualY, 0);
        if (place != tra_bro.LocalPosition) tra_bro.LocalPosition = place;
    }

    private void Empty()
    {
        tra_bro.SetActive(false);
        centerAlpha.Enabled = false;
        (centerWight.Alpha, tipsBroadTimes, _pause) = (0, 0, 0);
    }
}
