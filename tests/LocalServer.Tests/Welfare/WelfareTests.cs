/*
 * Checks the welfare pages: signing in, login days, online time, level and power rewards, exchange
 * offers, gift codes, recovery of missed activities and the furnaces. Most tests move the server's
 * clock, send a request and compare the reply, the bag or the red dots, often across a restart to
 * show that progress is kept. The tabs share one request and one reply type, told apart by kind,
 * so Ask, MakeUp and Exchange build the requests while List and States read the answers.
 */
using com.proto;
using static Kel.LocalServer.WelfareReplyText;

namespace Kel.LocalServer.Tests;

public sealed class WelfareTests : TradeTest
{
    private const int Sparks = 1472003;
    private const int Kiln = 1104, Errands = 1102;
    private const string Code = "CHANGGENG";

    private long Money => Bag.Count(Me, ItemIds.Money);

    [Fact]
    public void Only_today_is_signed_and_missed_days_cost_more_and_more_until_the_month_ends()
    {
        // Days are indexed from zero, so on the 16th today is index 15; 14 is yesterday and 16 is
        // tomorrow.
        Do("clock 16th", "vip 1", "give 1101001 14");
        AssertRefused(
            (Ask(WelfareKind.SignIn, WelfareAct.Sign, 14), NotToday), (Ask(WelfareKind.SignIn, WelfareAct.Sign, 16), NotToday),
            (Ask(WelfareKind.SignIn, WelfareAct.Claim, 0), NotEarned), (Ask(WelfareKind.SignedDays, WelfareAct.Claim, 0), NotEarned),
            (MakeUp(15), NotMissed), (MakeUp(16), NotMissed), (MakeUp(-1), NotMissed));

        // A page may stay open through a restart, and is answered though the server has never sent its list.
        Restart();
        Client = Return();
        Client.Send(Ask(WelfareKind.SignIn, WelfareAct.Sign, 15));
        Assert.Equal(-1, Client
            .Take<ResIndexRewardMessage>()
            .Single(list => list is { type: (int)WelfareKind.SignIn, update: true }).indexRewards[15].status);
        // Without confirm the server only names the price, here 5 bound gems, and takes nothing:
        // all 14 are still there. MakeUp sets confirm and pays, which leaves 9.
        Client.Send(Ask(WelfareKind.SignIn, WelfareAct.MakeUp, 0));
        Assert.Equal(("1101001:5", 14), (Client.Take<ResIndexRewardConfirmMessage>().Single().cost, BoundGems));
        Client.Send(MakeUp(0));
        Assert.Equal((10, 9), (Bag.Count(Me, Stone), BoundGems));
        // The second missed day is refused with 9 gems in the bag, although the first cost 5, so
        // the price has risen.
        AssertRefused((Ask(WelfareKind.SignIn, WelfareAct.Sign, 15), Taken), (MakeUp(0), NotMissed), (MakeUp(1), BagText.NotEnough));

        Client.Send(Ask(WelfareKind.SignedDays, WelfareAct.Claim, 0));
        Restart();
        Client = Return();
        // After the restart day 1 is made up (-2), day 2 missed (-4), day 16 signed (-1) and day
        // 17 still to come (0).
        Assert.Equal([-2, -4, -1, 0], States(WelfareKind.SignIn).Where((_, day) => day is 0 or 1 or 15 or 16));
        Assert.Equal(-1, States(WelfareKind.SignedDays)[0]);

        Do("clock 2nd");
        // In the new month the 1st is already missed, the 2nd can be signed (-3) and the 3rd is to
        // come. The count of signed days has started again as well.
        Assert.Equal([-4, -3, 0], States(WelfareKind.SignIn)[..3]);
        Assert.Equal(0, States(WelfareKind.SignedDays)[0]);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(365)]
    public void Every_tab_pays_once_on_a_server_of_any_age(int days)
    {
        Do($"clock +{days}d");
        Client = InWorld("后来人");
        AssertRefused(
            (Ask(WelfareKind.LoginDays, WelfareAct.Claim), Locked),
            (new ReqSingedMessage(), Locked),
            (new ReqInputGiftCodeMessage { code = Code }, Locked));
        // The level opens the pages that were locked above, and the minute gives the online tab
        // something to pay.
        Do("level 20", "clock +1m");
        foreach (WelfareKind kind in (WelfareKind[])[WelfareKind.LoginDays, WelfareKind.OnlineTime, WelfareKind.Level, WelfareKind.Power])
        {
            long before = Money;
            Client.Send(Ask(kind, WelfareAct.Claim));
            Assert.True(Money > before, $"{kind}");
            // Index 5 is a step not reached yet, while -1 and 99 lie outside the list; all three
            // must get the same refusal.
            AssertRefused(
                (Ask(kind, WelfareAct.Claim), Taken),
                (Ask(kind, WelfareAct.Claim, 5), NotEarned),
                (Ask(kind, WelfareAct.Claim, -1), NotEarned),
                (Ask(kind, WelfareAct.Claim, 99), NotEarned));
        }

        Client.Send(Exchange(0, 11));
        // These are the sparks left once the four claims and the exchange are through.
        Assert.Equal(8, Bag.Count(Me, Sparks));

        (IMessage Request, WelfareReplyText Refusal)[] others =
        [
            (Ask(WelfareKind.SignIn, WelfareAct.Sign, Calendar.DateOf(Server.Calendar.Today).Day - 1), Taken),
            (new ReqInputGiftCodeMessage { code = Code }, CodeUsed),
            (new ReqSingedMessage { type = SmeltingFeature.Common }, FurnaceHot),
            (new ReqRecoveryResourceMessage { id = Kiln }, NothingToRecover),
        ];
        foreach ((IMessage request, WelfareReplyText refusal) in others)
        {
            long before = Me.Bag.Items.Sum(item => item.Count);
            Client.Send(request);
            // Only a change is asked for, not a gain, because a recovery takes money as well as
            // giving items. The same request must then be refused, which shows that it took effect
            // once.
            Assert.NotEqual(before, Me.Bag.Items.Sum(item => item.Count));
            AssertRefused((request, refusal));
        }
    }

    [Fact]
    public void Online_minutes_count_only_while_playing_and_login_days_come_round_when_all_are_claimed()
    {
        Do("clock 0:00", "clock +9m");
        // Nine minutes reach the first step but not the second.
        Assert.Equal([-3, 0], States(WelfareKind.OnlineTime)[..2]);
        Restart();
        Server.Execute("clock +2h");
        Client = Return();
        // The two hours passed while the player was away, so the count still stands at 9; one more
        // minute makes the 10 that opens the second step.
        Assert.Equal(9, List(WelfareKind.OnlineTime).value);

        Server.Execute("clock +1m");
        Server.Advance(1.1);
        Assert.Equal((true, -3), Client.Take<ResIndexRewardMessage>().Select(list => (list.update, list.indexRewards[1].status)).Single());
        Client.Send(Ask(WelfareKind.OnlineTime, WelfareAct.Claim));
        Do("clock 0:00");
        // Midnight clears the claim along with the minutes, so the first step is back at 0 and not
        // at -1.
        Assert.Equal([0, 0], States(WelfareKind.OnlineTime)[..2]);

        // Eight days are more than the seven steps need. The surplus does not start a new round:
        // once all seven are claimed the dot is off, and only the following day counts as the
        // first of the next round.
        for (int day = 0; day < 8; day++) Do("clock +1d");
        Assert.True(Me.RedPoints[(int)WelfareDot.LoginDays]);
        for (int day = 0; day < 7; day++) Client.Send(Ask(WelfareKind.LoginDays, WelfareAct.Claim, day));
        Assert.False(Me.RedPoints[(int)WelfareDot.LoginDays]);
        Do("clock +1d");
        Assert.Equal([-3, 0], States(WelfareKind.LoginDays)[..2]);
    }

    [Fact]
    public void An_open_page_learns_of_midnight_and_of_new_power()
    {
        // Both pages are opened first, and List also takes their replies off the queue, so what is
        // found below was sent by the server unasked.
        _ = (List(WelfareKind.LoginDays), List(WelfareKind.Power));
        Server.Execute("level 40");
        Server.Execute("clock +1d");
        Server.Advance(1.1);
        ILookup<int, ResIndexRewardMessage> news = Client
            .Take<ResIndexRewardMessage>()
            .Where(list => list.update)
            .ToLookup(list => list.type);
        // Single demands one message for each tab. The login list now shows two days ready to
        // claim, yesterday's and today's.
        Assert.Equal(
            [-3, -3, 0], news[(int)WelfareKind.LoginDays].Single().indexRewards.Take(3).Select(day => day.status));
        Assert.Equal(-3, news[(int)WelfareKind.Power].Single().indexRewards[2].status);
    }

    [Fact]
    public void An_offer_is_open_from_its_day_to_the_end_of_the_round_and_has_its_limits()
    {
        Do("clock 22nd", $"give {Sparks} 3");
        AssertRefused(
            (Exchange(0, 11), BagText.NotEnough),
            (Exchange(6, 71), OfferClosed),
            (Exchange(0, 71), OfferClosed),
            (Exchange(0, 0), OfferClosed));

        // The 22nd is day 0 of this round, so six days later day 6 opens and its offer can be
        // bought.
        Do("clock +6d", $"give {Sparks} 100");
        Client.Send(Exchange(6, 71));
        AssertRefused((Exchange(6, 71), OfferUsedUp));
        for (int other = 1; other < 20; other++)
        {
            // The player's purchases are kept under the day the round began, six days back.
            // Clearing them lets one character stand in for nineteen further buyers.
            Me.Exchanges.In(Server.Calendar.Today - 6).Clear();
            Do($"give {Sparks} 50");
            Client.Send(Exchange(6, 71));
        }

        // With the player's own limit cleared once more, only the stock shared by the whole server
        // can refuse: 1 and 19 purchases have used up all 20.
        Me.Exchanges.In(Server.Calendar.Today - 6).Clear();
        AssertRefused((Exchange(6, 71), SoldOut));
        Do("clock 1st");
        AssertRefused((Exchange(6, 71), OfferClosed));
        // By the 1st a new round has begun, so the offer is closed again while its stock is back
        // at 20.
        Assert.Equal(20, List(WelfareKind.Exchange).indexRewards[6].wards[0].totalRemain);
    }

    [Fact]
    public void The_code_on_the_notice_board_pays_once_and_guessing_is_stopped()
    {
        Assert.Contains(Server.Tables["srv_Notice"], notice => notice.Text("content").Contains(Code));
        // Each unknown code counts as a miss. Once the limit is reached even the right code is
        // refused, and connecting again does not help.
        for (int guess = 0; guess < GiftCodeFeature.MostMisses; guess++)
        {
            AssertRefused((new ReqInputGiftCodeMessage { code = $"{guess}" }, CodeUnknown));
        }

        Disconnect();
        Client = Return();
        AssertRefused((new ReqInputGiftCodeMessage { code = Code }, TooManyCodes));

        Disconnect();
        // After 301 seconds the misses no longer count. The code is then accepted with spaces
        // around it and in mixed case.
        Server.Advance(301);
        Client = Return();
        Client.Send(new ReqInputGiftCodeMessage { code = " changGeng " });
        Assert.Equal(30, BoundGems);
        AssertRefused((new ReqInputGiftCodeMessage { code = Code }, CodeUsed));
    }

    [Fact]
    public void What_was_left_undone_on_three_days_is_sold_once()
    {
        Assert.True(Me.RedPoints[(int)WelfareDot.Recovery]);
        // The tuple is evaluated from left to right, so the dot is read after the list has been
        // requested, which is what puts it out.
        Assert.Equal((1, 1, false), (Missed()[Kiln], Missed()[Errands], Me.RedPoints[(int)WelfareDot.Recovery]));
        Me.Activities[Kiln] = new ActivityTally(Server.Calendar.Today, 1);
        Restart();
        Server.Execute("clock +2d");
        Client = Return();
        Assert.True(Me.RedPoints[(int)WelfareDot.Recovery]);
        // The counts fit two kiln uses and twenty errands a day. Kiln: 1 from before, 1 left of
        // the day with one use done, and 2 of the day after make 4. Errands: 1 + 20 + 20 = 41.
        Assert.Equal((4, 41), (Missed()[Kiln], Missed()[Errands]));
        Do("clock +9d");
        // Only three days are kept, however long the absence: 3 times 2 is 6.
        Assert.Equal(6, Missed()[Kiln]);

        var half = new ReqRecoveryResourceMessage { id = Kiln };
        AssertRefused((half, BagText.NotEnough), (new ReqRecoveryResourceMessage { id = 7 }, NothingToRecover));
        Do("give 1103001 900", "give 1101001 1000");
        Client.Send(half);
        // The 900 money is used up for six stones, one for each missed use.
        Assert.Equal((0, 6, 0), (Money, Bag.Count(Me, Stone), Missed()[Kiln]));
        AssertRefused((half, NothingToRecover));

        Client.Send(new ReqResourceRecoveryListMessage());
        // Price and yield are read before buying, since the purchase empties the list. Money is 0
        // at this point, so all of it afterwards must come from dropItems.
        ResourceRecoveryRecord all = Client.Take<ResResourceRecoveryListMessage>().Single().allRecovery!;
        Client.Send(new ReqRecoveryResourceMessage { id = RecoveryFeature.Everything, recoveryAll = true });
        Assert.Equal(1000 - Amount.Parse(all.wholeCost)[0].Count, BoundGems);
        Assert.Contains(Amount.Money(Money), Amount.Parse(all.dropItems));
    }

    [Fact]
    public void The_furnaces_keep_their_pause_their_prices_and_their_days()
    {
        ReqSingedMessage common = new() { type = SmeltingFeature.Common };
        ReqSingedMessage advanced = new() { type = SmeltingFeature.Advanced };
        Client.Send(common);
        // Waiting shows the ids without taking the messages, so the order can be checked first:
        // the furnace's new state has to arrive before the result.
        Assert.Equal(
            [Protos_Activity.ResSingedData, Protos_Activity.ResSinged],
            Client.Waiting.Select(id => (Protos_Activity)id).Where(id => id is Protos_Activity.ResSinged or Protos_Activity.ResSingedData));
        ResSingedMessage result = Client.Take<ResSingedMessage>().Single();
        Assert.Equal(Amount.Parse(result.reward)[0].Count * result.mul, Money);

        // The day's first advanced smelting succeeds without any gems; the next one is refused
        // until they are given.
        Client.Send(advanced);
        AssertRefused(
            (common, FurnaceHot), (advanced, BagText.NotEnough), (new ReqSingedMessage { type = 2 }, NoSmeltsLeft));
        Do("give 1101001 300");
        for (int use = 1; use < 10; use++) Client.Send(advanced);
        // Nine paid uses take 225 of the 300 gems. With the free one that makes ten, and the
        // eleventh is refused.
        Assert.Equal(75, BoundGems);
        AssertRefused((advanced, NoSmeltsLeft));

        Do("clock +1d");
        foreach (ReqSingedMessage request in (ReqSingedMessage[])[common, advanced]) Client.Send(request);
        // A new day ends the pause and makes the first advanced use free again, so both requests
        // are answered and the gems stay at 75.
        Assert.Equal((2, 75), (Client.Take<ResSingedMessage>().Count, BoundGems));
    }

    private static ReqIndexRewardMessage Ask(WelfareKind kind, WelfareAct act, int index = 0) =>
        new() { type = (int)kind, act = (int)act, index = index };

    private static ReqIndexRewardMessage MakeUp(int day) =>
        new() { type = (int)WelfareKind.SignIn, act = (int)WelfareAct.MakeUp, index = day, confirm = true };

    /// <summary>
    /// The index is the day within the round, counted from 0, and operateId names the offer; the
    /// server checks that the two belong together.
    /// </summary>
    private static ReqIndexRewardMessage Exchange(int day, int offer) =>
        new() { type = (int)WelfareKind.Exchange, act = (int)WelfareAct.Exchange, index = day, operateId = offer };

    /// <summary>
    /// Takes every waiting reply of this type, pushed updates and other kinds included, so a test
    /// that looks for an update must do so before calling this. The last one of the kind is the
    /// answer to this request.
    /// </summary>
    private ResIndexRewardMessage List(WelfareKind kind)
    {
        Client.Send(Ask(kind, WelfareAct.List));
        return Client.Take<ResIndexRewardMessage>().Last(list => list.type == (int)kind);
    }

    /// <summary>
    /// Status by entry: 0 is not reached, -1 taken, -2 made up, -3 ready to claim and -4 missed.
    /// </summary>
    private long[] States(WelfareKind kind) => [.. List(kind).indexRewards.Select(entry => entry.status)];

    /// <summary>
    /// Times left to recover by activity id. Asking has a side effect, as it puts out the recovery
    /// dot.
    /// </summary>
    private Dictionary<int, int> Missed()
    {
        Client.Send(new ReqResourceRecoveryListMessage());
        return Client.Take<ResResourceRecoveryListMessage>()[^1].records.ToDictionary(
            record => record.id, record => record.times);
    }
}
