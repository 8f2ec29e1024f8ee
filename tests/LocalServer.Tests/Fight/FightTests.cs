/*
 * Plays out fights on a test server and checks casting, damage, buffs, monster behaviour, player
 * against player and bots. A test usually puts a client on a map with At, adds a monster with
 * Spawn, acts through Cast or directly through Combat and the features, and then moves time on
 * with Server.Advance. Results are read from the messages the client took or from the live
 * objects. Taking a message removes it from the client, so a test takes or discards old ones
 * before it counts new ones. Duel runs a whole fight tick by tick for the balance test.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed partial class FightTests : ServerTest
{
    private const int Town = 600;
    private const int Gnat = 60101;
    private const int Ape = 60103;
    private const int Tortoise = 60150;
    private const int Slash = 10001;
    private const int Whirl = 10101;
    private const int Stun = 10401;
    private const int Root = 30301;
    private const int ExpBoost = 6010;

    /// <summary>
    /// Looked up at each use and not kept, so it comes from the server that Server names at that
    /// moment.
    /// </summary>
    private Combat Combat => Server.Get<Combat>();

    [Fact]
    public void A_swing_is_answered_at_once_its_blow_follows_and_the_kill_pays_and_comes_back()
    {
        HeadlessClient client = At(Town, 60, 60);
        Monster gnat = Spawn(client, Gnat, 60, 62);
        gnat.ComesBackAfter = 15_000;

        Cast(client, Slash, gnat);
        Assert.Equal(gnat.Id, Assert.Single(client.Take<ResBeginSkillMessage>()).skillInfo[0].TargetID);
        // The swing is announced before it lands, so the life is still full here and falls only
        // within the next 0.3 seconds.
        Assert.Equal(gnat.MaxHp, gnat.Hp);
        Server.Advance(0.3);
        HurtResult shown = client.Take<ResSkillHurtResultMessage>().Single().hurtResult.Single().result.Single();
        Assert.Equal(gnat.MaxHp - shown.value, gnat.Hp);

        // The final blow has no attacker, so the experience can only come from the swing that the
        // client landed before.
        Combat.Hurt(null, gnat, gnat.Hp);
        Assert.Equal(22, client.Take<ResPlayerExpChangeMessage>().Single().addExps[0].addExp);
        // The gnat stays away for 15 seconds: it is missing after 14 and there after 16.
        Server.Advance(14);
        Assert.DoesNotContain(PlayerOf(client).Line!.Entities, entity => entity is Monster { ModelId: Gnat });
        Server.Advance(2);
        // The largest possible damage must kill without overflowing. The gnat that came back must
        // then come back again, though the delay was set only once.
        Combat.Hurt(null, Living(), long.MaxValue);
        Server.Advance(16);
        Living();

        Monster Living() => Assert.Single(PlayerOf(client).Line!.Entities.OfType<Monster>(), monster => monster is { ModelId: Gnat, IsDead: false });
    }

    [Fact]
    public void A_skill_shows_once_what_the_strongest_element_adds_and_a_common_stroke_never()
    {
        const int Fire = 33;
        HeadlessClient client = At(Town, 60, 60);
        Server.Execute("level 30");
        Monster tortoise = Spawn(client, Tortoise, 60, 62);
        Sheet sheet = PlayerOf(client).Sheet;
        sheet.Add(Stat.WoodAttack, 1);
        // Fire falls one short of the attack and wood is only 1, so fire is the strongest element
        // and adds just under half of the blow.
        sheet.Add(Stat.FireAttack, sheet[Stat.Attack] - 1);

        Cast(client, Slash, tortoise);
        Server.Advance(1);
        Assert.DoesNotContain(Shown(), result => result.type >= 30);
        Cast(client, Whirl, tortoise);
        Server.Advance(2);
        // Kept in an array because a second call of Shown would find the messages already taken.
        HurtResult[] shown = [.. Shown()];
        Assert.Equal([Fire], shown.Where(result => result.type >= 30).Select(result => result.type));
        Assert.InRange(shown[1].value, shown[0].value * 0.48, shown[0].value * 0.5);

        IEnumerable<HurtResult> Shown() =>
            client.Take<ResSkillHurtResultMessage>().SelectMany(message => message.hurtResult).SelectMany(hurt => hurt.result);
    }

    [Theory]
    [InlineData("far", CastRefusal.TooFar)]
    [InlineData("early", CastRefusal.Cooling)]
    [InlineData("busy", CastRefusal.NotNow)]
    [InlineData("aloft", CastRefusal.Unable)]
    [InlineData("unlearnt", CastRefusal.Unlearnt)]
    [InlineData("locked", CastRefusal.Unlearnt)]
    [InlineData("dead", CastRefusal.Unable)]
    [InlineData("stunned", CastRefusal.Unable)]
    [InlineData("self", CastRefusal.BadTarget)]
    [InlineData("npc", CastRefusal.BadTarget)]
    [InlineData("nothing", CastRefusal.BadTarget)]
    public void A_wrong_cast_is_refused(string flaw, CastRefusal refusal)
    {
        HeadlessClient client = At(Town, 60, 60);
        // Reach is what fails at Z 70, ten units off; the other cases keep the target two units
        // away.
        Monster monster = Spawn(client, flaw == "npc" ? 60060 : Gnat, 60, flaw == "far" ? 70 : 62);
        // The neighbouring skill is cast first, which leaves Slash cooling as well.
        if (flaw == "early") Cast(client, Slash + 1, monster);
        if (flaw == "busy")
        {
            Server.Execute("level 30");
            Cast(client, Whirl, monster);
        }

        if (flaw == "aloft") client.Move(new Vector3(60, 3, 60), (int)BaseStatus.TakeOff, Vector3.UnitZ);
        if (flaw == "dead") Server.Execute("die");
        if (flaw == "stunned") Server.Execute($"buff {Stun}");
        Entity? target = flaw switch { "self" => PlayerOf(client), "nothing" => null, _ => monster };
        // Drops the answers to the preparations, so that the refusal below belongs to the cast
        // under test.
        client.Discard();

        // Stun is used here as a skill that the player has not yet unlocked, while the stunned
        // case uses the same number as a buff.
        Cast(client, flaw switch { "unlearnt" => 20001, "locked" => Stun, _ => Slash }, target);

        Assert.Equal((int)refusal, Assert.Single(client.Take<ResCanUserSkillMessage>()).type);
        Assert.Empty(client.Take<ResBeginSkillMessage>());
    }

    [Fact]
    public void A_talisman_casts_its_skill_once_for_anybody_and_stays_when_that_fails()
    {
        const int Talisman = 1213001, Fire = 71301;
        HeadlessClient client = At(Town, 60, 60);
        Player player = PlayerOf(client);
        Server.Execute("level 10");
        Bag.Give(player, [new Amount(Talisman, 2)], Reason.Console);
        Monster far = Spawn(client, Tortoise, 60, 90);
        Monster near = Spawn(client, Tortoise, 60, 66);

        Throw(far);
        // The target is 30 units away. The cast is refused, and the use request that follows it
        // must leave both talismans in the bag.
        Assert.Equal((int)CastRefusal.TooFar, Assert.Single(client.Take<ResCanUserSkillMessage>()).type);
        Assert.Equal(2, Bag.Count(player, Talisman));

        Throw(near);
        Assert.Equal(Fire, Assert.Single(client.Take<ResBeginSkillMessage>()).skillInfo.Single().SkillID);
        Assert.Equal(1, Bag.Count(player, Talisman));
        Server.Advance(2);
        Assert.True(near.Hp < near.MaxHp && far.Hp == far.MaxHp);

        // Nobody throws while his map is loading, since nobody could strike back.
        Server.Advance(10);
        Server.Execute("teleport 601");
        Throw(Spawn(client, Tortoise, player.Position.X, player.Position.Z + 4));
        Assert.Equal(1, Bag.Count(player, Talisman));
        client.LoadMap();

        // An impatient second press of the last one finds the bag without it, and must not cut the swing short.
        Monster last = Spawn(client, Tortoise, player.Position.X, player.Position.Z + 4);
        client.Discard();
        Throw(last);
        // A bare Cast stands for the second press, since Throw looks the talisman up with Single
        // and would itself fail once the bag has none.
        Cast(client, Fire, last);
        Assert.Equal(0, Bag.Count(player, Talisman));
        Assert.Empty(client.Take<ResCanUserSkillMessage>());

        void Throw(Monster target)
        {
            // The client sends the cast first and the use of the item after it. The cast alone
            // does not spend the talisman, or the lookup below would fail for the last one.
            Cast(client, Fire, target);
            long item = player.Character.Bag.Items.Single(item => item.ModelId == Talisman).Id;
            client.Send(new ReqUseGoodBackpackMessage { useType = 1, gID = item, count = 1, targetID = { target.Id } });
        }
    }

    [Fact]
    public void A_monster_notices_chases_round_a_wall_gives_up_and_heals_at_home()
    {
        HeadlessClient client = At(Town, WallX + 3, 108);
        Player player = PlayerOf(client);
        const int watchful = 61003;
        Monster monster = Spawn(client, watchful, WallX - 3, 108);
        Server.Execute("level 30");

        Server.Advance(9);
        // Monster and player start three units on either side of the wall, so a wounded player and
        // a monster beyond WallX mean that it found a way round.
        Assert.True(player.Hp < player.MaxHp && monster.Position.X > WallX);

        // Gives the monster a wound, without which the full life at the end would prove nothing.
        Combat.Hurt(player, monster, 100);
        Server.Execute($"teleport {Town} 90 108");
        Server.Advance(30);
        Assert.True(monster.Position.X < WallX && monster.Hp == monster.MaxHp && monster.Owner is null);
    }

    [Fact]
    public void A_pack_stands_about_its_prey_and_neither_in_it_nor_in_each_other()
    {
        HeadlessClient client = At(Town, 60, 60);
        Player player = PlayerOf(client);
        player.IsUndying = true;
        // The five start within half a unit of each other, from X 60.2 to 60.6, so they have to
        // spread out by themselves.
        Monster[] pack = [.. Enumerable.Range(0, 5).Select(i => Spawn(client, Ape, 60.2f + i * 0.1f, 60.4f))];
        foreach (Monster ape in pack) Combat.Hurt(player, ape, 1);
        Server.Advance(8);

        Fighter[] bodies = [player, .. pack];
        foreach (Fighter one in pack)
        {
            Assert.True(one.IsFighting);
            // Bodies may overlap by a fifth of their summed radii. The limit of 5 keeps the pack
            // from passing by simply walking off.
            Assert.All(bodies.Where(other => other != one), other =>
                Assert.InRange(one.Position.FlatDistanceTo(other.Position), (one.Radius + other.Radius) * 0.8f, 5));
        }
    }

    [Fact]
    public void A_monster_that_is_held_or_led_about_keeps_its_wounds()
    {
        HeadlessClient client = At(Town, 60, 60);
        Monster ape = Spawn(client, Ape, 60, 70);
        Combat.Hurt(PlayerOf(client), ape, 100);
        // Rooted for 12 seconds and struck by nobody, the ape must not take the standstill for a
        // lost chase.
        Server.Get<BuffFeature>().Add(ape, Root, milliseconds: 12_000);
        Server.Advance(12);
        for (int turn = 0; turn < 12; turn++)
        {
            // The prey jumps between Z 90 and Z 50, twenty units to either side of the ape's
            // start, so each second the chase turns round before it can arrive.
            Server.Get<WorldFeature>().Place(PlayerOf(client), new Vector3(60, 0, turn % 2 == 0 ? 90 : 50));
            Server.Advance(1);
        }

        Assert.Equal((ape.MaxHp - 100, false), (ape.Hp, ape.IsReturning));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(12, false)]
    public void A_warned_attack_hits_only_who_stays(float runsAway, bool isHit)
    {
        HeadlessClient client = At(Town, 60, 60);
        Monster boss = Spawn(client, Tortoise, 60, 57);
        // Without a brain the boss does nothing but the one attack cast below, so any hurt that is
        // reported comes from that attack.
        boss.Brain = null;
        Server.Advance(2);
        client.Discard();
        // Null means that nothing speaks against the cast.
        Assert.Null(Server.Get<CastFeature>().TryCast(boss, Server.Get<SkillFeature>().Find(70004)!, PlayerOf(client)));

        Server.Advance(1);
        // The teleport happens between warning and blow. It is also made for a distance of 0, so
        // both cases differ only in where the player stands.
        Server.Execute($"teleport {Town} 60 {60 + runsAway}");
        Server.Advance(2);

        Assert.Equal(isHit, client.Take<ResSkillHurtResultMessage>().Count > 0);
    }

    [Fact]
    public void A_map_of_peace_lets_nobody_choose_another_mode()
    {
        HeadlessClient client = InWorld();
        client.Discard();
        client.Send(new ReqChangePKStateMessage { pkState = (int)PkMode.All });
        AssertTold(client, PkText.NotHere);
        Assert.Equal(PkMode.Peace, PlayerOf(client).Character.PkMode);
    }

    [Fact]
    public void Players_fight_as_their_modes_allow_outside_safe_zones_and_murder_reddens_the_name()
    {
        HeadlessClient rogue = At(Town, 60, 60, "恶客");
        HeadlessClient meek = At(Town, 60, 62, "善人");
        var pk = Server.Get<PkFeature>();
        Assert.False(pk.MayAttack(PlayerOf(rogue), PlayerOf(meek)));

        rogue.Send(new ReqChangePKStateMessage { pkState = (int)PkMode.All });
        // The mode of the rogue gives the meek one no right to strike first; that right comes from
        // being attacked.
        Assert.False(pk.MayAttack(PlayerOf(meek), PlayerOf(rogue)));
        Cast(rogue, Slash, PlayerOf(meek));
        Server.Advance(0.5);
        Assert.Equal([rogue.RoleId], meek.Take<ResHatredListMessage>().Single().targets);

        // So does a game that is started anew after a silent loss.
        meek = Return("善人");
        Assert.Equal([rogue.RoleId], meek.Take<ResHatredListMessage>()[^1].targets);
        // The two waits add up to 80 seconds, longer than the 62 after which a struck bot has
        // forgotten. The right to strike back therefore holds only because the second blow renews
        // it.
        for (int blow = 0; blow < 2; blow++)
        {
            Combat.Hurt(PlayerOf(rogue), PlayerOf(meek), 1);
            Pass(40, rogue, meek);
        }

        Assert.True(pk.MayAttack(PlayerOf(meek), PlayerOf(rogue)));

        Server.Execute($"@恶客 teleport {Town} 128 128");
        // The safe zone outweighs the right to strike back that was just confirmed.
        Assert.Equal(CastRefusal.SafeZone, pk.Objection(PlayerOf(meek), PlayerOf(rogue)));

        Combat.Hurt(PlayerOf(rogue), PlayerOf(meek), long.MaxValue);
        Server.Advance(0.1);
        Assert.Equal(2, rogue.Take<ResChangePKStateMessage>()[^1].pkName);
    }

    [Fact]
    public void A_bot_forgets_who_struck_it()
    {
        HeadlessClient rogue = At(Town, 60, 60, "恶客");
        Bot bot = Server.Get<BotFeature>().Residents.First(bot => bot.Line is not null);
        Combat.Hurt(PlayerOf(rogue), bot, 1);
        Assert.Single(bot.Aggressors);
        Pass(62, rogue);
        Assert.Empty(bot.Aggressors);
    }

    [Fact]
    public void Buffs_burn_slow_and_end_and_a_lasting_one_outlives_death()
    {
        HeadlessClient client = At(Town, 60, 60);
        Player player = PlayerOf(client);
        Monster ape = Spawn(client, Ape, 60, 80);
        var buffs = Server.Get<BuffFeature>();
        // An ape that neither fights nor strolls sends no blows of its own, which would spoil the
        // count of burns below.
        ape.Brain = null;
        ape.Strolls = false;
        int speed = ape.Speed;

        buffs.Add(ape, 20201, player);
        buffs.Add(ape, 30101, player);
        // The same slowing buff twice takes 1500 off once and shows as one entry.
        buffs.Add(ape, 30101, player);
        Assert.Equal(speed - 1500, ape.Speed);
        Assert.Equal([20201, 30101], ape.Snapshot().person!.buffs.Select(buff => buff.modelId));
        Server.Advance(8);
        // After eight seconds the burn has struck five times, and the speed is back to its full
        // value.
        Assert.Equal((speed, 5), (ape.Speed, client.Take<ResSkillHurtResultMessage>().Count));

        buffs.Add(player, ExpBoost);
        buffs.Add(player, ExpBoost);
        // A lasting buff adds up when repeated: two boosts of an hour each end two hours from now.
        Assert.Equal(2 * Calendar.Hour, player.Character.LastingBuffs[ExpBoost] - Server.Now);
        buffs.Add(player, Stun, milliseconds: 0);
        Server.Execute("die");
        Assert.Equal([ExpBoost], player.Describe().buffs.Select(buff => buff.modelId));
        // Nobody strikes this blow and the player lies dead, yet he is paid, because the burn that
        // wounded the ape was his.
        Combat.Hurt(null, ape, ape.Hp);
        Assert.Equal(162, client.Take<ResPlayerExpChangeMessage>().Single().addExps[0].addExp);
    }

    [Fact]
    public void A_skill_is_raised_for_its_price_and_only_a_learned_one_takes_a_button()
    {
        HeadlessClient client = At(Town, 60, 60);
        Server.Execute("level 30");
        client.Send(new ReqLearnSkillMessage { skillId = 10101 });
        // The level is high enough but the price is missing, so no answer of success may come.
        Assert.Empty(client.Take<ResLearnSkillMessage>());

        Server.Execute($"give {ItemIds.Money} 200");
        Server.Execute($"give {ItemIds.Cultivation} 20");
        client.Send(new ReqLearnSkillMessage { skillId = 10101 });
        Assert.Equal(2, client.Take<ResLearnSkillMessage>().Single().SkillLevel);

        client.Send(
            new ReqPlayerHotkeyMessage { hotKey = { new HotKey { key = 1, value = 20101 }, new HotKey { key = 2, value = 10101 } } });
        // Key 1 holds a skill that was never learned and is left out; only key 2 comes back.
        Assert.Equal(2, client.Take<ResPlayerHotkeyOneMessage>().Single().hotKey.Single().key);
    }

    [Fact]
    public void Bots_hunt_on_the_heath_and_a_player_keeps_what_it_has_struck()
    {
        HeadlessClient client = At(601, 190, 70);
        Player player = PlayerOf(client);
        Server.Advance(60);
        Assert.Contains(client.Take<ResBeginSkillMessage>(), swing => Server.Roster.Find(swing.skillInfo[0].CasterID) is { IsBot: true });

        Monster gnat = Spawn(client, Gnat, 190, 72);
        Combat.Hurt(player, gnat, 1);
        // The bot deals nearly all the damage and the last blow, but the experience goes to the
        // player who struck first.
        Combat.Hurt(player.Line!.Entities.OfType<Bot>().First(), gnat, gnat.Hp);
        Assert.Single(client.Take<ResPlayerExpChangeMessage>());
    }

    /// <summary>A bot has the strength that the plan expects, and uses its skills as they come.</summary>
    [Theory]
    [InlineData(1, 380001, 380050)]
    [InlineData(15, 60201, Tortoise)]
    [InlineData(30, 60203, 61050)]
    public void Each_occupation_kills_a_monster_in_seconds_and_a_boss_only_with_medicine(int level, int monster, int boss)
    {
        HeadlessClient client = At(Town, 300, 300);
        // One bot stands for each occupation.
        foreach (Bot bot in Server.Get<BotFeature>().Residents.DistinctBy(bot => bot.Character.Job).ToList())
        {
            Server.Get<LevelFeature>().SetLevel(bot, level);

            // Several in a row: the first meets all its skills at once.
            Assert.InRange(
                Enumerable.Range(0, 4).Average(_ => Duel(client, bot, monster, drinks: false) ?? double.NaN), 4, 10);
            Assert.True(
                Duel(client, bot, boss, drinks: false) is null, $"Occupation {bot.Character.Job} needs no medicine.");
            Assert.True(Duel(client, bot, boss, drinks: true) is not null, $"Occupation {bot.Character.Job} loses with medicine.");
        }
    }

    private static void Cast(HeadlessClient client, int skill, Entity? target) =>
        client.Send(new ReqUseSkillMessage { SkillID = skill, targetId = target?.Id ?? 0 });

    private Monster Spawn(HeadlessClient client, int id, float x, float z)
    {
        // The height is always 0. The one tick afterwards lets the server take the monster in
        // before a test acts on it.
        Monster monster = Server.Get<WorldFeature>().MakeMonster(id, new Vector3(x, 0, z))!;
        PlayerOf(client).Line!.Add(monster);
        Server.Advance(GameServer.TickSeconds);
        return monster;
    }

    /// <summary>The seconds that the bot takes to win; null when it dies.</summary>
    private double? Duel(HeadlessClient watcher, Bot bot, int enemyId, bool drinks)
    {
        const int medicineEvery = 12_000;
        Monster enemy = Spawn(watcher, enemyId, 200, 303);
        // The fighters start three units apart, well within the brain's sight of 20.
        Server.Get<WorldFeature>().Enter(bot, enemy.Line!, new Vector3(200, 0, 300));
        bot.Brain = new BattleBrain(sight: 20);
        bot.Skills = null;
        bot.Skills = [.. Server.Get<SkillFeature>().SkillsOf(bot).Where(skill => skill.UnlockLevel <= bot.Level)];

        long start = Server.Uptime;
        // The earliest uptime for the next dose. Zero allows the first as soon as life is down to
        // three quarters; one taken at 20,000 puts the next at 32,000.
        long drinksAt = 0;
        // Ends with a death or after five minutes. Time moves in the loop's last clause, so the
        // continue below still advances a tick.
        for (; !bot.IsDead && !enemy.IsDead && Server.Uptime < start + 300_000; Server.Advance(GameServer.TickSeconds))
        {
            if (!drinks || bot.Hp > bot.MaxHp * 0.75 || Server.Uptime < drinksAt) continue;

            Combat.Heal(bot, bot.MaxHp / 4);
            drinksAt = Server.Uptime + medicineEvery;
        }

        // Clears the field for the next duel, since the caller runs several in the same place with
        // the same watcher.
        enemy.Line!.Remove(enemy);
        watcher.Send(new Login_HeartBeatMessage());
        watcher.Discard();
        Server.Get<BotFeature>().SendHome(bot);
        // A duel that runs out of time with both alive also gives null, and one in which both fall
        // counts as won. The balance test turns null into NaN, which spoils the average and fails
        // the range.
        return enemy.IsDead ? (Server.Uptime - start) / 1000.0 : null;
    }

    /// <summary>
    /// Rules of an instance in which nobody who dies has a place to rise.
    /// </summary>
    private sealed class LastStand : InstanceRules
    {
        public override Vector3? RevivePoint(Role role) => null;
    }
}
