using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>The highest floor of the rune tower that it has cleared.</summary>
    public int RuneFloor { get; set; }

    /// <summary>When it cleared that floor, which decides among those who got equally far.</summary>
    public long RuneFloorAt { get; set; }
}

public sealed class RuneTowerRecords
{
    /// <summary>By floor, the name of the first player who cleared it.</summary>
    public Dictionary<int, string> FirstClimbers { get; init; } = [];
}

/// <summary>The rune tower is climbed alone, a floor to a run, and each floor once.</summary>
public sealed class RuneTowerFeature : Feature
{
    public const int DungeonId = 6011;

    private const int RowsShown = 20;

    private Dictionary<int, string> FirstClimbers => Server.State<RuneTowerRecords>().FirstClimbers;

    private IReadOnlyList<DungeonStage> Floors => Server.Get<DungeonFeature>().Find(DungeonId)?.Stages ?? [];

    public override void AddLooks(Role role, PlayerAttribute record) => record.runeTowerNum = role.Character.RuneFloor;

    // Of those on one floor, who came there first is ahead.
    [Ranks(Measure.RuneTower)]
    private static Rank RankOf(Character character) => new(character.RuneFloor, -character.RuneFloorAt);

    /// <summary>The run for the floor after the highest one cleared; null at the top.</summary>
    internal DungeonRun? NextRun(Character character) =>
        character.RuneFloor < Floors.Count ? new RuneTowerRun(character.RuneFloor + 1) : null;

    /// <summary>Every climber's reward, and on top of it that of the very first.</summary>
    internal Amount[] PrizeOf(int floor) => Tables["RuneTowerTemplate"].Find("id", floor) is { } row
        ? [.. Amount.Parse(row.Text("completereward")), .. FirstClimbers.ContainsKey(floor) ? [] : Amount.Parse(row.Text("Sfirstreward"))]
        : [];

    internal void Record(Character character, int floor)
    {
        character.RuneFloor = floor;
        character.RuneFloorAt = Server.Now;
        FirstClimbers.TryAdd(floor, character.Name);
        Server.Get<RuneFeature>().LightRedPoint(character);
    }

    [Handles(SessionState.Playing)]
    private void OnChallenge(Player player, ReqChallengeRuneTowerMessage request)
    {
        if (NextRun(player) is { } run) Server.Get<DungeonFeature>().Enter(DungeonId, [player], run);
        else player.Tell(RuneText.TopFloor);
    }

    /// <summary>A bot that has been up there is named too, but takes nobody's prize.</summary>
    [Handles(SessionState.Playing)]
    private void OnFirstClimber(Player player, ReqFristFinishedRuneMessage request)
    {
        string? bot = Roster.Bots.FirstOrDefault(bot => bot.RuneFloor >= request.plies)?.Name;
        player.Send(new ResFristFinishedRuneMessage { name = FirstClimbers.GetValueOrDefault(request.plies, bot ?? "") });
    }

    [Handles(SessionState.Playing)]
    private void OnRanking(Player player, ReqRuneTowerRankInfoMessage request)
    {
        List<Character> climbers = Server.Get<RankingFeature>().Standings(Measure.RuneTower).ConvertAll(standing => standing.Character);
        var ranking = new ResRuneTowerRankInfoMessage { myRankNum = climbers.IndexOf(player.Character) + 1 };
        ranking.rankInfo.AddRange(climbers.Take(RowsShown).Select((climber, index) =>
            new RankInfo
            {
                rankNum = index + 1,
                name = climber.Name,
                vipLevel = climber.VipLevel,
                plies = climber.RuneFloor,
                fight = climber.Power,
            }));
        player.Send(ranking);
    }

    // Whoever has been up there before the main line asks for it may have no floor left.
    [On]
    private static void OnMeasuring(Measuring measuring)
    {
        if (measuring.Objective is { Goal: Goal.Dungeon, Key: DungeonId } objective) objective.Reached = measuring.Character.RuneFloor;
    }

    // Each has got as far as the monsters are not above its level. The honour of being first is left to people.
    [On(Order.Late)]
    private void SendBotsUp(Started _)
    {
        foreach (Character bot in Roster.Bots) SendUp(bot);
    }

    [On]
    private void OnLevelGained(LevelGained gained)
    {
        if (gained.Character.IsBot) SendUp(gained.Character);
    }

    private void SendUp(Character bot)
    {
        int floor = Floors.Count(floor => floor.Waves[0].Level <= bot.Level);
        if (floor == bot.RuneFloor) return;

        bot.RuneFloor = floor;
        bot.RuneFloorAt = Server.Now;
    }

    [ConsoleCommand("runefloor", "sets the highest floor of the rune tower that a player has cleared")]
    private void SetFloor(Player player, int floor)
    {
        player.Character.RuneFloor = floor >= 0 && floor <= Floors.Count
            ? floor
            : throw new ConsoleException($"There is no floor {floor}.");
        player.Announce((AttributeCode.RuneTowerFloor, floor));
    }
}
