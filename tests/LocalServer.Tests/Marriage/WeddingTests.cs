/*
 * Tests the booking of a wedding, the feast on the lawn of map 600 and what becomes of a wedding
 * that is not held. The constructor marries the pair, which earns them one wedding to book. A test
 * then calls Book, moves the clock into the period with Skip, brings people over with GoToLawn and
 * eats with Taste. Tables and BotsOnLawn look at the groom's present line, so he has to be in the
 * right place before they are read.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class WeddingTests : CoupleTest
{
    /// <summary>
    /// Periods are half an hour apart: 24 begins at 12:05, and 40, used further down, at 20:05.
    /// </summary>
    private const int FivePastNoon = 24;
    /// <summary>
    /// Book returns this for a refused period, and BookedPeriod returns the same value when there
    /// is no booking.
    /// </summary>
    private const int Refused = -1;
    private const int Own = 0;
    private const int Taken = 1;
    private const int Table = 60080;
    private const int Firework = 1430001;

    public WeddingTests() => Marry(Groom, Bride);

    /// <summary>
    /// Read anew at each call, so it follows the groom to another line and shows tables that have
    /// since been set or cleared.
    /// </summary>
    private Monster[] Tables =>
        [.. PlayerOf(Groom).Line!.Entities.OfType<Monster>().Where(thing => thing.ModelId == Table)];

    [Fact]
    public void A_period_goes_to_one_couple_and_a_couple_has_one_booking()
    {
        (HeadlessClient he, HeadlessClient she) = Sweethearts("阿哥", "阿姐");
        Assert.Equal((Refused, 0), Book(he, FivePastNoon));
        Marry(he, she);
        // A second marriage of the same pair earns a second wedding, so two are left to book
        // below.
        Marry(Groom, Bride);
        // Tries both ends of the range and a period already past: 23 would have begun at 11:35. A
        // refusal must not use up a wedding.
        Assert.All([-1, FivePastNoon - 1, 48, int.MaxValue], period => Assert.Equal((Refused, 2), Book(Groom, period)));

        Assert.Equal((Own, 1), Book(Bride, FivePastNoon));
        // Either spouse may ask for the period they already hold; it is confirmed and still leaves
        // 1, so nothing is charged again.
        Assert.Equal((Own, 1), Book(Groom, FivePastNoon));
        Assert.Equal((Refused, 1), Book(Groom, FivePastNoon + 1));
        Assert.Equal((Taken, 1), Book(he, FivePastNoon));
        Assert.Equal((FivePastNoon, Refused), (BookedPeriod(Groom), BookedPeriod(she)));
    }

    [Theory]
    [InlineData("missed")]
    [InlineData("server down over midnight")]
    [InlineData("clock was days ahead")]
    [InlineData("divorced at the feast")]
    [InlineData("spouse deleted")]
    public void A_wedding_that_is_not_held_goes_back_to_who_paid(string why)
    {
        Book(Bride, FivePastNoon);
        // Two cases restart before the feast. The others, save the one with the clock ahead, move
        // to 12:06, when the feast has begun, so tables may already stand that must be cleared.
        if (why is "server down over midnight" or "spouse deleted") Restart();
        else if (why != "clock was days ahead") Skip("12:06");

        // Each branch ends the booking in its own way: by divorce, by deleting the bride, by
        // passing the end at 12:25, by leaving the booking five days in the future, or by a jump
        // over midnight.
        if (why == "divorced at the feast") Bride.Send(new ReqLiHunMessage());
        else if (why == "spouse deleted") Server.Roster.Delete(Of(Bride));
        else Skip(why switch { "missed" => "12:26", "clock was days ahead" => "-5d", _ => "+1d" });

        // The bride booked, but the groom paid for the marriage, so the wedding returns to him.
        Assert.Equal(1, Of(Groom).WeddingsOwed);
        Assert.DoesNotContain(Server.State<WeddingDiary>().Bookings, booking => booking.PaidBy == Groom.RoleId || booking.PaidBy == Bride.RoleId);
        Assert.DoesNotContain(
            Server.Get<WorldFeature>().FindMap(600)!.Lines.SelectMany(line => line.Entities), thing => thing is Monster { ModelId: Table });
        Restart();
        Assert.Equal(why is not ("divorced at the feast" or "spouse deleted"), Of(Groom).Spouse is not null);
    }

    [Fact]
    public void The_ceremony_waits_for_both_and_the_lawn_is_cleared_afterwards()
    {
        Book(Groom, FivePastNoon);
        GoToLawn(Groom);
        // Outside a feast the count is -1, which differs from 0, a guest who has eaten nothing
        // yet.
        Assert.Equal(-1, Dishes(Groom));
        Skip("12:04");
        Skip("12:05");
        Server.Advance(15);
        // Keeps only the wedding's announcements, which must have come in this order; other chat
        // has lower numbers.
        Assert.Equal(
            [66, 67, 68], Bride.Take<Chat_ResChatMessage>().Select(line => line.function).Where(link => link >= 65));
        // The groom is on the lawn and the guests are there, but without the bride no ceremony
        // takes place.
        Assert.Empty(News(Groom));
        Assert.InRange(BotsOnLawn(), 6, 9);
        Assert.Contains(Groom.Take<ResPlayerExpChangeMessage>(), gain => gain.reason == (int)Reason.WeddingFeast);
        Assert.Equal((0, -1), (Dishes(Groom), Dishes(Bride)));

        GoToLawn(Bride);
        Assert.Equal([MarriageNews.Wed, MarriageNews.Wed], [.. News(Groom), .. News(Bride)]);
        Skip("12:25");
        // The wedding was held, so none is owed again, unlike one that was missed.
        Assert.Equal((0, 0, 0, Refused), (Tables.Length, BotsOnLawn(), Of(Groom).WeddingsOwed, BookedPeriod(Groom)));
    }

    [Fact]
    public void Who_was_away_sees_the_wedding_at_the_next_login_and_a_restart_pays_nothing_twice()
    {
        Book(Groom, FivePastNoon);
        Restart();
        Groom = Return("阿郎");
        Skip("12:06");
        GoToLawn(Groom);
        Taste(Groom, Tables[0]);

        Restart();
        Groom = Return("阿郎");
        Bride = Return("阿妹");
        Server.Advance(0.2);
        // The same table as before the restart: the dish already eaten must be remembered, or it
        // would pay another thread.
        Taste(Groom, Tables[0]);
        Assert.Equal([MarriageNews.Wed], [.. News(Groom), .. News(Bride)]);
        // Both have 3 threads from the proposal and 5 from the wedding; the groom has one more
        // from his single dish.
        Assert.Equal((3 + 5 + 1, 3 + 5), (Bag.Count(Of(Groom), RedThread), Bag.Count(Of(Bride), RedThread)));
    }

    [Fact]
    public void Each_table_has_one_dish_a_course_and_fireworks_are_for_the_feast()
    {
        Book(Groom, FivePastNoon);
        GoToLawn(Groom);
        LetOff();
        AssertTold(Groom, MarriageText.OnlyAtFeast);

        // Six tables give 6 dishes in the first course, and a second round at 12:06 adds none. The
        // next course at 12:11 brings the total to 12, where it stays at 12:20.
        foreach ((string time, int dishes) in (ReadOnlySpan<(string, int)>)[("12:05", 6), ("12:06", 6), ("12:11", 12), ("12:20", 12)])
        {
            Skip(time);
            Array.ForEach(Tables, table => Taste(Groom, table));
            Assert.Equal(dishes, Dishes(Groom));
        }

        LetOff();
        // The firework adds 5 to the intimacy of 100 and is used up. The refused attempt before
        // the feast must have left it in the bag.
        Assert.Equal((105, 0), (Of(Bride).Friends[Groom.RoleId], Bag.Count(Of(Groom), Firework)));

        void LetOff()
        {
            Groom.Discard();
            Groom.Send(new ReqUseGoodBackpackMessage
            {
                gID = Of(Groom).Bag.Items.Single(item => item.ModelId == Firework).Id,
                useType = 1,
                count = 1,
            });
        }
    }

    [Fact]
    public void An_old_couple_of_the_town_invites_everybody_every_evening()
    {
        const int Begun = 68;
        // Nobody books here, so the second round shows that the town's own feast comes back the
        // next day.
        for (int day = 0; day < 2; day++)
        {
            Skip("20:05");
            Assert.Contains(Groom.Take<Chat_ResChatMessage>(), line => line.function == Begun);
            GoToLawn(Groom);
            Taste(Groom, Tables[0]);
            Assert.Equal(1, Dishes(Groom));
            Skip("20:25");
            Assert.Empty(Tables);
            Skip("+1d");
        }
    }

    [Fact]
    public void The_old_couple_gives_way_to_a_player()
    {
        const int Evening = 40;
        // Gives the server time to enter the old couple's feast. The list sent to players must
        // still be empty, as their evening period can be booked.
        Skip("12:01");
        Groom.Send(new ReqMarryListsMessage());
        Assert.Empty(Groom.Take<ResMarryListsMessage>().Single().makeInfos);
        Assert.Equal((Own, 0), Book(Groom, Evening));
        Booking only = Assert.Single(Server.State<WeddingDiary>().Bookings);
        Assert.Equal((Evening, Of(Groom).Id), (only.Period, only.PaidBy));
    }

    [Fact]
    public void A_feast_goes_on_over_midnight_and_a_restart()
    {
        // The table has no such period, so the booking is moved to one.
        Book(Groom, FivePastNoon);
        WeddingPeriod late = Assert.Single(WeddingPeriod.Parse("23:50-00:10"));
        List<Booking> diary = Server.State<WeddingDiary>().Bookings;
        Booking own = diary[^1];
        // Taking 12:05 off the start gives midnight of that day; adding the new period's start
        // gives 23:50, and the length of 20 minutes ends it at 00:10.
        long begins = own.BeginsAt - 12 * Calendar.Hour - 5 * Calendar.Minute + late.From;
        diary[^1] = new Booking { Marriage = own.Marriage, PaidBy = own.PaidBy, BeginsAt = begins, EndsAt = begins + late.Length };
        Skip("23:51");
        GoToLawn(Groom);
        Taste(Groom, Tables[0]);

        // From 23:51 this leads to 00:03, still within the feast but on the next day; the 8
        // minutes further down lead to 00:11, just after its end.
        Skip("+12m");
        Restart();
        Groom = Return("阿郎");
        Bride = Return("阿妹");
        GoToLawn(Bride);
        Assert.Equal([MarriageNews.Wed, MarriageNews.Wed], [.. News(Groom), .. News(Bride)]);
        Assert.Equal(1, Dishes(Groom));
        Skip("+8m");
        Assert.Equal((0, 0, Refused), (Tables.Length, Of(Groom).WeddingsOwed, BookedPeriod(Bride)));
        Assert.Equal((Of(Bride), Of(Groom)), (Of(Groom).Spouse, Of(Bride).Spouse));
    }

    [Fact]
    public void The_guests_follow_the_couple_to_another_line_where_no_dish_is_served_twice()
    {
        Book(Groom, FivePastNoon);
        Skip("12:06");
        GoToLawn(Groom);
        Server.Advance(10);
        Taste(Groom, Tables[0]);
        MapLine first = PlayerOf(Groom).Line!;

        Groom.Send(new ReqChangLineMessage { lineId = first.Number + 1 });
        Groom.LoadMap();
        Server.Advance(15);
        Assert.NotSame(first, PlayerOf(Groom).Line);
        Assert.InRange(BotsOnLawn(), 6, 9);
        Array.ForEach(Tables, table => Taste(Groom, table));
        // One dish was eaten on the first line, so only five of the six tables here still serve: 1
        // + 5 = 6, not 7.
        Assert.Equal(6, Dishes(Groom));
    }

    private static (int State, int Left) Book(HeadlessClient client, int period)
    {
        client.Send(new ReqMakeMarryMessage { marryIndex = period });
        ResMakeMarryMessage answer = Assert.Single(client.Take<ResMakeMarryMessage>());
        // Left is how many weddings can still be booked after this answer.
        return (answer.make, answer.maxCount - answer.curCount);
    }

    private static int BookedPeriod(HeadlessClient client)
    {
        client.Send(new ReqMarryMeTimesMessage());
        return Assert.Single(client.Take<ResMarryMeTimesMessage>()).marryIndex;
    }

    private static int Dishes(HeadlessClient client)
    {
        client.Send(new ReqMarryInTimeInfoMessage());
        return client.Take<ResMarryInTimeInfoMessage>()[^1].gatherTableCount;
    }

    /// <summary>
    /// Counts the bots within 9 units of the lawn's centre on the groom's line, so residents
    /// elsewhere in town do not count.
    /// </summary>
    private int BotsOnLawn() => Server.Get<BotFeature>().Residents
        .Count(bot => bot.Line == PlayerOf(Groom).Line && Vector3.Distance(bot.Position, new(200, 0, 200)) < 9);

    private void GoToLawn(HeadlessClient client)
    {
        // Names the character, because either spouse may be the one to move.
        Server.Execute($"@{Of(client).Name} teleport 600 200 200");
        Server.Advance(2 * GameServer.TickSeconds);
    }

    private void Taste(HeadlessClient guest, Monster table)
    {
        guest.Send(new ReqMapObjectClickMessage { mapObjectID = table.Id });
        // A table with nothing for this guest starts no progress bar. Returning quietly lets tests
        // try each table and judge by the count of dishes.
        if (guest.Take<ResProgressBarMessage>() is not [var bar]) return;

        // The choice is sent only after the bar has had time to run.
        Server.Advance(1.5);
        guest.Send(new ReqMenuChoiceMessage { MenuChoice = bar.menuChoice });
    }
}
