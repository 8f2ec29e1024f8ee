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

    // In seconds without an answer. Nobody can agree to a second question any sooner.
    private const float Silence = 0.25f;

    /// <summary>Seconds since the first unanswered heartbeat.</summary>
    public float HeartbeatTime;

    /// <summary>A heartbeat is unanswered.</summary>
    public bool bHeartbeat;

    /// <summary>The server time at which the last heartbeat was sent.</summary>
    public long pingTime;

    // By kind: what the server has been asked for last, and when.
    private readonly Dictionary<int, (byte[] Frame, double SentAt)> _lastRequests = [];

    // When each of them was sent.
    private readonly Queue<double> _unansweredHeartbeats = [];
    private int _answeredHeartbeats;

    private int Heartbeats => _answeredHeartbeats + _unansweredHeartbeats.Count;

    /// <summary>Starts the heartbeat, unless it runs.</summary>
    public void StartShowDelayTime()
    {
        // What a former connection owed never comes.
        _answeredHeartbeats = Heartbeats;
        _unansweredHeartbeats.Clear();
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
        else if (new Login_HeartBeatMessage { id = MainPlayerId, systime = pingTime, offsettime = PingOffset }.Send())
        {
            _unansweredHeartbeats.Enqueue(Time.Now);
        }
    }

    /// <summary>The server answers in turn: with the next heartbeat it has answered all that was sent so far.</summary>
    /// <returns>For <see cref="HasAnswered"/>.</returns>
    internal int AskForReceipt()
    {
        if (SceneManager.Instance.isSendPING) SendPING();
        return Heartbeats;
    }

    // A peer that has never answered one gives no receipts.
    internal bool HasAnswered(int receipt) => _answeredHeartbeats == 0 || _answeredHeartbeats >= receipt;

    /// <summary>
    /// Whether the same was asked for last, and a silent line owes the answer. Whoever presses again because nothing happens wants it once,
    /// but when the line recovers the server gets all that was sent.
    /// </summary>
    internal bool IsAskedAgain(byte[] frame)
    {
        int kind = BinaryPrimitives.ReadInt32BigEndian(frame.AsSpan(sizeof(int)));

        // What was sent before the first unanswered heartbeat may have been answered since.
        if (IsInGame && _answeredHeartbeats > 0 && _unansweredHeartbeats.TryPeek(out double since) && Time.Now > since + Silence
            && _lastRequests.TryGetValue(kind, out var last) && last.SentAt >= since && last.Frame.AsSpan().SequenceEqual(frame)) return true;

        _lastRequests[kind] = (frame, Time.Now);
        return false;
    }

    [MessageHandler]
    public void Login_HeartBeatMessage(Login_HeartBeatMessage msg)
    {
        ResetWatchdog();

        // The server also tells of a new time by itself.
        if (_unansweredHeartbeats.TryDequeue(out _)) _answeredHeartbeats++;
        if (_unansweredHeartbeats.Count == 0) GameApp.TimePing = GameApp.ServerTime - pingTime;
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
