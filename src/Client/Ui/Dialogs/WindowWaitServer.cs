namespace Kel;

/// <summary>
/// Takes all clicks while the server is asked. A quick answer is never seen; after a long silence the
/// player may give up.
/// </summary>
public sealed class WindowWaitServer : WindowSingleton<WindowWaitServer>
{
    public const string Reconnect = "reconnet";

    private const int WaitingText = 1060110;
    private const int SilenceText = 1060111;
    private const int ReconnectingText = 700926;
    private const float UnseenSeconds = 0.25f;
    private const float FadeSeconds = 0.2f;
    private const float PatienceSeconds = 6;

    private Area Face => field ??= Find<Area>("Face");
    private Label Caption => field ??= Find<Label>("Face/Label");
    private SceneObject WayOut => field ??= Find("Face/Btn_GiveUp");
    private double _openedAt;
    private double _endsAt;
    private bool _reconnects;

    /// <summary>Opens it for that long at most. The time of an earlier call no longer counts.</summary>
    public static void ShowWaitUI(float hideTime)
    {
        if (Instance is not { } window || window._reconnects) return;

        window.Open();
        window._endsAt = Time.RealtimeSinceStart + hideTime;
    }

    /// <summary>
    /// What was asked for has come, or is no longer waited for. The word of a lost connection stays until that is back.
    /// </summary>
    public static void HideWaitUI()
    {
        if (Instance is not { _reconnects: true }) _Close(showLastWindow: false);
    }

    public static void EndReconnecting() => _Close(showLastWindow: false);

    /// <param name="args">None to stay until closed, or <see cref="Reconnect"/> and the seconds it stays
    /// at most.</param>
    public override void Open(params object?[] args)
    {
        if (!Object.ActiveSelf)
        {
            _openedAt = Time.RealtimeSinceStart;
            Face.Alpha = 0;
            WayOut.SetActive(false);
        }

        _reconnects = args is [Reconnect, ..];
        _endsAt = args is [_, IConvertible seconds]
            ? Time.RealtimeSinceStart + seconds.ToDouble(null)
            : double.PositiveInfinity;
        DrawText();
        base.Open(args);
    }

    /// <summary>
    /// The waiting sign has hidden nothing, and a window that is shown again may ask the server again.
    /// </summary>
    public override void Close(bool showLastWindow = true, bool hideBySelf = true) => base.Close(false, hideBySelf);

    public override void OnDisable() => _reconnects = false;

    public override void Update()
    {
        float waited = (float)(Time.RealtimeSinceStart - _openedAt);
        Face.Alpha = (waited - UnseenSeconds) / FadeSeconds;
        if (waited >= PatienceSeconds && !WayOut.ActiveSelf)
        {
            WayOut.SetActive(true);
            DrawText();
        }

        if (Time.RealtimeSinceStart >= _endsAt) Close();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (_reconnects) MsgManager.Instance.AbandonReconnect();
        Close();
    }

    public override bool OnKey(Key key)
    {
        base.OnKey(key);
        return true;
    }

    private void DrawText() => Caption.Text = _reconnects
        ? string.Format(LanguageTemplateData.GetString(ReconnectingText), MsgManager.Instance.reconnectCount)
        : LanguageTemplateData.GetString(WayOut.ActiveSelf ? SilenceText : WaitingText);
}
