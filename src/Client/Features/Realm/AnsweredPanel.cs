using com.proto;

namespace Kel;

/// <summary>A tab that stays hidden until the server has answered, and doesn't wait for ever.</summary>
public abstract class AnsweredPanel<TAnswer> : UIController where TAnswer : class, IMessage, new()
{
    private const float PatienceSeconds = 3;

    /// <summary>Cultivation has been asked for, which the realm window must show once it has come.</summary>
    protected bool bRefreshHolyUI;

    protected abstract Action<TAnswer> Handler { get; }

    public override void Open(params object?[] args)
    {
        WindowWaitServer.ShowWaitUI(PatienceSeconds);
        StartTimer(nameof(PatienceSeconds), static () => RealmText.NoAnswer.Toast(), PatienceSeconds);
        NetManager.RemoveOn(Handler);
        NetManager.On(Handler);
        Ask();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        bRefreshHolyUI = false;
        CancelAllTimers();
        NetManager.RemoveOn(Handler);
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
