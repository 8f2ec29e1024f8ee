using System.Net;
using System.Net.Sockets;
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// A client without a game, over a real socket to a driven server: for tests, recordings, and a second player beside
/// the real one. Each send returns once it has been answered.
/// </summary>
public sealed class HeadlessClient : IDisposable
{
    public const string Password = "lantern-oil";
    public const int FirstServer = 1;

    private readonly GameServer _server;
    private readonly Socket _socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
    private readonly MemoryStream _received = new();
    private readonly List<(int Id, byte[] Body)> _inbox = [];
    private readonly int _port;
    private long _sent;
    private int _cut;

    public HeadlessClient(GameServer server)
    {
        _server = server;
        _socket.NoDelay = true;
        _socket.ReceiveTimeout = 10_000;
        _socket.Connect(server.GameEndPoint);
        _port = ((IPEndPoint)_socket.LocalEndPoint!).Port;
        Receive();
    }

    public bool IsClosed { get; private set; }

    /// <summary>The reply to the last login that succeeded.</summary>
    public Login_ResTokenLoginMessage? Account { get; private set; }

    public long RoleId { get; private set; }

    /// <summary>The map that was loaded last.</summary>
    public ResEnterMapMessage? Map { get; private set; }

    /// <summary>Every byte that the server has sent.</summary>
    public byte[] Recording => _received.ToArray();

    /// <summary>The ids of the frames that have not been taken, oldest first.</summary>
    public IEnumerable<int> Waiting => _inbox.Select(frame => frame.Id);

    /// <summary>Registers an account, makes a role and brings it onto its first map.</summary>
    public static HeadlessClient InWorld(GameServer server, string name)
    {
        if (server.Roster.Named(name) is not null)
            throw new ArgumentException($"There is a {name} already: a test's second client needs a name of its own.", nameof(name));

        var client = new HeadlessClient(server);
        client.LogIn($"account-{name}", register: true);
        client.Send(new ReqSelectServerMessage { serverID = FirstServer });
        client.Send(new ReqCreateCharacterMessage { name = name, job = 1, sex = RoleRules.Male });
        client.LoadMap();
        return client;
    }

    public void Send(IMessage message) => SendBytes(Frame.Encode(message));

    public void SendBytes(ReadOnlySpan<byte> bytes)
    {
        _sent += _socket.Send(bytes);
        Receive();
    }

    public void LogIn(string name, string password = Password, bool register = false)
    {
        var request = new Login_ReqTokenLoginMessage
        {
            username = name,
            token = password,
            channel = register ? "100" : "0",
            imei = "headless",
        };
        request.stoken = LoginProof.ForLogin(request);
        Send(request);
        Account = Take<Login_ResTokenLoginMessage>().LastOrDefault() ?? Account;
    }

    /// <summary>Answers the newest map entry, as a client does when its scene has loaded.</summary>
    public ResEnterMapMessage LoadMap()
    {
        Map = Take<ResEnterMapMessage>().LastOrDefault()
            ?? throw new InvalidOperationException("The server has sent no map entry.");
        RoleId = Map.senderID;
        Send(new ReqLoadFinishMessage { mapModelID = Map.mapModelID });
        return Map;
    }

    /// <param name="status">As a client reports it: a <see cref="BaseStatus"/>, with 1000 added for an
    /// automatic jump.</param>
    public void Move(Vector3 position, int status = 0, params ReadOnlySpan<Vector3> course)
    {
        var report = new AbsInfo { id = RoleId, position = com.proto.Vector3.From(position), status = status };
        foreach (Vector3 corner in course) report.targetPosition.Add(com.proto.Vector3.From(corner));
        Send(new ReqModifyMessage { absInfos = report });
    }

    /// <summary>Removes and decodes all frames of a class that have come so far.</summary>
    public List<T> Take<T>() where T : class, IMessage, new()
    {
        Receive();
        int id = new T().Id;
        List<T> messages = [.. _inbox.Where(frame => frame.Id == id).Select(frame => Wire.Decode<T>(frame.Body))];
        _inbox.RemoveAll(frame => frame.Id == id);
        return messages;
    }

    /// <summary>Removes all frames that have come so far, undecoded.</summary>
    public List<byte[]> TakeBodies()
    {
        Receive();
        List<byte[]> bodies = _inbox.ConvertAll(frame => frame.Body);
        _inbox.Clear();
        return bodies;
    }

    /// <summary>Forgets all that has come so far.</summary>
    public void Discard()
    {
        Receive();
        _inbox.Clear();
    }

    /// <summary>Goes without a word, and returns when a driven server has noticed.</summary>
    public void Dispose()
    {
        _socket.Dispose();
        if (!IsClosed && _server.Options.Driven) _server.CatchUp(_port, _sent, hasClosed: true);
        IsClosed = true;
    }

    private void Receive()
    {
        if (IsClosed) return;

        PeerProgress progress = _server.CatchUp(_port, _sent);
        IsClosed = progress.IsClosed;
        byte[] bytes = new byte[progress.BytesSent - _received.Length];
        using (var stream = new NetworkStream(_socket)) stream.ReadExactly(bytes);
        _received.Write(bytes);

        while (_received.GetBuffer().AsSpan(_cut, (int)_received.Length - _cut) is { Length: >= Frame.HeaderSize } rest)
        {
            int end = Frame.LengthSize + Frame.ReadLength(rest);
            if (end > rest.Length) return;

            _inbox.Add((Frame.ReadId(rest), rest[Frame.HeaderSize..end].ToArray()));
            _cut += end;
        }
    }
}
