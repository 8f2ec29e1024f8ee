using System.Net;
using System.Net.Sockets;

namespace kel.core;

/// <summary>
/// One socket from its connect to its end. Each callback holds on to the link that it was started for, so a late one
/// cannot harm the connection that has taken its place.
/// </summary>
public sealed class SocketLink
{
    private readonly CancellationTokenSource _end = new();
    private long _bytesReceived;
    private volatile bool _isOpen;

    /// <summary>Done once the connect has succeeded or failed.</summary>
    public Task Opening { get; internal set; } = Task.CompletedTask;

    /// <summary>0 unless the connect has succeeded.</summary>
    public int LocalPort { get; private set; }

    public bool IsOpen => _isOpen && !_end.IsCancellationRequested;

    /// <summary>All that was handed to the socket.</summary>
    public long BytesQueued { get; private set; }

    /// <summary>All that has been cut into frames, or waits for the rest of its frame.</summary>
    public long BytesReceived => Interlocked.Read(ref _bytesReceived);

    internal long BytesSent { get; set; }

    internal CancellationToken Ended => _end.Token;

    private Socket? Socket { get; set; }

    internal async Task ConnectAsync(IPAddress[] addresses, int port, CancellationToken limit)
    {
        // A dual-mode socket, where the system has one: a name may stand for addresses of both families.
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        Ended.Register(socket.Dispose);
        Socket = socket;
        Log.Info("Step4-创建Socket完成: 准备连接服务器");

        ValueTask connecting = socket.ConnectAsync(addresses, port, limit);
        Log.Info("Step5-完成连接服务器操作: 等待连接回调消息");
        await connecting.ConfigureAwait(false);
        LocalPort = ((IPEndPoint)socket.LocalEndPoint!).Port;
        _isOpen = true;
    }

    internal ValueTask<int> ReceiveAsync(byte[] buffer) => Socket!.ReceiveAsync(buffer.AsMemory(), SocketFlags.None);

    internal ValueTask<int> SendAsync(byte[] bytes)
    {
        BytesQueued += bytes.Length;
        return Socket!.SendAsync(bytes.AsMemory(), SocketFlags.None);
    }

    internal void CountReceived(int count) => Interlocked.Add(ref _bytesReceived, count);

    internal void End()
    {
        try
        {
            // Without it the peer would get a reset, and might lose the last request.
            if (IsOpen) Socket!.Shutdown(SocketShutdown.Both);
        }
        catch (SocketException error)
        {
            Log.Info($"The socket was dead already: {error.SocketErrorCode}");
        }

        _end.Cancel();
    }
}
