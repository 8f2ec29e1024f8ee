using com.proto;

namespace Kel;

/// <summary>The time until a boss is back, for the views that count it down.</summary>
internal static class BossClock
{
    public static BossInfos? RecordOf(BossTemplate? boss) =>
        boss is null ? null : GameObjectManager.Instance.GetBossInfo(boss.q_id, boss.q_type);

    /// <summary>
    /// Counts down to the boss's return, on which the view draws itself anew. A boss that is there says
    /// so in its record, for all views.
    /// </summary>
    /// <returns>Whether it is away.</returns>
    public static bool Follow(Label time, BossInfos? record, Action back, string format = "{0}")
    {
        if (record?.reviveTime <= GameApp.ServerTime) record.reviveTime = 0;
        time.StopCountdown();
        if (record is not { reviveTime: > 0 }) return false;

        time.CountDownTo(record.reviveTime, left => string.Format(format, Helper.Instance.SetLastTimeShow(left)), back);
        return true;
    }
}
