using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// A dungeon whose monsters give half as much experience again, and more to those who buy inspiration.
/// </summary>
internal sealed class ExpRun : DungeonRun
{
    private const int ForGems = 1;
    private const int ForMoney = 2;
    private const int MostForMoney = 5;
    private const int RatePerLevel = (int)(Sheet.Whole * Inspiration.Share);

    private readonly Dictionary<long, (int Levels, int ForMoney)> _inspired = [];
    private readonly Dictionary<long, long> _shownRates = [];

    public int InspirationOf(Role role) => _inspired.GetValueOrDefault(role.Id).Levels * RatePerLevel;

    public void Inspire(Player player, int costType)
    {
        (int levels, int forMoney) = _inspired.GetValueOrDefault(player.Id);
        if (costType is not (ForGems or ForMoney)) player.Tell(DungeonText.NoInspiringHere);
        else if (Server.Tables["ExpinspireTemplate"].Find("q_id", levels + 1) is not { } next)
            player.Tell(DungeonText.FullyInspired);
        else if (costType == ForMoney && forMoney >= MostForMoney) player.Tell(DungeonText.NoMoreForMoney);
        else if (Server.Get<BoundGemFeature>().TryPay(player, CostOf(next, costType), () => InspireAgain(player, costType)))
        {
            Paid[player.Id] = [.. Paid[player.Id], .. CostOf(next, costType)];
            _inspired[player.Id] = (levels + 1, forMoney + (costType == ForMoney ? 1 : 0));
            Server.Get<AttributeFeature>().Recalculate(player, SheetReason.Silent);
            player.Tell(DungeonText.Inspired, InspirationOf(player) * 100 / Sheet.Whole);
        }

        // Also after a refusal, for a client that has lost count by reconnecting.
        (levels, forMoney) = _inspired.GetValueOrDefault(player.Id);
        player.Send(new ResInstanceInspireMessage { currentInspire = levels, coinInspire = forMoney });
    }

    private static Amount[] CostOf(TableRow level, int costType) =>
        Amount.Parse(level.Text(costType == ForMoney ? "q_cost1" : "q_cost2"));

    private void InspireAgain(Player player, int costType)
    {
        if (player.Line == Line && !IsOver) Inspire(player, costType);
    }

    public override void Tick()
    {
        foreach (Player player in Line.Players)
        {
            if (player.Sheet[Stat.ExpRate] == _shownRates.GetValueOrDefault(player.Id)) continue;

            _shownRates[player.Id] = player.Sheet[Stat.ExpRate];
            if (BeganAt != 0) SendChange(player);
        }

        base.Tick();
    }

    public override void OnLeft(Role role)
    {
        if (_inspired.Remove(role.Id)) Server.Get<AttributeFeature>().Recalculate(role, SheetReason.Silent);
        base.OnLeft(role);
    }

    protected override void OnSpawned(Monster monster) => monster.Exp += monster.Exp / 2;

    protected override (float Incense, float Inspired) BonusOf(Player player) =>
        ((float)(player.Sheet[Stat.ExpRate] - InspirationOf(player)) / Sheet.Whole, (float)InspirationOf(player) / Sheet.Whole);
}

/// <summary>A dungeon whose monsters leave several times their money.</summary>
internal sealed class MoneyRun : DungeonRun
{
    private const int Times = 6;

    protected override void OnSpawned(Monster monster) => monster.Money *= Times;

    protected override void OnFinished(bool won)
    {
        foreach (Player player in Line.Players) Server.Get<LootFeature>().GatherFor(player, Line);
    }
}

/// <summary>
/// The tracker shows how many monsters have yet to appear, and how many stand, by subtracting the deaths
/// that it has seen.
/// </summary>
internal sealed class SiegeRun : DungeonRun
{
    /// <summary>The deaths before each client's last load, which it has not counted.</summary>
    private readonly Dictionary<long, int> _unseen = [];

    public override void OnReady(Player player)
    {
        _unseen[player.Id] = Slain;
        base.OnReady(player);
    }

    protected override TaskRecord? RecordFor(Player player)
    {
        TaskRecord record = base.RecordFor(player)!;
        int unseen = _unseen.GetValueOrDefault(player.Id);
        record.curCondition!.value = Stage.MonsterCount - unseen;
        record.curCondition.curValue = Appeared - unseen;
        return record;
    }
}
