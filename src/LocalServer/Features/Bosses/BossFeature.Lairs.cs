using com.proto;

namespace Kel.LocalServer;

// The bosses on their maps: the fight, the spoils and the grave.
public sealed partial class BossFeature
{
    private const int Gravestone = 66581;
    private const int GraveAfter = 3000;
    private const int RareDropPercent = 12;
    private const float HelperSpread = 6;
    private const int ArrivalEffect = 5006;
    private const int ArrivalMilliseconds = 1500;

    private readonly List<Lair> _lairs = [];

    [On]
    private void OnLineOpened(LineOpened opened)
    {
        MapLine line = opened.Line;
        if (line.Rules is not (null or BossRules)) return;

        foreach (Monster monster in line.Entities.OfType<Monster>().ToList())
        {
            if (_bosses.Find(boss => boss.MonsterId == monster.ModelId && boss.MapId == line.Map.Id) is not { } boss)
                continue;

            var lair = new Lair(boss, line, monster);
            _lairs.Add(lair);
            if (FallOf(boss, line.Number) is { BackAt: > 0 } fall)
            {
                line.Remove(monster);
                Bury(lair, fall.BackAt);
            }
            else
            {
                Settle(lair, monster);
            }
        }
    }

    [On]
    private void OnWounded(Wounded wounded)
    {
        if (wounded is not { Victim: Monster { IsBoss: true, IsDead: false } monster, Attacker: { } attacker }
            || LairOf(monster) is not { Helpers: [] } lair)
        {
            return;
        }

        if (Tables["srv_BossHelp"].Find("id", monster.ModelId) is not { } call
            || monster.Hp * 100 > monster.MaxHp * call.Int("health"))
            return;

        for (int i = 0; i < call.Int("count"); i++)
        {
            Vector3 place = lair.Line.Map.GroundNear(
                Dice.PointAround(monster.Position, HelperSpread), monster.Position);
            Monster helper = World.MakeMonster(call.Int("helper"), place)!;
            helper.Hatred[attacker] = 0;
            lair.Helpers.Add(helper);
            World.BringForth(helper, lair.Line);
            monster.SendToViewers(new ResPlayEffectMessage
            {
                effect = ArrivalEffect,
                position = com.proto.Vector3.From(place),
                playtime = ArrivalMilliseconds,
            });
        }
    }

    // Late, when the deed has been counted for those whose it is.
    [On(Order.Late)]
    private void OnKilled(Killed killed)
    {
        if (killed.Victim is not Monster { IsBoss: true } monster || LairOf(monster) is not { } lair) return;

        List<Player> slayers = SlayersOf(monster, killed.Killer as Player);
        lair.Dweller = null;

        // Whoever is still on his way, or about to land his first blow, has not looked on.
        lair.Bystanders =
        [
            .. lair.Line.Players
                .Where(player => player is { IsDead: false, Path.Count: 0 } && !Server.Get<CastFeature>().IsBusy(player) && Awaits(player, lair))
                .Select(player => player.Id),
        ];
        Dismiss(lair);
        if (killed.Killer is Player owner && owner.Level <= lair.Boss.MostDropLevel)
            Server.Get<LootFeature>().Strew(lair.Line, monster.Position, SpoilsOf(lair.Boss, owner), owner);

        foreach (Player player in slayers)
        {
            Charge(player, lair.Boss, monster);
            Server.Raise(new BossSlain(player, lair.Boss.Id, lair.Boss.Type));
        }

        if (lair.ComesBackAfter == 0)
        {
            slayers.ForEach(player => ShowAsGone(player, lair.Boss));
            return;
        }

        long backAt = NoteFall(lair, killed.Killer as Role).BackAt;
        Server.After(GraveAfter, () => Bury(lair, backAt));
    }

    /// <summary>
    /// Whose deed a monster's fall is: the owner's, even if it has slipped away in this very moment, and its team's, which shares the
    /// experience and the roll whether it has struck or healed. A boss in its lair is also the deed of all who have wounded it and are there.
    /// </summary>
    internal List<Player> SlayersOf(Monster monster, Player? owner)
    {
        List<Player> company = owner is null ? [] : TeamFeature.Sharers(owner, monster.Position);
        return LairOf(monster) is not { } lair ? company :
        [
            .. lair.Line.Players.Where(player => monster.Hatred.GetValueOrDefault(player) > 0)
                .Union(company.Where(mate => mate == owner || !IsSpent(mate, lair.Boss))),
        ];
    }

    private static void Dismiss(Lair lair)
    {
        foreach (Monster helper in lair.Helpers) helper.Line?.Remove(helper);
        lair.Helpers.Clear();
    }

    private Lair? LairOf(Monster monster) => _lairs.Find(lair => lair.Dweller == monster);

    private void TickLairs()
    {
        _lairs.RemoveAll(static lair => lair.Line.IsClosed);
        foreach (Lair lair in _lairs)
        {
            if (lair.Dweller is { IsReturning: true }) Dismiss(lair);
            if (lair.Grave is { } grave && grave.GoneAt > Server.Now + HeraldLead && IsAwaited(lair))
                Hasten(lair, grave);
        }
    }

    /// <summary>
    /// Somebody stands at the grave whose main quest asks for this boss. Whoever only looked on as it fell doesn't call it back for others.
    /// </summary>
    private bool IsAwaited(Lair lair)
    {
        foreach (Player player in lair.Line.Players)
        {
            if (Awaits(player, lair) && !lair.Bystanders.Contains(player.Id)) return true;
        }

        return false;
    }

    private bool Awaits(Player player, Lair lair) => !player.IsOutOfReach && player.Position.FlatDistanceTo(lair.Home) <= PlayerView.Radius
        && Server.Get<QuestFeature>().MainLineWaitsFor(player, Goal.Kill, lair.Boss.MonsterId);

    private void Hasten(Lair lair, Monster grave)
    {
        BossFall fall = FallOf(lair.Boss, lair.Line.Number)!;
        fall.BackAt = Server.Now + HeraldLead;
        lair.Line.Remove(grave);
        Bury(lair, fall.BackAt);
        TellWatchers(lair.Boss, fall.Line);
    }

    /// <summary>The boss's return is kept in its lair, where a restart does not forget it.</summary>
    private Monster Settle(Lair lair, Monster monster)
    {
        lair.Dweller = monster;
        lair.Grave = null;
        monster.Yaw = lair.Yaw;
        monster.ComesBackAfter = 0;

        // What a bot earns in a team is its player's.
        monster.IsProofAgainst = attacker => (attacker.Brain?.Master ?? attacker) is Player player && IsSpent(player, lair.Boss);
        return monster;
    }

    private void Bury(Lair lair, long until)
    {
        if (lair.Line.IsClosed || Server.Now >= until) return;

        Monster grave = World.MakeMonster(Gravestone, lair.Home)!;
        grave.Yaw = lair.Yaw;
        grave.GoneAt = until;
        grave.BuriedName = Tables["MonsterTemplate"].Find("q_id", lair.Boss.MonsterId)!.Value.Int("q_showname");
        lair.Grave = grave;
        lair.Line.Add(grave);
    }

    /// <summary>What its page shows to a player of that occupation, besides what every boss leaves.</summary>
    private List<Amount> SpoilsOf(Boss boss, Character owner) =>
    [
        .. boss.SureDrops.Concat(boss.RareDrops.Where(_ => Dice.Next(100) < RareDropPercent))
            .Where(drop => Bag.Suits(owner, drop.ItemId)),
    ];
}
