using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    /// <summary>Seconds that a heartbeat may stay unanswered.</summary>
    public const float _HeartbeatTime = 60;

    private const float FirstPingDelay = 0.1f;
    private const float PingInterval = 5;
    private const int PingOffset = 8;

    /// <summary>Seconds since the first unanswered heartbeat.</summary>
    public float HeartbeatTime;

    /// <summary>A heartbeat is unanswered.</summary>
    public bool bHeartbeat;

    /// <summary>The server time at which the last heartbeat was sent.</summary>
    public long pingTime;

    /// <summary>Starts the heartbeat, unless it runs.</summary>
    public void StartShowDelayTime()
    {
        if (SceneManager.Instance.isSendPING) return;

        SceneManager.Instance.isSendPING = true;
        StartTimer(nameof(SendPING), SendPING, FirstPingDelay, PingInterval);
    }

    public void EndShowDelay()
    {
        CancelTimer(nameof(SendPING));
        SceneManager.Instance.isSendPING = false;
    }

    public void SendPING()
    {
        if (!GameObjectManager.Instance.Exists()) return;

        pingTime = GameApp.ServerTime;
        bHeartbeat = true;
        if (NetManager.IsConnect) new Login_HeartBeatMessage { id = MainPlayerId, systime = pingTime, offsettime = PingOffset }.Send();
        else OnOffline();
    }

    [MessageHandler]
    public void Login_HeartBeatMessage(Login_HeartBeatMessage msg)
    {
        ResetWatchdog();
        GameApp.TimePing = GameApp.ServerTime - pingTime;
        GameApp.ServerTime = msg.systime;
        DelegateManager.OnHeartBeatMessage?.Invoke(GameApp.TimePing);
    }

    private void DoHeartbeat()
    {
        if (!bHeartbeat) return;

        HeartbeatTime += Time.FixedDeltaTime;
        if (HeartbeatTime <= _HeartbeatTime) return;

        // The socket of a silent server still calls itself connected, and would pass for a successful reconnect.
        NetManager.Instance.GetNet().Close();
        ResetWatchdog();
        Offline();
    }

    private void ResetWatchdog()
    {
        bHeartbeat = false;
        HeartbeatTime = 0;
    }
}
