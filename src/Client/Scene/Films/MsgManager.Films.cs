using com.proto;

namespace Kel;

/// <summary>What a film asks of the server.</summary>
public enum FilmControl
{
    CreateMonster = 1,
    SetRole = 3,

    /// <summary>A group begins or a step has ended: the monsters may act.</summary>
    Release = 6,
    Hold = 7,
    LendHero = 10,
    FillHeroPower = 11,
}

public sealed partial class MsgManager
{
    public void SendFilmMessage(ReqContrlRoleMessage? message)
    {
        const int LoggedType = 9;
        message?.Send();
        if (message?.type == LoggedType) Log.Info($"客户端电影推送  类型：{message.type}   id：{message.modelID}");
    }
}
