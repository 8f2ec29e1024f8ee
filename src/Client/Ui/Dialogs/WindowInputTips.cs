namespace Kel;

/// <summary>The input box: asks for one line of text.</summary>
public sealed class WindowInputTips : WindowSingleton<WindowInputTips>
{
    private const int EmptyText = 1060120;

    private TextInput AnswerInput => field ??= Find<TextInput>("Box/Input");
    private Label Fault => field ??= Find<Label>("Box/Fault");
    private Action<string>? _confirmed;
    private Func<string, string?>? _check;

    /// <param name="confirmed">Gets the trimmed text, which is never empty. Not called when the player cancels.</param>
    /// <param name="check">Says what is wrong with a text, which keeps the box open; null accepts it.</param>
    public void ShowInputTip(string title, string prompt, int limit, Action<string> confirmed, Func<string, string?>? check = null)
    {
        _confirmed = confirmed;
        _check = check;
        Open();
        Find<Label>("Box/Frame/Title").Text = title;
        Find<Label>("Box/Prompt").Text = prompt;
        AnswerInput.Limit = limit;
        AnswerInput.Value = "";
        Fault.Text = "";
        AnswerInput.Focus();
    }

    public override bool Init()
    {
        AnswerInput.Submitted = Confirm;
        AnswerInput.Changed = () => Fault.Text = "";
        AnswerInput.FocusLost = CancelOnEscape;
        return base.Init();
    }

    public override void OnDisable() => (_confirmed, _check) = (null, null);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "btn_ok") Confirm();
        else if (name == "btn_canel") Close(showLastWindow: false);
    }

    // With a text in it the field would only let go of the focus.
    private void CancelOnEscape()
    {
        if (!Input.WasPressed(Key.Escape) || !Object.ActiveSelf) return;

        Input.Consume(Key.Escape);
        Close(showLastWindow: false);
    }

    private void Confirm()
    {
        string text = AnswerInput.Value.Trim();
        if ((text == "" ? LanguageTemplateData.GetString(EmptyText) : _check?.Invoke(text)) is { } fault)
        {
            Fault.Text = fault;
            AnswerInput.Focus();
            return;
        }

        Action<string>? confirmed = _confirmed;
        Close(showLastWindow: false);
        confirmed?.Invoke(text);
    }
}
