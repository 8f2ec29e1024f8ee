namespace Kel.LocalServer;

public enum OpenBattleText
{
    LevelTooLow = 1286001,
    Closed,
    Closing,
    AlreadyFought,
    NoCamp,
    Busy,
    NoPoints = 1286008,
    StageReached,
    TopReached,
    BeastComes,
    BeastSlain,
}

/// <summary>A character has scored in an open battle, and been paid for it.</summary>
public sealed record OpenBattleFought(Character Character, int Map) : IDeed
{
    public Deed Deed => new(Character, Goal.OpenBattle, Map);
}

/// <summary>The character's camp has won, or the character has come first where all fight all.</summary>
public sealed record OpenBattleWon(Character Character, int Map) : IDeed
{
    public Deed Deed => new(Character, Goal.OpenBattleWon, Map);
}

public sealed partial class Character
{
    /// <summary>By activity: the last round of its hours in which the character was paid.</summary>
    public Dictionary<int, long> OpenBattleRounds { get; init; } = [];
}

/// <summary>A row of <c>srv_OpenBattle</c>, with the level and the hours that the calendar shows for it.</summary>
internal sealed class OpenBattleKind(TableRow row, PackedTableSet tables)
{
    public int Activity { get; } = row.Int("id");

    public int Level { get; } = tables["ActivityTemplate"].Find("q_id", row.Int("id"))!.Value.Int("q_level");

    public Schedule Hours { get; } = Schedule.Parse(tables["srv_Activity"].Find("id", row.Int("id"))!.Value.Text("hours"));

    /// <summary>The client's row; none for the camp battle.</summary>
    public TableRow? Battlefield { get; } = tables["BattlefieldTemplate"].Find("q_id", row.Int("battlefield"));

    public int Map => row.Int("map");

    public long Length => row.Int("seconds") * Calendar.Second;

    /// <summary>Bots make up this number.</summary>
    public int Fighters => row.Int("fighters");

    public int MostPlayers => row.Int("most");

    public int KillPoints => row.Int("kill");

    public int AssistPoints => row.Int("assist");

    public Amount[] Bonus => Amount.Parse(row.Text("bonus"));

    public Amount[] RewardOf(int place) =>
        Amount.Parse(
            tables["srv_OpenBattleReward"].Last(tier => tier.Int("battle") == Activity && tier.Int("from") <= place).Text("reward"));
}
