using com.proto;

namespace Kel;

/// <summary>The local player's last death. When the wait is over, the server revives by itself.</summary>
public sealed class DeathManager : Singleton<DeathManager>
{
    /// <summary>The way to revive on the spot, for items or gems.</summary>
    public const int PaidRevive = 3;

    private const int ReviveInTown = 2;

    private long rebornTime;

    /// <summary>Nobody has chosen a way to revive: he is away. Led on, he would fall all night, and use up what heals him.</summary>
    public bool IsTimeUp => Helper.SecondsUntil(rebornTime) <= 0;

    /// <summary>
    /// Setting it opens the death window or, where players fight each other, starts the overlay's countdown.
    /// </summary>
    public PersonDieInfo? DeathMsg
    {
        get;
        set
        {
            field = value;
            if (value is null) return;

            long mapWait = MapTemplateData.FindTemplate(Player.MainPlayer.MapModelID)?.q_typetime ?? 0;
            rebornTime = value.time + (value.needTime != 0 ? value.needTime : mapWait);
            if (DungeonManager.Instance is { CurrentModelId: not 0, IsPlayerBattle: true }) SendRebornLostTime();
            else UIManager.Instance.OpenWindow(UI_ID_ENUM.UIDeath);
        }
    }

    /// <summary>Whether the map lets the player revive in that way.</summary>
    public static bool IsOffered(int way) =>
        MapTemplateData.FindTemplate(Player.MainPlayer.MapModelID)?.q_resurgencetype.Split(',').Contains($"{way}") == true;

    public void OnReqReviveMessage(int reviveType)
    {
        if (reviveType == ReviveInTown) QuestManager.Instance.StayBehind();
        new ReqReviveMessage { reviveType = reviveType }.Send();
    }

    public void SendRebornLostTime()
    {
        int seconds = (int)Helper.SecondsUntil(rebornTime);
        DelegateManager.SetBattleResurgenceRemainTime?.Invoke(seconds < 1 ? 0 : seconds + 1);
    }
}
