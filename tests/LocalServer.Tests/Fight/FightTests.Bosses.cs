/*
 * Checks how monsters behave when players crowd, shoot or leave them, and to whom a boss belongs
 * meanwhile. The tests place players and monsters at chosen spots, start fights with Combat.Hurt,
 * let server time pass, and read position, health and owner.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

// A boss belongs to those who fight it.
public sealed partial class FightTests
{
    [Fact]
    public void Whoever_runs_into_a_boss_neither_moves_nor_disarms_it()
    {
        HeadlessClient client = At(Town, 60, 60);
        Player player = PlayerOf(client);
        player.IsUndying = true;
        Monster boss = Spawn(client, Tortoise, 60, 63);
        // The blow starts the fight, and three seconds pass before its stand is taken as the
        // measure. The undying player cannot end the fight by falling.
        Combat.Hurt(player, boss, 100);
        Server.Advance(3);
        client.Discard();

        Vector3 stand = boss.Position;
        for (int step = 0; step < 120; step++)
        {
            // Puts him back inside the body on every tick, at nine tenths of its radius, so that
            // any pushing would add up over the 120 ticks.
            player.Position = boss.Position - Vector3.UnitZ * boss.Radius * 0.9f;
            Server.Advance(GameServer.TickSeconds);
        }

        Assert.Equal(stand, boss.Position);
        Assert.True(client.Take<ResBeginSkillMessage>().Count(swing => swing.skillInfo[0].CasterID == boss.Id) >= 4);
    }

    [Fact]
    public void Whoever_runs_about_in_a_monster_neither_holds_it_nor_drives_it_before_him()
    {
        HeadlessClient archer = At(Town, 60, 60, "射手");
        HeadlessClient runner = At(Town, 60, 72, "跑者");
        Player bait = PlayerOf(archer);
        Player friend = PlayerOf(runner);
        bait.IsUndying = true;
        Monster ape = Spawn(runner, Ape, 60, 71);
        // The archer draws the ape from 11 away while the other player runs about inside it; his
        // lost health shows that it still got to him.
        Combat.Hurt(bait, ape, 1);
        RunInside(friend, seconds: 5);
        Assert.True(bait.Hp < bait.MaxHp);

        Vector3 stand = ape.Position;
        RunInside(bait, seconds: 5);
        Assert.Equal(stand, ape.Position);

        void RunInside(Player player, int seconds)
        {
            // Ten ticks make a second. He is set beside the ape's centre at each one and walks 3
            // to either side in turn, so he is always on the move within it.
            for (int step = 0; step < seconds * 10; step++)
            {
                player.Position = ape.Position + Vector3.UnitX * 0.1f;
                player.Walk([player.Position + Vector3.UnitX * (step % 2 == 0 ? 3 : -3)]);
                Server.Advance(GameServer.TickSeconds);
            }
        }
    }

    [Fact]
    public void A_boss_belongs_to_whoever_goes_on_fighting_it()
    {
        HeadlessClient idler = At(Town, 60, 60, "看客");
        HeadlessClient brave = At(Town, 60, 80, "勇者");
        Monster boss = Spawn(brave, Tortoise, 60, 82);
        PlayerOf(brave).IsUndying = true;
        Combat.Engage(PlayerOf(idler));
        Combat.Hurt(PlayerOf(idler), boss, 1);
        Combat.Hurt(PlayerOf(brave), boss, 100);
        Server.Advance(4);
        // The first to strike owns it, though he dealt 1 against 100, and still does after four
        // seconds; by the eighth it has passed to the one who stayed in the fight.
        Assert.Equal(PlayerOf(idler), boss.Owner);
        Server.Advance(4);
        Assert.Equal(PlayerOf(brave), boss.Owner);
    }

    [Fact]
    public void An_ally_fights_beside_a_player_and_not_inside()
    {
        HeadlessClient client = At(Town, 200, 300);
        Player player = PlayerOf(client);
        Monster boss = Spawn(client, Tortoise, 200, 303.5f);
        // Without a brain the boss does not act, which leaves its place and the fight to the
        // others.
        boss.Brain = null;
        Bot bot = Server.Get<BotFeature>().Residents.First(bot => bot.Character.Job == 1);
        Server.Get<WorldFeature>().Enter(bot, player.Line!, new Vector3(200, 0, 290));
        bot.Brain = new BattleBrain(sight: 20);
        Server.Advance(8);
        // The player does not strike in this test, so the lost health is the bot's work. The bot
        // started 10 behind him and must end near him, yet at least 0.8 away.
        Assert.True(boss.Hp < boss.MaxHp);
        Assert.InRange(bot.Position.FlatDistanceTo(player.Position), 0.8f, 8);
    }

    [Fact]
    public void A_monster_that_is_rooted_reaches_whoever_shoots_at_it()
    {
        const int vine = 60205;
        const float farthestShot = 11.35f;
        HeadlessClient client = At(Town, 60, 60);
        Player player = PlayerOf(client);
        // The vine cannot walk up to him, so any health he loses must have been taken across the
        // whole 11.35.
        Combat.Hurt(player, Spawn(client, vine, 60, 60 + farthestShot), 1);
        Server.Advance(6);
        Assert.True(player.Hp < player.MaxHp);
    }

    /// <summary>
    /// Runs once with a place 36 from the boss and once with one far across the map, as both kinds
    /// of leaving must end alike.
    /// </summary>
    [Theory]
    [InlineData(60, 100)]
    [InlineData(250, 250)]
    public void Who_leaves_a_boss_to_others_leaves_them_its_spoils_and_its_wounds(float x, float z)
    {
        HeadlessClient strong = At(Town, 60, 60, "先手");
        HeadlessClient brave = At(Town, 60, 62, "后来");
        Monster boss = Spawn(brave, Tortoise, 60, 64);
        PlayerOf(brave).IsUndying = true;
        Combat.Engage(PlayerOf(strong));
        Combat.Hurt(PlayerOf(strong), boss, 10_000);
        Combat.Hurt(PlayerOf(brave), boss, 10);
        Assert.Equal(PlayerOf(strong), boss.Owner);

        Server.Execute($"@先手 teleport {Town} {x} {z}");
        Server.Advance(2);
        // Leaving does not cost him the boss at once: two seconds later he still owns it, and
        // twenty seconds later the other does.
        Assert.Equal(PlayerOf(strong), boss.Owner);
        Server.Advance(18);
        // The wounds of both, 10,000 and 10, remain while someone fights on. When he has left too,
        // the boss loses its owner and is whole again.
        Assert.Equal((PlayerOf(brave), boss.MaxHp - 10_010), (boss.Owner, boss.Hp));

        Server.Execute($"@后来 teleport {Town} {x} {z}");
        Server.Advance(30);
        Assert.Equal((null, boss.MaxHp), (boss.Owner, boss.Hp));
    }
}
