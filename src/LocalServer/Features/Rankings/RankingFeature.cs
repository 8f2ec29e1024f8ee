using com.proto;

namespace Kel.LocalServer;

/// <summary>What a ranking compares. <c>srv_Ranking</c> uses the names.</summary>
public enum Measure
{
    Level,
    Power,

    /// <summary>The row of <c>RealmUpTemplate</c>.</summary>
    Realm,

    /// <summary>The levels of all heroes together.</summary>
    Heroes,

    /// <summary>The stars and stages that the mount has climbed.</summary>
    Mount,

    /// <summary>The levels of the magic weapons in use.</summary>
    MagicWeapons,

    /// <summary>The levels of all slots together.</summary>
    Strengthening,
    RuneTower,

    /// <summary>The ladder's places counted from the bottom, so that more is better here too.</summary>
    Ladder,

    /// <summary>Ranks guilds, not characters.</summary>
    GuildPower,
}

public readonly record struct Standing(Character Character, long Value);

/// <summary>The rankings. Nothing is kept: a list is drawn up from the roster when it is asked for.</summary>
public sealed class RankingFeature : Feature
{
    private const int ThisServer = 1;
    private const int Unranked = -1;

    private enum RowText { NoGuild = 1285000 }

    private readonly Dictionary<Measure, Func<Character, Rank>> _ranks = [];

    /// <summary>
    /// The best first, and nobody whose value is 0. Of equals the stronger comes first, and then the older.
    /// </summary>
    /// <param name="home">Only those of this one's server, and the bots, who are at home on all.</param>
    public List<Standing> Standings(Measure measure, Character? home = null) =>
    [
        .. Roster.All.Where(character => AreNeighbours(character, home))
            .Select(character => (Character: character, Rank: RankOf(measure, character)))
            .Where(ranked => ranked.Rank.Value > 0)
            .OrderByDescending(ranked => ranked.Rank.Value)
            .ThenByDescending(ranked => ranked.Rank.Lead)
            .ThenByDescending(ranked => ranked.Character.Power)
            .Select(ranked => new Standing(ranked.Character, ranked.Rank.Value)),
    ];

    public long ValueOf(Measure measure, Character character) => RankOf(measure, character).Value;

    public override void Start()
    {
        foreach (Feature feature in Server.Features)
        {
            foreach (var (method, mark) in feature.Marked<RanksAttribute>())
                _ranks.Add(mark.Measure, (Func<Character, Rank>)feature.Bind(method, typeof(Func<Character, Rank>)));
        }
    }

    // PERF: compiling the first list takes longer than a tick may last, so it is made before anybody plays.
    [On]
    private void OnStarted(Started _) => Server.After(Calendar.Second, () => Standings(Measure.Power));

    private Rank RankOf(Measure measure, Character character) =>
        _ranks.GetValueOrDefault(measure)?.Invoke(character) ?? default;

    private static bool AreNeighbours(Character character, Character? home) =>
        home is null || character.ServerFor(home) == home.ServerId;

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqRankInfoMessage request)
    {
        var list = new ResRankInfoMessage { RankType = request.RankType, myRank = Unranked };
        if (Tables["srv_Ranking"].Find("id", request.RankType) is { } rules)
        {
            TableRow row = Tables["RankingTemplate"].Find("q_id", request.RankType)!.Value;
            Character? home = row.Int("q_rankpaging") == ThisServer ? player.Character : null;
            var measure = Enum.Parse<Measure>(rules.Text("measure"));
            var lines = measure == Measure.GuildPower
                ? GuildLines(player, home)
                : CharacterLines(player, home, measure, rules.Int("job"));
            foreach ((int index, (bool isOwn, object[] fields)) in lines.Index())
            {
                if (isOwn) list.myRank = index + 1;
                if (index < row.Int("q_ranknumber"))
                    list.RankInfos.Add(string.Join(',', ServerTexts.Words([index + 1, .. fields])));
            }
        }

        player.Send(list);
    }

    /// <summary>
    /// The fields after the place: value, id, name, server, guild, job, level, the name of the ladder's dan.
    /// </summary>
    private IEnumerable<(bool IsOwn, object[] Fields)> CharacterLines(Character reader, Character? home, Measure measure, int job) =>
        from standing in Standings(measure, home)
        let who = standing.Character
        where job == 0 || who.Job == job
        select (who == reader, new object[]
        {
            standing.Value, who.Id, who.Name, who.ServerFor(reader), who.Guild?.Name ?? $"<{(int)RowText.NoGuild}>", who.Job, who.Level,
            Server.Get<BattleListFeature>().DanOf(who, BattleKind.Ladder).Int("q_danGradin"),
        });

    /// <summary>The same fields of the leader, and then the guild's level and its number of members.</summary>
    private IEnumerable<(bool IsOwn, object[] Fields)> GuildLines(Character reader, Character? home) =>
        from guild in Server.Get<GuildFeature>().All
        let leader = Roster.Find(guild.Leader.Id)!
        where guild == reader.Guild || AreNeighbours(leader, home)
        let power = Server.Get<GuildFeature>().PowerOf(guild)
        orderby power descending
        select (guild == reader.Guild, new object[]
        {
            power, leader.Id, leader.Name, leader.ServerFor(reader), guild.Name, leader.Job, leader.Level, guild.Level, guild.Members.Count,
        });
}
