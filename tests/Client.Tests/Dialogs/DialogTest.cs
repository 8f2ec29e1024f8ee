using System.Net;
using System.Net.Sockets;
using com.proto;
using kel.core;

namespace Kel.Tests;

/// <summary>The client with its base windows, connected to a peer that only listens.</summary>
public abstract class DialogTest : ClientTest
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly TcpClient _peer;

    protected DialogTest()
    {
        StartClient();
        _listener.Start();
        NetManager.Connect("127.0.0.1", ((IPEndPoint)_listener.LocalEndpoint).Port);
        _peer = _listener.AcceptTcpClient();
        _peer.ReceiveTimeout = 10_000;
        Assert.True(SpinWait.SpinUntil(() => NetManager.IsConnect, 10_000));
    }

    protected static UIManager Ui => UIManager.Instance;

    protected static WindowMessageTips Box => WindowMessageTips.Instance!;

    protected static string[] Toasts => [.. UINormalTips.Instance!.Shown];

    public override void Dispose()
    {
        base.Dispose();
        _peer.Dispose();
        _listener.Dispose();
    }

    /// <summary>As a person does, who strikes again if that was too soon for what has just opened.</summary>
    protected static void Press(Key key)
    {
        do Strike(key);
        while (Input.IsKeyIgnored);
    }

    /// <summary>The messages of that class which the client has sent since the last call.</summary>
    protected List<T> Sent<T>() where T : class, IMessage, new() =>
        [.. SentFrames().Where(frame => frame.Id == new T().Id).Select(frame => Wire.Decode<T>(frame.Body))];

    /// <summary>All that the client has sent since the last call of this or of <see cref="Sent"/>.</summary>
    protected List<(int Id, byte[] Body)> SentFrames()
    {
        var marker = new ReqNoticeMessage { channel = "marker" };
        Assert.True(marker.Send());

        List<(int, byte[])> found = [];
        var header = new byte[Frame.HeaderSize];
        while (true)
        {
            _peer.GetStream().ReadExactly(header);
            var body = new byte[Frame.ReadLength(header) - Frame.MinLength];
            _peer.GetStream().ReadExactly(body);
            if (body.SequenceEqual(Wire.Encode(marker))) return found;
            found.Add((Frame.ReadId(header), body));
        }
    }
}
