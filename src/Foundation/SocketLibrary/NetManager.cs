using System.Collections;
using System.Collections.Concurrent;
using com.proto;
using Kel;

namespace kel.core;

/// <summary>
/// Stands between the socket and the game: knows who wants which message, and hands them over once a frame.
/// </summary>
public sealed class NetManager : MonoSingleton<NetManager>
{
    private static readonly Wait RetryPause = Wait.Seconds(1);

    private readonly Dictionary<int, MessageHandler> MessageDic = [];
    private readonly ConcurrentDictionary<int, Type> TypeDic = [];
    private readonly BaseNet net = new();
    private readonly FrameDecoder _frames;
    private List<PBMessage> _batch = [];
    private int _sentCount;
    private int _answerCount;

    public NetManager() => _frames = new FrameDecoder(net, TypeDic, (body, type) => decoder?.Invoke(body, type));

    /// <summary>Set it to stop the reconnect loop, which clears it again.</summary>
    public bool isBeKickOut { get; set; }

    public PBDecoder? decoder { get; set; }

    /// <summary>Called when a connection that was up has ended, after its last messages have been handled.</summary>
    public Action? offlineCallback { get; set; }

    /// <summary>
    /// Grows with each connection, so that an answer can be told from one that a former connection owed.
    /// </summary>
    public uint reconnectCount { get; private set; }

    /// <summary>How many messages have gone out.</summary>
    public static int SentCount => Present?._sentCount ?? 0;

    /// <summary>How many messages have come that may answer a request.</summary>
    public static int AnswerCount => Present?._answerCount ?? 0;

    public static bool IsConnect => Present?.net.IsConnect ?? false;

    public static bool IsConnecting => Present?.net.IsConnecting ?? false;

    private static NetManager? Present => Instance.Exists() ? Instance : null;

    /// <summary>Adds a handler. The first class that is registered for an id decodes it.</summary>
    public static void On<T>(int msgID, Action<T>? action) where T : class
    {
        if (action is null || Present is not { } manager) return;

        if (!manager.MessageDic.TryGetValue(msgID, out MessageHandler? handler))
        {
            manager.MessageDic[msgID] = handler = new MessageHandler(msgID, typeof(T));
            manager.TypeDic[msgID] = typeof(T);
        }

        handler.AddAction(action);
    }

    /// <summary>Adds a handler for the class's own id.</summary>
    public static void On<T>(Action<T> action) where T : class, IMessage, new() => On(new T().Id, action);

    public static void RemoveOn<T>(Action<T> action) where T : class, IMessage, new() => RemoveOn(new T().Id, action);

    public static void RemoveOn(int msgID, Delegate action) =>
        Present?.MessageDic.GetValueOrDefault(msgID)?.RemoveOn(action);

    /// <summary>Removes every handler of the id, which keeps its class.</summary>
    public static void RemoveOn(int msgID) => Present?.MessageDic.GetValueOrDefault(msgID)?.Clear();

    public static bool SendMsg(byte[]? buff)
    {
        if (Present is not { } manager || !manager.net.Send(buff)) return false;

        manager._sentCount++;
        return true;
    }

    /// <summary>Adds a handler, then sends. Without a manager the handler is called with null.</summary>
    public static bool NotifyMsg<T>(byte[]? bytes, int msgID, Action<T?>? action) where T : class
    {
        if (Present is null) action?.Invoke(null);
        On<T>(msgID, action);
        return SendMsg(bytes);
    }

    public static void Connect(string Ip, int Port)
    {
        Present?._frames.Start();
        Present?.net.Connect(Ip, Port);
    }

    /// <summary>Ends the connection and the decoder, and forgets all handlers.</summary>
    public static void Close() => Present?.ShutDown();

    public BaseNet GetNet() => net;

    public override void Update() => Dispatch();

    public override void Clear()
    {
        MessageDic.Clear();
        TypeDic.Clear();
        net.Clear();
    }

    public override void OnDestroy()
    {
        ShutDown();
        base.OnDestroy();
    }

    /// <summary>
    /// Handles all that has been received so far, without waiting for the decoder's thread. False when
    /// there was nothing.
    /// </summary>
    public bool DispatchNow()
    {
        _frames.DecodeWaiting();
        return Dispatch();
    }

    /// <summary>Connects again and again, a second apart, until it works.</summary>
    /// <param name="mayTry">Asked before each attempt; false gives up.</param>
    public IEnumerator ReConnect(Func<bool>? mayTry = null)
    {
        while (true)
        {
            yield return RetryPause;

            // A slow link needs more than a second. The connect has a time limit of its own.
            while (net.IsConnecting) yield return null;
            if (net.IsConnect || isBeKickOut || mayTry?.Invoke() == false) break;

            reconnectCount++;
            Connect(net.Ip, net.Port);
        }

        isBeKickOut = false;
    }

    // The heartbeat, and the news of the map's objects, among which a skill that has been learnt has its number.
    private static bool ComesByItself(int msgID) => msgID is (int)Protos_Login.Login_HeartBeat or (int)Protos_Data.ResPersonAttributeChange
        or (>= (int)Protos_Fight.ResBeginSkill and <= (int)Protos_Move.ResGravesTone and not (int)Protos_Fight.ResLearnSkill);

    private bool Dispatch()
    {
        bool wasLost = net.TakeLoss();
        if (wasLost) _frames.DecodeWaiting();

        // Only what is there now, so that a flood cannot keep the frame from ending.
        _batch = _frames.Exchange(_batch);
        bool hadWork = wasLost || _batch.Count > 0;
        foreach (PBMessage message in _batch)
        {
            if (!ComesByItself(message.msgID)) _answerCount++;
            if (MessageDic.TryGetValue(message.msgID, out MessageHandler? handler)) handler.HandlerMsg(message);
        }

        _batch.Clear();

        // A handler of the last messages may have begun a new connection.
        if (wasLost && net.State == NetState.Error) offlineCallback?.Invoke();
        return hadWork;
    }

    private void ShutDown()
    {
        Clear();
        net.Close();
        _frames.Stop();
    }
}
