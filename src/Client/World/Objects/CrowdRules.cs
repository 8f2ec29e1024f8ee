namespace Kel;

/// <summary>The settings by which other players go without a model, so that a crowd stays cheap to draw.</summary>
internal static class CrowdRules
{
    public static bool Hides(RoleObject role)
    {
        SystemSetting setting = LocalSetting.SysSetting;
        Player me = Player.MainPlayer;
        return OthersShownBeside(role) >= Math.Max((int)setting.MaxShowNum, 1)
            || (setting.HideModelGuild && role.GuildID > 0 && role.GuildID == me.GuildID)
            || (setting.HideModelTeamer && role.TeamID > 0 && role.TeamID == me.TeamID)
            || (setting.HideModelNoFriend && IsHarmlessStranger(role));
    }

    private static int OthersShownBeside(RoleObject role)
    {
        int count = 0;
        foreach (MapObject other in GameObjectManager.Instance.Objects)
        {
            if (other is RoleObject and not Player && other != role && (other.MainModel.Exists() || other.IsLoadingModel)) count++;
        }

        return count;
    }

    // An opponent must be seen.
    private static bool IsHarmlessStranger(RoleObject role) =>
        !GameObjectManager.Instance.FriendCache.ContainsKey(role.ID) && !DungeonManager.Instance.IsPlayerBattle;
}
