/*
 * Drives the timed events through a client's requests: login gifts, fireworks, wishes, word
 * exchanges, races, shares and doubled rewards. Tests move the server clock to cross days, rounds
 * and phases, and restart the server to see that progress is kept. Claims sends a claim and tells
 * whether it was granted, List and Phase fetch the present pages, and Slay measures one kill. A
 * restart makes the old connection useless, so Client has to be replaced by what ComeBack or
 * Return gives.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class EventTests : DungeonTest
{
    private const int Rocket = 1473001, Paper = 1473002, Token = 1488000, Mirror = 1901002, FirstWord = 1473011;
    /// <summary>
    /// These go into type1 of a claim, and the numbers below into its hid, which picks the single
    /// reward.
    /// </summary>
    private const int LoginGift = 2, Fireworks = 4, Words = 1;
    private const int FirstGift = 270101, TwoWordsForPapers = 270203, LevelTen = 270015, LevelFortyFive = 270017, FirstPlace = 270011;

    public EventTests()
    {
        Client = InTown(30);
        // A fixed hour makes the later steps land where they should: 16 minutes on is 12:16, and
        // the doubled minutes are tried at 12:45.
        Server.Execute("clock 12:00");
    }

    private HeadlessClient Client { get; set; }

    /// <summary>
    /// Looked up by name at each use, so after a restart it gives the character of the running
    /// server and not an object of the old one.
    /// </summary>
    private Character Me => Server.Roster.Named("提灯")!;

    [Fact]
    public void On_every_day_of_a_year_each_kind_has_one_event_that_can_be_drawn_from()
    {
        Give(ItemIds.BoundGems, 10_000);
        for (int day = 0; day <= 365; day++, Server.Execute("clock +1d"))
        {
            Assert.All(Enum.GetValues<EventKind>(), kind =>
                Assert.Equal(kind == EventKind.Race ? 4 : 1, Server.Get<EventFeature>().Running(kind).Count()));
            // The events are counted on all 366 days, but claims are tried on three. The clock
            // still moves on after this continue, as the step belongs to the loop header.
            if (day is not (0 or 8 or 365)) continue;

            // The first pass uses the constructor's client; the later ones need a new login,
            // because each claiming pass ends by disconnecting.
            Client = day == 0 ? Client : ComeBack();
            long tokens = Held(Token);
            // The gift's id is read from the page, as it differs between rounds; one entry is
            // expected, since this is the first login of the round.
            Assert.True(Claims(EventModule.LimitedTime, LoginGift, Assert.Single(List(EventModule.LimitedTime)[0].datas).hdid));
            Assert.True(Claims(EventModule.LimitedTime, Fireworks, 1)
                && Claims(EventModule.Wish)
                && Claims(EventModule.Race, hid: LevelTen));
            Client.Send(new ReqBuyHappyBusinessMessage { type2 = Phase().type2 });
            // The draws and the share together must bring three tokens.
            Assert.Equal(tokens + 3, Held(Token));
            Disconnect();
        }
    }

    [Fact]
    public void What_is_repeated_unearned_unpaid_or_miscounted_is_refused_and_costs_nothing()
    {
        // Claimed beforehand so that the same two can be refused as repeats below, and before the
        // restart so that the refusal rests on saved state.
        Assert.True(Claims(EventModule.LimitedTime, LoginGift, FirstGift) && Claims(EventModule.Race, hid: LevelTen));
        Client = ComeBack();
        (EventModule Module, int Type, int Id, Enum Reason)[] cases =
        [
            (EventModule.LimitedTime, LoginGift, FirstGift, EventText.Claimed),
            (EventModule.LimitedTime, LoginGift, FirstGift + 1, EventText.NotEarned),
            (EventModule.LimitedTime, Fireworks, 2, EventText.OneOrTen),
            (EventModule.LimitedTime, Fireworks, -1, EventText.OneOrTen),
            (EventModule.LimitedTime, Fireworks, 10, BagText.NotEnough),
            (EventModule.LimitedTime, 6, 0, EventText.NotEarned),
            (EventModule.Carnival, Words, TwoWordsForPapers, BagText.NotEnough),
            (EventModule.Carnival, Words, 7, EventText.Over),
            (EventModule.Race, 0, LevelTen, EventText.Claimed),
            (EventModule.Race, 0, LevelFortyFive, EventText.NotEarned),
            (EventModule.Race, 0, FirstPlace, EventText.NotEarned),
            ((EventModule)4, 0, 0, EventText.Over),
        ];
        // Counted after the two granted claims, so every refusal below, including the wish at
        // level 9, must leave this sum unchanged.
        long before = Me.Bag.Items.Sum(item => item.Count);
        foreach ((EventModule module, int type, int id, Enum reason) in cases)
        {
            // Claims discards older messages before it sends, so the reason checked next belongs
            // to this very case.
            Assert.False(Claims(module, type, id));
            AssertTold(Client, reason);
        }

        Server.Execute("level 9");
        Assert.False(Claims(EventModule.Wish));
        AssertTold(Client, EventText.LevelTooLow);
        Assert.Equal(before, Me.Bag.Items.Sum(item => item.Count));
    }

    [Fact]
    public void A_gift_waits_for_the_days_on_which_one_came_and_a_window_of_the_last_round_buys_nothing()
    {
        Server.Advance(0.2);
        Assert.True(Me.RedPoints[330]);
        Disconnect();
        Restart();
        Server.Execute("clock +2d");
        Client = Return();
        // He was there on the first and third day of the round; the second, when he was away, has
        // no gift.
        Assert.Equal([FirstGift, FirstGift + 2], List(EventModule.LimitedTime)[0].datas.Select(day => day.hdid));

        // An open page is told of the next day.
        Server.Execute("clock +1d");
        Assert.Equal(
            (FirstGift + 3, 0), Client.Take<ResLingquMessage>().Select(news => (news.hid, (int)news.value1)).Single());

        Server.Advance(0.2);
        Give(Rocket, 1);
        // Two, one and four days make seven, which puts the clock into the next round while the
        // client still shows the last one.
        Server.Execute("clock +4d");
        Assert.False(Claims(EventModule.LimitedTime, Fireworks, 1));
        AssertTold(Client, EventText.Over);
        // The refused claim keeps the rocket and brings the new page unasked. With that page the
        // same claim is granted on the next line.
        Assert.Equal((1, 2), (Held(Rocket), Assert.Single(Client.Take<ResKaifuKHAllMessage>()).infos[1].type2));
        Assert.True(Claims(EventModule.LimitedTime, Fireworks, 1));

        // Three days' gifts were left, with three, two and two rockets, and three goals of races with four.
        Assert.Equal(11, Me.Mails.SelectMany(mail => mail.Attachments).Where(item => item.ModelId == Rocket).Sum(item => item.Count));
    }

    [Fact]
    public void Wishing_ends_with_one_great_reward_within_the_target_until_the_next_round()
    {
        // More paper than the 35 wishes allowed at most, so the loop ends by fulfilment and not
        // for want of paper.
        Give(Paper, 40);
        int wishes = 0;
        while (Claims(EventModule.Wish)) wishes++;

        AssertTold(Client, EventText.WishFulfilled);
        Assert.InRange(wishes, 15, 35);
        // Each wish costs one paper: after 20 wishes, 20 would be left. A value3 of -1 marks the
        // wish as fulfilled, and the new round sets it back to 0.
        Assert.Equal(
            (1, 40 - wishes, wishes, -1), (Held(Mirror), Held(Paper), List(EventModule.Wish)[0].value2, List(EventModule.Wish)[0].value3));
        Server.Execute("clock +7d");
        Assert.Equal((0, 0), (List(EventModule.Wish)[0].value2, List(EventModule.Wish)[0].value3));
    }

    [Fact]
    public void A_wish_has_its_dot_only_while_the_paper_for_it_is_in_the_bag()
    {
        Give(Paper, 1);
        Server.Advance(0.2);
        Assert.True(Me.RedPoints[333]);

        // Takes the paper without a wish, so the dot has to follow the bag and not the claims.
        Bag.Take(Me, Me.Bag.Items.Single(item => item.ModelId == Paper).Id, 1);
        Server.Advance(0.2);
        Assert.False(Me.RedPoints[333]);
    }

    [Fact]
    public void Monsters_leave_every_word_and_an_exchange_stops_at_its_number()
    {
        for (int kill = 0; kill < 800; kill++) Slay();
        // Counts the different words among the drops on the ground, numbers 1473011 to 1473014;
        // four distinct ones mean that none is missing.
        Assert.Equal(4, PlayerOf(Client).Line!.Entities
            .OfType<Drop>()
            .Select(drop => drop.Amount.ItemId)
            .Where(item => item is >= FirstWord and < FirstWord + 4).Distinct().Count());

        // Six pairs for an exchange that stops after five: one word of the kind is left and ten
        // papers have come, two for each exchange. The dot goes out although a pair remains.
        Give(FirstWord + 2, 6);
        Give(FirstWord + 3, 6);
        Server.Advance(0.2);
        Assert.True(Me.RedPoints[331]);
        while (Claims(EventModule.Carnival, Words, TwoWordsForPapers)) { }

        AssertTold(Client, EventText.NoExchangesLeft);
        Server.Advance(0.2);
        Assert.Equal((10, 1, false), (Held(Paper), Held(FirstWord + 2), Me.RedPoints[331]));
    }

    [Fact]
    public void A_race_that_ends_while_the_server_is_down_pays_its_places_and_what_was_left_of_its_goals_once()
    {
        Server.Execute("level 59");
        Assert.True(Claims(EventModule.Race, hid: LevelTen));
        Client.Send(new ReqShowTopMessage { group = 1 });
        Assert.Equal(1, Assert.Single(Client.Take<ResShowTopMessage>()).level);

        Disconnect();
        // The clock passes the end of the race with nobody connected, so the settlement falls to
        // the next start.
        Server.ShiftClock(7 * Calendar.Day);
        Restart();
        // A second start must not pay again; Assert.Single below would find two prizes.
        Restart();
        Mail prize = Assert.Single(
            Me.Mails, mail => mail.SubjectId == (int)EventText.RaceSubject && mail.Values[0] == "冲级登高");
        Assert.Equal(120, prize.Attachments.Single(item => item.ModelId == ItemIds.BoundGems).Count);

        // Two goals of levels were left, with two and three rockets, and two of power.
        Assert.Equal(8, Me.Mails.SelectMany(mail => mail.Attachments).Where(item => item.ModelId == Rocket).Sum(item => item.Count));
    }

    [Fact]
    public void Shares_are_limited_until_the_last_minutes_and_a_sold_out_phase_has_one_winner()
    {
        Give(ItemIds.BoundGems, 1000);
        // Keeps the type2 of the first phase, so the same message is refused as PhaseOver once
        // that phase has ended.
        var buy = new ReqBuyHappyBusinessMessage { type2 = Phase().type2 };
        // Sends 41 purchases, one more than the 40 shares of a phase, so the last is refused in
        // any case. Checks its reason and returns how many were granted.
        int BuyAll(Enum reason)
        {
            Client.Discard();
            for (int i = 0; i < 41; i++) Client.Send(buy);
            Assert.Equal(ServerTexts.IdOf(reason), Client.Take<ResPopMessage>()[^1].contentID);
            return Client.Take<ResBuyHappyBusinessMessage>().Count;
        }

        Client.Send(buy);
        AssertTold(Client, EventText.Drawn);
        // With the one bought before, four more make the limit of five.
        Assert.Equal(4, BuyAll(EventText.OwnLimit));
        Client = ComeBack();
        Server.Execute("clock +16m");
        // The five from before the restart still count. The total is not fixed at 40, because
        // others may buy shares too, but each of his must have cost 8 gems.
        int bought = 5 + BuyAll(EventText.SoldOut);
        Assert.Equal((40, bought, 1000 - 8 * bought), (Phase().allBuy, Phase().myBuy, Held(ItemIds.BoundGems)));

        Server.Execute("clock +5m");
        Assert.Equal(0, BuyAll(EventText.PhaseOver));
        string winner = Assert.Single(Phase().history).playrName;
        Assert.NotNull(Server.Roster.Named(winner));
        // The prize mail must come to him if he won, and must not if another did.
        Assert.Equal(winner == Me.Name ? 1 : 0, Me.Mails.Count(mail => mail.SubjectId == (int)EventText.SnapUpSubject));
    }

    [Fact]
    public void Kills_give_twice_the_experience_only_in_the_doubled_minutes()
    {
        long plain = Slay();
        Server.Execute("clock 12:45");
        Assert.Equal(2 * plain, Slay());
        // The same minute two days later is not doubled, so the day counts as well as the hour.
        Server.Execute("clock +2d");
        Assert.Equal(plain, Slay());
    }

    [Fact]
    public void A_named_dungeon_pays_twice_and_says_so()
    {
        const int Siege = 3031, Stardust = 1400003, Purse = 777;
        (int Mark, long Listed, long Gained, long Exp, int Purses) Win()
        {
            long held = Held(Stardust);
            // Slay raises him to level 45; the old level is put back at the end so that both wins
            // start alike.
            int level = Me.Level;
            DungeonRun run = Enter(Client, Siege);
            long exp = Slay(Purse);
            // Counted before the dungeon is cleared. The purse's odd sum tells it from other
            // money, and doubling must leave two purses of 777, not one of 1554.
            int purses = run.Line.Entities.OfType<Drop>().Count(drop => drop.Amount == Amount.Money(Purse));
            Clear(Client, run);
            ResInstanceFinishMessage result = Assert.Single(Client.Take<ResInstanceFinishMessage>());
            long gained = Held(Stardust) - held;
            Client.Send(new ReqQuitInstanceMessage { id = run.Line.Id });
            Client.LoadMap();
            Server.Execute($"level {level}");
            return (result.isDouble, result.rewardRecords.Single(reward => reward.modelid == Stardust).num, gained, exp, purses);
        }

        var plain = Win();
        Server.Execute("clock +2d");
        Assert.Equal((1, 1, 1, 1), (plain.Mark, plain.Listed, plain.Gained, plain.Purses));
        Assert.Equal((2, 2, 2, 2 * plain.Exp, 2), Win());
    }

    private long Held(int item) => Bag.Count(Me, item);

    private void Give(int item, int count) => Server.Execute($"give {item} {count}");

    private HeadlessClient ComeBack()
    {
        Restart();
        return Return();
    }

    /// <summary>Returns the experience that a gnat gives.</summary>
    private long Slay(long money = 0)
    {
        // Level and experience are set first, so that what he has afterwards is the gain of this
        // kill alone. He stays at level 45, and the client's waiting messages are dropped.
        Player player = PlayerOf(Client);
        Server.Get<LevelFeature>().SetLevel(Me, 45);
        Me.Exp = 0;
        Monster gnat = Server.Get<WorldFeature>().MakeMonster(60101, player.Position)!;
        gnat.Money = money;
        player.Line!.Add(gnat);
        Server.Get<Combat>().Hurt(player, gnat, gnat.Hp);
        Client.Discard();
        return Me.Exp;
    }

    /// <summary>
    /// A granted claim is answered by exactly one ResLingquMessage. After a refusal the other
    /// messages stay with the client, so a caller can still check the reason.
    /// </summary>
    private bool Claims(EventModule module, int type = 0, int hid = 0)
    {
        Client.Discard();
        Client.Send(new ReqLingquMessage { moduleType = (int)module, type1 = type, hid = hid });
        return Client.Take<ResLingquMessage>().Count == 1;
    }

    private List<KaifuKHDatas> List(EventModule module)
    {
        // Pages may also arrive unasked, so the last one is taken as the answer to this request.
        Client.Send(new ReqKaifuKHAllMessage { moduleType = (int)module });
        return Client.Take<ResKaifuKHAllMessage>()[^1].infos;
    }

    private ResHappyBusinessAllMessage Phase()
    {
        Client.Send(new ReqHappyBusinessAllMessage());
        return Client.Take<ResHappyBusinessAllMessage>()[^1];
    }
}
