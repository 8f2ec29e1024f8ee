/*
 * Sells the offers of srv_Exchange in rounds that follow the days of the month. DaysPassed and
 * Round are worked out from today's date, and what a character has bought and the server has sold
 * is counted under that round. Refusal judges an offer for the purchase, the list and the red
 * point alike, so the three agree. After a purchase or a new day, Report sends the list again and
 * sets the dot.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>By row of <c>srv_Exchange</c>.</summary>
    public PerRound<IdCounts> Exchanges { get; init; } = new();
}

/// <summary>
/// The fair of the welfare window. A round begins on the 1st, 8th, 15th and 22nd, since clients can read no range of
/// dates that crosses a month's end. Each of its first seven days opens more offers, and they stay until it ends.
/// </summary>
public sealed class ExchangeFeature : Feature
{
    private const int Days = 7;
    private const int LastRoundBegins = 22;
    private const int Sparks = 1472003;

    private WelfareFeature Welfare => Server.Get<WelfareFeature>();

    private IdCounts Sold => Server.State<ExchangeStock>().Sold.In(Round);

    /// <summary>How many days of this round lie before today.</summary>
    private int DaysPassed =>
        Calendar.DateOf(Calendar.Today).Day is var day && day >= LastRoundBegins
            ? day - LastRoundBegins
            : (day - 1) % Days;

    /// <summary>A round is known by its first day.</summary>
    private int Round => Calendar.Today - DaysPassed;

    /// <summary>Without days for a newcomer, whose main screen then has no button for it.</summary>
    internal void SendList(Player player, bool isUpdate = false)
    {
        var list = new ResIndexRewardMessage { type = (int)WelfareKind.Exchange, url = "pic_623_fair", update = isUpdate };
        if (Welfare.IsOpenTo(player))
            list.indexRewards.AddRange(Enumerable.Range(0, Days).Select(day => DescribeDay(player, day)));
        // Remembered so that Report resends the list only to players who have had it.
        player.WelfareLists.Add(WelfareKind.Exchange);
        player.Send(list);
    }

    /// <summary>
    /// The day sent must match the offer's own. Refusal comes before TryPay, so a closed or used-up
    /// offer costs nothing, and both counts rise only once the price is paid.
    /// </summary>
    internal void Exchange(Player player, int day, int offerId)
    {
        if (!Welfare.Admits(player)) return;

        if (Tables["srv_Exchange"].Find("id", offerId) is not { } offer || offer.Int("day") != day)
        {
            player.Tell(WelfareReplyText.OfferClosed);
        }
        else if (Refusal(player, offer) is { } refusal)
        {
            player.Tell(refusal);
        }
        else if (Bag.TryPay(player, Amount.Parse(offer.Text("cost"))))
        {
            player.Character.Exchanges.In(Round).Raise(offerId);
            Sold.Raise(offerId);
            Bag.Give(player, Amount.ParseBound(offer.Text("items")), Reason.Welfare);
            Server.Raise(new WelfareClaimed(player, WelfareKind.Exchange));
        }

        Report(player);
    }

    [On]
    private void OnBagListed(BagListed listed) => UpdateDot(listed.Player);

    [On]
    private void OnBagChanged(BagChanged changed) => UpdateDot(changed.Character);

    /// <summary>
    /// Reports only when the level crosses the first one for welfare: if that is 30, going from 28
    /// to 31 does, from 31 to 32 does not.
    /// </summary>
    [On]
    private void OnLevelGained(LevelGained gained)
    {
        if (gained.Character.Player is { } player && gained.From < Welfare.FirstLevel && Welfare.IsOpenTo(player))
            Report(player);
    }

    [On]
    private void OnDayBegan(DayBegan _)
    {
        foreach (Player player in Server.Players) Report(player);
    }

    private void Report(Player player)
    {
        if (player.WelfareLists.Contains(WelfareKind.Exchange)) SendList(player, isUpdate: true);
        UpdateDot(player);
    }

    /// <summary>Lit while sparks would buy something. Money always would, and should not nag.</summary>
    private void UpdateDot(Character character)
    {
        if (character.Player is null) return;

        long sparks = Bag.Count(character, Sparks);
        // The price must be a single entry of sparks: an offer that asks for money as well does
        // not light the dot, however many sparks there are.
        character.SetRedPoint((int)WelfareDot.Exchange, sparks > 0 && Tables["srv_Exchange"].Any(offer =>
            Refusal(character, offer) is null && Amount.Parse(offer.Text("cost")) is [{ ItemId: Sparks } cost] && cost.Count <= sparks));
    }

    /// <summary>
    /// Null means that the offer may be bought. On the 10th, 2 days of the round from the 8th have
    /// passed, so days 0 to 2 are open and day 3 is closed. From the 28th on, 6 or more have
    /// passed, and days 0 to 6 are all open. The character's own limit is judged before the stock,
    /// so it gives the answer when both are used up.
    /// </summary>
    private WelfareReplyText? Refusal(Character character, TableRow offer) =>
        offer.Int("day") > DaysPassed ? WelfareReplyText.OfferClosed
        : character.Exchanges.In(Round).Of(offer.Int("id")) >= offer.Int("each") ? WelfareReplyText.OfferUsedUp
        : Sold.Of(offer.Int("id")) >= offer.Int("stock") ? WelfareReplyText.SoldOut
        : null;

    private IndexReward DescribeDay(Character character, int day)
    {
        DateOnly first = Calendar.DateOf(Round);
        // The round from the 8th ends on 8 + 7 - 1 = 14, but the one from the 22nd runs to the
        // month's last day.
        int last = first.Day == LastRoundBegins ? DateTime.DaysInMonth(first.Year, first.Month) : first.Day + Days - 1;
        TableRow[] offers = [.. Tables["srv_Exchange"].Where(offer => offer.Int("day") == day)];
        var entry = new IndexReward
        {
            index = day,
            activityTime = Dates($"{first.Day}-{last}"),
            convertNum = Amount.Join(offers.SelectMany(offer => Amount.Parse(offer.Text("cost"))).DistinctBy(cost => cost.ItemId)),
        };
        foreach (TableRow offer in offers)
        {
            // Status marks only offers used up or sold out. One still to open keeps 0, and its
            // time range tells when: day 3 of the round from the 8th gives 11-14.
            var record = new OperateReward
            {
                id = offer.Int("id"),
                cost = offer.Text("cost"),
                totalCount = offer.Int("stock"),
                totalRemain = offer.Int("stock") - Sold.Of(offer.Int("id")),
                exchangeCount = offer.Int("each"),
                exchangeRemain = offer.Int("each") - character.Exchanges.In(Round).Of(offer.Int("id")),
                opentTime = Dates($"{first.Day + day}-{last}"),
                status = Refusal(character, offer) is WelfareReplyText.OfferUsedUp or WelfareReplyText.SoldOut ? (int)RewardState.Taken : 0,
            };
            record.award.AddRange(offer.Text("items").Split(','));
            entry.wards.Add(record);
        }

        return entry;

        string Dates(string days) => $"[][{first.Month}][{days}][][]";
    }

    /// <summary>
    /// Counts sales for the whole server, so that all characters draw on the same stock.
    /// </summary>
    private sealed class ExchangeStock
    {
        public PerRound<IdCounts> Sold { get; init; } = new();
    }
}
