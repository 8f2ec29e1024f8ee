/*
 * Counts the intimacy that married couples gain while an event of this kind runs, and ranks them
 * against rivals read from a table. Each gain goes to Count, which adds it to the couple's entry
 * in the round's state and mails a gift once the total reaches the goal. The ranking isn't stored:
 * Describe builds it through Ranking for the window, and OnRoundClosed builds it again to hand out
 * titles and mails.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Ranks married couples, and rivals from elsewhere, by the intimacy that they gain in the round. Enough of it
/// brings a gift, and the first places a title.
/// </summary>
public sealed class CouplesFeature() : EventPage(EventKind.Couples, EventModule.Carnival, type: 2)
{
    private const int Listed = 20;

    internal override void Describe(Character character, TimedEvent running, KaifuKHDatas record) =>
        record.datas.AddRange(Ranking(running.Round, days: running.Season.Day(Calendar) + 1).Take(Listed).Select(place => new KaifuKHData
        {
            svalue1 = Server.Text(EventText.CoupleLine, place.One, place.Other, place.Gained),
        }));

    private TableRow RowOf(TimedEvent running) => Tables["KaifukuanghuanTemplate"].Find("q_id", running.Key)!.Value;

    private List<Couple> CouplesOf(long round) => Server.State<CouplesState>().Couples.In(round);

    /// <summary>
    /// The sort is stable, so on equal gains a couple stands before a rival.
    /// </summary>
    private IEnumerable<Place> Ranking(long round, int days) =>
        Spouses(round).Concat(Rivals(days)).OrderByDescending(place => place.Gained);

    /// <summary>The couples that are still together: those who have parted drop out.</summary>
    private IEnumerable<Place> Spouses(long round)
    {
        foreach (Couple couple in CouplesOf(round))
        {
            // Only One's side is looked up: One must be in the roster and married to Other. An
            // entry that fails is skipped but stays in the state, so its total counts again if the
            // two remarry.
            if (Roster.Find(couple.One) is { Spouse: { } other } one && other.Id == couple.Other)
                yield return new(one.Name, other.Name, couple.Gained, [one, other]);
        }
    }

    /// <summary>
    /// A rival's total is worked out, not counted: 50 a day gives 150 after 3 days. The empty
    /// spouse list lets it fill a place without anyone being paid for it.
    /// </summary>
    private IEnumerable<Place> Rivals(int days) =>
        Tables["srv_RivalCouple"]
            .Select(row => new Place(StrangerName(row.Int("one")), StrangerName(row.Int("other")), row.Int("daily") * days, []));

    private string StrangerName(int id) => Tables["srv_Stranger"].Find("id", id)!.Value.Text("name");

    [On]
    private void OnIntimacyGained(IntimacyGained gained)
    {
        // The town's own old couple leaves the places to others.
        bool isOfTown = gained is { One.IsBot: true, Other.IsBot: true };
        if (!isOfTown && gained.One.Spouse == gained.Other && Events.Running(Kind).FirstOrDefault() is { } running)
        {
            Count(running, gained.One, gained.Other, gained.Gain);
        }
    }

    [On]
    private void OnRoundClosed(RoundClosed closed)
    {
        if (closed.Event.Kind != Kind) return;

        TableRow row = RowOf(closed.Event);
        // The whole season's length puts rivals at their final totals. Rivals and bots use up
        // places too, so a couple behind one rival is told that it came second.
        foreach ((int index, Place place) in Ranking(closed.Round, closed.Event.Season.Length).Take(row.Int("q_index_max")).Index())
        {
            foreach (Character spouse in place.Spouses.Where(spouse => !spouse.IsBot))
            {
                Server.Get<TitleFeature>().Give(spouse, row.Int("q_group"));
                Server.Get<MailFeature>().Send(spouse, EventText.CouplesSubject, EventText.CouplesTitleBody, [], index + 1);
            }
        }
    }

    private void Count(TimedEvent running, Character one, Character other, long gain)
    {
        List<Couple> couples = CouplesOf(running.Round);
        // The smaller id goes first, so that gains reported as (7, 3) and (3, 7) reach the same
        // entry.
        long first = Math.Min(one.Id, other.Id);
        long second = Math.Max(one.Id, other.Id);
        if (couples.Find(known => (known.One, known.Other) == (first, second)) is not { } couple)
        {
            couples.Add(couple = new Couple(first, second));
        }

        couple.Gained += gain;
        if (couple.Gained < Tables["srv_RaceGoal"].Find("id", running.Key)!.Value.Long("needed")) return;

        // Once a round for each, whomever it marries next.
        foreach (Character spouse in new[]
        {
            one,
            other,
        }.Where(spouse => !spouse.IsBot && spouse.RaceClaims.GetValueOrDefault(running.Key) != running.Round))
        {
            // The total stays past the goal, so without this mark the next gain would send the
            // gift again.
            spouse.RaceClaims[running.Key] = running.Round;
            Server.Get<MailFeature>().Send(
                spouse, EventText.CouplesSubject, EventText.CouplesGiftBody, Amount.ParseGoods(RowOf(running).Text("q_dropitem_id")));
        }
    }

    /// <param name="Spouses">None for rivals, who are in no roster.</param>
    private sealed record Place(string One, string Other, long Gained, Character[] Spouses);

    private sealed record Couple(long One, long Other)
    {
        public long Gained { get; set; }
    }

    private sealed class CouplesState
    {
        public PerRound<List<Couple>> Couples { get; init; } = new();
    }
}
