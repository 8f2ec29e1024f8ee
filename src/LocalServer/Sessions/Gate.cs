/*
 * Keeps the listening socket and the list of open sessions, and drives their input and output by
 * polling. The caller waits in WaitForInput and then calls Pump, which accepts newcomers, lets
 * sessions receive, removes the closed ones and flushes the rest. The lists have no lock, so these
 * calls belong on one thread. Removal goes through Remove, which also announces the disconnection.
 */
using System.Net;
using System.Net.Sockets;

namespace Kel.LocalServer;

/// <summary>How far the server has got with one connection.</summary>
public readonly record struct PeerProgress(long BytesHandled, long BytesSent, bool IsClosed);

/// <summary>Accepts connections and moves their bytes. No call blocks, so a slow peer holds up nobody.</summary>
internal sealed class Gate : IDisposable
{
    private const int MaxSessions = 256;

    private readonly GameServer _server;
    private readonly MessageRouter _router;
    private readonly Socket _listener;
    private readonly List<Session> _sessions = [];
    /// <summary>
    /// Refilled before each wait, because Select strips the list down to the sockets that are
    /// ready.
    /// </summary>
    private readonly List<Socket> _watched = [];
    /// <summary>
    /// Last progress of removed sessions by client port, filled only in a driven run.
    /// </summary>
    private readonly Dictionary<int, PeerProgress> _endedByPort = [];

    public Gate(GameServer server, MessageRouter router)
    {
        _server = server;
        _router = router;
        _listener = new Socket(server.Options.Address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { Blocking = false };
        _listener.Bind(new IPEndPoint(server.Options.Address, server.Options.GamePort));
        _listener.Listen();
        // Read back after binding, since for port 0 the system picks the number.
        EndPoint = (IPEndPoint)_listener.LocalEndPoint!;
    }

    public IPEndPoint EndPoint { get; }
    public IReadOnlyList<Session> Sessions => _sessions;
    /// <summary>
    /// While false, newcomers are still accepted but closed at once, instead of being left waiting
    /// in the backlog.
    /// </summary>
    public bool IsAccepting { get; set; } = true;

    public void WaitForInput(TimeSpan longest)
    {
        _watched.Clear();
        _watched.Add(_listener);
        foreach (var session in _sessions) _watched.Add(session.Socket);
        // Frames already read into a session's buffer do not make its socket readable, so with any
        // of them pending the wait must be zero.
        Socket.Select(_watched, null, null, _sessions.Exists(static session => session.HasMore) ? TimeSpan.Zero : longest);
    }

    public void Pump()
    {
        AcceptWaiting();
        foreach (var session in _sessions) session.Receive(_router);
        // Backwards, so that a removal does not shift the indexes still to come. A session that
        // closes during the flush below stays listed until the next Pump.
        for (int index = _sessions.Count - 1; index >= 0; index--)
            if (_sessions[index].IsClosed) Remove(index);
        foreach (var session in _sessions) session.Flush();
    }

    public PeerProgress? Progress(int clientPort)
    {
        foreach (var session in _sessions)
            if (session.Peer.Port == clientPort) return session.Progress;
        return _endedByPort.TryGetValue(clientPort, out var ended) ? ended : null;
    }

    public void Dispose()
    {
        _listener.Dispose();
        while (_sessions.Count > 0) Remove(_sessions.Count - 1);
    }

    private void AcceptWaiting()
    {
        while (_listener.Poll(0, SelectMode.SelectRead))
        {
            try
            {
                var session = new Session(_server, _listener.Accept());
                _sessions.Add(session);
                // The system may give a port out again; the old connection's result must not
                // outlive the new one's start.
                _endedByPort.Remove(session.Peer.Port);
                if (!IsAccepting) session.Close("the gate is shut");
                else MakeRoom();
            }
            catch (SocketException error)
            {
                _server.Log($"A connection was lost before it was accepted: {error.SocketErrorCode}");
                return;
            }
        }
    }

    /// <summary>
    /// Of the connections without an account the oldest gives way. That is the newcomer only when all others have one.
    /// </summary>
    private void MakeRoom()
    {
        // The newcomer is already in the list: 256 open sessions pass, the 257th makes one give
        // way.
        if (_sessions.Count(session => !session.IsClosed) <= MaxSessions) return;

        // The list is in order of arrival, so First finds the oldest. It always finds one, as the
        // newcomer itself has no login yet.
        _sessions.First(session => session is { IsClosed: false, Login: null, IsLoggingIn: false }).Close("too many connections");
    }

    private void Remove(int index)
    {
        var session = _sessions[index];
        _sessions.RemoveAt(index);
        // The last flush needs the socket, and the progress stored below must include what it
        // sent. The event comes last, when the session is no longer listed.
        session.Flush();
        session.Socket.Dispose();
        if (_server.Options.Driven) _endedByPort[session.Peer.Port] = session.Progress;
        _server.Raise(new Disconnected(session));
    }
}
