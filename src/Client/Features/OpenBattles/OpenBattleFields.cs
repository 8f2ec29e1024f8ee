namespace Kel;

/// <summary>What the maps of the open battles change in the rest of the client.</summary>
internal sealed class OpenBattleFields : ClientFeature
{
    private const int TianYi = 662;
    private const int Melee = 663;
    private const int CampBattle = 664;

    /// <summary>The windows from which one sets out for them.</summary>
    private static readonly UI_ID_ENUM[] Entrances =
    [
        UI_ID_ENUM.UIBattleWar, UI_ID_ENUM.UIFaction, UI_ID_ENUM.UIPositionalWarfare, UI_ID_ENUM.UI_ActiveDetail, UI_ID_ENUM.UI_ActivityNew,
        UI_ID_ENUM.UIBattleGround,
    ];

    public static bool IsRival(MapObject role) =>
        role is RoleObject && !role.IsMainRole() && SceneManager.Instance.CurMapModelID switch
        {
            TianYi or Melee => true,
            CampBattle => role.FactionID != Player.MainPlayer.FactionID,
            _ => false,
        };

    /// <summary>The player's own blow has felled it.</summary>
    public static void OnFelled(MapObject fallen)
    {
        if (fallen is RoleObject role && IsRival(role)) UIWarKillTips.Tell(role);
    }

    /// <summary>After the end the server refuses every blow, each time with a toast.</summary>
    public static void StopFighting()
    {
        Player.MainPlayer.AiTaskContainer.StopAllAI();
        Player.MainPlayer.SetAutoFight(AutoState.None);
    }

    /// <summary>The entrances' windows must not cover the fight that waits there.</summary>
    [On]
    private static void CloseEntrances(MapLeaving leaving)
    {
        if (leaving.Next is not { } map) return;
        if (map.s_modelid is not (TianYi or Melee) && map.s_type != (int)MapType.ACTIVITY) return;

        foreach (UI_ID_ENUM window in Entrances.Where(UIManager.Instance.isActiveWindow))
            UIManager.Instance.CloseWindow(window);
    }
}
