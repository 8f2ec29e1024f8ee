using System.Collections;

namespace Kel;

public sealed partial class MsgManager
{
    private const int MostAttempts = 10;

    // Together as long as the server keeps a role whose connection is gone. Each of them tries once a second.
    private const double SecondsPerAttempt = 9;
    private const double LongestWait = 60;
    private const int ConnectionLostText = 711082;

    /// <summary>The number of the attempt that the wait window shows.</summary>
    public uint reconnectCount = 1;

    private Routine? _reconnecting;
    private bool _resumesGame;
    private double _attemptEndsAt;

    public bool IsReconnecting => _reconnecting is { IsDone: false };

    /// <summary>A game waits to be resumed, and the server must hear whose it is before anything else.</summary>
    public bool MustIntroduceItself => IsReconnecting && _resumesGame && HasGameToResume;

    // Outside the game nothing is lost by waiting, so there the client tries for ever, and without a word.
    private static bool IsInGame => SceneManager.Instance.IsMainScene;

    // A role that has logged out, or is only marked in the role list, has none: the login window sees to itself.
    private static bool HasGameToResume =>
        GameApp.Instance.GameState >= GameState.Logined && WindowLogin.Instance is not { Session.IsInLobby: true }
        && GameApp.Instance.CurUserID != 0 && GameApp.Account.SelectPlayerID != 0;

    /// <summary>The connection is gone: reconnects, and holds the heartbeat until that has worked.</summary>
    public void Offline()
    {
        OnOffline();
        EndShowDelay();
    }

    public void OnOffline()
    {
        if (IsReconnecting) return;

        if (reconnectCount > MostAttempts) GiveUp();
        else _reconnecting = StartRoutine(ReConnect());
    }

    /// <summary>The player won't wait any longer: the attempt under way is the last.</summary>
    public void AbandonReconnect() => reconnectCount = MostAttempts + 1;

    private static void ShowReconnecting() => WindowWaitServer._Open(WindowWaitServer.Reconnect, LongestWait);

    private void OnConnectionLostConfirmed(EMessageBtnClickType answer)
    {
        GameApp.Instance.ReturnLogin(selectRole: false, sendLoginOutMsg: true, CallSdkLoginOut: true);
        GameApp.Instance.CreateGateConnect(forceConnect: false);
    }

    private IEnumerator ReConnect()
    {
        if (IsInGame) ShowReconnecting();
        _resumesGame = HasGameToResume;
        _attemptEndsAt = Time.RealtimeSinceStart + SecondsPerAttempt;
        yield return NetManager.Instance.ReConnect(CountAttempt);

        ResetWatchdog();
        if (!NetManager.IsConnect)
        {
            if (reconnectCount > MostAttempts) GiveUp();
            yield break;
        }

        _resumesGame = false;
        reconnectCount = 1;
        StartShowDelayTime();
        if (HasGameToResume)
        {
            SendReconnectServerMsg();
            Raise(new GameResuming());
        }

        WindowWaitServer.EndReconnecting();
    }

    private bool CountAttempt()
    {
        if (!IsInGame) return true;
        if (Time.RealtimeSinceStart >= _attemptEndsAt)
        {
            reconnectCount++;

            // After the machine has slept, hours have passed at once, and the network may still be on its way.
            _attemptEndsAt = Time.RealtimeSinceStart + SecondsPerAttempt;
        }

        if (reconnectCount > MostAttempts) return false;

        ShowReconnecting();
        return true;
    }

    private void GiveUp()
    {
        EndShowDelay();
        WindowWaitServer.EndReconnecting();
        string text = LanguageTemplateData.GetString(ConnectionLostText);
        WindowMessageTips.Instance?.ShowMessageTip(text, EMessageBtnType.BTN_OK, OnConnectionLostConfirmed);
    }
}
