namespace Kel;

/// <summary>The settings by which other players go without a model, so that a crowd stays cheap to draw.</summary>
internal static class CrowdRules
{
    private const float FillDelay = 0.2f;
    private const float AroundPlayer = 10;
    private const int MostBlowsAroundPlayer = 3;

    public static bool Hides(RoleObject role)
    {
        if (IsFoe(role)) return false;

        SystemSetting setting = LocalSetting.SysSetting;
        Player me = Player.MainPlayer;
        return OthersShownBeside(role) >= setting.MaxShowNum
            || (setting.HideModelGuild && role.GuildID > 0 && role.GuildID == me.GuildID)
            || (setting.HideModelTeamer && role.TeamID > 0 && role.TeamID == me.TeamID)
            || (setting.HideModelNoFriend && IsHarmlessStranger(role));
    }

    /// <summary>
    /// The nearest of the unseen get the places of those who have left. It waits a moment, as they often
    /// leave together.
    /// </summary>
    public static void OnPlaceFreed()
    {
        GameObjectManager objects = GameObjectManager.Instance;
        if (objects.Exists() && !objects.HasTimer(nameof(FillPlaces)))
            objects.StartTimer(nameof(FillPlaces), FillPlaces, FillDelay);
    }

    /// <summary>After a change of the settings. Where there are too many, the furthest lose their models.</summary>
    public static void Reconsider()
    {
        Vector3 me = Player.MainPlayer.Position;
        List<RoleObject> seen = GameObjectManager.Instance.GetMapObjects<RoleObject>(static role => role is not Player && !role.GoesUnseen);
        foreach (RoleObject role in seen.OrderByDescending(role => role.Position.DistanceXZ(me)))
        {
            if (Hides(role)) role.GoUnseen();
        }

        FillPlaces();
    }

    /// <summary>Whether one more blow there, where others fight, would hide the player and his target.</summary>
    public static bool DrownsPlayer(MapObject other)
    {
        Vector3 me = Player.MainPlayer.Position;
        if (other is Player || other == UIManager.Instance.SelectObject || other.Position.DistanceXZ(me) > AroundPlayer) return false;

        int blows = 0;
        foreach (Effect effect in Effect.Active)
        {
            bool isOthers = effect.SkillID != 0 && effect.Owner is not Player && effect.Owner != UIManager.Instance.SelectObject;
            if (isOthers && effect.Position.DistanceXZ(me) <= AroundPlayer) blows++;
        }

        return blows >= MostBlowsAroundPlayer;
    }

    private static void FillPlaces()
    {
        Vector3 me = Player.MainPlayer.Position;
        List<RoleObject> waiting = GameObjectManager.Instance.GetMapObjects<RoleObject>(static role => role.GoesUnseen);
        foreach (RoleObject role in waiting.OrderBy(role => role.Position.DistanceXZ(me)))
        {
            if (!Hides(role)) role.LoadModel();
        }
    }

    private static int OthersShownBeside(RoleObject role)
    {
        int count = 0;
        foreach (MapObject other in GameObjectManager.Instance.Objects)
        {
            if (other is not RoleObject shown || shown is Player || shown == role || IsFoe(shown)) continue;
            if (shown.MainModel.Exists() || shown.IsLoadingModel) count++;
        }

        return count;
    }

    // Nobody may be struck by somebody unseen: by the other side of a battle, or by an attacker on the road.
    private static bool IsFoe(RoleObject role) =>
        (role.FightGroup != 0 && role.FightGroup != Player.MainPlayer.FightGroup)
            || GameObjectManager.Instance.IsHatredTarget(role.ID);

    // In a battle, strangers are on the player's side.
    private static bool IsHarmlessStranger(RoleObject role) =>
        !GameObjectManager.Instance.FriendCache.ContainsKey(role.ID) && !DungeonManager.Instance.IsPlayerBattle;
}
