/*
 * Plays movement reports against the server and checks which ones it believes. A test places a
 * client with At, then alternates Server.Advance, which lets game time pass, with client.Move,
 * which reports a position, a status and a target or heading. The order matters, because a move is
 * judged by the time that has passed before it. A refused move shows as a ResModifyMessage
 * carrying the position to return to, so an empty list of them means that all reports were
 * accepted.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class MovementTests : ServerTest
{
    private const int Moving = (int)BaseStatus.Moving;
    private const int Stun = 10401;
    private const int Slowness = 30101;
    /// <summary>
    /// The period and length of jumps that follow each other. Flight lands after 2.9 s and 33.3
    /// units, which leaves 0.05 s and 0.2 units on the ground before the next take-off.
    /// </summary>
    private const double JumpSeconds = 2.95;
    private const float JumpLength = 33.5f;

    /// <summary>A whole jump as the client flies it on flat ground, steering ahead.</summary>
    private static readonly (double After, float Ground, BaseStatus Status)[] Flight =
        [
            (0, 0, BaseStatus.TakeOff),
            (0.5, 3.5f, BaseStatus.SecondJump),
            (1.13, 7.9f, BaseStatus.ThirdJump),
            (1.76, 12.3f, BaseStatus.FourthJump),
            (2.9, 33.3f, BaseStatus.Landing),
        ];

    [Fact]
    public void Others_see_a_run_a_jump_and_a_stop_at_once()
    {
        HeadlessClient watcher = At(600, 60, 100, "看客");
        HeadlessClient runner = At(600, 60, 110);
        runner.Move(new Vector3(60, 0, 110), Moving, new Vector3(70, 0, 110));
        Server.Advance(1);
        runner.Move(new Vector3(65, 0, 110), 1030, Vector3.UnitX);
        Server.Advance(1);
        runner.Move(new Vector3(72, 4, 110), (int)BaseStatus.SecondJump, Vector3.UnitX);
        Server.Advance(0.65);
        runner.Move(new Vector3(72, 4, 110), (int)BaseStatus.ThirdJump, Vector3.UnitX);
        Server.Advance(0.65);
        runner.Move(new Vector3(73, 4, 110), (int)BaseStatus.FourthJump, Vector3.UnitX);
        Server.Advance(1);
        runner.Move(new Vector3(93, 0, 110), (int)BaseStatus.Landing);
        // No time passes after the landing and this stop, yet the watcher must have both: reports
        // are passed on when they arrive, not at the next tick.
        runner.Move(new Vector3(93, 0, 110));

        List<AbsInfo> seen =
            [.. watcher.Take<ResMapObjectSyncMessage>().SelectMany(sync => sync.absInfos).Where(info => info.id == runner.RoleId)];
        Assert.Equal([155060, 305060, 335060, 345060, 355060, 365060, 5060], seen.Select(info => info.status));
        Assert.Equal(70, seen[0].targetPosition.Single().x);
        // None of the runner's moves is refused, and its own moves are not echoed to it.
        Assert.Empty(runner.Take<ResModifyMessage>());
        Assert.DoesNotContain(
            runner.Take<ResMapObjectSyncMessage>().SelectMany(sync => sync.absInfos), info => info.id == runner.RoleId);
    }

    // A client walks a monster to the next corner only.
    [Fact]
    public void Others_hear_of_each_corner_on_a_monsters_way()
    {
        HeadlessClient watcher = At(600, 60, 60);
        Monster gnat = Server.Get<WorldFeature>().MakeMonster(60101, new Vector3(60, 0, 62))!;
        // Without a brain and without strolling, the gnat moves only along the way given to Walk,
        // so the messages counted below come from that way alone.
        gnat.Brain = null;
        gnat.Strolls = false;
        PlayerOf(watcher).Line!.Add(gnat);
        Server.Advance(1);
        gnat.Walk([new Vector3(60, 0, 64), new Vector3(62, 0, 64)]);
        Server.Advance(5);
        // The way is sent with both corners at the start, with one left after (60, 64), and with
        // none on arrival.
        Assert.Equal([2, 1, 0], watcher.Take<ResMapObjectSyncMessage>()
            .SelectMany(sync => sync.absInfos).Where(info => info.id == gnat.Id).Select(info => info.targetPosition.Count));
    }

    [Theory]
    [InlineData(1, 34, 120, true)]
    [InlineData(1, 20, 120, false)] // too fast
    [InlineData(100, 10, 120, false)] // standing saves up nothing
    [InlineData(1, 42, 120, false)] // through the wall
    [InlineData(1, float.NaN, 120, false)]
    [InlineData(1, 38, 1e30f, false)]
    public void A_move_needs_the_time_and_the_ground(float seconds, float x, float z, bool isAccepted)
    {
        HeadlessClient client = At(600, WallX - 2, 120);
        Server.Advance(seconds);
        client.Move(new Vector3(x, 0, z));

        // A refused move leaves the player where it stood and sends exactly one correction to that
        // spot. The NaN case matters because each ordering comparison with NaN is false, so a
        // plain "distance greater than allowed" would let it through.
        Assert.Equal(isAccepted ? x : WallX - 2, PlayerOf(client).Position.X);
        Assert.Equal(isAccepted ? [] : [WallX - 2], client.Take<ResModifyMessage>().Select(order => order.position!.x));
    }

    [Theory]
    [InlineData(1.0f, 1, true)]
    [InlineData(1.0f, 8, true)] // a link that stalls, and then delivers a bunch of reports
    [InlineData(1.5f, 1, false)]
    public void Many_small_steps_are_held_to_the_speed(float pace, int bunch, bool isAccepted)
    {
        HeadlessClient client = At(601, 50, 50);
        // Speed counts thousandths of a unit per second, so this is the ground covered in 0.2 s,
        // times the pace. The 160 steps make up 32 s.
        float step = PlayerOf(client).Speed / 1000f * pace * 0.2f;
        for (int i = 1; i <= 160; i++)
        {
            // Time runs ahead of its reports: with a bunch of 8, 1.6 s pass before reports 1, 9,
            // 17 and so on, and the other seven arrive with no time between them. The average
            // speed stays the same.
            if ((i - 1) % bunch == 0) Server.Advance(0.2 * bunch);
            client.Move(new Vector3(50 + step * i, 0, 50), Moving, new Vector3(52 + step * i, 0, 50));
        }

        Assert.Equal(isAccepted, client.Take<ResModifyMessage>().Count == 0);
    }

    [Fact]
    public void Reports_on_both_sides_of_each_tick_buy_no_speed()
    {
        const double moment = 0.002;
        HeadlessClient client = At(601, 50, 50);
        float x = 50, step = PlayerOf(client).Speed / 1000f * GameServer.TickSeconds;
        // Shifts the clock so that the reports below fall in pairs 2 ms apart, one on each side of
        // a tick. Each claims the ground of a whole tick, so 100 reports claim twice what the time
        // of about 50 ticks allows.
        Server.Advance(GameServer.TickSeconds - moment);
        for (int i = 0; i < 100; i++)
        {
            Server.Advance(i % 2 == 0 ? moment : GameServer.TickSeconds - moment);
            client.Move(new Vector3(x += step, 0, 50), Moving, new Vector3(x + 10, 0, 50));
        }

        Assert.NotEmpty(client.Take<ResModifyMessage>());
    }

    [Fact]
    public void A_long_run_is_followed_between_its_two_reports()
    {
        HeadlessClient client = At(601, 50, 50);
        var goal = new Vector3(250, 0, 50);
        float speed = PlayerOf(client).Speed / 1000f;
        client.Move(new Vector3(50, 0, 50), Moving, goal);
        // The goal is 200 units off. Halfway through, with no further report, the server must have
        // moved the player 100 units by itself; the final report then agrees with where it already
        // is.
        Server.Advance(100 / speed);
        Assert.Equal(150, PlayerOf(client).Position.X, tolerance: 1);

        Server.Advance(100 / speed);
        client.Move(goal);
        Assert.Empty(client.Take<ResModifyMessage>());
    }

    [Theory]
    [InlineData(Stun)]
    [InlineData(Slowness)]
    public void Whoever_is_held_or_slowed_in_a_run_stays_where_it_has_led(int buff)
    {
        HeadlessClient client = At(601, 50, 50);
        client.Move(new Vector3(50, 0, 50), Moving, new Vector3(250, 0, 50));
        Server.Advance(5);
        Server.Execute($"buff {buff} 60");
        // Reports the server's own position. A correction here would mean that the new buff had
        // been applied to the seconds already run, and not just to those that follow.
        client.Move(PlayerOf(client).Position);
        Assert.Empty(client.Take<ResModifyMessage>());
    }

    [Fact]
    public void Whoever_is_held_sets_off_nowhere()
    {
        HeadlessClient client = At(601, 50, 50);
        Server.Execute($"buff {Stun} 60");
        client.Move(new Vector3(50, 0, 50), Moving, new Vector3(250, 0, 50));
        Server.Advance(5);
        Assert.Equal(50, PlayerOf(client).Position.X);
    }

    [Theory]
    [InlineData(0.7, 14, true)]
    [InlineData(0.05, 14, false)] // leaps that follow each other at once, for the sake of the last one's speed
    [InlineData(0.7, 26, false)] // the last leap shoots forward, but not all the way down
    public void Leaps_take_their_time(double leapSeconds, float speed, bool isAccepted)
    {
        // Each of the six jumps makes three leaps at 7 units per second and a last one of 1.5 s at
        // the given speed. With 0.7 s leaps and speed 14 that is 35.7 units in 3.6 s, about 10 per
        // second; with 0.05 s leaps it is 22 units in 1.65 s, about 13 per second, and must be
        // refused.
        HeadlessClient client = At(601, 50, 50);
        float x = 50;
        for (int jump = 0; jump < 6; jump++)
        {
            foreach (BaseStatus leap in new[] { BaseStatus.TakeOff, BaseStatus.SecondJump, BaseStatus.ThirdJump })
            {
                client.Move(new Vector3(x, 3, 50), (int)leap, Vector3.UnitX);
                Server.Advance(leapSeconds);
                x += 7 * (float)leapSeconds;
            }

            client.Move(new Vector3(x, 3, 50), (int)BaseStatus.FourthJump, Vector3.UnitX);
            Server.Advance(1.5);
            client.Move(new Vector3(x += speed * 1.5f, 0, 50), (int)BaseStatus.Landing);
        }

        Assert.Equal(isAccepted, client.Take<ResModifyMessage>().Count == 0);
    }

    [Theory]
    [InlineData(0.05)]
    [InlineData(0.7)]
    [InlineData(2)] // a link that delivers everything at once every other second
    public void Whoever_jumps_on_and_on_is_never_put_back(double bunch)
    {
        HeadlessClient client = At(601, 50, 50);
        var sent = from jump in Enumerable.Range(0, 8)
                   from stage in Flight
                   select (At: (jump * JumpSeconds) + stage.After, X: 50 + (jump * JumpLength) + stage.Ground, stage.Status);
        double now = 0;
        foreach ((double at, float x, BaseStatus status) in sent)
        {
            // Rounds the sending time up to the next delivery. With a bunch of 2, the stages at
            // 0.5, 1.13 and 1.76 all arrive at 2, and the landing at 2.9 arrives at 4 together
            // with the next take-off at 2.95. Sending times rise throughout, so the step is never
            // negative, only zero within a bunch.
            double arrival = Math.Ceiling(at / bunch) * bunch;
            Server.Advance(arrival - now);
            now = arrival;
            client.Move(new Vector3(x, status == BaseStatus.Landing ? 0 : 3, 50), (int)status, Vector3.UnitX);
            Assert.Empty(client.Take<ResModifyMessage>());
        }
    }

    [Theory]
    [InlineData(1, 20)]
    [InlineData(2, 29)]
    public void Leaps_reported_at_once_win_no_ground(double seconds, float ground)
    {
        const double lasts = 20;
        HeadlessClient client = At(601, 50, 50);
        float covered = 0;
        for (double at = 0; at < lasts; at += seconds)
        {
            // Distance is measured between the server's own footings, so a refused landing adds no
            // claimed ground.
            Vector3 from = PlayerOf(client).Footing;

            // To and fro, where nothing but the distance can be refused.
            Vector3 to = from + (from.X > 60 ? -Vector3.UnitX : Vector3.UnitX) * ground;
            foreach (BaseStatus leap in Flight.Select(stage => stage.Status).SkipLast(1))
                client.Move(from, (int)leap, Vector3.UnitX);
            Server.Advance(seconds);
            client.Move(to, (int)BaseStatus.Landing);
            covered += PlayerOf(client).Footing.FlatDistanceTo(from);
        }

        // The limit is what honest jumps cover in 20 s plus a fifth: 20 / 2.95 * 33.5 * 1.2, about
        // 272 units. Were each landing accepted, the cases would reach 20 * 20 = 400 and 10 * 29 =
        // 290, both beyond it.
        Assert.InRange(covered, 0, lasts / JumpSeconds * JumpLength * 1.2);
    }

    [Fact]
    public void Whoever_is_held_jumps_on_the_spot()
    {
        HeadlessClient client = At(601, 50, 50);
        Server.Advance(5);
        Server.Execute($"buff {Stun} 60");
        client.Move(new Vector3(50, 3, 50), (int)BaseStatus.TakeOff, Vector3.UnitX);
        Server.Advance(1);
        client.Move(new Vector3(50, 0, 50), (int)BaseStatus.Landing);
        Assert.Empty(client.Take<ResModifyMessage>());

        // The same jump again, but landing 7 units on: the stun forbids the ground gained, not the
        // jump itself.
        client.Move(new Vector3(50, 3, 50), (int)BaseStatus.TakeOff, Vector3.UnitX);
        Server.Advance(1);
        client.Move(new Vector3(57, 0, 50), (int)BaseStatus.Landing);
        Assert.Equal(50, Assert.Single(client.Take<ResModifyMessage>()).position!.x);
    }

    /// <summary>
    /// The refused case is the slower one on average, 70 units in 9.5 s against 28 in 3.5 s. So it
    /// is not speed that fails but the time in the air, which stops earning ground after a while.
    /// </summary>
    [Theory]
    [InlineData(3.5, 28, true)] // off a cliff
    [InlineData(9.5, 70, false)]
    public void Who_hangs_in_the_air_saves_up_no_more_ground_than_a_fall_covers(double seconds, float ground, bool isAccepted)
    {
        HeadlessClient client = At(601, 50, 50);
        client.Move(new Vector3(50, 3, 50), (int)BaseStatus.TakeOff, Vector3.UnitX);
        Server.Advance(seconds);
        client.Move(new Vector3(50 + ground, 0, 50), (int)BaseStatus.Landing);
        Assert.Equal(isAccepted, client.Take<ResModifyMessage>().Count == 0);
    }

    [Fact]
    public void Nobody_stays_in_the_air()
    {
        HeadlessClient client = At(601, 50, 50);
        for (int second = 0; second < 14; second++)
        {
            client.Move(new Vector3(50 + 8 * second, 3, 50), (int)BaseStatus.TurnInAir);
            Server.Advance(1);
        }

        // The first correction leads back to x = 50, where the player last stood on the ground,
        // and not to a point in the air that had been accepted since.
        Assert.Equal(50, client.Take<ResModifyMessage>()[0].position!.x);
    }
}
