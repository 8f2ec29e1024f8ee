namespace Kel;

/// <summary>Whether the player can set out for a boss, by the limits of the boss's map.</summary>
internal static class BossVisits
{
    public static Readiness WayTo(BossTemplate boss)
    {
        MapTemplate? map = MapTemplateData.FindTemplate(boss.q_sceneid);
        return BattleWidgets.Unescorted
            .Then(IsAmongBosses ? Readiness.Ready : DungeonManager.Outside)
            .Then(Readiness.FromLevel(map?.s_min_level ?? 0))
            .Then(Vip(boss))
            .Then(LeftToday(boss, map?.s_type == (int)MapType.PersonBoss));
    }

    /// <summary>The boss nearest to a level among those that can be visited now, and still drop something then.</summary>
    public static BossTemplate? Nearest(int level) => BossTemplateData.Rows
        .Where(boss => boss.q_maxdroplevel >= level && WayTo(boss).IsReady)
        .MinBy(boss => Math.Abs(boss.q_level - level));

    /// <summary>From one boss the way leads on to the next.</summary>
    private static bool IsAmongBosses => (MapType)SceneManager.Instance.CurMapType is MapType.Boss or MapType.PersonBoss or MapType.AngryBoss;

    private static Readiness LeftToday(BossTemplate boss, bool countsEntries)
    {
        GameObjectManager store = GameObjectManager.Instance;
        if (countsEntries && store.GetBossEnterCount(boss.q_type) >= boss.GetMaxTimes(Math.Max(boss.q_vip, Player.MainPlayer.VipLevel)))
        {
            return Readiness.Not(BossText.NoEntriesLeft);
        }

        if (boss.q_max_fatigue > 0 && store.GetBossFatigueValue(boss.q_type) >= boss.q_max_fatigue)
            return Readiness.Not(BossText.TooTired);
        if (boss.q_max_anger > 0 && store.GetBossAngerValue(boss.q_type) >= boss.q_max_anger)
            return Readiness.Not(BossText.TooAngry);
        return Readiness.Ready;
    }

    // Tickets make up for a level that is lacking, from the first level on.
    private static Readiness Vip(BossTemplate boss) => Player.MainPlayer.VipLevel >= boss.q_vip ? Readiness.Ready
        : Player.MainPlayer.VipLevel == 0 || boss.q_viplack_consume == "" ? Readiness.Not(NotReadyText.Vip, boss.q_vip)
        : Readiness.Holding(boss.q_viplack_consume);
}
