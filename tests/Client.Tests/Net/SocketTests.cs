/*
 * Tests NetManager against a raw socket that can send broken frames, close early or never read.
 * The constructor starts a listener and wires the decoder, the offline callback and a handler for
 * ResPopMessage. The last two write to _events, so its order shows what the client noticed first.
 * Connect returns the peer's end of a new connection, and Await steps frames until the socket
 * threads have done their part.
 */
using System.Net;
using System.Net.Sockets;
using com.proto;
using kel.core;

namespace Kel.Tests;

/// <summary>The connection with its own threads, against a peer that sends whatever the test likes.</summary>
public sealed class SocketTests : EngineTest
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly NetManager _manager;
    private readonly List<string> _events = [];

    public SocketTests()
    {
        _listener.Start();
        _manager = new SceneObject("Manager").Add<NetManager>();
        _manager.decoder = ProtobufExtension.ToProtobuf;
        _manager.offlineCallback = () => _events.Add("offline");
        NetManager.On<ResPopMessage>(Note);
    }

    public override void Dispose()
    {
        _listener.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// The bytes follow a good frame and stand where the next length belongs. FFFFFFFF is -1 as a
    /// signed number. The empty case adds nothing and closes instead.
    /// </summary>
    [Theory]
    [InlineData("FFFFFFFF")]
    [InlineData("00000003")]
    [InlineData("7FFFFFFF")]
    [InlineData("")]
    public void The_last_words_are_heard_before_a_bad_length_or_a_close_is_reported(string hex)
    {
        using Socket peer = Connect();
        peer.Send([.. Pop("bye"), .. Convert.FromHexString(hex)]);
        if (hex == "") peer.Close();

        Await(() => _events.Contains("offline"));
        // Gives a second offline report the chance to show up before the whole list is compared.
        Frames(3);
        Assert.Equal(["bye", "offline"], _events);
        Assert.False(new Login_HeartBeatMessage().Send());
    }

    [Fact]
    public void Nothing_of_an_old_connection_reaches_the_new_one()
    {
        using Socket old = Connect();
        old.Send(Pop("half of this")[..11]);
        // The partial frame must have been received before the new connection starts, or there
        // would be nothing left over to spoil it.
        Await(() => _manager.GetNet().ReceiveTotalBytes == 11);

        using Socket fresh = Connect();
        // Zero bytes mean that the client has closed its end of the old connection.
        Assert.Equal(0, old.Receive(new byte[1]));
        old.Close();
        fresh.Send(Pop("whole"));

        Await(() => _events.Count > 0);
        Assert.Equal(["whole"], _events);
        Assert.True(NetManager.IsConnect);
    }

    [Fact]
    public void After_a_close_a_new_connect_has_a_decoder_again()
    {
        using Socket first = Connect();
        NetManager.Close();
        NetManager.Close();
        NetManager.On<ResPopMessage>(Note);

        using Socket second = Connect();
        second.Send(Pop("again"));
        Await(() => _events.Contains("again"));
    }

    [Fact]
    public void A_peer_that_never_reads_is_given_up()
    {
        using Socket peer = Connect();
        var large = new Chat_ReqChatMessage { content = new string('x', 100_000) };
        // About 100 MB in all, far more than socket buffers hold, so Send has to return false at
        // some point.
        Assert.Contains(false, Enumerable.Range(0, 1000).Select(_ => large.Send()));
        Await(() => _events.Contains("offline"));
    }

    private static byte[] Pop(string text) => Frame.Encode(new ResPopMessage { content = text });

    // The tests wait for other threads, not for time to pass.
    private static void Await(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(
        () =>
        {
            Frames();
            return condition();
        },
        TimeSpan.FromSeconds(20)));

    private void Note(ResPopMessage message) => _events.Add(message.content);

    private Socket Connect()
    {
        NetManager.Connect("localhost", ((IPEndPoint)_listener.LocalEndpoint).Port);
        Await(() => NetManager.IsConnect);
        // The system completes the connection from the listener's backlog, so IsConnect can come
        // true before this accept.
        Socket peer = _listener.AcceptSocket();
        peer.ReceiveTimeout = 20_000;
        return peer;
    }
}
