using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Where the last enemy has fallen stands a chest with what the dungeon may give besides. Who leaves it alone finds that in
/// the bag.
/// </summary>
[RunsDungeon(DungeonKind.Equipment)]
internal sealed class ChestRun : DungeonRun
{
    private const int ChestId = 61080;
    private const long WaitsFor = 12_000;

    /// <summary>Until then the fallen lies there.</summary>
    private const long AppearsAfter = 2800;
    private const long TimeToPickUp = 2500;

    private Vector3 _lastFall;
    private Monster? _chest;
    private bool _isEmpty;

    public override void OnKilled(Killed killed)
    {
        _lastFall = killed.Victim.Position;
        base.OnKilled(killed);
    }

    /// <summary>False for what is not the chest.</summary>
    public bool TryTouch(Player player, Monster thing)
    {
        if (thing != _chest) return false;

        if (!NpcFeature.IsNear(player, thing) || IsOver) return true;

        // The end must not come while the lid is being lifted.
        DeclareWinIn(WaitsFor);
        Server.Get<NpcFeature>().Gather(player, thing, DungeonText.Opening, () => Open(player));
        return true;
    }

    protected override long OnCleared()
    {
        _chest = World.MakeMonster(ChestId, _lastFall)!;
        _chest.Yaw = 180;
        Server.After(AppearsAfter, () =>
        {
            if (!IsOver && !Line.IsClosed) Line.Add(_chest);
        });
        foreach (Player player in Line.Players) SendChange(player);
        return WaitsFor;
    }

    protected override TaskRecord? RecordFor(Player player)
    {
        TaskRecord record = base.RecordFor(player)!;
        if (_chest is null || _isEmpty || IsOver) return record;

        record.targetBrief = Server.Text(DungeonText.ChestAwaits);
        record.targetID = ChestId;
        record.position = com.proto.Vector3.From(_chest.Position);
        record.curCondition!.type = (int)Goal.Gather;
        record.curCondition.key = ChestId;
        record.curCondition.value = 1;
        record.curCondition.curValue = 0;
        return record;
    }

    protected override IReadOnlyList<Amount> Prize(Player player) => _isEmpty ? Dungeon.Reward : base.Prize(player);

    protected override void OnFinished(bool won)
    {
        if (_chest?.Line is not null) Line.Remove(_chest);
    }

    private void Open(Player player)
    {
        if (_isEmpty || IsOver) return;

        _isEmpty = true;
        Line.Remove(_chest!);
        List<Amount> found = Server.Get<LootFeature>().Draw(Dungeon.Id, Dungeon.Level, player);
        Server.Get<LootFeature>().Strew(Line, _chest!.Position, Enumerable.Repeat(found, RewardTimes).SelectMany(again => again), player);
        SendChange(player);
        DeclareWinIn(TimeToPickUp);
    }
}
