/*
 * Checks how death lasts and how it ends, by driving headless clients against a server whose time
 * is moved on with Server.Advance. A scene kills a player with the die command, then sends a
 * ReqReviveMessage, restarts or lets time pass, and reads life, place and line from the player
 * object. Old messages are discarded before an answer is awaited, and the waits fall just short of
 * a limit or just past it. Spawn, Cast and the map and skill constants are shared with the other
 * fight tests.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

// Dying, and rising again.
public sealed partial class FightTests
{
    [Fact]
    public void Neither_a_restart_nor_another_line_heals_or_raises_on_the_spot()
    {
        HeadlessClient client = At(Town, 60, 60);
        Server.Execute($"buff {ExpBoost}");
        long boostEnds = Of(client).LastingBuffs[ExpBoost];
        Server.Execute("hurt 60");
        Server.Advance(1);
        Restart();
        client = Return();
        // A healed player would stand at 1.0, so a share just above 0.4 shows that the wound
        // outlived the restart.
        Assert.InRange((double)PlayerOf(client).Hp / PlayerOf(client).MaxHp, 0.4, 0.5);
        Assert.Equal(
            (5000, boostEnds), (PlayerOf(client).Sheet[Stat.ExpRate], Assert.Single(PlayerOf(client).Describe().buffs).remain));

        Server.Execute("die");
        client.Discard();
        client.Send(new ReqChangLineMessage { lineId = PlayerOf(client).Line!.Number });
        AssertTold(client, TravelText.Dead);

        // A restart does end death, but at the safe point: he is whole at X 128, and not at 60
        // where he fell.
        Restart();
        Player risen = PlayerOf(Return());
        Assert.Equal((risen.MaxHp, 128), (risen.Hp, risen.Position.X));
    }

    [Fact]
    public void Who_reconnects_where_the_dead_stay_dead_is_put_out()
    {
        HeadlessClient first = At(Town, 60, 60);
        var world = Server.Get<WorldFeature>();
        Player player = PlayerOf(first);
        // LastStand names no place to rise, so a dead player who returns must be taken out to a
        // line without rules, alive.
        world.Enter(player, world.OpenInstance(Town, new LastStand())!);
        first.LoadMap();
        Server.Execute("die");
        first.Dispose();
        Server.Advance(1);

        Reconnect(first);

        Assert.True(player is { IsDead: false, Line.Rules: null });
    }

    [Fact]
    public void The_dead_rise_on_the_spot_only_for_a_price_and_at_the_safe_point_by_themselves()
    {
        HeadlessClient client = At(Town, 60, 60);
        Player player = PlayerOf(client);
        var onTheSpot = new ReqReviveMessage { reviveType = (int)ReviveWay.OnTheSpot };
        Server.Execute("die");
        // Both requests fail: he has nothing to pay with, and Town does not offer the Camp that
        // map 650 does.
        client.Send(onTheSpot);
        client.Send(new ReqReviveMessage { reviveType = (int)ReviveWay.Camp });
        Assert.True(player.IsDead);

        Server.Execute($"give {ItemIds.Gems} 10");
        Server.Execute($"give {ItemIds.BoundGems} 10");
        client.Send(onTheSpot);
        // The price is ten gems, and the bound ones go first.
        Assert.Equal((false, 10, 0), (player.IsDead, Bag.Count(player, ItemIds.Gems), Bag.Count(player, ItemIds.BoundGems)));

        Server.Execute("die");
        Server.Execute("give 1260001 2");
        client.Send(onTheSpot);
        // The second request finds him alive and must not cost another item.
        client.Send(onTheSpot);
        Assert.Equal((player.MaxHp, 60, 1), (player.Hp, player.Position.X, Bag.Count(player, 1260001)));

        Server.Advance(20);
        Server.Execute("die");
        // He is still dead after 29 seconds and up after 31, so the wait for rising by himself
        // lies between.
        Server.Advance(29);
        Assert.True(player.IsDead);
        Server.Advance(2);
        Assert.Equal((false, 128), (player.IsDead, player.Position.X));
    }

    [Theory]
    [InlineData(601, ReviveWay.Town, Town)]
    [InlineData(610, ReviveWay.Entrance, 610)]
    [InlineData(650, ReviveWay.Camp, 650)]
    public void A_map_says_where_else_the_dead_may_rise(int map, ReviveWay way, int risenOn)
    {
        HeadlessClient client = At(map, 96, 90);
        Player player = PlayerOf(client);
        Server.Execute("die");
        client.Send(new ReqReviveMessage { reviveType = (int)way });
        Assert.Equal((false, risenOn, false), (player.IsDead, player.Line!.Map.Id, player.HasRisenOnTheSpot));
    }

    [Theory]
    [InlineData(ReviveWay.OnTheSpot, 62, false)]
    [InlineData(ReviveWay.OnTheSpot, 78, false)]
    [InlineData(ReviveWay.SafePoint, 62, true)]
    public void A_monster_keeps_its_wounds_for_whoever_pays_to_rise_and_comes_back_to_it(ReviveWay way, float home, bool heals)
    {
        HeadlessClient client = At(Town, 60, 60);
        Player player = PlayerOf(client);
        Monster ape = Spawn(client, Ape, home, 60);
        Combat.Hurt(player, ape, 100);
        Server.Advance(1);
        Server.Execute("give 1260001");
        Server.Execute("die");
        Server.Advance(9);
        // Nine seconds after the death the ape has dropped its hatred but not yet healed, which
        // leaves time to pay and return.
        Assert.Equal((ape.MaxHp - 100, 0), (ape.Hp, ape.Hatred.Count));

        client.Send(new ReqReviveMessage { reviveType = (int)way });
        // Puts him three units from the ape's home, at 59 or 75, so the second case also covers
        // rising far from it.
        if (way == ReviveWay.OnTheSpot) Server.Get<WorldFeature>().Shift(player, ape.Home with { X = home - 3 });
        Server.Advance(2);
        Assert.Equal((false, heals), (player.IsDead, ape.Hp == ape.MaxHp));
        // Coming back without striking only delays the healing.
        Server.Advance(40);
        Assert.Equal(ape.MaxHp, ape.Hp);
    }

    [Fact]
    public void Who_has_risen_is_safe_for_some_seconds_or_until_striking_and_nobody_rises_in_another()
    {
        HeadlessClient rogue = At(Town, 60, 60, "恶客");
        HeadlessClient meek = At(Town, 60, 62, "善人");
        Player victim = PlayerOf(meek);
        foreach (HeadlessClient client in (HeadlessClient[])[rogue, meek])
            client.Send(new ReqChangePKStateMessage { pkState = (int)PkMode.All });
        Server.Execute("give 1260001 2");

        Fall();
        Assert.Equal((int)HitKind.Immune, Strike());
        // Striking gives up the safety at once.
        Cast(meek, Slash, PlayerOf(rogue));
        Assert.NotEqual((int)HitKind.Immune, Strike());

        Fall();
        // With the second that Strike waits before its cast, ten seconds have passed since the
        // rising.
        Server.Advance(9);
        Assert.NotEqual((int)HitKind.Immune, Strike());

        Server.Execute("@恶客 die");
        Server.Execute("@善人 die");
        Server.Advance(32);
        // Both rose at the same safe point, so they must be near each other yet not in one spot.
        Assert.InRange(victim.Position.FlatDistanceTo(PlayerOf(rogue).Position), 0.5f, 4);

        void Fall()
        {
            Server.Execute("@善人 die");
            meek.Send(new ReqReviveMessage { reviveType = (int)ReviveWay.OnTheSpot });
            Assert.False(victim.IsDead);
        }

        int Strike()
        {
            Server.Advance(1);
            rogue.Discard();
            Cast(rogue, Slash, victim);
            Server.Advance(0.5);
            // The meek one's blow is reported as well, hence the choice by caster.
            return rogue.Take<ResSkillHurtResultMessage>().First(hurt => hurt.casterID == rogue.RoleId).hurtResult[0].result[0].type;
        }
    }
}
