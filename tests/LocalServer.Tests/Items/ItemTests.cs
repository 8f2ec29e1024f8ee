/*
 * Plays one role on a heath and checks what using, wearing, storing, picking up and rolling for
 * items does to its character. Use builds a request for an item, Give adds one and returns its id,
 * Kill slays a new monster for its loot, and Holdings turns bag, warehouse and worn items into
 * text to compare before and after. Refusals are read with AssertTold, so tests discard earlier
 * messages where an old one could be mistaken for the answer. Time is moved by hand through
 * Server.Advance, so cooldowns, drops and rolls run out when a test says so.
 */
using System.Text.Json;
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class ItemTests : ServerTest
{
    private const int Sword = 1301103;
    private const int Staff = 1301200;
    private const int Bead = 1801001;
    private const int Heath = 601;

    private readonly HeadlessClient _client;
    private readonly Player _player;

    public ItemTests() => _player = PlayerOf(_client = At(Heath, 20, 20));

    private Character Me => _player.Character;

    public override void Dispose()
    {
        _client.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_bad_request_is_refused_with_its_reason_and_changes_nothing()
    {
        long theirs = PlayerOf(InWorld("旁人")).Character.Bag.Items[0].Id;
        long salve = Me.Bag.Items[0].Id;
        long staff = Give(Staff);
        long tooHigh = Give(1301160);
        long box = Give(1230003);
        long money = Give(ItemIds.Money);
        long stored = Give(Staff);
        _client.Send(new ReqBackpackInOutStoreMessage { goodsId = stored, num = 1, type = 1 });
        // The stored staff fills the one cell that is left to the warehouse, and the next line
        // fills every free cell of the bag. The items for the cases come first, since nothing fits
        // afterwards.
        Me.Warehouse.Cells = 1;
        Server.Execute($"@提灯 give {Staff} {Me.Bag.FreeCells}");
        // Two entries with one id ask for two of a thing that is held once, which the cases expect
        // to be a bad count.
        ItemAttribute Entry(long id) => new() { id = id, count = 1 };

        (IMessage Request, Enum Reason)[] cases =
        [
            (Use(theirs), ItemText.Gone),
            (Use(salve, count: 0), BagText.BadCount),
            (Use(salve, type: 0, count: -3), BagText.BadCount),
            (Use(salve, count: 2), BagText.BadCount),
            (Use(salve), ItemText.Unhurt),
            (Use(salve, type: 2), ItemText.NotWearable),
            (Use(salve, type: 9), ItemText.NotUsable),
            (Use(money, type: 0), ItemText.NotDiscardable),
            (Use(staff, type: 2), ItemText.WrongOccupation),
            (Use(tooHigh, type: 2), ItemText.LevelTooLow),
            (Use(box), BagText.Full),
            (new ReqPlayerRemoveEquipMessage { GoodID = Me.Worn[301].Id }, BagText.Full),
            (new ReqPlayerRemoveEquipMessage { GoodID = staff }, ItemText.Gone),
            (new ReqBackpackInOutStoreMessage { goodsId = staff, num = 1, type = 1 }, ItemText.WarehouseFull),
            (new ReqBackpackInOutStoreMessage { goodsId = stored, num = 1, type = 2 }, BagText.Full),
            (new ReqBackpackInOutStoreMessage { goodsId = salve, num = 11, type = 1 }, BagText.BadCount),
            (new ReqUnlockBoxMessage { ExpandPosIndex = 69 }, ItemText.NoSuchCell),
            (new ReqUnlockBoxMessage { ExpandPosIndex = int.MaxValue }, ItemText.NoSuchCell),
            (new ReqUnlockBoxMessage { ExpandPosIndex = 70 }, BagText.NotEnough),
            (new ReqDeComposeMessage { item = { Entry(staff), Entry(staff) } }, BagText.BadCount),
            (new ReqDeComposeMessage { item = { Entry(staff), Entry(salve) } }, ItemText.NotResolvable),
            (new ReqShopBuyMessage { shopType = 3, shopID = 30001, shopCount = -1 }, BagText.BadCount),
            (new ReqShopBuyMessage { shopType = 3, shopID = 30001, shopCount = 1 }, BagText.NotEnough),
            (new ReqShopBuyMessage { shopType = 3 }, ItemText.NotSold),
            (new ReqRenameMessage { type = 1, goodsId = salve, newname = "新名" }, ItemText.Gone),
            (new ReqRollMessage { rollsID = 1, goodsID = staff }, ItemText.Gone),
        ];

        // The text is taken once, so each refusal is measured against the same untouched state.
        // Discarding before a request keeps the reason of the last case from being read again.
        string before = Holdings();
        foreach ((IMessage request, Enum reason) in cases)
        {
            _client.Discard();
            _client.Send(request);
            AssertTold(_client, reason);
            Assert.Equal(before, Holdings());
        }
    }

    [Fact]
    public void The_qualities_of_random_attributes_follow_every_record_that_has_lost_them()
    {
        long id = Give(Sword);
        // Each request relies on where the one before has put the sword: into the warehouse,
        // listed there, back out, listed in the bag, then worn.
        foreach (IMessage request in (IMessage[])[
            new ReqBackpackInOutStoreMessage { goodsId = id, num = 1, type = 1 },
            new ReqBackpackListMessage { bagType = (int)BagType.store },
            new ReqBackpackInOutStoreMessage { goodsId = id, num = 1, type = 2 },
            new ReqBackpackListMessage { bagType = (int)BagType.bag },
            Use(id, type: 2),
        ])
        {
            _client.Discard();
            _client.Send(request);
            // After every step exactly one message must grade this sword, with four attributes of
            // quality 1 to 3.
            List<UpAddonRandom> rolled =
                Assert.Single(_client.Take<ResObjInRefineMessage>(), graded => graded.ID == id).newAddonData!.randomvalue;
            Assert.Equal(4, rolled.Count(attribute => attribute.quality is >= 1 and <= 3));
        }
    }

    [Fact]
    public void What_is_worn_counts_and_all_is_there_after_a_restart()
    {
        long bare = _player.Sheet[Stat.Attack];
        long salve = Me.Bag.Items[0].Id;
        _client.Send(Use(Give(Sword), type: 2));
        Item sword = Me.Worn[301];
        Assert.True(sword.Bound && _player.Sheet[Stat.Attack] > bare);
        Assert.Equal(4, sword.RandomAttributes.Split(',').Length);

        // With 1 hit point left, the salve adds a quarter of the maximum in whole numbers: a
        // maximum of 403 would give 101.
        _player.Hp = 1;
        _client.Send(Use(salve));
        Assert.Equal(1 + _player.MaxHp / 4, _player.Hp);
        _client.Discard();
        _client.Send(Use(salve));
        AssertTold(_client, ItemText.CoolingDown);

        // A client counts only whole seconds, and so is ready a little early.
        Server.Advance(11);
        _client.Send(Use(salve));
        // Ten were there at first. The two uses that worked took one each, and the one during the
        // cooldown took none.
        Assert.Equal(8, Bag.Count(Me, 1211027));
        _client.Send(new ReqRenameMessage { type = 1, goodsId = Give(1211109), newname = "新名" });
        Assert.Equal(("新名", 0), (Me.Name, Bag.Count(Me, 1211109)));
        string before = Holdings();
        long power = Me.Power;
        long id = Me.Id;

        Restart();
        HeadlessClient back = InLobby("account-提灯", register: false);
        back.Send(new ReqSelectPlayerMessage { playerid = id });
        back.LoadMap();
        Assert.Equal((before, power), (Holdings(PlayerOf(back)), PlayerOf(back).Character.Power));
    }

    [Fact]
    public void One_incense_takes_the_place_of_another_and_no_pill_is_wasted_at_the_highest_level()
    {
        _client.Send(Use(Give(1217001)));
        _client.Send(Use(Give(1217002)));
        // The second incense must leave nothing of the first in the rate, which stands at exactly
        // Sheet.Whole.
        Assert.Equal(Sheet.Whole, _player.Sheet[Stat.ExpRate]);

        Server.Execute("level 9");
        long pills = Give(2500001, 3);
        _client.Send(Use(pills, count: 2));
        Assert.Equal(460, Me.Exp);

        // At the highest level the request is refused, and the last of the three pills stays in
        // the bag.
        Server.Execute($"level {Server.Get<LevelFeature>().MaxLevel}");
        _client.Discard();
        _client.Send(Use(pills));
        AssertTold(_client, ItemText.HighestLevel);
        Assert.Equal(1, Me.Bag.Find(pills)!.Count);
    }

    [Fact]
    public void Cells_open_with_time_or_for_exactly_their_price()
    {
        // Asking for index 72 opens 70, 71 and 72 together, and the six gems are just enough,
        // which makes two a cell.
        Give(ItemIds.Gems, 6);
        _client.Send(new ReqUnlockBoxMessage { ExpandPosIndex = 72 });
        Assert.Equal((73, 0), (Me.Bag.Cells, Bag.Count(Me, ItemIds.Gems)));

        _client.Discard();
        Server.Execute("clock +45m");
        Server.Advance(GameServer.TickSeconds);
        // Two messages come, one per container. The index counts from 0, so 73 is the cell after
        // the 73 open ones.
        Assert.Equal([(0, 73), (1, 31)], _client.Take<ResUnlockBoxMessage>().Select(unlock => (unlock.bagType, unlock.PosIndex)));
    }

    [Fact]
    public void A_drop_goes_to_its_owner_once()
    {
        HeadlessClient other = At(Heath, 21, 20, "旁人");
        Kill(60101);
        Drop money = _player.Line!.Entities.OfType<Drop>().Single(drop => drop.Amount.ItemId == ItemIds.Money);
        // The id stands twice in one request and the request is sent twice, yet 8 of money may
        // arrive just once.
        var request = new ReqPickUpMessage { itemids = { money.Id, money.Id } };
        Server.Advance(GameServer.TickSeconds);

        other.Send(request);
        AssertTold(other, ItemText.NotYours);
        _player.Position += Vector3.UnitZ * 30;
        _client.Send(request);
        AssertTold(_client, ItemText.TooFar);
        _player.Position = money.Position;
        _client.Send(request);
        _client.Send(request);
        Server.Advance(GameServer.TickSeconds);

        Assert.Equal(8, Bag.Count(Me, ItemIds.Money));
        Assert.Equal(
            Me.Id, other.Take<ResMapObjectExitMapMessage>().SelectMany(exit => exit.exitInfos).Single(exit => exit.id == money.Id).tid);
    }

    [Fact]
    public void What_is_picked_up_together_comes_in_one_message_as_far_as_the_bag_has_room()
    {
        // Two cells stay free for three staffs. The money needs no cell, so all 13 of it arrives,
        // and one staff stays on the ground.
        Give(Staff, Me.Bag.FreeCells - 2);
        Amount[] loot = [new(Staff, 1), Amount.Money(8), new(Staff, 1), Amount.Money(5), new(Staff, 1)];
        Server.Get<LootFeature>().Strew(_player.Line!, _player.Position, loot, _player);
        _client.Discard();

        var request = new ReqPickUpMessage();
        request.itemids.AddRange(_player.Line!.Entities.OfType<Drop>().Select(drop => drop.Id));
        _client.Send(request);

        AssertTold(_client, BagText.Full);
        ResAddBackpackMessage gain = Assert.Single(_client.Take<ResAddBackpackMessage>());
        Assert.Equal(2, gain.GoodList.Count(item => item.modelId == Staff));
        Assert.Equal(13, Bag.Count(Me, ItemIds.Money));
        Assert.Equal(new Amount(Staff, 1), Assert.Single(_player.Line!.Entities.OfType<Drop>()).Amount);
    }

    [Theory]
    [InlineData("through a door")]
    [InlineData("through a door of open country")]
    [InlineData("with the end of the instance")]
    [InlineData("out of the game")]
    [InlineData("before it falls")]
    [InlineData("for a walk")]
    [InlineData("only after a while")]
    public void Loot_follows_its_owner_once_even_past_a_full_bag(string goes)
    {
        WorldFeature world = Server.Get<WorldFeature>();
        MapLine instance = world.OpenInstance(Heath, new Meadow())!;
        world.Enter(_player, instance, _player.Position);
        _client.LoadMap();
        // The bag is full in all cases but the walk, so the staff has to turn up in overflow or
        // mail, which Owned counts too.
        if (goes != "for a walk") Give(Staff, Me.Bag.FreeCells);
        (long money, int staffs) = Owned();

        // In these two cases the owner goes first. The loot then falls either in the instance
        // without its owner, or on the open map where the owner now stands.
        if (goes is "before it falls" or "through a door of open country") world.LeaveInstance(_player);
        MapLine ground = goes == "through a door of open country" ? _player.Line! : instance;
        Server.Get<LootFeature>().Strew(ground, new Vector3(20, 0, 20), [Amount.Money(8), new Amount(Staff, 1)], _player);
        switch (goes)
        {
            case "through a door" or "through a door of open country": world.Enter(_player, world.FindMap(WorldFeature.TownMap)!.LineWithRoom()); break;
            case "with the end of the instance": world.CloseInstance(instance); break;
            case "out of the game": _client.Send(new Login_ReqLoginOutGameMessage { outType = 1 }); break;
            case "for a walk": Server.Advance(Drop.LifeMilliseconds / 1000 + 1); break;
            // Twice the lifetime passes first, so loot that has run out already must not be paid
            // again on leaving.
            case "only after a while":
                Server.Advance(2 * Drop.LifeMilliseconds / 1000 + 1);
                world.LeaveInstance(_player);
                break;
        }

        // Exactly 8 and one more: less means lost, and more means given twice.
        Assert.Equal((money + 8, staffs + 1), Owned());

        (long Money, int Staffs) Owned() => (
            Bag.Count(Me, ItemIds.Money),
            Me.Bag.Items.Concat(Me.Overflow).Concat(Me.Mails.SelectMany(mail => mail.Attachments)).Count(item => item.ModelId == Staff));
    }

    [Fact]
    public void All_around_a_boss_roll_and_only_the_first_answer_of_each_counts()
    {
        HeadlessClient other = At(Heath, 21, 20, "旁人");
        HeadlessClient stranger = InWorld("外人");
        Kill(60150);
        ResPushRollsMessage offer = Assert.Single(other.Take<ResPushRollsMessage>());
        ItemAttribute prize = Assert.Single(offer.equip);

        stranger.Discard();
        stranger.Send(new ReqRollMessage { rollsID = offer.rollsID, goodsID = prize.id });
        AssertTold(stranger, ItemText.Gone);
        // Giving up comes first, so the roll after it must be ignored, and the value stays 0. That
        // leaves other as the sole thrower.
        _client.Send(new ReqRollMessage { rollsID = offer.rollsID, goodsID = prize.id, giveUp = true });
        _client.Send(new ReqRollMessage { rollsID = offer.rollsID, goodsID = prize.id });
        other.Send(new ReqRollMessage { rollsID = offer.rollsID, goodsID = prize.id });
        Server.Advance(30);

        Assert.Equal(0, Assert.Single(_client.Take<ResRollvalueMessage>()).roll.Single(entry => entry.playerID == Me.Id).rollvalue);
        Assert.Null(Me.Bag.Find(prize.id));
        Assert.Equal(prize.equipAttr, PlayerOf(other).Character.Bag.Find(prize.id)!.Attributes);
    }

    [Fact]
    public void Loot_that_waits_behind_another_bosss_has_its_own_time()
    {
        RollFeature rolls = Server.Get<RollFeature>();
        // The two rolls follow one another, so one must still be open after 39 seconds, and both
        // must be over after 44.
        for (int boss = 0; boss < 2; boss++) rolls.Offer([_player], [new Amount(Staff, 3)]);
        Server.Advance(39);
        Assert.True(rolls.IsOpenFor(Me));
        Server.Advance(5);
        Assert.False(rolls.IsOpenFor(Me));
    }

    [Theory]
    [InlineData("through a door")]
    [InlineData("to the next boss on the same map")]
    [InlineData("out of the game")]
    [InlineData("with the server")]
    [InlineData("off the line")]
    [InlineData("off the line and halfway back")]
    [InlineData("off the line until time is nearly up")]
    [InlineData("off the line until time is up")]
    [InlineData("silent")]
    public void Whoever_goes_while_others_roll_has_thrown_too(string where)
    {
        HeadlessClient other = At(Heath, 21, 20, "旁人");
        Kill(60150);
        ResPushRollsMessage offer = Assert.Single(other.Take<ResPushRollsMessage>());
        // other gives up, so the prize can reach the one who leaves only if leaving counts as a
        // throw.
        other.Send(new ReqRollMessage { rollsID = offer.rollsID, goodsID = offer.equip[0].id, giveUp = true });

        // silent has no branch: the player stays and does nothing, and must be counted as well.
        switch (where)
        {
            case "through a door":
                Server.Get<WorldFeature>().Enter(_player, Server.Get<WorldFeature>().FindMap(WorldFeature.TownMap)!.LineWithRoom());
                break;
            case "to the next boss on the same map": Server.Get<WorldFeature>().Enter(_player, _player.Line!); break;
            case "out of the game":
                _client.Send(new Login_ReqLoginOutGameMessage { outType = 1 });
                break;
            case "with the server":
                Restart();
                break;
            case "off the line":
                _client.Dispose();
                break;
            case "off the line and halfway back":
                // Connected again, but the map is never loaded, so the player is neither gone nor
                // back while time runs out.
                using (Reconnect(_client)) Server.Advance(30);
                break;
            case "off the line until time is nearly up" or "off the line until time is up":
                _client.Dispose();
                // 18 and 21 seconds lie on either side of the end of the roll.
                Server.Advance(where.Contains("nearly") ? 18 : 21);
                Reconnect(_client).LoadMap();
                break;
        }

        Server.Advance(30);
        Assert.NotNull(Me.Bag.Find(offer.equip[0].id));
    }

    [Fact]
    public void A_worn_bead_gathers_half_of_each_kill_and_gives_it_up_once()
    {
        Server.Execute("level 30");
        _client.Send(Use(Give(Bead), type: 2));
        Kill(60203);
        // After the kill, Exp is what the role itself got, and the bead holds half: 101 earned
        // would end at 101 + 50 = 151. The first request empties the bead, so the second is
        // refused.
        long earned = Me.Exp;
        _client.Send(Use(0, type: 4));
        _client.Discard();
        _client.Send(Use(0, type: 4));

        AssertTold(_client, ItemText.BeadEmpty);
        Assert.Equal(earned + earned / 2, Me.Exp);
    }

    [Fact]
    public void The_equipment_that_loot_names_by_rule_exists_for_every_level_and_occupation()
    {
        var dice = new Random(1);
        for (int draw = 0; draw < 20_000; draw++)
        {
            int job = dice.Next(1, 4);
            int level = dice.Next(1, 81);
            int quality = dice.Next(6);
            // The row must exist, or Value throws. A job of 0 in the row suits every occupation.
            TableRow row = Bag.RowOf(ItemRollingFeature.AnyEquipment(dice, job, level, quality))!.Value;
            Assert.True(row.Int("s_level") <= level
                && row.Int("s_quality") == quality
                && (row.Int("s_job") == 0 || row.Int("s_job") == job));
        }
    }

    [Fact]
    public void A_box_that_finds_no_room_keeps_what_it_holds()
    {
        const int casket = 1230002;
        long boxes = Give(casket, 99);
        // Leaves one free cell. Items that take up no cell are not counted.
        Me.Bag.Cells = Me.Bag.Items.Count(item => item.Cell != Item.NoCell) + 1;
        int opened = 0;
        // The last thing gained is taken out after each box to free its cell again. The loop ends
        // at the first box whose contents need more than one cell.
        for (; opened < 99 && Open(); opened++) Bag.Take(Me, Me.Bag.Items[^1].Id, 1);
        Assert.InRange(opened, 1, 98);
        // Nine more tries must fail too. If contents were drawn anew at every try, one of them
        // would probably fit.
        Assert.DoesNotContain(true, Enumerable.Range(0, 9).Select(_ => Open()));

        // With two cells the same contents fit and fill both, which shows that they were kept.
        Me.Bag.Cells++;
        Assert.True(Open());
        Assert.Equal(0, Me.Bag.FreeCells);

        bool Open()
        {
            long before = Bag.Count(Me, casket);
            _client.Send(Use(boxes));
            return Bag.Count(Me, casket) < before;
        }
    }

    /// <summary>
    /// The tests use type 0 to discard, 1 to use, 2 to wear and 4 to empty the bead.
    /// </summary>
    private static ReqUseGoodBackpackMessage Use(long id, int type = 1, long count = 1) =>
        new() { gID = id, useType = type, count = count };

    /// <summary>
    /// The id is that of the last entry in the bag, so it is the gift's own only when the gift
    /// makes a new entry and does not join an older stack.
    /// </summary>
    private long Give(int kind, int count = 1)
    {
        Bag.Give(Me, [new Amount(kind, count)], Reason.Console);
        return Me.Bag.Items[^1].Id;
    }

    /// <summary>
    /// The monster appears where the player stands and is hurt by all its hit points, so one call
    /// kills it.
    /// </summary>
    private void Kill(int kind)
    {
        Monster monster = Server.Get<WorldFeature>().MakeMonster(kind, _player.Position, null)!;
        _player.Line!.Add(monster);
        Server.Get<Combat>().Hurt(_player, monster, monster.Hp);
    }

    private string Holdings(Character? of = null) =>
        JsonSerializer.Serialize(new { (of ?? Me).Bag, (of ?? Me).Warehouse, (of ?? Me).Worn });

    private sealed class Meadow : InstanceRules;
}
