namespace Kel;

/// <summary>What the maps of the open battles change in the rest of the client.</summary>
internal static class OpenBattleFields
{
    private const int TianYi = 662;
    private const int Melee = 663;
    private const int CampBattle = 664;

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
}
