namespace Kel;

/// <summary>The hub between the protocol and the game. Each feature has a part of it, with its handlers and requests.</summary>
public sealed partial class MsgManager : MonoSingleton<MsgManager>
{
    /// <summary>Runs again after each return to the login, which makes <see cref="NetManager"/> forget all handlers.</summary>
    public override bool Init()
    {
        Log.Warning("注册消息事件");
        SetAction();
        return base.Init();
    }

    public override void FixedUpdate() => DoHeartbeat();

    private void SetAction() => MessageHandlerAttribute.RegisterAll(this);
}
