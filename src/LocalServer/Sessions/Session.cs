using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using com.proto;

namespace Kel.LocalServer;

/// <summary>One client's connection, and how far it has come on its way into the world.</summary>
public sealed class Session
{
    internal const int MaxFrameBytes = 16 * 1024;
    internal const int SilenceLimitMilliseconds = 120_000;

    private const int HeartbeatMilliseconds = 5000;
    private const int MaxUnsentBytes = 4 * 1024 * 1024;
    private const float FramesPerSecond = 200;
    private const float FrameBurst = 500;
    private const int MaxComplaints = 32;

    private static readonly TimeSpan LongestTurn = TimeSpan.FromMilliseconds(5);

    private readonly GameServer _server;
    private readonly byte[] _input = new byte[MaxFrameBytes];
    private readonly MemoryStream _output = new();
    private readonly Queue<(long DueAt, byte[] Frame)> _delayed = [];
    private readonly HashSet<int> _complainedIds = [];
    private int _inputLength;
    private int _outputSent;
    private long _bytesReceived;
    private long _bytesSent;
    private float _frameCredit = FrameBurst;

    internal Session(GameServer server, Socket socket)
    {
        _server = server;
        LastFrameAt = server.Uptime;
        Socket = socket;
        Peer = (IPEndPoint)socket.RemoteEndPoint!;
        socket.Blocking = false;
        socket.NoDelay = true;
    }

    public IPEndPoint Peer { get; }
    public bool IsClosed { get; private set; }

    /// <summary>Set once the password has been checked.</summary>
    public AccountLogin? Login { get; internal set; }

    /// <summary>Set while a role is being played.</summary>
    public Player? Player { get; internal set; }

    /// <summary>A password is being checked in the background.</summary>
    internal bool IsLoggingIn { get; set; }

    /// <summary>In milliseconds: all that is sent comes so late, as on a slow link.</summary>
    internal long Delay { get; set; }

    /// <summary>When the client was last heard, and so had what had been sent until then.</summary>
    internal long LastFrameAt { get; private set; }

    /// <summary>Two heartbeats have not come. The line may be dead long before either side gives it up.</summary>
    internal bool IsSilent => _server.Uptime - LastFrameAt > 2 * HeartbeatMilliseconds;

    internal int FailedLogins { get; set; }
    internal Socket Socket { get; }
    internal PeerProgress Progress => new(_bytesReceived - (HasMore ? _inputLength : 0), _bytesSent, IsClosed);

    /// <summary>Whole frames have come that wait for its next turn.</summary>
    internal bool HasMore { get; private set; }

    public SessionState State => this switch
    {
        { Player.HasLoadedMap: true } => SessionState.InWorld,
        { Player: not null } => SessionState.LoadingMap,
        { Login.ServerId: not 0 } => SessionState.ChoosingRole,
        { Login: not null } => SessionState.ChoosingServer,
        _ => SessionState.Anonymous,
    };

    public void Send(IMessage message) => Send(Frame.Encode(message));

    /// <summary>Sends a frame that was encoded once for many receivers.</summary>
    public void Send(ReadOnlySpan<byte> frame)
    {
        if (IsClosed) return;

        if (Delay > 0 || _delayed.Count > 0) _delayed.Enqueue((_server.Uptime + Delay, frame.ToArray()));
        else if (_output.Length - _outputSent > MaxUnsentBytes) Close("it does not read what it is sent");
        else _output.Write(frame);
    }

    /// <summary>Refuses a request. The client shows the error's text and closes its wait window.</summary>
    public void Refuse(ErrorCode error) => Send(new ResSysErrorMsgMessage { errorCode = (int)error });

    /// <summary>
    /// Shows a short tip, a member of a feature's <c>…Text</c> enum. It closes the client's wait window too.
    /// </summary>
    public void Tell(Enum text, params ReadOnlySpan<object> values) => Send(_server.Tip(text, values));

    /// <summary>Ends the connection after one last try at sending what is waiting.</summary>
    public void Close(string reason)
    {
        if (IsClosed) return;

        IsClosed = true;
        _server.Log($"{Peer} is disconnected: {reason}");
    }

    /// <summary>One log line for each kind of dropped frame, so that no peer can fill the log.</summary>
    /// <param name="isOurFault">Counts as a fault in a driven run, where the peer is our own client.</param>
    internal void Complain(int messageId, string reason, bool isOurFault = false)
    {
        if (_complainedIds.Count >= MaxComplaints || !_complainedIds.Add(messageId)) return;

        string line = $"{Peer}: dropped {messageId}: {reason}";
        if (isOurFault && _server.Options.Driven) Log.Fault($"Server: {line}");
        else _server.Log(line);
    }

    internal void Receive(MessageRouter router)
    {
        if (IsClosed) return;

        if (HasMore)
        {
            HandleFrames(router);
            return;
        }

        int count = Socket.Receive(_input.AsSpan(_inputLength), SocketFlags.None, out var error);
        if (error == SocketError.Success && count > 0)
        {
            _inputLength += count;
            _bytesReceived += count;
            HandleFrames(router);
        }
        else if (error != SocketError.WouldBlock)
        {
            Close(error == SocketError.Success ? "it left" : error.ToString());
        }
        if (_server.Uptime - LastFrameAt > SilenceLimitMilliseconds) Close("it has been silent for too long");
    }

    internal void Flush()
    {
        while (_delayed.TryPeek(out var next) && (Delay == 0 || next.DueAt <= _server.Uptime)) _output.Write(_delayed.Dequeue().Frame);
        while (_outputSent < _output.Length)
        {
            var unsent = _output.GetBuffer().AsSpan(_outputSent, (int)_output.Length - _outputSent);
            int count = Socket.Send(unsent, SocketFlags.None, out var error);
            if (error != SocketError.Success)
            {
                if (error != SocketError.WouldBlock) Close(error.ToString());
                break;
            }
            _outputSent += count;
            _bytesSent += count;
        }
        if (_outputSent == 0) return;

        int left = (int)_output.Length - _outputSent;
        _output.GetBuffer().AsSpan(_outputSent, left).CopyTo(_output.GetBuffer());
        _output.SetLength(left);
        _outputSent = 0;
    }

    private void HandleFrames(MessageRouter router)
    {
        long start = Stopwatch.GetTimestamp();
        HasMore = false;
        var rest = _input.AsMemory(0, _inputLength);
        while (!IsClosed && rest.Length >= Frame.LengthSize)
        {
            int length = Frame.ReadLength(rest.Span);
            if (length is < Frame.MinLength or > MaxFrameBytes - Frame.LengthSize)
            {
                Close($"it sent a frame of length {length}");
                return;
            }
            int end = Frame.LengthSize + length;
            if (rest.Length < end) break;

            // One whose requests are costly holds up the others for no longer than that. A driven server does without clocks.
            HasMore = !_server.Options.Driven && Stopwatch.GetElapsedTime(start) > LongestTurn;
            if (HasMore) break;

            if (TakeFrameCredit()) router.Handle(this, Frame.ReadId(rest.Span), rest[Frame.HeaderSize..end]);
            else Close("it floods the server");
            rest = rest[end..];
        }
        rest.CopyTo(_input);
        _inputLength = rest.Length;
    }

    private bool TakeFrameCredit()
    {
        _frameCredit = Math.Min(FrameBurst, _frameCredit + (_server.Uptime - LastFrameAt) * FramesPerSecond / 1000) - 1;
        LastFrameAt = _server.Uptime;
        return _frameCredit >= 0;
    }
}
