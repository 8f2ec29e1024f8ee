namespace Kel;

/// <summary>A tab that stays hidden until the server has answered, and doesn't wait for ever. Its handler of the answer reveals it.</summary>
public abstract class AnsweredPanel : UIController
{
    private const float PatienceSeconds = 3;

    /// <summary>Cultivation has been asked for, which the realm window must show once it has come.</summary>
    protected bool bRefreshHolyUI;

    protected override bool HearsWhileOpen => true;

    public override void Open(params object?[] args)
    {
        WindowWaitServer.ShowWaitUI(PatienceSeconds);
        StartTimer(nameof(PatienceSeconds), static () => RealmText.NoAnswer.Toast(), PatienceSeconds);
        Hear();
        Ask();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        bRefreshHolyUI = false;
        CancelAllTimers();
        base.Close(showLastWindow, hideBySelf);
    }

    protected abstract void Ask();

    /// <summary>The handler calls it once it has drawn the answer.</summary>
    protected void Reveal()
    {
        CancelTimer(nameof(PatienceSeconds));
        base.Open();
        WindowWaitServer.HideWaitUI();
        if (bRefreshHolyUI) UIHoly.Instance?.UpdatePanel(false);
        bRefreshHolyUI = false;
    }
}
