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

    [On(Order.First)]
    private static void EndFilm(MapLeaving _) => TimeLineManager.Instance.CloseFilm();

    [On(Order.Late)]
    private static void EndFilm(MapLoaded _) => TimeLineManager.Instance.CloseFilm();

    /// <summary>In the frame in which the map is first seen, so that it isn't seen before its film.</summary>
    [On(Order.First)]
    private static void BeginFilm(MapShown _)
    {
        TimeLineManager.Instance.CheckTimeLineFilmScene(Player.MainPlayer.MapModelID);
        BossEntrance.Prepare(Player.MainPlayer.MapModelID);
    }

    /// <summary>A remark from the side belongs to the map that it was made on.</summary>
    [On(Order.First)]
    private static void EndRemark(MapEntered _)
    {
        if (UIManager.Instance.isActiveWindow(UI_ID_ENUM.UITriggerCase))
            UIManager.Instance.CloseWindow(UI_ID_ENUM.UITriggerCase);
    }
}
