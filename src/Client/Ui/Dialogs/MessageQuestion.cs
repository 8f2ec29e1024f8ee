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

/// <summary>
/// What one message box shows, and who gets the answer. Two with the same text are still two questions.
/// </summary>
public sealed class MessageQuestion
{
    public const string NoTick = "None";

    private static long _asked;

    /// <summary>No other question of this run has it.</summary>
    public long Number { get; } = ++_asked;

    public required string Text { get; init; }
    public required EMessageBtnType Buttons { get; init; }
    public Dalegate_MessageTip? Callback { get; init; }
    public int GoodsId { get; init; }
    public string Amount { get; init; } = "";
    public string OkText { get; init; } = "";
    public string CancelText { get; init; } = "";
    public string Title { get; init; } = "";
    public bool FitsText { get; init; }
    public TextAlign Alignment { get; init; } = TextAlign.Center;
    public string TickKey { get; init; } = NoTick;

    /// <summary>A tick counts together with a refusal too: for what the game asks by itself, again and again.</summary>
    public bool KeepsRefusal { get; init; }

    /// <summary>What is agreed to can't be undone, so Enter says no.</summary>
    public bool IsFinal { get; init; }

    /// <summary>It has come from others, or from the game itself.</summary>
    public bool IsUnasked { get; internal set; }

    /// <summary>A question whose subject has gone disappears unanswered.</summary>
    public Func<bool> Holds { get; init; } = static () => true;

    /// <summary>Without a callback, this panel gets the answer together with <see cref="LanguageId"/>.</summary>
    public UIController? Owner { get; init; }

    public int LanguageId { get; init; }

    public bool HasOk => Buttons != EMessageBtnType.BTN_CLOSE;

    public bool HasCancel =>
        Buttons is EMessageBtnType.BTN_OK_CANEL or EMessageBtnType.BTN_CLOSE or EMessageBtnType.BTN_Tog_OK;

    public bool HasClose =>
        Buttons is EMessageBtnType.BTN_CLOSE or EMessageBtnType.BTN_OK_CLOSE or EMessageBtnType.BTN_Tog_OK_CLOSE;

    public bool HasTick =>
        Buttons is (EMessageBtnType.BTN_Tog_OK or EMessageBtnType.BTN_Tog_OK_CLOSE) && TickKey != NoTick;

    internal void Answer(EBtnType button)
    {
        if (Callback is not null)
            Callback(button == EBtnType.OK ? EMessageBtnClickType.Click_OK : EMessageBtnClickType.Click_Canel);
        else if (Owner.Exists()) Owner.OnMessageBox(LanguageId, button);
    }
}
