namespace Kel;

public enum EMessageBtnType
{
    BTN_UNKONW = 0,
    BTN_OK = 1,
    BTN_OK_CANEL = 2,
    BTN_CLOSE = 3,
    BTN_OK_CLOSE = 4,
    BTN_Tog_OK_CLOSE = 5,
    BTN_Tog_OK = 6,
}

public enum EMessageBtnClickType
{
    UnKonw = 0,
    Click_OK = 1,
    Click_Canel = 2,
}

public delegate void Dalegate_MessageTip(EMessageBtnClickType answer);

/// <summary>The message box. Questions wait their turn.</summary>
public sealed class WindowMessageTips : WindowSingleton<WindowMessageTips>
{
    private readonly Queue<(string Text, string? TickKey, Dalegate_MessageTip? Callback)> _questions = [];
    private readonly HashSet<string> _ticked = [];
    private Label _content = null!; // bound in Init
    private Toggle _tick = null!;

    public override bool Init()
    {
        _content = Find<Label>("Box/Content");
        _tick = Find<Toggle>("Box/Toggle");
        return base.Init();
    }

    public override void Clear() => _questions.Clear();

    public void ShowMessageTip(string tipStr, EMessageBtnType megBtnType, Dalegate_MessageTip? megCallback) =>
        ShowMessageTip(megBtnType, tipStr, "None", megCallback);

    /// <param name="togType">Once the player has ticked a box of this key, the next ones are answered with OK unseen.</param>
    public void ShowMessageTip(EMessageBtnType megBtnType, string tipStr, string togType, Dalegate_MessageTip? megCallback)
    {
        bool hasTick = megBtnType is EMessageBtnType.BTN_Tog_OK or EMessageBtnType.BTN_Tog_OK_CLOSE;
        if (hasTick && _ticked.Contains(togType))
        {
            megCallback?.Invoke(EMessageBtnClickType.Click_OK);
            return;
        }

        _questions.Enqueue((tipStr, hasTick ? togType : null, megCallback));
        if (_questions.Count == 1) ShowNext();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (!_questions.TryDequeue(out var answered)) return;

        if (answered.TickKey is { } key && _tick.Value) _ticked.Add(key);
        ShowNext();
        answered.Callback?.Invoke(name == "btn_ok" ? EMessageBtnClickType.Click_OK : EMessageBtnClickType.Click_Canel);
    }

    private void ShowNext()
    {
        if (!_questions.TryPeek(out var next))
        {
            Close(showLastWindow: false);
            return;
        }

        Open();
        _content.Text = next.Text;
        _tick.Object.SetActive(next.TickKey is not null);
        _tick.SetSilently(false);
    }
}
