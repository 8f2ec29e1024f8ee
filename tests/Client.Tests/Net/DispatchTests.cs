/*
 * Checks the way of a message from raw bytes to its handlers, along with the ring buffer, the
 * observer and the traffic totals beside it. Receive feeds bytes to the net layer and dispatches
 * them, and handlers registered through NetManager note what they get in _received, which the
 * tests then compare. The decoder has to be set before the first frame, which the constructor
 * does.
 */
using com.proto;
using kel.core;
using Kel.LocalServer;

namespace Kel.Tests;

public sealed class DispatchTests : EngineTest
{
    private const int HeartbeatId = 100201;

    private readonly NetManager _manager;
    private readonly List<object> _received = [];

    public DispatchTests()
    {
        _manager = new SceneObject("Manager").Add<NetManager>();
        _manager.decoder = ProtobufExtension.ToProtobuf;
    }

    [Theory]
    [InlineData(3)]
    [InlineData(1500)]
    [InlineData(BaseNet.MAX_BUFLEN)]
    public void A_recorded_session_comes_through_unchanged_however_it_is_cut(int pieceSize)
    {
        // A frame that is larger than the ring comes first, so that it fills the ring exactly.
        byte[] large = Frame.Encode(new ResPopMessage { content = new string('x', 50_000) });
        byte[] session = [.. large, .. File.ReadAllBytes(Path.Combine(Repository.Root!, "tests", "Client.Tests", "Net", "session.frames"))];
        // Listen is generic and the classes are known only at run time, so reflection closes it
        // over each one. A class without a listener would leave a gap in the comparison below.
        var listen =
            GetType().GetMethod(nameof(Listen), System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic)!;
        foreach (Type type in SessionRecording.Classes.Values) listen.MakeGenericMethod(type).Invoke(this, null);

        foreach (byte[] piece in session.Chunk(pieceSize)) Receive(piece);

        // Encoding the received messages again in order of arrival must give the very bytes that
        // went in, which checks content, order and completeness at once.
        Assert.Equal(session, _received.SelectMany(message => ProtobufExtension.ToProtobufBytes(message)!).ToArray());
    }

    [Fact]
    public void The_ring_agrees_with_a_plain_queue()
    {
        // The fixed seed makes a failure repeatable. The ring starts with 8 bytes and a round adds
        // 0 to 8, so an unread rest can push it past that size.
        var (random, ring, queue) = (new Random(1), new ByteBuffer(8), new Queue<byte>());
        for (int round = 0; round < 2000; round++)
        {
            byte[] bytes = new byte[random.Next(9)];
            random.NextBytes(bytes);
            ring.Write(bytes);
            foreach (byte value in bytes) queue.Enqueue(value);

            // A read between Mark and Reset must leave the position where it was, or the next
            // comparison is off.
            ring.Mark();
            ring.Read(random.Next(queue.Count + 1));
            ring.Reset();
            int count = random.Next(queue.Count + 1);
            Assert.Equal([.. Enumerable.Range(0, count).Select(_ => queue.Dequeue())], ring.Read(count));
        }

        Assert.Throws<InvalidOperationException>(() => ring.Read(queue.Count + 1));
    }

    [Fact]
    public void Handlers_run_newest_first_once_each_and_survive_each_others_failures_and_removals()
    {
        void Oldest(Login_HeartBeatMessage _) => _received.Add("oldest");
        void Removed(Login_HeartBeatMessage _) => _received.Add("removed");
        void Newest(Login_HeartBeatMessage _)
        {
            _received.Add("newest");
            NetManager.RemoveOn(HeartbeatId, Newest);
            NetManager.RemoveOn<Login_HeartBeatMessage>(Removed);
            throw new InvalidOperationException();
        }

        // Oldest is added twice but runs once per frame. The first frame gives newest and oldest,
        // since Newest takes itself and Removed out before it throws; the second gives oldest
        // alone.
        foreach (var handler in new Action<Login_HeartBeatMessage>[] { Oldest, Oldest, Removed, Newest })
            NetManager.On(handler);
        Receive(Frame.Encode(new Login_HeartBeatMessage()));
        Receive(Frame.Encode(new Login_HeartBeatMessage()));

        Assert.Equal(["newest", "oldest", "oldest"], _received);
        Assert.StartsWith("处理消息ID=100201 出现异常，详细信息：", Assert.Single(Logged.Faults));
        Caught.Clear();
    }

    [Fact]
    public void Unknown_and_undecodable_frames_are_dropped_with_one_line_each()
    {
        Listen<Login_HeartBeatMessage>();
        NetManager.RemoveOn(HeartbeatId);

        // The class of the first registration still decodes.
        NetManager.On<object>(HeartbeatId, _received.Add);
        // Each round brings length 4 with id 7, which nobody registered, then length 6 with id
        // 0x18769 = 100201 and a body that does not decode. Six dropped frames leave two log
        // lines, one for each kind.
        for (int i = 0; i < 3; i++) Receive(Convert.FromHexString("0000000400000007" + "000000060001876912FF"));
        Receive(Convert.FromHexString("0000000400018769"));

        Assert.IsType<Login_HeartBeatMessage>(Assert.Single(_received));
        Assert.Equal(2, Logged.Lines.Count);
    }

    [Fact]
    public void The_observer_calls_the_living_and_the_totals_add_up()
    {
        var observer = new MonoMsgObserver();
        Listener[] listeners = Array.ConvertAll(
            ["first", "gone", "last"], name => new SceneObject(name).Add<Listener>());
        foreach (Listener listener in listeners) observer.Regist(listener, nameof(Listener.Hear));
        listeners[1].Object.Destroy();
        Frames();
        observer.Emit(nameof(Listener.Hear), _received);
        // The observer calls in reverse order of registration and passes over the destroyed
        // component.
        Assert.Equal(["last", "first"], _received);

        ByteShowInfo.AddSendMsgInfo(5, 10);
        ByteShowInfo.AddSendMsgInfo(5, 20);
        ByteShowInfo.SaveInfo();
        Assert.Equal("Send Msg: +\nMsgID: 5  Length:  30\nGet Msg: +\n", File.ReadAllText(Folder["traffic.txt"]));
    }

    private void Listen<T>() where T : class, IMessage, new() => NetManager.On<T>(_received.Add);

    /// <summary>
    /// Handlers have run by the time this returns, so a test can assert at once. A frame that is
    /// still incomplete waits for the next piece.
    /// </summary>
    private void Receive(byte[] bytes)
    {
        _manager.GetNet().ReadData(bytes);
        _manager.DispatchNow();
    }

    private sealed class Listener : Component
    {
        public void Hear(List<object> heard) => heard.Add(Object.Name);
    }
}
