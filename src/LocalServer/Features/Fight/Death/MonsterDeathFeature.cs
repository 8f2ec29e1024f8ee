namespace Kel.LocalServer;

/// <summary>A monster's death: it gives its experience, lies for a moment, and in time another takes its place.</summary>
public sealed class MonsterDeathFeature : Feature
{
    private const int LiesFor = 3000;

    [On(Order.Early)]
    private void OnKilled(Killed killed)
    {
        if (killed.Victim is not Monster { Line: { } line } monster) return;

        // LATER(teams): share it among the members who are near
        if (killed.Killer is Player player && monster.Exp is > 0 and long exp)
        {
            long rate = Sheet.Whole + player.Sheet[Stat.ExpRate] + Server.Get<LevelFeature>().WorldBonus(player);
            Bag.Give(player, [Amount.Exp(exp * rate / Sheet.Whole)], Reason.Kill);
        }

        Server.After(LiesFor, () => monster.Line?.Remove(monster));
        if (monster.ComesBackAfter > 0) Server.After(Math.Max(LiesFor, monster.ComesBackAfter), () => Replace(monster, line));
    }

    private void Replace(Monster dead, MapLine line)
    {
        if (line.IsClosed) return;

        Monster next = World.MakeMonster(dead.ModelId, dead.Home)!;
        (next.ComesBackAfter, next.Yaw) = (dead.ComesBackAfter, dead.Yaw);
        line.Add(next);
    }
}
