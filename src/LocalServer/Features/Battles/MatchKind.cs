namespace Kel.LocalServer;

/// <summary>A row of <c>CrossathleticsTemplate</c>: one size of matched battleground.</summary>
public sealed class MatchKind(TableRow row, Dungeon dungeon)
{
    private readonly int[] _points = row.Numbers("q_IntegralReward");

    public TableRow Row => row;

    /// <summary>Has its map, its level and its time limit.</summary>
    public Dungeon Dungeon => dungeon;

    /// <summary>Of each side. It is also the kind's number.</summary>
    public int Size => row.Int("q_battletype");

    public int KillsToWin => row.Int("q_KillCount");

    public long ReadyTime => row.Int("q_CancelReadyTime") * Calendar.Second;

    public long Countdown => row.Int("q_bgCountDownTime") * Calendar.Second;

    /// <summary>A day.</summary>
    public int ExploitLimit => row.Int("q_exploitLimit");

    public int PointsFor(Outcome outcome) => _points[(int)outcome - 1];

    public Amount[] RewardFor(Outcome outcome) =>
        Amount.Parse(
            row.Text(outcome switch { Outcome.Won => "q_VictoryExploit", Outcome.Lost => "q_FailedExploit", _ => "q_FlatExploit" }));
}
