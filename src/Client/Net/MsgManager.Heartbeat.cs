using System.Buffers.Binary;
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    /// <summary>Seconds that a heartbeat may stay unanswered.</summary>
    public const float _HeartbeatTime = 60;

    private const float FirstPingDelay = 0.1f;
    private const float PingInterval = 5;
    private const int PingOffset = 8;

    // In seconds without an answer.
    private const float Silence = 1;

    /// <summary>Seconds since the first unanswered heartbeat.</summary>
    public float HeartbeatTime;

    /// <summary>A heartbeat is unanswered.</summary>
    public bool bHeartbeat;

    /// <summary>The server time at which the last heartbeat was sent.</summary>
    public long pingTime;

    // By kind: what the server has been asked for last since it was last heard.
    private readonly Dictionary<int, byte[]> _unanswered = [];

    private int _heartbeats;
    private int _answeredHeartbeats;

    private bool IsSilent => IsInGame && HeartbeatTime > Silence && !HasAnswered(_heartbeats);

    /// <summary>Starts the heartbeat, unless it runs.</summary>
    public void StartShowDelayTime()
    {
        // What a former connection owed never comes.
        _answeredHeartbeats = _heartbeats;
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
        if (!NetManager.IsConnect) OnOffline();
        else if (new Login_HeartBeatMessage { id = MainPlayerId, systime = pingTime, offsettime = PingOffset }.Send()) _heartbeats++;
    }

    /// <summary>The server answers in turn: with the next heartbeat it has answered all that was sent so far.</summary>
    /// <returns>For <see cref="HasAnswered"/>.</returns>
    internal int AskForReceipt()
    {
        if (SceneManager.Instance.isSendPING) SendPING();
        return _heartbeats;
    }

    // A peer that has never answered one gives no receipts.
    internal bool HasAnswered(int receipt) => _answeredHeartbeats == 0 || _answeredHeartbeats >= receipt;

    /// <summary>
    /// Whether the line has been silent since the same was asked for. Whoever presses again because nothing happens wants it once, but when
    /// the line recovers the server gets all that was sent.
    /// </summary>
    internal bool IsAskedAgain(byte[] frame)
    {
        int kind = BinaryPrimitives.ReadInt32BigEndian(frame.AsSpan(sizeof(int)));
        if (IsSilent && _unanswered.GetValueOrDefault(kind).AsSpan().SequenceEqual(frame)) return true;

        _unanswered[kind] = frame;
        return false;
    }

    [MessageHandler]
    public void Login_HeartBeatMessage(Login_HeartBeatMessage msg)
    {
        ResetWatchdog();

        // The server also tells of a new time by itself.
        _answeredHeartbeats = Math.Min(_answeredHeartbeats + 1, _heartbeats);
        if (HasAnswered(_heartbeats)) GameApp.TimePing = GameApp.ServerTime - pingTime;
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
        _unanswered.Clear();
    }
}
