/*
 * Carries a proposal from the suitor's request to the marriage itself. OnPropose checks it and Put
 * lists it, shows it to the courted one and starts its timer. A yes, from a player or a bot, goes
 * through Answer to Accept, which checks again, takes the price and hands over to Engage. The
 * shared state is _proposals: a refusal, the timer, a departure or a divorce ends a proposal by
 * removing it there, and what comes later finds it gone. A couple takes the same path for a
 * further bride price, and Engage then adds to the marriage that exists.
 */
using com.proto;

namespace Kel.LocalServer;

// A proposal costs nothing until it is accepted, so one that fails in any way, or is open at a restart,
// leaves nothing to give back.
public sealed partial class MarriageFeature
{
    // The pop-up's time begins when it is seen, which may be after a talk.
    private const long AnswerGrace = 62 * Calendar.Second;

    /// <summary>
    /// A character is in one open proposal at most, as suitor or as courted, because OnPropose
    /// turns away a new one that concerns either. Withdraw relies on this when it looks for a
    /// single entry.
    /// </summary>
    private readonly List<Proposal> _proposals = [];

    private long Patience => Server.NumberSetting("WaitProposalTime") * Calendar.Second;

    /// <summary>Gives each of the two who is no bot the items of a cell of <c>MarryTemplate</c>.</summary>
    internal void Present(Marriage marriage, string items)
    {
        foreach (Character partner in marriage.Partners(Roster).Where(partner => !partner.IsBot))
        {
            Bag.Give(partner, Amount.ParseBound(items), Reason.Gift);
        }
    }

    /// <summary>
    /// Null means that nothing stands in the way; otherwise the first failing test names the
    /// reason. The test for a couple must precede the others: a further bride price needs only that
    /// the spouse is online, and would else fail as MarriedAlready. The lower of the two levels
    /// counts, so with a minimum of 50 a pair of 48 and 60 is refused, while 50 and 60 pass.
    /// </summary>
    private MarriageText? Obstacle(Character suitor, Character courted) =>
        !courted.IsOnline ? MarriageText.Away
        : suitor.Spouse == courted ? null
        : suitor.Spouse is not null ? MarriageText.MarriedAlready
        : !suitor.Friends.TryGetValue(courted.Id, out int intimacy) ? MarriageText.NotAFriend
        : courted.Spouse is not null ? MarriageText.OtherIsMarried
        : suitor.Sex == courted.Sex ? MarriageText.SameSex
        : Math.Min(suitor.Level, courted.Level) < Customs.Int("q_playerlevel") ? MarriageText.LevelTooLow
        : intimacy < Customs.Int("q_relation") ? MarriageText.NotCloseEnough
        : null;

    /// <summary>
    /// CanPay only looks at what the suitor has and sets nothing aside, which is why Accept has to
    /// ask again. An unknown player id is answered as NotAFriend.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnPropose(Player player, ReqTiQinMessage request)
    {
        if (Tables["MarryTemplate"].Find("q_id", request.tiQingId) is not { } price)
            player.Tell(MarriageText.NoSuchPrice);
        else if (Roster.Find(request.playerId) is not { } courted) player.Tell(MarriageText.NotAFriend);
        else if (Obstacle(player, courted) is { } obstacle) player.Tell(obstacle);
        else if (_proposals.Exists(open => open.Concerns(player) || open.Concerns(courted)))
            player.Tell(MarriageText.Undecided);
        else if (!Server.Get<BoundGemFeature>().CanPay(player, Amount.Parse(price.Text("q_price")))) player.Tell(MarriageText.CannotPay);
        else Put(new Proposal(player, courted, price));
    }

    private void Put(Proposal proposal)
    {
        Character suitor = proposal.Suitor;
        Character courted = proposal.Courted;
        // Listed before the bot or the timer is set going, since both act only on a proposal that
        // is in the list.
        _proposals.Add(proposal);
        suitor.Tell(MarriageText.Proposed, courted.Name);
        courted.Send(Describe(proposal));
        // A bot says yes after a pause and by the same way as a player, so its yes can still fail
        // in Accept.
        if (courted.IsBot) Server.Get<BotFeature>().Ponder(() => Answer(proposal, accepts: true));
        // The timer is not stopped by an answer; Lapse does nothing once the proposal is gone.
        // With a setting of 60 it fires after 60 + 62 = 122 seconds.
        Server.After(Patience + AnswerGrace, () => Lapse(proposal));
    }

    /// <summary>
    /// The suitor's snap comes first and the receiver's second, the order that Show keeps as well.
    /// </summary>
    private ResTiQinInfosMessage Describe(Proposal proposal) => new()
    {
        type = (int)MarriageNews.Proposal,
        playerSnaps = Roster.Snap(proposal.Suitor, proposal.Courted),
        tiQingId = proposal.Price.Int("q_id"),
    };

    /// <summary>
    /// An accepted proposal is left out, because it waits for the suitor and the courted one has
    /// nothing more to answer.
    /// </summary>
    public override IEnumerable<IMessage> Unanswered(Player player) =>
        _proposals.Where(open => open.Courted == player.Character && !open.IsAccepted).Select(Describe);

    /// <summary>
    /// A late yes is told so, while a late no passes in silence, as there is nothing left to
    /// refuse. An accepted proposal is found too, so a no can still end it while the suitor is
    /// being asked for gems.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnAnswer(Player player, ReqDealTiQinInfoMessage answer)
    {
        if (_proposals.Find(open => open.Courted == player.Character && open.Suitor.Id == answer.playerId) is { } proposal)
        {
            Answer(proposal, answer.isAgree);
        }
        else if (answer.isAgree) player.Tell(MarriageText.TooLate);
    }

    private void Answer(Proposal proposal, bool accepts)
    {
        if (accepts) Accept(proposal);
        else if (_proposals.Remove(proposal)) proposal.Suitor.Tell(MarriageText.Refused, proposal.Courted.Name);
    }

    // It stays open while the suitor is asked for gems, so whatever ends a proposal still ends this one.
    private void Accept(Proposal proposal)
    {
        Character suitor = proposal.Suitor;
        Character courted = proposal.Courted;
        // Accept runs a second time when the suitor agrees to the gems. The proposal may have
        // lapsed in between, and then nothing may be paid.
        if (!_proposals.Contains(proposal))
        {
            suitor.Tell(MarriageText.TooLate);
            return;
        }

        // Set before payment is tried, because from here on Lapse must tell both of them instead
        // of reporting to the suitor that no answer came.
        proposal.IsAccepted = true;
        Amount[] cost = Amount.Parse(proposal.Price.Text("q_price"));
        BoundGemFeature gems = Server.Get<BoundGemFeature>();
        // Time has passed since the proposal, so friendship, spouses and purse are tested anew.
        // The purse is asked only if Obstacle finds nothing.
        if ((Obstacle(suitor, courted) ?? (gems.CanPay(suitor, cost) ? null : MarriageText.CannotPay)) is { } obstacle)
        {
            _proposals.Remove(proposal);
            suitor.Tell(obstacle);
            courted.Tell(MarriageText.TooLate);
        }
        else if (gems.TryPay(suitor.Player!, cost, () => Accept(proposal), otherwise: () => Lapse(proposal)))
        {
            // Taken off the list once paid, so that the timer finds nothing to end.
            _proposals.Remove(proposal);
            Engage(suitor, courted, proposal.Price);
        }
    }

    private void Lapse(Proposal proposal)
    {
        // The timer, a departure, a divorce and a declined payment can all lead here; only the
        // call that removes the entry sends messages.
        if (!_proposals.Remove(proposal)) return;

        if (!proposal.IsAccepted)
        {
            proposal.Suitor.Tell(MarriageText.Unanswered, proposal.Courted.Name);
            return;
        }

        proposal.Suitor.Tell(MarriageText.TooLate);
        proposal.Courted.Tell(MarriageText.TooLate);
    }

    private void Engage(Character suitor, Character courted, TableRow price)
    {
        // Must come first: Register sets both spouses, and the gifts, titles and pop-ups below
        // read them.
        Marriage marriage = suitor.Marriage ?? Register(suitor, courted);
        marriage.BridePrices.Add(price.Int("q_id"));
        // Only the suitor, who paid, is owed the weddings. They add up with each payment, while
        // the set above holds a row once however often it is paid.
        suitor.WeddingsOwed += price.Int("q_number");
        Present(marriage, price.Text("q_gift"));
        GrantLoveTitles(suitor);
        foreach (Character partner in (Character[])[suitor, courted])
        {
            Server.Get<TitleFeature>().Give(partner, price.Int("q_gifttitle"));
            Show(partner, MarriageNews.Engaged);
            Server.Raise(new Married(partner, partner.Spouse!, price.Int("q_id")));
        }

        if (!courted.IsBot) return;

        Server.Get<WhisperFeature>().Whisper(courted, suitor, Server.Text(MarriageText.BotAccepts));
        // This bot is no longer single, so it may have been the last free one of its sex.
        FreeDesertedBots();
    }

    /// <summary>Two bots of the town, who have always been together.</summary>
    internal Marriage Join(Character groom, Character bride) => groom.Marriage ?? Register(groom, bride);

    /// <summary>
    /// Join has to set the spouses before Publish, which sends them to the clients.
    /// </summary>
    private Marriage Register(Character suitor, Character courted)
    {
        var marriage = new Marriage { Id = Server.NextId(), Proposer = suitor.Id, Accepter = courted.Id, Since = Calendar.Today };
        Marriages.Add(marriage);
        Join(marriage);
        Publish([suitor, courted]);
        Proclaim(marriage, WeddingLink.Engaged);
        return marriage;
    }

    private void Withdraw(Character character)
    {
        if (_proposals.Find(open => open.Concerns(character)) is { } proposal) Lapse(proposal);
    }

    /// <summary>
    /// Flowers are not wasted on a bot that is too low to marry: a close friend has been playing meanwhile.
    /// </summary>
    private void BringBotsOfAge(Character character)
    {
        int age = Customs.Int("q_playerlevel");
        if (character.IsBot || character.Level < age) return;

        // Gathered into an array before any level changes, since the filter itself reads the
        // level. A friend whom the roster no longer knows is dropped by OfType.
        Character[] young = [.. character.Friends
            .Where(friend => friend.Value >= Customs.Int("q_relation"))
            .Select(friend => Roster.Find(friend.Key))
                .OfType<Character>().Where(friend => friend.IsBot && friend.Sex != character.Sex && friend.Level < age)];
        foreach (Character bot in young) Server.Get<LevelFeature>().SetLevel(bot, age);
    }

    [On]
    private void OnLevelGained(LevelGained gained)
    {
        Character character = gained.Character;
        BringBotsOfAge(character);

        // The friends' lists hold the level that a character had when they were sent, and only who is of
        // age is offered.
        int age = Customs.Int("q_playerlevel");
        // True only for the step across the age: with an age of 50, a rise from 49 to 51 refreshes
        // the lists, and one from 51 to 52 does not.
        if (gained.From < age && character.Level >= age) Server.Get<FriendFeature>().RefreshFriendsOf(character);
    }

    /// <summary>
    /// Accept needs the suitor's Player, and Obstacle checks only that the courted one is online;
    /// removing the proposals of whoever leaves covers the suitor.
    /// </summary>
    [On]
    private void OnLeaving(Leaving leaving) => Withdraw(leaving.Player);

    private sealed class Proposal(Character suitor, Character courted, TableRow price)
    {
        public Character Suitor => suitor;

        public Character Courted => courted;

        public TableRow Price => price;

        /// <summary>It only waits for the suitor to agree to pay with gems.</summary>
        public bool IsAccepted { get; set; }

        public bool Concerns(Character character) => character == suitor || character == courted;
    }
}
