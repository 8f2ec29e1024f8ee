using com.proto;

namespace Kel.LocalServer;

/// <summary>What monsters leave and boxes hold, by <c>srv_Drop</c>, and picking it up.</summary>
public sealed class LootFeature : Feature
{
    // The sources that are neither a monster nor a box: the three ranks from here on, and what a boss leaves to all around.
    private const int FirstRank = 1;
    private const int Contested = 4;
    private const int BossRank = 2;

    private const int EquipmentType = 3;
    private const float Scatter = 2;
    private const int MostLyingOn = 30;

    // The client reaches for what lies within 12, and is a little ahead of where we have it.
    private const float Reach = 16;

    /// <summary>Throws the dice once for each row of the source.</summary>
    /// <param name="level">The level of the monster, or of whoever opens the box.</param>
    /// <param name="finder">The role whose occupation decides which weapons there are, and whose luck betters the odds.</param>
    public List<Amount> Draw(int source, int level, Role finder)
    {
        List<Amount> found = [];
        foreach (TableRow row in Tables["srv_Drop"])
        {
            if (row.Int("source") != source || level < row.Int("from")) continue;
            if (row.Int("to") is not 0 and int highest && level > highest) continue;
            if (Dice.Next(Sheet.Whole) >= Raised(row.Int("odds"), finder.Sheet[Stat.DropRate])) continue;

            int item = row.Int("item") is not 0 and int named
                ? named
                : ItemRollingFeature.AnyEquipment(Dice, finder.Character.Job, level, row.Int("quality"));
            if (Bag.RowOf(item) is not null) found.Add(new Amount(item, Dice.Next(row.Int("least"), row.Int("most") + 1)));
        }

        return found;
    }

    /// <summary>Lays things on the ground around a place, for one role.</summary>
    public void Strew(MapLine line, Vector3 place, IEnumerable<Amount> loot, Role owner)
    {
        // The kill itself may have carried the owner off.
        if (owner.Line != line)
        {
            Bag.Give(owner, [.. loot], Reason.Pickup);
            return;
        }

        foreach (Amount amount in loot)
        {
            Vector3 spot = line.Map.GroundNear(Dice.PointAround(place, Scatter), place);
            line.Add(new Drop(amount, owner.Id, Server.Now + Drop.LifeMilliseconds) { Position = spot });
        }
    }

    /// <summary>
    /// Its time is up. What the owner has walked away from comes to it after all, if the bag has room. If not, it lies on,
    /// since the owner has been told to make some, but not the loot of a whole night.
    /// </summary>
    public void End(Drop drop)
    {
        MapLine line = drop.Line!;
        Player? owner = line.Players.FirstOrDefault(drop.Belongs);
        if (owner is not null && Bag.Fits(owner, drop.Amount))
        {
            HandOver(owner, [drop]);
            return;
        }

        line.Remove(drop);
        if (owner is not null && line.Entities.OfType<Drop>().Count(other => other.Belongs(owner)) < MostLyingOn)
        {
            line.Add(new Drop(drop.Amount, owner.Id, Server.Now + Drop.LifeMilliseconds) { Position = drop.Position });
        }
    }

    /// <summary>Gives a player all that still lies on that line for him.</summary>
    public void GatherFor(Player player, MapLine line)
    {
        Drop[] drops = [.. line.Entities.OfType<Drop>().Where(drop => drop.Belongs(player))];
        if (drops.Length == 0) return;

        Array.ForEach(drops, line.Remove);
        Bag.Give(player, [.. drops.Select(drop => drop.Amount)], Reason.Pickup);
    }

    private static long Raised(long value, long rate) => value * (Sheet.Whole + rate) / Sheet.Whole;

    private bool IsEquipment(Amount amount) => Bag.RowOf(amount.ItemId)?.Int("s_type") == EquipmentType;

    // A bot's kill leaves nothing: it gathers nothing.
    [On(Order.Late)]
    private void OnKilled(Killed killed)
    {
        if (killed is not { Killer: Player owner, Victim: Monster { Strength: { } strength, Line: { } line } monster }) return;

        List<Amount> loot =
        [
            .. Draw(FirstRank + strength.Int("rank"), monster.Level, owner),
            .. Draw(monster.ModelId, monster.Level, owner),
        ];
        if (Raised(monster.Money, owner.Sheet[Stat.MoneyRate]) is > 0 and long money) loot.Add(Amount.Money(money));
        if (strength.Int("rank") == BossRank)
        {
            List<Amount> prizes = Draw(Contested, monster.Level, owner);

            // In a dungeon a team rolls for all equipment, so that the last blow decides nothing.
            if (line.Rules is not null && owner.Character.Team is not null)
            {
                prizes.AddRange(loot.Where(IsEquipment));
                loot.RemoveAll(IsEquipment);
            }

            Role[] around = [.. line.Entities
                .OfType<Role>()
                .Where(role => role.Position.FlatDistanceTo(monster.Position) <= PlayerView.Radius)
                .Append(owner).Distinct()];
            if (around.Length > 1) Server.Get<RollFeature>().Offer(around, prizes);
            else loot.AddRange(prizes);
        }

        Strew(line, monster.Position, Enumerable.Repeat(loot, line.Rules?.RewardTimes ?? 1).SelectMany(again => again), owner);
    }

    // Nothing that is the player's stays behind: a quest, a door or the end of an instance may be quicker than its hands.
    [On]
    private void OnLeftLine(LeftLine left) => GatherFor(left.Player, left.Line);

    private void HandOver(Player player, List<Drop> drops)
    {
        if (drops.Count == 0) return;

        foreach (Drop drop in drops)
        {
            drop.TakenBy = player.Id;
            drop.Line!.Remove(drop);
        }

        Bag.Give(player, [.. drops.Select(drop => drop.Amount)], Reason.Pickup);
    }

    [Handles(SessionState.InWorld)]
    private void OnPickUp(Player player, ReqPickUpMessage request)
    {
        Enum? refusal = null;
        List<Drop> taken = [];
        foreach (long id in request.itemids)
        {
            // A client asks again every second until the drop is gone, so one that is gone is no mistake.
            if (player.Line!.Find(id) is not Drop drop || player.IsDead || taken.Contains(drop)) continue;

            if (!drop.IsFor(player)) refusal = ItemText.NotYours;
            else if (drop.Position.FlatDistanceTo(player.Position) > Reach) refusal = ItemText.TooFar;
            else if (!Bag.Fits(player, [.. taken.Select(other => other.Amount), drop.Amount])) refusal = BagText.Full;
            else taken.Add(drop);
        }

        HandOver(player, taken);
        if (refusal is not null) player.Tell(refusal);
    }
}
