using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// One floor of the rune tower. The client takes it for the one after its highest, for the tracker and for what it
/// unlocks, and so must hear of the new highest only after the result.
/// </summary>
internal sealed class RuneTowerRun(int floor) : DungeonRun
{
    public override int Floor => StagesCleared > 0 ? floor : 0;

    protected override IReadOnlyList<DungeonStage> Stages => [Dungeon.Stages[floor - 1]];

    private RuneTowerFeature Tower => Server.Get<RuneTowerFeature>();

    public override void Tick()
    {
        bool wasOver = IsOver;
        base.Tick();
        if (!IsOver || wasOver) return;

        foreach (Player player in Line.Players) Tell(player, player.Character.RuneFloor);
    }

    // After a reconnect the result is sent again.
    public override void OnReady(Player player)
    {
        if (IsOver) Tell(player, floor - 1);
        base.OnReady(player);
        if (IsOver) Tell(player, player.Character.RuneFloor);
    }

    // Whoever leaves between the last blow and the result is paid, and must not be paid for this floor again.
    public override void OnLeft(Role role)
    {
        bool isWonUntold = !IsOver && IsWon;
        base.OnLeft(role);
        if (!isWonUntold || role is not Player player) return;

        Tower.Record(player, floor);
        Tell(player, floor);
    }

    protected override IReadOnlyList<Amount> Prize(Player player) => Tower.PrizeOf(floor);

    protected override void OnFinished(bool won)
    {
        if (!won) return;

        foreach (Player player in Line.Players) Tower.Record(player, floor);
    }

    // The best times are those of any floor, and say nothing about this one.
    protected override void DescribeResult(Player player, ResInstanceFinishMessage result)
    {
        result.plies = floor;
        result.star = 0;
        result.rankInfo.Clear();
    }

    private static void Tell(Player player, int highest) => player.Announce((AttributeCode.RuneTowerFloor, highest));
}
