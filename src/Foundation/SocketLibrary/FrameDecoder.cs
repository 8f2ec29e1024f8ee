using System.Collections.Concurrent;

namespace kel.core;

/// <summary>Makes a message of the given class from a body; null when it cannot.</summary>
public delegate object? PBDecoder(MemoryStream stream, Type type);

/// <summary>
/// Turns a connection's frames into messages on a thread of its own, and holds them for the main thread.
/// </summary>
internal sealed class FrameDecoder(BaseNet net, ConcurrentDictionary<int, Type> types, PBDecoder decode)
{
    private const int MaxWaitingMessages = 200_000;
    private const int MaxComplaints = 256;

    private readonly Lock _queueLock = new();
    private readonly HashSet<int> _complainedIds = [];
    private List<PBMessage> PBMsgQueue = [];
    private Thread? decoderThread;
    private bool _stopping;

    public void Start()
    {
        if (decoderThread is not null) return;

        _stopping = false;
        decoderThread = new Thread(DecoderHandler) { Name = "Message decoder", IsBackground = true };
        decoderThread.Start();
    }

    public void Stop()
    {
        lock (net.msgQueue)
        {
            _stopping = true;
            Monitor.PulseAll(net.msgQueue);
        }

        decoderThread?.Join();
        decoderThread = null;
    }

    /// <summary>Decodes every waiting frame, on whichever thread calls it.</summary>
    public void DecodeWaiting()
    {
        bool isFlooded;
        lock (net.msgQueue)
        {
            if (net.msgQueue.Count == 0) return;

            lock (_queueLock)
            {
                while (net.msgQueue.TryDequeue(out MemoryStreamMsg frame))
                {
                    if (Decode(frame) is { } message) PBMsgQueue.Add(new PBMessage(frame.msgID, message));
                    net.Recycle(frame.stream);
                }

                isFlooded = PBMsgQueue.Count > MaxWaitingMessages;
            }
        }

        if (isFlooded && net.Link is { } link) net.Fail(link, "the server sends more than can be handled");
    }

    /// <summary>Gives all decoded messages, oldest first, in exchange for an empty list.</summary>
    public List<PBMessage> Exchange(List<PBMessage> empty)
    {
        lock (_queueLock) return Interlocked.Exchange(ref PBMsgQueue, empty);
    }

    private void DecoderHandler()
    {
        while (true)
        {
            lock (net.msgQueue)
            {
                while (net.msgQueue.Count == 0 && !_stopping) Monitor.Wait(net.msgQueue);
                if (_stopping) return;
            }

            DecodeWaiting();
        }
    }

    private object? Decode(MemoryStreamMsg frame)
    {
        if (!types.TryGetValue(frame.msgID, out Type? type)) return Drop(frame.msgID, "nobody has asked for it");

        try
        {
            frame.stream.Position = 0;
            return decode(frame.stream, type) ?? Drop(frame.msgID, "its body does not decode");
        }
        catch (Exception error)
        {
            return Drop(frame.msgID, error.Message);
        }
    }

    // One line for each id, so that no server can fill the log.
    private object? Drop(int id, string reason)
    {
        if (_complainedIds.Count < MaxComplaints && _complainedIds.Add(id))
            Log.Warning($"Message {id} was dropped: {reason}");
        return null;
    }
}
