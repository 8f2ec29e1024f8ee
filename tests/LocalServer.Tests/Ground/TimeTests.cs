/*
 * Tests what a moved clock does to days, timers, stored moments, links and schedules, whether a
 * command or the system moves it. Times are Unix milliseconds, as are Calendar's spans and the
 * delays given to After, while Advance takes seconds. Probe.Heard collects events, and is cleared
 * where only those of the next steps count.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class TimeTests : GroundTest
{
    [Fact]
    public void A_clock_set_back_pays_no_day_twice_even_across_a_restart()
    {
        Server.Execute("clock 23:59");
        Probe.Heard.Clear();
        Assert.Equal((true, false), (Claim(), Claim()));
        Server.Advance(61);
        Assert.Equal((true, false), (Claim(), Claim()));
        Assert.Equal([new DayBegan(Server.Calendar.Today, Server.Calendar.Today - 1)], Probe.Heard);

        // With D as the first day, D and D+1 are used up by now. Going back to D and on to D+1
        // pays nothing, and only D+2 does.
        Server.Execute("clock -1d");
        Assert.False(Claim());
        Restart();
        Server.Advance(61); // the seconds that a driven server had run ahead
        Assert.False(Claim());
        Server.Execute("clock +1d");
        Assert.False(Claim());
        Assert.Empty(Probe.Heard);
        Server.Execute("clock +1d");
        Assert.True(Claim());

        bool Claim() => Server.State<DailyCount>().TryUse(Server.Calendar, limit: 1);
    }

    [Fact]
    public void A_clock_that_was_days_ahead_stops_neither_the_days_nor_what_is_waited_for()
    {
        (HeadlessClient client, Character character) = Pauper();
        Server.Execute("clock +400d");
        // These moments are set on a clock 400 days ahead. Left as they are, they would be 400
        // days off once the clock is put right.
        character.RedUntil = Server.Now + Calendar.Hour;
        character.Bag.NextCellAt = Server.Now + Calendar.Hour;
        character.Concentration = new Concentration(1, 0, Server.Now);
        character.Investments.VipBegan = Server.Calendar.Today;
        const int manor = 1;
        Server.Get<ManorFeature>().ManorOf(manor).DecidedUntil = Server.Now + Calendar.Hour;
        Restart();
        Server.Execute("clock -400d");
        character = Server.Roster.Named("提灯")!;
        Assert.Equal(Server.Calendar.DayOf(Server.Now), Server.Calendar.Today);
        Assert.True(Server.Calendar.FirstDay <= Server.Calendar.Today);
        // The lower bound of 1 matters: merely setting the moment to 0 wouldn't pass.
        Assert.InRange(character.RedUntil, 1, Server.Now + 2 * Calendar.Hour);
        Assert.InRange(character.Bag.NextCellAt, 1, Server.Now + 2 * Calendar.Hour);
        Assert.InRange(character.Concentration!.Since, 1, Server.Now + Calendar.Hour);
        Assert.Equal(Server.Calendar.Today, character.Investments.VipBegan);
        Assert.InRange(Server.Get<ManorFeature>().ManorOf(manor).DecidedUntil, 1, Server.Now + 2 * Calendar.Hour);

        // Whoever never had a hero is still new to it.
        Assert.Equal(0, character.HeroesReadyAt);

        Probe.Heard.Clear();
        Server.Execute("clock +1d");
        Assert.Equal([new DayBegan(Server.Calendar.Today, Server.Calendar.Today - 1)], Probe.Heard.OfType<DayBegan>());
    }

    [Fact]
    public void A_clock_that_was_behind_for_a_while_leaves_the_world_its_first_day()
    {
        int first = Server.Calendar.FirstDay;
        Server.Execute("clock -400d");
        // Take a first day of 1000. A jump to 600 and straight back gives 1000 again, but a jump
        // to 600, a step to 601 and a jump to 1000 leaves 600.
        Assert.Equal(Server.Calendar.Today, Server.Calendar.FirstDay);
        Server.Execute("clock +400d");
        Assert.Equal(first, Server.Calendar.FirstDay);

        // Where the days go on, the clock is right, and the first start was wrong.
        Server.Execute("clock -400d");
        Server.Execute("clock +1d");
        Server.Execute("clock +399d");
        Assert.Equal(first - 400, Server.Calendar.FirstDay);
    }

    [Fact]
    public void The_clock_follows_the_systems_after_a_sleep_but_never_back()
    {
        (HeadlessClient client, _) = Pauper();
        bool hasRung = false;
        Server.After(Calendar.Hour, () => hasRung = true);
        Probe.Heard.Clear();
        long evening = Server.Now;
        DateTimeOffset system = DateTimeOffset.FromUnixTimeMilliseconds(evening);
        // One second ahead is too little to follow, and a day behind isn't followed either, so Now
        // stands still for both.
        Server.FollowClock(system + TimeSpan.FromSeconds(1));
        Server.FollowClock(system - TimeSpan.FromDays(1));
        Assert.Equal(evening, Server.Now);

        Server.FollowClock(system + TimeSpan.FromDays(1));
        Assert.Equal(evening + Calendar.Day, Assert.Single(client.Take<Login_HeartBeatMessage>()).systime);
        // The timer of an hour is overdue after the jump and rings, yet the skipped day doesn't
        // count as the client's silence, so its link stays open.
        Server.Advance(1);
        Assert.True(hasRung);
        Assert.Single(Probe.Heard.OfType<DayBegan>());
        Assert.False(client.IsClosed);
    }

    [Fact]
    public void Moving_the_clock_brings_timers_nearer_and_costs_no_player_its_link_or_its_legs()
    {
        var (client, _) = Pauper();
        List<string> rung = [];
        // The later timer is set first, so the order in rung shows that they ring by due time.
        Server.After(2 * Calendar.Hour, () => rung.Add("late"));
        Server.After(Calendar.Hour, () => rung.Add("early"));
        Server.After(1, () => rung.Add("cancelled")).Cancel();
        Server.Execute("clock +1d");
        Assert.Equal(Server.Now, client.Take<Login_HeartBeatMessage>().Single().systime);

        Server.After(500, () => rung.Add("soon"));
        // The timer has half a second left and keeps it when the clock goes back two days, so the
        // next second rings it.
        Server.Execute("clock -2d");
        Server.Advance(1);
        client.Move(new Vector3(63, 0, 100));
        Assert.Equal(["early", "late", "soon"], rung);
        Assert.Equal((false, 63), (client.IsClosed, PlayerOf(client).Position.X));
    }

    /// <summary>
    /// The cases fit a window that opens at minute 10 of every 60 and lasts 40, its end excluded.
    /// While it's open, OpensAt gives the start of that same window, so 20:49 yields -39. At 20:50
    /// it gives 21:10, 20 minutes on.
    /// </summary>
    [Theory]
    [InlineData("20:09", false, 1)]
    [InlineData("20:10", true, 0)]
    [InlineData("20:49", true, -39)]
    [InlineData("20:50", false, 20)]
    public void A_schedule_follows_the_wall_clock(string time, bool isOpen, int minutesToOpening)
    {
        var schedule = Schedule.Parse("60,10,40");
        Server.Execute($"clock {time}");
        Assert.Equal(
            (isOpen, minutesToOpening * Calendar.Minute),
            (schedule.IsOpen(Server.Calendar), schedule.OpensAt(Server.Calendar) - Server.Now));
    }
}
