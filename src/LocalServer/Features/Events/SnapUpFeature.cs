using System.Globalization;
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// The lucky shop. Each share of a phase brings small rewards and is a lot for the great one, which is drawn when all are sold or the time
/// is up. The unsold shares are in the draw too, so a share's odds never change, and a phase may have no winner.
/// </summary>
public sealed class SnapUpFeature : Feature
{
    private const int Remembered = 20;

    /// <summary>The part of the shares that bots buy in the course of a phase.</summary>
    private const double BotsPart = 0.7;

    private EventFeature Events => Server.Get<EventFeature>();

    private SnapUpState State => field ??= Server.State<SnapUpState>();

    public override void Tick()
    {
        // None lasts longer than a day: one that seems to was begun by a clock that was wrong.
        if (State.Phase is not { } phase || phase.EndsAt - Server.Now is > 0 and <= Calendar.Day) return;

        SellToBots(phase);
        Draw(phase);
        State.Phase = null;
    }

    private static Amount[] Goods(TableRow row, string column) => Amount.ParseGoods(row.Text(column));

    private TableRow RowOf(Phase phase) => Tables["HappybusinessTemplate"].First(row => row.Int("q_type") == phase.Type);

    /// <summary>
    /// The phase of this moment, which begins when somebody first looks. All of a day's phases are as long, and end with it.
    /// </summary>
    private Phase CurrentPhase(TimedEvent running)
    {
        Tick();
        if (State.Phase is null)
        {
            int minutes = Tables["HappybusinessTemplate"].First(row => row.Int("q_type") == running.Key).Int("q_rotation");
            var hours = new Schedule(minutes, 0, minutes);
            State.Phase = new Phase(++State.Phases, running.Key, hours.OpensAt(Calendar), hours.ClosesAt(Calendar));
        }

        SellToBots(State.Phase);
        return State.Phase;
    }

    /// <summary>0, for no limit, in the last minutes.</summary>
    private int LimitOf(Phase phase, TimedEvent running) =>
        phase.EndsAt - Server.Now <= int.Parse(RowOf(phase).Text("q_limittime"), CultureInfo.InvariantCulture) * Calendar.Minute
            ? 0
            : running.Rules.Int("limit");

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqHappyBusinessAllMessage request) => SendPhase(player);

    [Handles(SessionState.Playing)]
    private void OnBuy(Player player, ReqBuyHappyBusinessMessage request)
    {
        TimedEvent? running = Events.Running(EventKind.SnapUp).FirstOrDefault();
        if (!Events.MayClaim(player, EventKind.SnapUp, running)) return;

        Phase phase = CurrentPhase(running!);
        TableRow row = RowOf(phase);
        EventText? refusal = phase.Number != request.type2 ? EventText.PhaseOver
            : phase.Buyers.Count >= row.Int("q_time") ? EventText.SoldOut
            : LimitOf(phase, running!) is > 0 and int limit && phase.SharesOf(player) >= limit ? EventText.OwnLimit : null;
        if (refusal is not null)
        {
            player.Tell(refusal);
            SendPhase(player);
        }
        else if (Server.Get<BoundGemFeature>().TryPay(player, Goods(row, "q_cost")[0], () => OnBuy(player, request)))
        {
            Amount prize = running!.Draw(Dice, Goods(row, "q_awardnormal"));
            Bag.Give(player, [prize, .. Goods(row, "q_inevitableaward")], Reason.Event);
            player.Tell(EventText.Drawn, Bag.NameOf(prize.ItemId), prize.Count);
            Sell(phase, player);
            Server.Raise(new Celebrated(player, Goal.SnapUp));
            player.Send(new ResBuyHappyBusinessMessage { myBuy = phase.SharesOf(player), allBuy = phase.Buyers.Count });

            // The answer names no limit, and a window that was opened before it was lifted would count "6/5".
            if (LimitOf(phase, running) == 0) SendPhase(player);
        }
    }

    private void SendPhase(Player player)
    {
        var message = new ResHappyBusinessAllMessage();
        if (Events.RunningFor(player, EventKind.SnapUp) is { } running)
        {
            Phase phase = CurrentPhase(running);
            message.type1 = phase.Type;
            message.type2 = phase.Number;
            message.endTime = phase.EndsAt;
            message.myBuy = phase.SharesOf(player);
            message.myMAxBuy = LimitOf(phase, running);
            message.allBuy = phase.Buyers.Count;
            message.history.AddRange(State.History
                .Select(past => new HistoryBusiness { goods = past.Prize.Describe(), endTime = past.At, playrName = past.Winner }));
        }

        player.Send(message);
    }

    private void SellToBots(Phase phase)
    {
        int shares = RowOf(phase).Int("q_time");
        double passed = Math.Min(1, (double)(Server.Now - phase.BeganAt) / (phase.EndsAt - phase.BeganAt));
        Character[] bots = [.. Roster.Bots];
        for (; phase.SoldToBots < (int)(shares * BotsPart * passed) && phase.Buyers.Count < shares && bots.Length > 0; phase.SoldToBots++)
        {
            Sell(phase, Dice.Pick(bots));
        }
    }

    private void Sell(Phase phase, Character buyer)
    {
        phase.Buyers.Add(buyer.Id);
        if (phase.Buyers.Count == RowOf(phase).Int("q_time")) Draw(phase);
    }

    private void Draw(Phase phase)
    {
        if (phase.IsDrawn) return;

        phase.IsDrawn = true;
        Amount[] prize = Goods(RowOf(phase), "q_awardbig");
        Character? winner = Roster.Find(phase.Buyers.ElementAtOrDefault(Dice.Next(RowOf(phase).Int("q_time"))));
        State.History.Insert(0, new Outcome(prize[0], Math.Min(Server.Now, phase.EndsAt), winner?.Name ?? ""));
        if (State.History.Count > Remembered) State.History.RemoveAt(Remembered);
        if (winner is { IsBot: false })
        {
            Server.Get<MailFeature>().Send(winner, EventText.SnapUpSubject, EventText.SnapUpBody, prize, phase.Number);
        }
    }

    private sealed record Outcome(Amount Prize, long At, string Winner);

    /// <param name="Type">The type of the phase's row of <c>HappybusinessTemplate</c>.</param>
    private sealed record Phase(int Number, int Type, long BeganAt, long EndsAt)
    {
        /// <summary>The owner of each share that has been sold.</summary>
        public List<long> Buyers { get; init; } = [];

        public int SoldToBots { get; set; }

        public bool IsDrawn { get; set; }

        public int SharesOf(Character character) => Buyers.Count(buyer => buyer == character.Id);
    }

    private sealed class SnapUpState
    {
        public int Phases { get; set; }

        public Phase? Phase { get; set; }

        /// <summary>The latest first.</summary>
        public List<Outcome> History { get; init; } = [];
    }
}
