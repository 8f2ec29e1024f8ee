namespace Kel;

/// <summary>
/// The hub between the protocol and the game. Each feature has a part of it, with its handlers and requests.
/// </summary>
public sealed partial class MsgManager : MonoSingleton<MsgManager>
{
    /// <summary>The role that enters the world has just been created.</summary>
    public bool isNewRole;

    /// <summary>
    /// Runs again after each return to the login, which makes <see cref="NetManager"/> forget all handlers.
    /// </summary>
    public override bool Init()
    {
        Log.Warning("注册消息事件");
        SetAction();
        return base.Init();
    }

    /// <summary>The heartbeat goes on: it belongs to the connection, which outlasts the role.</summary>
    public override void Clear()
    {
        reconnectCount = 1;
        _buildQueue.Clear();
        _awaitsGround = false;
        CancelTimer(nameof(DelayToSend));
        GetDayTaskWard = false;
        marringData = null;
        ClearsAttribute.RunAll(this);
        foreach (ClientFeature feature in _features.Values) ClearsAttribute.RunAll(feature);
    }

    public override void Update() => BuildWaitingObjects();

    public override void FixedUpdate() => DoHeartbeat();

    private void SetAction()
    {
        foreach (object owner in HandlerOwners) MessageHandlerAttribute.RegisterAll(owner);
    }
}
