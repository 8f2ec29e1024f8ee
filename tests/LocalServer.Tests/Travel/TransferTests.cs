/*
 * Drives headless clients through the ways of getting about the world: shoes that carry to a point
 * or to another character, arrival beside others, and treasure charts whose mound must be dug on
 * the spot. One more test checks what a boss performs as its health falls. Each test sets its
 * clients down with At, sends raw requests, then reads the replies and the bag. Hunt prepares both
 * chart tests and hands back the mound's order with the matching dig request.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class TransferTests : ServerTest
{
    private const int Town = 600;
    private const int Heath = 601;
    private const int Chart = 1490001;

    /// <summary>
    /// Type 3 asks for a place on a map; following someone goes out as type 7 with the target's id
    /// instead.
    /// </summary>
    private static ReqTransmitMessage ShoeTo(int map, float x, float z) =>
        new() { type = 3, mapModelID = map, targetPosition = new() { x = x, z = z } };

    [Theory]
    [InlineData(Heath, -50, 20)]
    [InlineData(Heath, 5000, 20)]
    [InlineData(Heath, float.NaN, 20)]
    [InlineData(602, 100, 100)]
    [InlineData(610, 100, 100)]
    [InlineData(3800, 100, 100)]
    [InlineData(404, 100, 100)]
    public void A_refused_shoe_is_answered_and_costs_nothing(int map, float x, float z)
    {
        HeadlessClient client = At(Town, 60, 100);
        Server.Execute($"give {TravelFeature.Shoe} 1");
        client.Send(ShoeTo(map, x, z));

        // The reply sets the client back to its own x of 60 rather than the x it asked for, and
        // the one shoe is still in the bag.
        Assert.Equal(60, client.Take<ResModifyMessage>().Single().position!.x);
        Assert.Single(client.Take<ResPopMessage>());
        Assert.Equal(1, Bag.Count(PlayerOf(client), TravelFeature.Shoe));
    }

    [Fact]
    public void A_bot_can_be_followed_onto_a_map_that_nobody_has_opened()
    {
        HeadlessClient client = At(Town, 60, 100);
        Server.Execute($"give {TravelFeature.Shoe}");
        Character hunter = Server.Roster.Bots.First(bot => bot.MapId == Heath);
        client.Send(new ReqTransmitMessage { type = 7, tiId = hunter.Id });
        // The bot's line is read after the request has been handled. Had the request opened none,
        // the null would equal no mapID.
        Assert.Equal(hunter.Role!.Line?.Id, client.LoadMap().mapID);
    }

    [Fact]
    public void Each_shoe_carries_once_to_a_place_or_to_another_player()
    {
        HeadlessClient other = At(Town, 150, 150, "远客");
        HeadlessClient client = At(Town, 60, 100);
        Server.Execute($"give {TravelFeature.Shoe} 2");
        client.Send(ShoeTo(Heath, 200, 210));
        // This repeat arrives before the client has loaded the map, and it costs no shoe: the two
        // given still pay for Heath and for the follow below.
        client.Send(ShoeTo(Heath, 200, 210));
        Assert.Equal(210, client.LoadMap().position!.z);

        client.Send(new ReqTransmitMessage { type = 7, tiId = 404 });
        AssertTold(client, TravelText.NobodyToFollow);
        client.Send(new ReqTransmitMessage { type = 7, tiId = other.RoleId });
        Assert.Equal(other.Map!.mapID, client.LoadMap().mapID);

        client.Discard();
        // Both shoes are spent by now, so the client is set back to where it stands, at x 150 next
        // to the other player, and not moved to 60.
        client.Send(ShoeTo(Town, 60, 100));
        Assert.Equal(150, client.Take<ResModifyMessage>().Single().position!.x);
    }

    [Fact]
    public void Whoever_comes_to_where_a_player_stands_stands_beside_him()
    {
        Player[] players = [.. new[] { "甲一", "乙二", "丙三" }.Select(name => PlayerOf(At(Town, 150, 150, name)))];
        Bot bot = Server.Get<BotFeature>().Residents.First();
        Server.Get<WorldFeature>().Enter(bot, players[0].Line!, players[0].Position);
        Vector3[] places = [.. players.Select(player => player.Position), bot.Position];
        // Each place is keyed by the first place within 0.7 of it, itself included. Four separate
        // places give the keys 0 to 3; if the third stood 0.5 from the first, both would get key 0
        // and the count would be 3.
        Assert.Equal(4, places.DistinctBy(place => Array.FindIndex(places, other => other.FlatDistanceTo(place) < 0.7f)).Count());
    }

    [Fact]
    public void A_chart_is_spent_only_by_its_owner_digging_at_the_mound()
    {
        HeadlessClient client = At(Town, 60, 100);
        Player player = PlayerOf(client);
        (ResFindPathMessage order, ReqMapObjectClickMessage dig) = Hunt(client);
        client.Send(dig);
        AssertTold(client, TreasureText.TooFar);

        HeadlessClient thief = At(order.mapModelID, order.position!.x, order.position.z, "旁人");
        thief.Send(dig);
        AssertTold(thief, TreasureText.NotYours);

        // The client still offers to dig after a change of line.
        client.Send(new ReqChangLineMessage { lineId = 2 });
        client.LoadMap();
        Server.Get<WorldFeature>().Place(player, order.position!.ToPoint());
        client.Send(dig);
        // The second dig must pay nothing: Single below allows one find, and one of the two charts
        // is left.
        client.Send(dig);
        Assert.True(Bag.Count(player, client.Take<ResShowItemMessage>().Single().modelId) > 0);
        Assert.Equal(1, Bag.Count(player, Chart));
    }

    [Fact]
    public void A_full_bag_with_room_for_the_best_find_alone_does_not_choose_it()
    {
        const int BestFind = 1230003;
        const int Sword = 1301100;
        HeadlessClient client = At(Town, 60, 100);
        Player player = PlayerOf(client);
        (ResFindPathMessage order, ReqMapObjectClickMessage dig) = Hunt(client);
        Server.Get<WorldFeature>().Place(player, order.position!.ToPoint());
        // The best find goes in first, so that another could stack on it. FreeCells is read only
        // afterwards, and the swords then fill exactly the cells that remain.
        Server.Execute($"give {BestFind}");
        Server.Execute($"give {Sword} {player.Character.Bag.FreeCells}");
        client.Discard();
        // Finds are drawn by chance, so one refusal would prove little. If the dig settled for
        // whatever fits, some of these hundred attempts would pay out the best find.
        for (int attempt = 0; attempt < 100; attempt++)
        {
            client.Send(dig);
            AssertTold(client, TreasureText.NoRoom);
        }

        Assert.Equal((1, 2), (Bag.Count(player, BestFind), Bag.Count(player, Chart)));

        // Whoever leaves the game takes his mound along.
        MapLine line = player.Line!;
        client.Dispose();
        // The role outlives its connection by the linger time, so the server runs a second beyond
        // it.
        Server.Advance(RoleFeature.LingerMilliseconds / 1000 + 1);
        Assert.DoesNotContain(line.Entities, static entity => entity is Monster { MonsterType: MonsterType.TREASURE });
    }

    [Fact]
    public void A_boss_performs_once_at_each_mark()
    {
        HeadlessClient client = At(Heath, 314, 300);
        Monster boss = PlayerOf(client).Line!.Entities.OfType<Monster>().Single(monster => monster.ModelId == 60150);
        // Eight blows of a tenth leave about a fifth of the health. Two plays are expected in all,
        // so blows that land below a mark already passed must not repeat its play.
        for (int blow = 0; blow < 8; blow++) Server.Get<Combat>().Hurt(null, boss, boss.MaxHp / 10);

        Assert.Equal([1099150, 1099151], client.Take<ResMonsterPlayMessage>().Select(play => play.dialogID));
    }

    /// <summary>Begins a hunt on the map where its mound stands.</summary>
    private (ResFindPathMessage Order, ReqMapObjectClickMessage Dig) Hunt(HeadlessClient client)
    {
        Server.Execute($"give {Chart} 2");
        // The handler is called directly with a chart made for the purpose, so the two in the bag
        // stay there. All twelve looks must name the same mound, which DistinctBy folds into one
        // order.
        for (int look = 0; look < 12; look++)
            Server.HandlerOf<ItemUse>(490)!(new ItemUse(PlayerOf(client), Bag.Make(new Amount(Chart, 1))[0], 1, []));
        ResFindPathMessage order = Assert.Single(
            client.Take<ResFindPathMessage>().DistinctBy(static order => (order.mapModelID, order.position!.x, order.monsterID)));
        if (order.mapModelID != Town)
        {
            Server.Execute($"teleport {order.mapModelID}");
            client.LoadMap();
            // Arrival on the mound's map brings a new order. It replaces the first, because the
            // dig must carry the monsterID of the mound as it now stands.
            order = client.Take<ResFindPathMessage>().Single();
        }

        client.Discard();
        return (order, new ReqMapObjectClickMessage { type = 15, mapObjectID = order.monsterID });
    }
}
