namespace Kel.LocalServer;

/// <summary>
/// A monster's death: it gives its experience, lies for a moment, and in time another takes its place.
/// </summary>
public sealed class MonsterDeathFeature : Feature
{
    private const int LiesFor = 3000;

    [On(Order.Early)]
    private void OnKilled(Killed killed)
    {
        if (killed.Victim is not Monster { Line: { } line } monster) return;

        if (killed.Killer is Player player && monster.Exp is > 0 and long exp)
        {
            Share(exp * (line.Rules?.RewardTimes ?? 1), TeamFeature.Company(player, monster.Position));
        }

        Server.After(LiesFor, () => monster.Line?.Remove(monster));
        if (monster.ComesBackAfter > 0)
            Server.After(Math.Max(LiesFor, monster.ComesBackAfter), () => Replace(monster, line));
    }

    /// <summary>
    /// Half of it is everybody's, and the other half is divided: together they gain more than each would alone.
    /// </summary>
    private void Share(long exp, List<Role> company)
    {
        long share = Math.Max(1, exp * (company.Count + 1) / (2 * company.Count));
        foreach (Player player in company.OfType<Player>())
        {
            long rate = Sheet.Whole + player.Sheet[Stat.ExpRate] + Server.Get<LevelFeature>().WorldBonus(player);
            Bag.Give(player, [Amount.Exp(share * rate / Sheet.Whole * Server.Get<DoubleRewardFeature>().ExpTimes(player))], Reason.Kill);
        }
    }

    private void Replace(Monster dead, MapLine line)
    {
        if (line.IsClosed) return;

        Monster next = World.MakeMonster(dead.ModelId, dead.Home)!;
        next.ComesBackAfter = dead.ComesBackAfter;
        next.Yaw = dead.Yaw;
        World.BringForth(next, line);
    }
}
