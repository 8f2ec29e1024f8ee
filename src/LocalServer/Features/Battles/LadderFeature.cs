using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>The rank at which it ended a day, while the reward for that is unclaimed; else 0.</summary>
    public int LadderRewardRank { get; set; }

    /// <summary>Whom it was last offered to challenge.</summary>
    internal long[] LadderOffer { get; set; } = [];
}

/// <summary>One order of characters, begun by the bots. Whoever beats the double of somebody ahead changes places with them.</summary>
public sealed class LadderFeature : Feature
{
    private const int Offered = 3;

    // The boldest offer is this share of the way to the top.
    private const float Reach = 0.6f;
    private const int PointsForWin = 25;
    private const int PointsForDefeat = -10;

    // How much stronger one must be, in percent, to hold a place against a bot that wants it.
    private const int SafeLead = 5;

    /// <summary>Rank 1 first.</summary>
    public IReadOnlyList<Character> Standings => [.. State.Order.Select(id => Roster.Find(id)!)];

    private LadderState State => field ??= Server.State<LadderState>();

    // The save may have lost a character.
    public override void Start() => State.Order.RemoveAll(id => Roster.Find(id) is null);

    /// <summary>0 until it has won a fight.</summary>
    public int RankOf(Character character) => State.Order.IndexOf(character.Id) + 1;

    /// <summary>Lets a bot change places with the one just ahead of it, unless that one is clearly stronger.</summary>
    internal void Overtake(Character bot)
    {
        int place = State.Order.IndexOf(bot.Id);
        if (place <= 0 || Roster.Find(State.Order[place - 1]) is not { } ahead) return;

        if (ahead.Power * 100 <= bot.Power * (100 + SafeLead)) Promote(bot, ahead.Id);
    }

    [Ranks(Measure.Ladder)]
    private Rank PlaceFromBottom(Character character) => RankOf(character) is > 0 and var rank ? State.Order.Count - rank + 1 : 0;

    [On]
    private void OnDayBegan(DayBegan _)
    {
        foreach ((int index, Character character) in Standings.Index().Where(place => !place.Item.IsBot))
        {
            if (character.LadderRewardRank == 0 || index < character.LadderRewardRank) character.LadderRewardRank = index + 1;
        }

        foreach (Player player in Server.Players) Server.Get<BattleListFeature>().LightDot(player);
    }

    private void Promote(Character winner, long loser)
    {
        List<long> order = State.Order;
        int own = order.IndexOf(winner.Id);
        int other = order.IndexOf(loser);

        // A newcomer has no place to give, and pushes the loser down.
        if (own < 0) order.Insert(other < 0 ? order.Count : other, winner.Id);
        else if (other >= 0 && other < own)
        {
            order[other] = winner.Id;
            order[own] = loser;
        }
    }

    /// <summary>
    /// One from each third of the ranks within reach, the boldest first. At the top, those behind make up the number, and come first: a
    /// client proposes the last.
    /// </summary>
    private int[] RanksFor(Character character)
    {
        // A newcomer begins somewhat below its equals.
        int own = RankOf(character) is > 0 and var rank ? rank
            : 1 + Math.Min(State.Order.Count, Standings.Count(other => other.Power > character.Power) + Offered);
        if (own <= Offered)
        {
            return
            [
                .. Enumerable.Range(1, Math.Min(Offered + 1, State.Order.Count)).Where(other => other != own)
                    .OrderByDescending(other => other > own),
            ];
        }

        int span = Math.Max(Offered, (int)((own - 1) * Reach));
        return [.. Enumerable.Range(0, Offered).Select(
            third => own - span + Dice.Next(span * third / Offered, span * (third + 1) / Offered))];
    }

    [On(Order.Late)]
    private void OnStarted(Started _) =>
        State.Order.AddRange([.. Roster.Bots.OrderByDescending(bot => bot.Power).Select(bot => bot.Id).Except(State.Order)]);

    [On]
    private void OnDeleting(Deleting deleting) => State.Order.Remove(deleting.Character.Id);

    [Handles(SessionState.Playing)]
    private void OnOffer(Player player, ReqTiamTiPlayerInfoMessage request)
    {
        Character character = player;
        var page = new ResTianTiPlayerInfoMessage
        {
            rankNum = RankOf(character),
            fight = character.Power,
            isReward = character.LadderRewardRank != 0,
        };
        page.playerSnapInfo.AddRange(RanksFor(character).Select(rank =>
            new PlayerSnapInfo { rankNum = rank, playerSnap = Roster.Snap(Roster.Find(State.Order[rank - 1])!, character) }));
        character.LadderOffer = [.. page.playerSnapInfo.Select(offer => offer.playerSnap!.id)];
        player.Send(page);
    }

    [Handles(SessionState.InWorld)]
    private void OnChallenge(Player player, ReqChallengeTianTiMessage request)
    {
        if (!player.Character.LadderOffer.Contains(request.playerId) || Roster.Find(request.playerId) is not { } opponent)
        {
            player.Tell(BattleText.NotOffered);
            return;
        }

        var fight = new LadderFight(Tables["HighladderTemplate"].Find("q_id", BattleKind.Ladder)!.Value, this, opponent.Id);
        if (fight.TryBegin(Server, player, () => Server.Get<StrangerFeature>().MakeDouble(opponent))) player.Character.LadderOffer = [];
    }

    [Handles(SessionState.Playing)]
    private void OnRankReward(Player player, ReqTianTiRankRewardMessage request)
    {
        int rank = player.Character.LadderRewardRank;
        player.Character.LadderRewardRank = 0;
        if (rank == 0) player.Tell(BattleText.NoRankReward);
        else
        {
            Bag.Give(
                player,
                Amount.Parse(Tables["ArenaTemplate"].Last(band => band.Int("q_daymaxrank") <= rank).Text("q_dayreward")),
                Reason.Battle);
        }

        Server.Get<BattleListFeature>().LightDot(player);
        player.Send(new ResTianTiRankRewardMessage { isReward = rank != 0 });
    }

    private sealed class LadderState
    {
        public List<long> Order { get; init; } = [];
    }

    private sealed class LadderFight(TableRow row, LadderFeature ladder, long opponent) : DuelRules(row)
    {
        protected override long Decide(Character challenger, Outcome outcome, ResInstanceFinishMessage result)
        {
            if (outcome == Outcome.Won) ladder.Promote(challenger, opponent);
            result.tianTiRankNum = ladder.RankOf(challenger);
            return Records.Note(challenger, BattleKind.Ladder, outcome, outcome == Outcome.Won ? PointsForWin : PointsForDefeat).Wins;
        }
    }
}
