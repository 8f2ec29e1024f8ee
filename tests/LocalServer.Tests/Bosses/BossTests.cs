/*
 * Checks how bosses return, whom they tire or anger, who may visit them and who has a share in
 * their fall. A test visits a boss, which puts the player on the boss's line, and then slays it,
 * skips time or leaves. Living and Slay look only at the line the player stands on, so a visit has
 * to come first. Client is replaced after a restart, and Me follows it to the current player.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class BossTests : ServerTest
{
    private const int Dragon = 60250;
    private const int Slash = 10001;
    private const int Clam = 64050;
    private const int FrostTortoise = 64051;
    private const int Tapir = 64150;
    private const int Hawk = 64250;
    private const int Toad = 64350;
    private const int Ticket = 1468001;
    private const int HollowHunt = 1109;
    private const int Town = 600;

    public BossTests()
    {
        Client = At(Town, 128, 60);
        Server.Execute("level 45");
        Server.Execute("clock 12:00");
    }

    private HeadlessClient Client { get; set; }

    private Player Me => PlayerOf(Client);

    /// <summary>
    /// The seconds are the boss's time to return: 600 for the dragon, 300 for the clam. The moment
    /// of return, the slayer's name and the follower's mark must all be there after a restart, and
    /// a gravestone stands until that same moment.
    /// </summary>
    [Theory]
    [InlineData(Dragon, 600)]
    [InlineData(Clam, 300)]
    public void A_bosss_time_to_come_back_survives_a_restart_and_its_follower_is_called(int boss, int seconds)
    {
        Client.Send(new ReqFocusBossMessage { bossId = boss, focus = 1 });
        Visit(boss);
        Slay(boss);
        // Server time is in milliseconds, hence the factor 1000.
        long backAt = Server.Now + seconds * 1000;

        Restart();
        Client = Return();
        Visit(boss);
        BossInfos record = Groups().SelectMany(group => group.infos).Single(info => info.id == boss);
        Assert.Equal((backAt, "提灯", 1), (record.reviveTime, record.upHitKillName, record.isFocus));
        Assert.Empty(Living(boss));
        Assert.Contains(
            Me.Line!.Entities, entity => entity is Monster { MonsterType: MonsterType.GRAVESTONE } grave && grave.GoneAt == backAt);

        // Stops about 20 seconds short of the return. The division drops a part of a second, so up
        // to 21 seconds may be left, and the next skip is 21 for that reason.
        Skip((backAt - Server.Now) / 1000 - 20);
        Assert.Empty(Living(boss));
        Skip(21);
        Assert.Single(Client.Take<ResFocusBossNoticeMessage>());
        Assert.Equal(boss, Assert.Single(Client.Take<ResRevivedMonsterMessage>()).bossId);
        Assert.Equal(BaseStatus.Born, Assert.Single(Living(boss)).Status);
        Skip(seconds);
        Slay(boss);
        // The notice must arrive although some 20 seconds are left, so followers are called ahead
        // of the return. That there is just one also shows that none came while the boss was
        // alive.
        Skip(seconds - 20);
        Assert.Single(Client.Take<ResFocusBossNoticeMessage>());
    }

    [Fact]
    public void Each_line_of_the_field_has_a_dragon_of_its_own()
    {
        Visit(Dragon);
        Slay(Dragon);
        Client.Send(new ReqChangLineMessage { lineId = 2 });
        Client.LoadMap();
        Skip(300);
        Slay(Dragon);
        Skip(301);
        Assert.Equal([1, 0], Me.Line!.Map.Lines.Take(2).Select(line => line.Entities.Count(entity => entity is Monster { ModelId: Dragon, IsDead: false })));
        Skip(300);
        Assert.Single(Living(Dragon));
    }

    /// <summary>
    /// Three clams in a day are the limit. From then on the tired player does no damage, is sent
    /// out after a while and is refused until the next day.
    /// </summary>
    [Fact]
    public void Fatigue_outlasts_leaving_makes_bosses_proof_and_sends_out_until_the_next_day()
    {
        // Leave does nothing in the first round, as the player is still in town. The 301 seconds
        // outlast the clam's 300, so a living one is there at each visit.
        for (int kill = 0; kill < 3; kill++)
        {
            Leave();
            Skip(301);
            Visit(Clam);
            Slay(Clam);
        }

        Server.Advance(0.2);
        // Changes with lower values came with the first two kills, so the predicate picks the one
        // that reaches 3 and starts the countdown.
        Assert.Single(
            Client.Take<ResChangeGroupInfoMessage>(), change => change is { fatiguevalue: 3, countDown: > 0 });
        Assert.Equal(0, Server.Get<Combat>().Hurt(Me, Living(FrostTortoise).Single(), 100));
        // A bot that follows the tired player must do no damage either, or it could kill the boss
        // for him.
        Bot mate = Server.Get<StrangerFeature>().Make(45);
        mate.Brain = new FollowingBrain(Me, new Team(Me));
        Assert.Equal(0, Server.Get<Combat>().Hurt(mate, Living(FrostTortoise).Single(), 100));

        // Somebody keeps the hollow open until the next day.
        HeadlessClient other = InWorld("借火");
        Server.Execute("@借火 level 45");
        other.Send(new ReqGotoMessage { bossId = Clam });
        other.LoadMap();
        Skip(31);
        Assert.Equal(Town, Client.LoadMap().mapModelID);

        AssertRefused(Clam, BossText.TooTired);
        Server.Execute("clock +1d");
        Server.Execute("@提灯 die");
        // The refusal now names death and not tiredness, so the new day has taken the fatigue
        // away.
        AssertRefused(Clam, TravelText.Dead);
        Server.Get<ReviveFeature>().Revive(Me);
        Visit(Clam);
        Server.Advance(1);
        Assert.NotNull(Me.Line!.Rules);
    }

    /// <summary>
    /// The other player does 60 per cent of the damage and this one the rest, including the last
    /// blow. Both gain one fatigue, but the ticket belongs to the other.
    /// </summary>
    [Fact]
    public void All_who_wound_a_boss_tire_but_the_spoils_are_the_owners_and_its_helpers_go_with_it()
    {
        HeadlessClient other = InWorld("借火");
        Server.Execute("@借火 level 45");
        other.Send(new ReqGotoMessage { bossId = Clam });
        other.LoadMap();
        Visit(Clam);
        Monster clam = Living(Clam).Single();
        Server.Get<Combat>().Hurt(PlayerOf(other), clam, clam.MaxHp * 6 / 10);
        Server.Get<Combat>().Hurt(Me, clam, 1);
        Assert.Equal(2, Living(60201).Count());
        Assert.Equal(
            Living(60201).Select(helper => helper.Position),
            Client.Take<ResPlayEffectMessage>().Select(arrival => arrival.position!.ToPoint()));

        Slay(Clam);
        Assert.Empty(Living(60201));
        Assert.All(
            [Me, PlayerOf(other)], player => Assert.Equal(1, player.Character.BossFatigue.Today(Server.Calendar)));
        Drop ticket = Assert.Single(Me.Line!.Entities.OfType<Drop>(), drop => drop.Amount.ItemId == Ticket);
        Assert.Equal((true, false), (ticket.IsFor(PlayerOf(other)), ticket.IsFor(Me)));

        // The clam that comes back has to call its helpers again, so the call must not be spent
        // for good by the first one.
        Skip(301);
        clam = Living(Clam).Single();
        Server.Get<Combat>().Hurt(Me, clam, clam.MaxHp * 6 / 10);
        Assert.Equal(2, Living(60201).Count());
    }

    /// <summary>
    /// Only this player strikes. Both others stand on the same line at the same level, so being in
    /// the team is what makes the difference.
    /// </summary>
    [Fact]
    public void A_team_mate_who_has_not_struck_shares_the_deed_and_the_fatigue_but_a_bystander_neither()
    {
        HeadlessClient[] others = [InWorld("借火"), InWorld("旁观")];
        Client.Send(new ReqClickInteractMessage { type = InteractType.InviteTeam, targetID = others[0].RoleId });
        others[0].Send(new ReqClickInteractResultMessage { type = InteractType.InviteTeam, owner = Client.RoleId, result = true });
        foreach (HeadlessClient other in others)
        {
            Server.Get<LevelFeature>().SetLevel(PlayerOf(other), 45);
            other.Send(new ReqGotoMessage { bossId = Clam });
            other.LoadMap();
        }

        Visit(Clam);
        Slay(Clam);
        Assert.Equal([(1, true), (0, false)], others.Select(other => PlayerOf(other).Character)
            .Select(other => ((int)other.BossFatigue.Today(Server.Calendar), other.Activities.ContainsKey(HollowHunt))));
    }

    /// <summary>
    /// Three visits of 4.2 seconds make 12.6, and at 6 seconds a point that gives 2. Rounding down
    /// at each visit would give 0, so the remainder has to be kept.
    /// </summary>
    [Fact]
    public void Anger_adds_up_over_short_visits()
    {
        for (int visit = 0; visit < 3; visit++)
        {
            Visit(Hawk);
            Server.Advance(4.2);
            Leave();
        }

        Assert.Equal(2, Groups().Single(group => group.type == 3).qangervalue);
        // Adds 80 points at 6000 milliseconds each. The next visit is still allowed, and the kill
        // during it takes the anger over the limit.
        Me.Character.BossAnger.Add(Server.Calendar, 80 * 6000);
        Visit(Hawk);
        Slay(Hawk);
        Leave();
        AssertRefused(Hawk, BossText.TooAngry);
    }

    [Fact]
    public void A_personal_boss_asks_for_level_entries_and_VIP_or_tickets()
    {
        AssertRefused(7, BossText.NoSuchBoss);
        Server.Execute("level 24");
        AssertRefused(Tapir, TravelText.LevelTooLow);

        Server.Execute("level 45");
        Server.Execute($"give {Ticket} 3");
        AssertRefused(Toad, BossText.NeedsVip);
        Server.Execute("vip 1");
        // A visit to the toad costs two tickets, so 3 become 1. The next attempt fails for want of
        // tickets while there is still an entry left.
        Visit(Toad);
        AssertRefused(Toad, BagText.NotEnough);
        Assert.Equal(1, Bag.Count(Me, Ticket));

        Visit(Tapir);
        Slay(Tapir);
        Server.Advance(0.2);
        Skip(31);
        Assert.Equal(Town, Client.LoadMap().mapModelID);
        AssertRefused(Tapir, BossText.NoEntriesLeft);

        // Tickets bring the visits of the level that they make up for.
        Server.Execute($"give {Ticket}");
        // One ticket left and one given make the two that this visit needs. It also uses the last
        // entry, which is then the reason for the refusal.
        Visit(Toad);
        AssertRefused(Toad, BossText.NoEntriesLeft);
    }

    /// <summary>
    /// While the boss lives, a visit cut short by the server gives back the entry and both tickets.
    /// Once it has fallen the visit is used up: one entry counted and 3 - 2 = 1 ticket left.
    /// </summary>
    [Theory]
    [InlineData(false, 0, 3)]
    [InlineData(true, 1, 1)]
    public void A_visit_that_ends_with_the_server_is_given_back_unless_the_boss_has_fallen(bool falls, int entries, int tickets)
    {
        Client = HeadlessClient.InWorld(Server, "拾星");
        Server.Execute("@拾星 level 45");
        Server.Execute("@拾星 vip 1");
        Server.Execute($"@拾星 give {Ticket} 3");
        Visit(Toad);
        if (falls) Slay(Toad);

        Restart();
        Character own = Of(Client);
        Assert.Equal((entries, tickets), (own.BossEntries.Today(Server.Calendar), Bag.Count(own, Ticket)));
    }

    /// <summary>
    /// The dragon returns early only for a player whose quest step is still being done. Without the
    /// quest, and again once the step is done, 80 seconds must not bring it back.
    /// </summary>
    [Fact]
    public void The_dragon_counts_for_the_main_line_and_does_not_keep_it_waiting()
    {
        const int Step = 1001024;
        Visit(Dragon);
        Slay(Dragon);
        // Two skips and not one of 80: a short wait that begins only when the server next runs
        // starts at the end of the first jump and can run out only in the second.
        Skip(40);
        Skip(40);
        Assert.Empty(Living(Dragon));

        Server.Execute($"quest {Step}");
        HeldQuest held = Me.Character.Quests.Single(quest => quest.Id == Step);
        held.State = QuestState.Doing;
        Server.Advance(0.2);
        Skip(31);
        Assert.DoesNotContain(Me.Line!.Entities, entity => entity is Monster { MonsterType: MonsterType.GRAVESTONE });
        Slay(Dragon);
        Assert.Equal(QuestState.Done, held.State);
        Skip(40);
        Skip(40);
        Assert.Empty(Living(Dragon));
    }

    /// <summary>
    /// The first of the others has struck once and has the step done by the fall. The second has
    /// not, and whether the dragon comes back early for him depends on what he was doing when it
    /// fell.
    /// </summary>
    [Theory]
    [InlineData("looks on")]
    [InlineData("is on his way")]
    [InlineData("begins to strike")]
    [InlineData("is arriving")]
    [InlineData("is cut off")]
    public void A_stroke_makes_the_dragons_fall_a_strangers_deed_too_and_whoever_only_looks_on_does_not_call_it_back(string watcher)
    {
        const int Step = 1001024;
        List<HeadlessClient> others = [];
        // The spread runs the lambda once for each name, in order, so others and held keep the
        // same index for the same player.
        HeldQuest[] held = [.. ((string[])["借火", "旁观"]).Select(name =>
        {
            HeadlessClient other = InWorld(name);
            others.Add(other);
            Server.Execute($"@{name} level 45");
            Server.Execute($"@{name} quest {Step}");
            other.Send(new ReqGotoMessage { bossId = Dragon });
            other.LoadMap();
            return PlayerOf(other).Character.Quests.Single(static quest => quest.Id == Step);
        })];
        foreach (HeldQuest quest in held) quest.State = QuestState.Doing;
        Visit(Dragon);
        Combat combat = Server.Get<Combat>();
        combat.Hurt(Me, Living(Dragon).Single(), 1);
        combat.Hurt(Server.Roster.Named("借火")!.Role, Living(Dragon).Single(), 1);
        Player second = PlayerOf(others[1]);
        // Looking on has no case, because he simply stands there.
        switch (watcher)
        {
            case "is on his way": second.Walk([second.Position + Vector3.UnitX * 5]); break;
            case "begins to strike":
                Monster dragon = Living(Dragon).Single();
                Server.Get<WorldFeature>().Place(second, dragon.Position);
                // Null means that the cast was not refused. No time passes before the dragon is
                // slain, so the blow has begun but not landed.
                Assert.Null(Server.Get<CastFeature>().TryCast(second, Server.Get<SkillFeature>().Find(Slash)!, dragon));
                break;
            // The map is loaded only after the fall, so he is still on his way in when the dragon
            // dies.
            case "is arriving": others[1] = Reconnect(others[1]); break;
            case "is cut off":
                others[1].Dispose();
                Server.Advance(0.2);
                break;
        }

        Slay(Dragon);
        Assert.Equal([QuestState.Done, QuestState.Doing], held.Select(static quest => quest.State));

        if (watcher == "is cut off") others[1] = Reconnect(others[1]);
        if (watcher is "is cut off" or "is arriving") others[1].LoadMap();
        Skip(40);
        Skip(40);
        Assert.Equal(watcher != "looks on", Living(Dragon).Any());
    }

    /// <summary>
    /// Searches the line of the current player, so the result changes when he moves to another line
    /// or map.
    /// </summary>
    private IEnumerable<Monster> Living(int id) =>
        Me.Line!.Entities.OfType<Monster>().Where(monster => monster.ModelId == id && !monster.IsDead);

    /// <summary>
    /// Needs exactly one living boss of this id on the line, and Single throws otherwise. The
    /// damage goes through Combat, so fatigue, spoils and quests follow as from a real blow.
    /// </summary>
    private void Slay(int boss) => Server.Get<Combat>().Hurt(Me, Living(boss).Single(), long.MaxValue);

    /// <summary>
    /// Moving the clock alone runs nothing. The short advance lets the server act on whatever has
    /// come due.
    /// </summary>
    private void Skip(long seconds)
    {
        Server.Execute($"clock +{seconds}s");
        Server.Advance(0.2);
    }

    private void Visit(int boss)
    {
        Client.Send(new ReqGotoMessage { bossId = boss });
        Assert.Equal(boss, Assert.Single(Client.Take<ResGotoMessage>()).bossId);
        // A boss on the map where the player already stands needs no new load.
        if (!Me.HasLoadedMap) Client.LoadMap();
    }

    private void Leave()
    {
        // Places without rules, such as the town, have no exit to ask for, and waiting for a map
        // there would fail.
        if (Me.Line!.Rules is null) return;

        Client.Send(new ReqTransmitMessage { type = 8 });
        Client.LoadMap();
    }

    /// <summary>
    /// Earlier messages are dropped first, so the reason must answer this request. The unchanged
    /// line shows that the player was not moved.
    /// </summary>
    private void AssertRefused(int boss, Enum reason)
    {
        MapLine? line = Me.Line;
        Client.Discard();
        Client.Send(new ReqGotoMessage { bossId = boss });
        AssertTold(Client, reason);
        Assert.Same(line, Me.Line);
    }

    private List<GroupInfo> Groups()
    {
        Client.Send(new ReqBossInofsAllMessage());
        return Client.Take<ResBossInofsAllMessage>()[^1].infos;
    }
}
