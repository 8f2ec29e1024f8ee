namespace Kel;

// LATER(dungeons): only counters, which no template holds: the real tracker replaces them, and listens to RollEndDelegate
/// <summary>Tracks what a run through a dungeon has brought.</summary>
public sealed class UIDungeonLeft : UIController
{
    public long TotalExp { get; private set; }

    public long TotalGold { get; private set; }

    public int Kills { get; private set; }

    public void SetTotalExp(long addNum) => TotalExp += addNum;

    public void SetTotalGold(long addNum) => TotalGold += addNum;

    public void UpdateDeathMountUI() => Kills++;

    public override void Clear() => (TotalExp, TotalGold, Kills) = (0, 0, 0);
}
