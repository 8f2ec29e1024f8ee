/*
 * Checks what paid orders bring: gems and VIP levels, goals, cards that pay daily, trial cards and
 * investments. Recharge places an order and lets the server's time run until it can be completed;
 * the other helpers only build requests that a test sends or expects to be refused. Time is moved
 * by clock commands or restarts, since most rewards depend on the day. Rewards reach the player
 * either by a claim or, when a day was missed, by mail, so both places are counted.
 */
using System.Net;
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class RechargeTests : TradeTest
{
    private const int SmallPack = 1, MiddlePack = 2, WeekCard = 7;
    private const int FirstTier = 101, DailyGoal = 201, SingleGoal = 301;
    /// <summary>
    /// The red point of a rewards page is this number plus the page's value.
    /// </summary>
    private const int RewardsFlag = 290;

    [Fact]
    public void An_order_pays_once_and_a_pack_is_doubled_only_the_first_time()
    {
        string order = Recharge(MiddlePack);
        // The first purchase gives 300 gems twice, but counts only 300 towards the VIP level.
        Assert.Equal((600, 0, 2, 300), (Gems, BoundGems, Me.VipLevel, Me.VipExp));
        // Completing the same order again is refused, so the order id guards against a second
        // payment.
        Assert.False(Server.Get<BillingFeature>().Complete(Me, order));

        Restart();
        Client = Return();
        Recharge(MiddlePack);
        // Now 300 gems come undoubled with 15 bound gems. The restart in between shows that the
        // mark of the first purchase is saved.
        Assert.Equal((900, 15, 2, 600), (Gems, BoundGems, Me.VipLevel, Me.VipExp));
    }

    [Fact]
    public void An_order_that_was_placed_as_the_game_closed_comes_with_the_next_start()
    {
        // No time passes before the restart, so the order is still open when the server closes.
        Client.Send(new ReqBillingOrderMessage { bid = SmallPack });
        Restart();
        Server.Advance(1.1);
        Client = Return();
        Assert.Equal(120, Gems);
    }

    [Fact]
    public void The_chat_tells_of_the_first_charge_until_there_was_one()
    {
        Assert.Equal((0, 1), (NewsAt(23), NewsAt(24)));
        Recharge(SmallPack);
        // Back below the threshold, so that reaching 24 is a level gained once more and only the
        // charge can explain the silence.
        Do("level 23");
        Assert.Equal(0, NewsAt(24));

        int NewsAt(int level)
        {
            Client.Discard();
            Server.Execute($"level {level}");
            return Client.Take<Chat_ResChatMessage>().Count(static line => line.function == 71);
        }
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 120)]
    public void A_server_that_listens_for_others_leaves_orders_to_its_operator_unless_told_otherwise(bool isFree, int gems)
    {
        ServerOptions alone = Server.Options;
        // Only the address and the free recharge differ; all other options are carried over from
        // the first server.
        StartAnew(alone with { Address = IPAddress.Any, FreeRecharge = isFree });
        string order = Recharge(SmallPack);
        Assert.Equal(gems, Gems);

        StartAnew(alone);
        Server.Advance(1.1);
        // An order left open under the listening server stays open even when the server runs alone
        // again. Only the operator's command below completes it.
        Assert.Equal(gems, Gems);

        if (!isFree) Do($"order {order}");
        Assert.Equal(120, Gems);

        void StartAnew(ServerOptions options)
        {
            // The client and the old server go first, because the new server starts with nearly
            // the same options.
            Disconnect();
            Server.Dispose();
            Server = GameServer.Start(options);
            Client = Return();
        }
    }

    [Fact]
    public void Goals_cards_and_gifts_are_paid_once_and_daily_ones_once_a_day()
    {
        AssertRefused(
            (new ReqBillingOrderMessage { bid = 99 }, ItemText.NotSold),
            (Claim(FirstTier), BillingText.NotReached),
            (Claim(WeekCard), BillingText.NotReached),
            (Claim(SmallPack), BillingText.NotReached),
            (new ReqBuyVipRewardMessage { vipLevel = 1 }, VipText.TooLow));

        // Two week cards are bought on the same day, which must lengthen the time and not double
        // the daily payment.
        foreach (int entry in (int[])[WeekCard, WeekCard, SmallPack]) Recharge(entry);
        Assert.True(Me.RedPoints[RewardsFlag + (int)ChargePage.Cards]);
        foreach (int goal in (int[])[FirstTier, DailyGoal, WeekCard]) Client.Send(Claim(goal));
        Client.Send(new ReqBuyVipRewardMessage { vipLevel = 1 });
        // The 40 bound gems are a single day of the card, although two cards were bought.
        Assert.Equal((40, 1, 0), (BoundGems, Bag.Count(Me, 1301113), Bag.Count(Me, 1301213)));
        Assert.False(Me.RedPoints[RewardsFlag + (int)ChargePage.Cards]);
        AssertRefused(
            (Claim(FirstTier), BillingText.Claimed),
            (Claim(DailyGoal), BillingText.Claimed),
            (Claim(WeekCard), BillingText.Claimed),
            (Claim(SingleGoal), BillingText.NotReached),
            (new ReqBuyVipRewardMessage { vipLevel = 1 }, VipText.GiftTaken));

        // The second card has lengthened the first.
        Do("clock +13d");
        Client.Send(Claim(WeekCard));
        // Day 14 is the last of 7 + 7 days and still pays. Claims for the days between were not
        // made, so they do not show here.
        Assert.Equal(80, BoundGems);
        Do("clock +1d");
        // After the card's end it counts as not reached. The single goal stays claimed for good,
        // while the daily one has to be reached again.
        AssertRefused(
            (Claim(FirstTier), BillingText.Claimed), (Claim(DailyGoal), BillingText.NotReached), (Claim(WeekCard), BillingText.NotReached));
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_goal_that_was_reached_and_not_claimed_by_midnight_comes_by_mail(bool isClaimed, int sent)
    {
        const int GoalsItem = 1230004;
        Recharge(SmallPack);
        if (isClaimed) Client.Send(Claim(DailyGoal));
        // Two midnights pass, so a goal that was mailed at the first must not be mailed again at
        // the second.
        Do("clock +1d", "clock +1d");
        Assert.Equal(sent, Me.Mails.SelectMany(static mail => mail.Attachments).Count(static item => item.ModelId == GoalsItem));
    }

    [Fact]
    public void A_card_brings_all_that_it_promises_however_seldom_one_comes()
    {
        Recharge(WeekCard);
        Client.Send(Claim(WeekCard));
        Restart(daysLater: 3);
        // Day 1 was claimed and day 4 is still open, so the mails hold days 2 and 3. They are
        // counted before the player returns.
        Assert.Equal(2 * 40, Sent());
        Client = Return();
        Client.Send(Claim(WeekCard));

        // Other letters bring 15 for the time online, and 20 with a day's gift.
        Restart(daysLater: 30);
        // Days 1 and 4 were claimed by hand; days 2, 3, 5, 6 and 7 came by mail. That makes seven
        // payments of 40, and none for the weeks after.
        Assert.Equal((2 * 40, 5 * 40 + 35), (BoundGems, Sent()));

        long Sent() => Me.Mails
            .SelectMany(static mail => mail.Attachments)
            .Where(static item => item.ModelId == ItemIds.BoundGems).Sum(static item => item.Count);
    }

    [Fact]
    public void A_trial_card_lends_a_level_beside_the_earned_one_and_a_second_prolongs_it()
    {
        const int Card = 1218001;
        // Two cards are used, and the third is kept for the refusal at the end.
        Do($"give {Card} 3");
        Client.Send(UseCard());
        Client.Send(UseCard());
        Restart();
        Client = Return();
        PlayerAttribute shown = Client.Take<ResPlayerInfoMessage>()[^1].playerAttribute!;
        Assert.Equal((2, 0, 2), (Me.VipLevel, shown.vipLevel, shown.vipLevelTmp));

        Recharge(SmallPack);
        // The higher of the lent and the earned level counts, so earning level 1 does not end the
        // lent level 2.
        Assert.Equal((2, 1), (Me.VipLevel, Me.EarnedVipLevel));
        Do("clock +3h");
        Assert.Equal(2, Me.VipLevel);
        // With the three hours before, this makes four hours and a minute, past the end of both
        // cards.
        Server.Execute("clock +61m");
        // The end is announced while the server's time runs, so a moment has to pass after the
        // clock was set.
        Server.Advance(1.1);
        AssertTold(Client, VipTrialText.Ended);
        Assert.Equal(1, Me.VipLevel);

        Do("vip 2");
        AssertRefused((UseCard(), VipTrialText.Needless));

        ReqUseGoodBackpackMessage UseCard() =>
            new() { useType = 1, gID = Me.Bag.Items.Single(item => item.ModelId == Card).Id, count = 1 };
    }

    [Fact]
    public void A_higher_grade_of_the_plan_costs_the_difference_and_pays_the_difference()
    {
        Do("give 1102001 1280");
        AssertRefused(
            (Return(ChargePage.Plan, 101), BillingText.NotReached), (Invest(ChargePage.Plan, 4), ItemText.NotSold));
        foreach (int grade in (int[])[1, 2, 3])
        {
            Client.Send(Invest(ChargePage.Plan, grade));
            Client.Send(Return(ChargePage.Plan, grade * 100 + 1));
        }

        // The three grades together cost 1280 and pay 1280, so each upgrade took and returned only
        // its difference to the grade before.
        Assert.Equal((0, 1280), (Gems, BoundGems));
        // A lower grade cannot be bought after a higher one. A return that was already paid is
        // answered with NotReached, where goals answer Claimed.
        AssertRefused(
            (Invest(ChargePage.Plan, 2), BillingText.AlreadyInvested),
            (Return(ChargePage.Plan, 301), BillingText.NotReached),
            (Return(ChargePage.Plan, 202), BillingText.NotReached),
            (Return(ChargePage.Plan, 304), BillingText.NotReached));
    }

    [Fact]
    public void The_vip_investment_pays_only_for_today_forgets_the_last_cycle_and_runs_out()
    {
        const ChargePage Vip = ChargePage.VipInvestment;
        Do("give 1102001 1000");
        AssertRefused((Invest(Vip, 1), VipText.TooLow));
        Do("vip 2");
        Client.Send(Invest(Vip, 1));
        Client.Send(Return(Vip, 1));
        AssertRefused(
            (Invest(Vip, 1), BillingText.AlreadyInvested),
            (Return(Vip, 1), BillingText.NotReached),
            (Return(Vip, 2), BillingText.NotReached));

        Do("clock +6d");
        Client.Send(Return(Vip, 7));
        // The first figure is the running day and the text lists the days already paid. Days 2 to
        // 6 were missed and stay unpaid.
        Assert.Equal((7, "1,7"), Shown());
        Do("clock +1d");
        // Day 8 opens a new cycle of seven with an empty list, so return 1 can be claimed again.
        Assert.Equal((8, ""), Shown());
        Client.Send(Return(Vip, 1));
        // The investment cost 280 of the 1000 gems, and three returns have paid 30 each.
        Assert.Equal((720, 90), (Gems, BoundGems));
        Do("clock +21d");
        // Day 29 is past the four cycles of seven days, so nothing is running any more.
        Assert.Equal((0, ""), Shown());

        // The next one owes all of its days.
        Client.Send(Invest(Vip, 1));
        Client.Send(Return(Vip, 1));
        Assert.Equal((440, 120), (Gems, BoundGems));

        (int, string) Shown()
        {
            Client.Send(new ReqLoadPlayerDataMessage { type1 = (int)DataGroup.RechargeWelfare });
            BillingActivityInfos group = Client.Take<ResBillingActivityMessage>()[^1].groupInfos.Single(page => page.type1 == (int)Vip);
            return (group.info!.type3, string.Join(',', group.infos.Select(day => day.bid)));
        }
    }

    private static ReqBillingActivityReplyMessage Claim(int id) => new() { bid = id };

    private static ReqBuyInvestMessage Invest(ChargePage page, int what) => new() { type1 = (int)page, type2 = what };

    /// <summary>
    /// Shares its name with the inherited Return() that brings the player back; the arguments
    /// decide which one is called.
    /// </summary>
    private static ReqInvestReplyMessage Return(ChargePage page, int id) => new() { type1 = (int)page, bid = id };

    /// <summary>
    /// Gives back the order id even when the order stays unpaid. Single allows no other order reply
    /// to be waiting.
    /// </summary>
    private string Recharge(int entry)
    {
        Client.Send(new ReqBillingOrderMessage { bid = entry });
        Server.Advance(1.5);
        return Client.Take<ResBillingOrderMessage>().Single().orderId;
    }
}
