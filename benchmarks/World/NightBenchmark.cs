/*
 * Lets one role fight automatically for sixty minutes of game time and checks that it keeps
 * fighting, idles little, takes medicine, picks up money and does not let memory grow. Run
 * prepares the role and switches the fight on; Watch then steps the frames and gathers the figures
 * after each one. The hour is played in two parts on the same Watch, so its totals cover both,
 * while memory is weighed after each part.
 */
using Kel.Game;

namespace Kel.Benchmarks;

public static class NightBenchmark
{
    private const int Medicine = 1211027;
    private const float Reach = UIManager.SELECTDIS;

    /// <summary>An hour of automatic fight on the heath, under the driven clock.</summary>
    [Benchmark("night")]
    public static void Run() => LoneClient.Play(serverRunsFree: false, static server =>
    {
        foreach (string line in new[] { "level 10", $"give {Medicine} 300", "teleport 601 220 120" })
            server.Game.Execute(line);
        while (!DirectEntry.IsInWorld || SceneManager.Instance.CurMapModelID != 601) FrameLoop.Step();

        Player me = Player.MainPlayer;
        me.SetHotKey(HotKetType.FightautoDiscover, 1);
        // The role may own money already, so only the difference at the end counts.
        long moneyBefore = me.GetGoodsNum(GoodsId.Money);
        var watch = new Watch(me);
        me.SetAutoFight(AutoState.Fight);
        watch.Play(minutes: 10);
        long early = GC.GetTotalMemory(forceFullCollection: true);
        watch.Play(minutes: 50);
        long late = GC.GetTotalMemory(forceFullCollection: true);

        // Leaves room for six seconds in which the automatic fight was off.
        Figures.Print("night: minutes fought", watch.SecondsFought / 60, "min", atLeast: 59.9);
        Figures.Print("night: longest idling with a monster in reach", watch.LongestIdle, "s", atMost: 10);
        Figures.Print("night: money picked up", me.GetGoodsNum(GoodsId.Money) - moneyBefore, "", atLeast: 1);
        Figures.Print("night: medicines taken", watch.Medicines, "", atLeast: 1);
        Figures.Print("night: level reached from 10", me.Level, "");
        Figures.Print(
            "night: memory of client and server (baseline: after ten minutes)",
            late / 1e6,
            "MB",
            atMost: early * 1.1 / 1e6,
            baseline: early / 1e6);
    });

    private sealed class Watch(Player me)
    {
        private double _idle;
        private long _held;

        public long Medicines { get; private set; }

        public double LongestIdle { get; private set; }

        public double SecondsFought { get; private set; }

        public void Play(int minutes)
        {
            for (double played = 0; played < minutes * 60; played += FrameLoop.DrivenStep)
            {
                FrameLoop.Step();
                SecondsFought += me.IsAutoFight ? FrameLoop.DrivenStep : 0;
                // The old count is read before the assignment inside replaces it, so a fall from
                // 300 to 299 adds one. A rise adds nothing, which also covers the first frame,
                // when the held count goes from 0 to the whole supply.
                Medicines += Math.Max(_held - (_held = me.GetGoodsNum(Medicine)), 0);
                // Any frame in which the player is dead, casting, under way or without a monster
                // in reach starts the count again, so only unbroken idling adds up.
                _idle = me is { IsAlive: true, IsCasting: false, IsUnderWay: false } && HasMonsterInReach()
                    ? _idle + FrameLoop.DrivenStep
                    : 0;
                LongestIdle = Math.Max(LongestIdle, _idle);
            }
        }

        private bool HasMonsterInReach() =>
            GameObjectManager.Instance.GetAroundHaveMonster<Monster>(
                monster => monster.CanBeHurt() && monster.Position.DistanceXZ(me.Position) < Reach);
    }
}
