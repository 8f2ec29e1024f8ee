using com.proto;

namespace Kel;

/// <summary>The time until a boss is back, for the views that count it down.</summary>
internal static class BossClock
{
    private const string Timer = "SetRefreshTime";

    public static BossInfos? RecordOf(BossTemplate? boss) => boss is null ? null : GameObjectManager.Instance.GetBossInfo(boss.q_id, boss.q_type);

    /// <summary>Null once the boss is there, which the record then says to all views. Until then the view ticks once a second.</summary>
    public static string? Follow(Component view, BossInfos? record, Action tick)
    {
        long left = (record?.reviveTime ?? 0) - GameApp.ServerTime;
        if (left < 0) record?.reviveTime = 0;
        if (record is not { reviveTime: > 0 })
        {
            Stop(view);
            return null;
        }

        if (!view.HasTimer(Timer)) view.StartTimer(Timer, tick, 1, 1);
        return Helper.Instance.SetLastTimeShow(left / TimeSpan.MillisecondsPerSecond);
    }

    public static void Stop(Component view) => view.CancelTimer(Timer);
}
