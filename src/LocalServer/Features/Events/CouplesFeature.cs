using com.proto;

namespace Kel.LocalServer;

/// <summary>Ranks married couples by the intimacy that they gain in the round. Enough of it brings a gift, and the first places a title.</summary>
public sealed class CouplesFeature() : EventPage(EventKind.Couples, EventModule.Carnival, type: 2)
{
    private const int Listed = 20;

    internal override void Describe(Character character, TimedEvent running, KaifuKHDatas record) =>
        record.datas.AddRange(Ranking(running.Round).Take(Listed).Select(couple => new KaifuKHData
        {
            svalue1 = Server.Text(EventText.CoupleLine, Roster.Find(couple.One)!.Name, Roster.Find(couple.Other)!.Name, couple.Gained),
        }));

    private TableRow RowOf(TimedEvent running) => Tables["KaifukuanghuanTemplate"].Find("q_id", running.Key)!.Value;

    private List<Couple> CouplesOf(long round) => Server.State<CouplesState>().Couples.In(round);

    /// <summary>Those who have parted drop out.</summary>
    private IEnumerable<Couple> Ranking(long round) => CouplesOf(round)
        .Where(couple => Roster.Find(couple.One)?.Spouse?.Id == couple.Other)
        .OrderByDescending(couple => couple.Gained);

    [On]
    private void OnIntimacyGained(IntimacyGained gained)
    {
        if (gained.One.Spouse == gained.Other && Events.Running(Kind).FirstOrDefault() is { } running) Count(running, gained.One, gained.Other, gained.Gain);
    }

    [On]
    private void OnRoundClosed(RoundClosed closed)
    {
        if (closed.Event.Kind != Kind) return;

        TableRow row = RowOf(closed.Event);
        foreach ((int index, Couple couple) in Ranking(closed.Round).Take(row.Int("q_index_max")).Index())
        {
            foreach (Character spouse in new[] { couple.One, couple.Other }.Select(id => Roster.Find(id)!).Where(spouse => !spouse.IsBot))
            {
                Server.Get<TitleFeature>().Give(spouse, row.Int("q_group"));
                Server.Get<MailFeature>().Send(spouse, EventText.CouplesSubject, EventText.CouplesTitleBody, [], index + 1);
            }
        }
    }

    private void Count(TimedEvent running, Character one, Character other, long gain)
    {
        List<Couple> couples = CouplesOf(running.Round);
        (long first, long second) = (Math.Min(one.Id, other.Id), Math.Max(one.Id, other.Id));
        if (couples.Find(known => (known.One, known.Other) == (first, second)) is not { } couple) couples.Add(couple = new Couple(first, second));

        couple.Gained += gain;
        if (couple.Gained < Tables["srv_RaceGoal"].Find("id", running.Key)!.Value.Long("needed")) return;

        // Once a round for each, whomever it marries next.
        foreach (Character spouse in new[] { one, other }.Where(spouse => !spouse.IsBot && spouse.RaceClaims.GetValueOrDefault(running.Key) != running.Round))
        {
            spouse.RaceClaims[running.Key] = running.Round;
            Server.Get<MailFeature>().Send(spouse, EventText.CouplesSubject, EventText.CouplesGiftBody, TimedEvent.Goods(RowOf(running).Text("q_dropitem_id")));
        }
    }

    private sealed record Couple(long One, long Other)
    {
        public long Gained { get; set; }
    }

    private sealed class CouplesState
    {
        public PerRound<List<Couple>> Couples { get; init; } = new();
    }
}
