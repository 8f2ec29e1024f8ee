/*
 * Runs races whose rows in KaifukuanghuanTemplate, joined by the race's key, are either goals or
 * ranges of places. While a race is open, clients ask for the list or the ranking and claim goals
 * one at a time; StateOf judges a claim by the character's present value and the round kept in
 * RaceClaims. Keeping a round instead of a flag lets a goal be claimed again in the next round
 * without any reset. When a round closes, goals still due are marked and mailed, and then places
 * are paid through StandingsOf, which also fills the ranking.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>The round in which each goal of a race was last claimed.</summary>
    public Dictionary<int, long> RaceClaims { get; init; } = [];
}

/// <summary>The rank rush: goals to claim while a race runs, and rewards for places by mail when it ends.</summary>
public sealed class RaceFeature : Feature
{
    private const int GoalPlace = -1;
    private const int ClosesIn = 2;
    private const int Listed = 20;

    /// <summary>
    /// The numbers go to the client as lqType, so the order must not change.
    /// </summary>
    private enum GoalState { NotReached, Due, Claimed }

    private EventFeature Events => Server.Get<EventFeature>();

    private RankingFeature Rankings => Server.Get<RankingFeature>();

    private IEnumerable<TimedEvent> Races => Events.Running(EventKind.Race);

    internal bool HasDue(Character character) =>
        Races.Any(race => RowsOf(race).Any(row => IsGoal(row) && StateOf(character, race, race.Round, row) == GoalState.Due));

    private static bool IsGoal(TableRow row) => row.Int("q_index_min") == GoalPlace;

    private static Measure MeasureOf(TimedEvent race) => Enum.Parse<Measure>(race.Rules.Text("measure"));

    private static Amount[] RewardOf(TableRow row) => Amount.ParseGoods(row.Text("q_dropitem_id"));

    /// <summary>
    /// An empty record stands for a place without a holder, and for a value of 0. In value4 a value
    /// too large for an int is capped, so 3,000,000,000 is sent as 2,147,483,647.
    /// </summary>
    private static HuodongData Describe(Standing standing) => standing is not { Value: > 0, Character: var who } ? new()
        : new() { pid = who.Id, pname = who.Name, value1 = standing.Value, value4 = int.CreateSaturating(standing.Value) };

    private IEnumerable<TableRow> RowsOf(TimedEvent race) => Tables["KaifukuanghuanTemplate"].Where(row => row.Int("q_group") == race.Key);

    private long NeededFor(TableRow goal) => Tables["srv_RaceGoal"].Find("id", goal.Int("q_id"))!.Value.Long("needed");

    /// <summary>Only those who have played in the round and reached the first goal take a place.</summary>
    private List<Standing> StandingsOf(TimedEvent race, long round, Character home)
    {
        // Without DefaultIfEmpty, Min would throw for a race that has no goals; with it the
        // threshold is 0.
        long least = RowsOf(race).Where(IsGoal).Select(NeededFor).DefaultIfEmpty().Min();
        long opening = race.OpeningOf(round);
        // FindAll keeps the order, so index + 1 is the place, and whoever is left out gives way to
        // those behind.
        return Rankings.Standings(MeasureOf(race), home)
            .FindAll(standing => standing.Value >= least && standing.Character.LastSeenAt >= opening);
    }

    /// <summary>
    /// The claim is looked at first, so a claimed goal stays claimed even if the value falls below
    /// what it needs.
    /// </summary>
    private GoalState StateOf(Character character, TimedEvent race, long round, TableRow goal) =>
        character.RaceClaims.GetValueOrDefault(goal.Int("q_id")) == round ? GoalState.Claimed
        : Rankings.ValueOf(MeasureOf(race), character) >= NeededFor(goal) ? GoalState.Due : GoalState.NotReached;

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqShowListMessage request) => SendList(player);

    [Handles(SessionState.Playing)]
    private void OnRanking(Player player, ReqShowTopMessage request)
    {
        List<Standing> standings = Races.FirstOrDefault(race => race.Key == request.group) is { } running
            ? StandingsOf(running, running.Round, player)
            : [];
        // FindIndex gives -1 for a player without a place, which makes level 0. It searches the
        // full standings, so someone in place 35 learns it although only 20 are listed.
        var ranking = new ResShowTopMessage
        {
            group = request.group,
            level = standings.FindIndex(standing => standing.Character == player.Character) + 1,
        };
        ranking.datas.AddRange(standings.Take(Listed).Select(Describe));
        player.Send(ranking);
    }

    [Handles(SessionState.Playing, Type = EventModule.Race, By = nameof(ReqLingquMessage.moduleType))]
    private void OnClaim(Player player, ReqLingquMessage request)
    {
        // Rows for places are turned away here as well as unknown ids, since places are paid only
        // at the close.
        if (Tables["KaifukuanghuanTemplate"].Find("q_id", request.hid) is not { } goal || !IsGoal(goal))
        {
            player.Tell(EventText.NotEarned);
            return;
        }

        int group = goal.Int("q_group");
        TimedEvent? race = Races.FirstOrDefault(race => race.Key == group);
        // The race is null when its group is not running, and the later branches rely on MayClaim
        // to return false for that.
        if (!Events.MayClaim(player, EventKind.Race, race, group)) SendList(player);
        else if (StateOf(player, race!, race!.Round, goal) is not GoalState.Due and var state)
        {
            player.Tell(state == GoalState.Claimed ? EventText.Claimed : EventText.NotEarned);
        }
        else
        {
            player.Character.RaceClaims[request.hid] = race!.Round;
            Bag.Give(player, RewardOf(goal), Reason.Event);
            player.Send(new ResLingquMessage { moduleType = request.moduleType, group = group, hid = request.hid });
        }
    }

    [On]
    private void OnRoundClosed(RoundClosed closed)
    {
        if (closed.Event is not { Kind: EventKind.Race } race) return;

        // Uses the round that closed, because race.Round follows the calendar and may already name
        // another.
        long opening = race.OpeningOf(closed.Round);
        foreach (Character character in Roster.All.Where(who => who.LastSeenAt >= opening && Events.Admits(who, race.Kind)))
            SendGoalsOf(character, race, closed.Round);

        foreach (IGrouping<int, Character> neighbours in Roster.All
            .Where(character => Events.Admits(character, race.Kind))
            .GroupBy(character => character.ServerId))
        {
            foreach ((int index, Standing standing) in StandingsOf(race, closed.Round, neighbours.First()).Index())
            {
                // StandingsOf does not ask Admits, so a character outside this group is skipped
                // but still counts in the index: if one holds place 1, the next is paid for place
                // 2.
                if (neighbours.Contains(standing.Character)) PayPlace(standing.Character, race, index + 1);
            }
        }
    }

    /// <summary>The goals that were reached in the round and never claimed.</summary>
    private void SendGoalsOf(Character character, TimedEvent race, long round)
    {
        // Must be an array before the claims are written: a lazy query would run again for the
        // mail and find nothing due.
        TableRow[] left =
        [
            .. RowsOf(race).Where(IsGoal).Where(goal => StateOf(character, race, round, goal) == GoalState.Due),
        ];

        // A clock that was days ahead may bring the same round back.
        foreach (TableRow goal in left) character.RaceClaims[goal.Int("q_id")] = round;
        Server.Get<MailFeature>().SendUnclaimed(character, [.. left.SelectMany(RewardOf)]);
    }

    /// <summary>
    /// Both bounds are inclusive, so a row from 4 to 10 pays places 4 and 10 alike, and each
    /// matching row sends its own mail. Goal rows pass the lower bound with -1; only a q_index_max
    /// below 1 keeps them out.
    /// </summary>
    private void PayPlace(Character character, TimedEvent race, int place)
    {
        string name = Server.Text(RowsOf(race).First().Int("q_name"));
        foreach (TableRow row in RowsOf(race).Where(row => row.Int("q_index_min") <= place && place <= row.Int("q_index_max")))
        {
            Server.Get<MailFeature>().Send(character, EventText.RaceSubject, EventText.RaceBody, RewardOf(row), name, place);
        }
    }

    // Always answered: the client waits for it without a limit.
    private void SendList(Player player)
    {
        var list = new ResShowListMessage();
        foreach (TimedEvent race in Races)
        {
            List<Standing> standings = StandingsOf(race, race.Round, player);
            var record = new HuodongDatas { group = race.Key, countType = ClosesIn, countTime = race.ClosesAt };
            record.datas.AddRange(RowsOf(race).Select(row => DescribeRow(player, race, row, standings)));
            list.datas.Add(record);
            // Notes that the player has been shown this round of the race.
            player.SeenRounds[(race.Kind, race.Key)] = race.Round;
        }

        player.Send(list);
    }

    /// <summary>A single place shows its holder, and a goal how far the reader has come.</summary>
    private HuodongData DescribeRow(Character reader, TimedEvent race, TableRow row, List<Standing> standings)
    {
        int place = row.Int("q_index_min");
        // A row from 3 to 3 shows standings[2], or an empty record if fewer have a place. A range
        // such as 4 to 10 has no single holder and is always empty.
        HuodongData state = Describe(IsGoal(row) ? new Standing(reader, Rankings.ValueOf(MeasureOf(race), reader))
            : place == row.Int("q_index_max") ? standings.ElementAtOrDefault(place - 1) : default);
        state.hid = row.Int("q_id");
        if (IsGoal(row)) state.lqType = (int)StateOf(reader, race, race.Round, row);
        return state;
    }
}
