using System.Net;
using System.Net.Sockets;
using com.proto;

namespace kel.core;

/// <summary>A received frame. Its stream holds just the body, and goes back to the pool once it is decoded.</summary>
public readonly record struct MemoryStreamMsg(int msgID, MemoryStream stream);

/// <summary>
/// The one connection to the gate: connects, sends, and cuts what it receives into frames, all without
/// blocking its caller.
/// </summary>
public sealed class BaseNet
{
    public const int MAX_BUFLEN = 32768;
    public const int HeadSize = Frame.LengthSize;
    public const int ConstLenght = Frame.HeaderSize;

    private const int MaxUnsentBytes = 1 << 20;
    private static readonly TimeSpan ConnectPatience = TimeSpan.FromSeconds(10);

    /// <summary>Oldest first. Also its own lock, which is pulsed when frames arrive.</summary>
    public readonly Queue<MemoryStreamMsg> msgQueue = new();

    // Only ever touched under the lock of the frame queue.
    private readonly Stack<MemoryStream> streamCache = new();

    private readonly ByteBuffer buffer = new(MAX_BUFLEN);

    // Guards the link, the state, the counters and the buffer. Taken before the lock of the frame queue,
    // never after it.
    private readonly Lock _gate = new();
    private volatile NetState _state;
    private bool _wasLost;

    /// <summary>A frame that claims to be longer ends the connection.</summary>
    public int MaxFrameLength { get; set; } = 16 << 20;

    public long SendTotalBytes { get; private set; }

    public long ReceiveTotalBytes { get; private set; }

    public string Ip { get; private set; } = "127.0.0.1";

    public int Port { get; private set; } = 8500;

    /// <summary>The newest socket, open or not.</summary>
    public SocketLink? Link { get; private set; }

    public NetState State => _state;

    public bool IsConnecting => _state == NetState.Connecting;

    public bool IsConnect => _state == NetState.Connected;

    public void Connect(string ip, int port)
    {
        Ip = ip;
        Port = port;
        Connect();
    }

    /// <summary>
    /// Starts a connect, in place of the present connection if there is one. Does nothing while a connect is under way.
    /// </summary>
    public void Connect()
    {
        if (IsConnecting) return;

        Close();
        if (Device.Network == NetworkKind.None)
        {
            Log.Error("连接游戏服务器失败:当前无网络连接！");
            _state = NetState.Error;
            return;
        }

        Log.Info($"Step1-准备Socket连接: 原始IP={Ip}, 原始Port={Port}");
        var (link, host, port) = (new SocketLink(), Ip, Port);
        lock (_gate)
        {
            Link = link;
            _state = NetState.Connecting;
        }

        link.Opening = Task.Run(() => OpenAsync(link, host, port));
    }

    /// <summary>True once the send has been started.</summary>
    public bool Send(byte[]? buff)
    {
        if (buff is null || !IsConnect || Link is not { } link) return false;

        if (link.BytesQueued - link.BytesSent > MaxUnsentBytes)
        {
            Fail(link, "the server does not read what it is sent");
            return false;
        }

        _ = SendAsync(link, buff);
        return link.IsOpen;
    }

    public void Close()
    {
        lock (_gate)
        {
            Link?.End();
            _state = NetState.Closed;
            _wasLost = false;
            buffer.Clear();
            Clear();
        }
    }

    /// <summary>Drops the waiting frames and the counts; the socket stays as it is.</summary>
    public void Clear()
    {
        lock (_gate)
        {
            SendTotalBytes = ReceiveTotalBytes = 0;
            lock (msgQueue) msgQueue.Clear();
        }
    }

    /// <summary>Takes in received bytes and queues each frame that they complete.</summary>
    /// <exception cref="InvalidDataException">A length field is impossible, so nothing after it can be
    /// trusted.</exception>
    public void ReadData(ReadOnlySpan<byte> received)
    {
        lock (msgQueue)
        {
            // The decoder wakes only when the lock is released, by when the frames are there.
            Monitor.Pulse(msgQueue);
            while (!received.IsEmpty)
            {
                // PERF: only a frame that is split between receives goes through the ring.
                int size = buffer.Available == 0 && received.Length >= HeadSize
                    ? FrameSize(Frame.ReadLength(received))
                    : int.MaxValue;
                if (size <= received.Length) NewBody(Frame.ReadId(received)).Write(received[ConstLenght..size]);
                else size = Assemble(received);
                received = received[size..];
            }
        }
    }

    /// <summary>Call it while holding the lock of <see cref="msgQueue"/>.</summary>
    internal void Recycle(MemoryStream body)
    {
        body.SetLength(0);
        if (body.Capacity <= MAX_BUFLEN) streamCache.Push(body);
    }

    /// <summary>True once for each connection that was up and has ended without being closed from here.</summary>
    internal bool TakeLoss()
    {
        if (_state != NetState.Error) return false;

        lock (_gate) return Interlocked.Exchange(ref _wasLost, false);
    }

    /// <summary>Ends the link but keeps its frames: the last of them may say why.</summary>
    internal void Fail(SocketLink link, string reason)
    {
        lock (_gate)
        {
            if (link.Ended.IsCancellationRequested) return;

            Log.Warning($"The connection to {Ip}:{Port} has failed: {reason}");
            _wasLost = IsConnect;
            _state = NetState.Error;
            link.End();
        }
    }

    private static bool IsLinkError(Exception error) =>
        error is SocketException or OperationCanceledException or ObjectDisposedException or InvalidDataException or ArgumentException;

    private int FrameSize(int length) => length >= Frame.MinLength && length <= MaxFrameLength
        ? HeadSize + length
        : throw new InvalidDataException($"a frame has the length {length}");

    /// <summary>
    /// Adds to the frame in the ring, and queues it once it is whole. Returns the number of bytes that it has taken.
    /// </summary>
    private int Assemble(ReadOnlySpan<byte> received)
    {
        int wanted = HeadSize;
        if (buffer.Available >= HeadSize)
        {
            buffer.Mark();
            wanted = FrameSize(buffer.ReadInt());
            buffer.Reset();
        }

        int taken = Math.Min(wanted - buffer.Available, received.Length);
        buffer.Write(received[..taken]);
        if (wanted > HeadSize && buffer.Available == wanted)
        {
            int length = buffer.ReadInt();
            buffer.Read(NewBody(buffer.ReadInt()), length - Frame.MinLength);
        }

        return taken;
    }

    /// <summary>Queues a frame whose body the caller writes before it releases the queue.</summary>
    private MemoryStream NewBody(int id)
    {
        MemoryStream body = streamCache.TryPop(out MemoryStream? pooled) ? pooled : new MemoryStream();
        msgQueue.Enqueue(new MemoryStreamMsg(id, body));
        return body;
    }

    private async Task OpenAsync(SocketLink link, string host, int port)
    {
        try
        {
            using var limit = CancellationTokenSource.CreateLinkedTokenSource(link.Ended);
            limit.CancelAfter(ConnectPatience);
            IPAddress[] addresses = host.Length == 0 ? [] : await Dns.GetHostAddressesAsync(host, limit.Token);
            if (addresses.Length == 0)
            {
                Log.Error("Step2-准备Socket连接: 获取到的地址个数为0");
                Fail(link, "the name has no address");
                return;
            }

            for (int i = 0; i < addresses.Length; i++)
                Log.Info($"Step2-准备Socket连接: 获取到的第{i + 1}个地址信息IPAddress={addresses[i]}");
            Log.Info($"Step3-准备Socket连接: AddressFamily={addresses[0].AddressFamily}, IPAddress={addresses[0]}, Port={port}");
            await link.ConnectAsync(addresses, port, limit.Token);
            lock (_gate)
            {
                if (link.IsOpen) _state = NetState.Connected;
            }

            _ = ReceiveAsync(link);
        }
        catch (Exception error) when (IsLinkError(error))
        {
            Fail(link, error.Message);
        }
    }

    private async Task ReceiveAsync(SocketLink link)
    {
        byte[] received = new byte[MAX_BUFLEN];
        try
        {
            while (await link.ReceiveAsync(received) is var count and > 0)
            {
                lock (_gate)
                {
                    if (!link.IsOpen) return;

                    ReceiveTotalBytes += count;
                    ReadData(received.AsSpan(0, count));
                    link.CountReceived(count);
                }
            }

            Fail(link, "the server has closed it");
        }
        catch (Exception error) when (IsLinkError(error))
        {
            Fail(link, error.Message);
        }
    }

    private async Task SendAsync(SocketLink link, byte[] bytes)
    {
        try
        {
            int count = await link.SendAsync(bytes).ConfigureAwait(false);
            lock (_gate)
            {
                link.BytesSent += count;
                if (link == Link) SendTotalBytes += count;
            }
        }
        catch (Exception error) when (IsLinkError(error))
        {
            Fail(link, error.Message);
        }
    }
}
