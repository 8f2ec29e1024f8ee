/*
 * Plays the server by hand over a loopback socket, so the client hears nothing but what a test
 * sends. EnterGame connects and sets the state of a role in the game without any login exchange.
 * Heard then drains what the client has written, and Answer writes one frame and waits until the
 * client has dispatched it. Both use the socket in _client, which Accept replaces after a
 * reconnect. Seconds moves game time, while Await and Handle wait in real time for the socket
 * threads.
 */
using System.Net;
using System.Net.Sockets;
using com.proto;
using kel.core;

namespace Kel.Tests;

/// <summary>The client against a server that answers no more than it must, and late.</summary>
public sealed class PlainServerTests : ClientTest
{
    private TcpListener _listener = new(IPAddress.Loopback, 0);
    private Socket? _client;

    private static MsgManager Hub => MsgManager.Instance;

    private static bool IsWaiting => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIWaitServer);

    public override void Dispose()
    {
        _client?.Dispose();
        _listener.Dispose();
        base.Dispose();
    }

    [Fact]
    public void It_gets_each_request_as_often_as_asked_and_a_heartbeat_every_five_seconds()
    {
        EnterGame();
        SceneObject button = SpeakingButton();
        for (int i = 0; i < 4; i++)
        {
            button.Get<UIEventSend>()!.OnClick();
            Seconds(3);
        }

        Assert.Equal(4, Heard<Chat_ReqChatMessage>(out int heartbeats));
        // Three heartbeats in 4 * 3 = 12 seconds mean that the first goes out near the start, not
        // after a full interval.
        Assert.Equal(3, heartbeats);

        // One answer, to the last of them.
        Answer(new Login_HeartBeatMessage { systime = 77_000 });
        Assert.True(!Hub.bHeartbeat && Hub.HeartbeatTime == 0);
        Assert.Equal(77_000, GameApp.ServerTime);
    }

    [Fact]
    public void A_click_rests_its_button_until_something_may_be_the_answer_or_for_two_seconds()
    {
        EnterGame();
        SceneObject button = SpeakingButton();
        button.Get<UIEventSend>()!.OnClick();
        Answer(new Login_HeartBeatMessage());
        Answer(new ResMapObjectSyncMessage());
        // Neither a heartbeat nor a map sync can be the answer to a click, so both leave the
        // button resting.
        Assert.True(IsResting());

        Answer(new ResPopMessage());
        Assert.False(IsResting());

        button.Get<UIEventSend>()!.OnClick();
        // 1.9 and then 2.1 seconds enclose the limit from both sides.
        Seconds(1.9f);
        Assert.True(IsResting());
        Seconds(0.2f);
        Assert.False(IsResting());

        bool IsResting() => button.Get<FollowsReadiness>()!.AwaitsAnswer;
    }

    [Fact]
    public void A_refused_reconnect_leaves_the_player_free_and_the_next_loss_its_whole_patience()
    {
        EnterGame();
        // The second round would fail if the first loss left its count or its waiting window
        // behind.
        for (int i = 0; i < 2; i++)
        {
            int port = ((IPEndPoint)_listener.LocalEndpoint).Port;
            // The listener goes first. Otherwise its backlog could take the first retry, and the
            // count would not climb past 3.
            _listener.Stop();
            _client!.Close();
            Await(() => IsWaiting && Hub.reconnectCount > 3);

            _listener = new TcpListener(IPAddress.Loopback, port);
            Accept();
            Await(() => !Hub.IsReconnecting);
            Assert.Equal(1, Heard<ReqReconnectMessage>(out _));
            Assert.False(IsWaiting);
            Assert.Equal(1u, Hub.reconnectCount);

            Answer(new ResSysErrorMsgMessage { errorCode = 100 });
            Assert.False(IsWaiting);
        }
    }

    // The tests wait for other threads, not for time to pass.
    private static void Await(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(
        () =>
        {
            // The client acts only as its frames run, so each look at the condition has to step
            // them.
            Frames();
            return condition();
        },
        TimeSpan.FromSeconds(20)));

    private static SceneObject SpeakingButton()
    {
        SceneObject button = new("Speak", new SceneObject("Speaker", UIManager.Instance.GetUIRoot()).Add<Speaker>().Object);
        button.Add<Sprite>();
        button.Add<UIEventSend>();
        button.Offer(static () => Readiness.Ready);
        return button;
    }

    private void EnterGame()
    {
        StartClient();
        // Port 0 becomes a real port only once the listener has started, so this precedes reading
        // LocalEndpoint.
        _listener.Start();
        NetManager.Connect("127.0.0.1", ((IPEndPoint)_listener.LocalEndpoint).Port);
        Accept();
        Await(() => NetManager.IsConnect);
        GameApp.Instance.CurUserID = 1;
        GameApp.Account.SelectPlayerID = 2;
        SceneManager.Instance.currentScene = "map3800";
        GameApp.Instance.GameState = GameState.OnlineGame;
        Hub.StartShowDelayTime();
    }

    private void Accept()
    {
        // Does nothing in EnterGame, where the listener already runs, but the reconnect test
        // brings a new one.
        _listener.Start();
        Task<Socket> accepted = _listener.AcceptSocketAsync();
        Await(() => accepted.IsCompleted);
        _client = accepted.Result;
        _client.ReceiveTimeout = 20_000;
    }

    /// <summary>
    /// Steps no frames, so an assertion after Answer sees the effect of the message alone.
    /// </summary>
    private static void Handle() => Assert.True(SpinWait.SpinUntil(NetManager.Instance.DispatchNow, TimeSpan.FromSeconds(20)));

    private void Answer(IMessage answer)
    {
        _client!.Send(Frame.Encode(answer));
        Handle();
    }

    /// <summary>How often the server has got that since it last looked.</summary>
    private int Heard<T>(out int heartbeats) where T : class, IMessage, new()
    {
        // Serves as an end mark: TCP keeps the order, so whatever the client sent earlier is read
        // before it.
        new ReqLineInfosMessage().Send();
        List<int> ids = [];
        while (ids.LastOrDefault() != IdOf<ReqLineInfosMessage>())
        {
            byte[] head = Read(Frame.HeaderSize);
            // The length includes Frame.MinLength bytes that came with the header. The body must
            // be read, though unused, to reach the next header.
            Read(Frame.ReadLength(head) - Frame.MinLength);
            ids.Add(Frame.ReadId(head));
        }

        heartbeats = ids.Count(static id => id == IdOf<Login_HeartBeatMessage>());
        return ids.Count(static id => id == IdOf<T>());
    }

    private static int IdOf<T>() where T : IMessage, new() => new T().Id;

    private byte[] Read(int count)
    {
        byte[] bytes = new byte[count];
        // Receive may return less than asked. Zero means the client has closed, which must fail
        // here rather than loop for ever.
        for (int done = 0; done < count;)
        {
            int received = _client!.Receive(bytes, done, count - done, SocketFlags.None);
            Assert.NotEqual(0, received);
            done += received;
        }

        return bytes;
    }

    private sealed class Speaker : UIController
    {
        public override void _OnClick(string name, SceneObject? obj) => new Chat_ReqChatMessage { content = "好" }.Send();
    }
}
