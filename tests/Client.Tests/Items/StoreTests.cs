/*
 * Checks that the client's copy of bag, warehouse and worn equipment follows the server, and what
 * it does with new goods. Some tests go the whole way: a request or command changes OnServer, and
 * the answer changes Me after some frames. Others hand a finished message straight to Store, to
 * reach cases such as unknown items or replies meant for another player. Those for automatic play
 * set the chosen quality and IsOnHook before anything is gained, because goods are judged as they
 * arrive.
 */
using com.proto;
using Kel.LocalServer;

namespace Kel.Tests;

public sealed partial class StoreTests : GoodsTest
{
    [Fact]
    public void After_thousands_of_random_operations_the_client_holds_what_the_server_does()
    {
        // The fixed seed gives the same operations in each run, so a failure can be repeated. An
        // added or removed draw changes all that follow it.
        var dice = new Random(18);
        int[] kinds = [Salve, Stone, Bundle, PlainSword, BlueSword, Staff, 1306011, 1303013, 1301160, Guardian, GoodsId.Money, GoodsId.Gem];
        // Picks one at random, or a blank item when there is none. The request then goes out all
        // the same and has to be refused without harm.
        Goods Any(IEnumerable<Goods> items) =>
            items.ToArray() is [_, ..] all ? all[dice.Next(all.Length)] : new Goods();

        for (int turn = 1; turn <= 3000; turn++)
        {
            // Several requests go out before any answer comes, so many of them name what is no longer there.
            Goods item = Any(Me.PackegGoods);
            Goods stored = Any(Me.InventoryGoods);
            // One time in three the count is drawn from -1 to 4, which brings in negative, zero
            // and excessive numbers. Otherwise the whole pile is meant.
            long count = dice.Next(3) == 0 ? dice.Next(-1, 5) : item.Amount;
            // Numbers 12 to 15 give no request, nor does 11 in nine cases of ten. Those turns give
            // goods instead, which keeps the bag from running empty.
            IMessage? request = dice.Next(16) switch
            {
                0 => new ReqUseGoodBackpackMessage { gID = item.ID, useType = 0, count = count },
                1 or 2 => new ReqUseGoodBackpackMessage { gID = item.ID, useType = 1, count = 1 },
                3 or 4 => new ReqUseGoodBackpackMessage { gID = item.ID, useType = 2 },
                5 => new ReqPlayerRemoveEquipMessage { GoodID = Any(Me.Equipment.Values).ID },
                6 or 7 => new ReqBackpackInOutStoreMessage { goodsId = item.ID, num = count, type = 1 },
                8 => Move(stored, intoWarehouse: false),
                9 => new ReqClearUpBackpackMessage { bagType = dice.Next(2) },
                10 => new ReqDeComposeMessage { item = { new ItemAttribute { id = item.ID, count = 1 } } },
                11 when dice.Next(10) == 0 => new ReqUnlockBoxMessage { bagType = dice.Next(2), ExpandPosIndex = dice.Next(28, 60) },
                _ => null,
            };
            int kind = kinds[dice.Next(kinds.Length)];
            if (request is not null) request.Send();
            else Server.Execute($"give {kind} {(kind is Salve or Stone ? dice.Next(1, 700) : 1)}");

            // Only each third turn lets frames pass, so up to three operations are under way
            // together.
            if (turn % 3 == 0) Frames();
            if (turn % 500 == 0) Server.Execute("hurt 10");
            // Lets goods with a limited time run out in the middle of the traffic.
            if (turn % 1000 == 0) Server.Execute("clock +1h");
            if (turn % 100 != 0) continue;

            // The answers still under way must arrive first, or the two sides would be compared at
            // different moments. With 3000 turns this happens 30 times.
            Frames(6);
            Assert.Equal(Listing(OnServer.Bag.Items), Listing(Me.PackegGoods));
            Assert.Equal(Listing(OnServer.Warehouse.Items), Listing(Me.InventoryGoods));
            Assert.Equal(
                OnServer.Worn.Select(worn => (worn.Key, worn.Value.Id)).Order(),
                Me.Equipment.Select(worn => ((int)worn.Key, worn.Value.ID)).Order());
            Assert.Equal((OnServer.Bag.Cells, OnServer.Warehouse.Cells), (Me.MaxPackegItem, Me.MaxInventoryItem));
            // No two listed items may share a cell. Items that aren't listed are left out, since
            // money, for example, can come with position -1 more than once.
            Assert.Distinct(Me.PackegGoods.Where(held => held.IsListed).Select(held => held.PackegPos));
        }
    }

    /// <summary>
    /// The last two columns are the expected toasts and the expected flights into the bag. An
    /// increase of stones with notShow 1, for example, gives no toast but still one flight.
    /// </summary>
    [Theory]
    [InlineData(Stone, 0, false, 0, 1, 1)]
    [InlineData(Stone, 0, false, 1, 0, 0)]
    [InlineData(Stone, 0, true, 0, 1, 1)]
    [InlineData(Stone, 0, true, 1, 0, 1)]
    [InlineData(Stone, 1, false, 0, 1, 1)]
    [InlineData(Stone, 1, true, 0, 1, 0)]
    [InlineData(GoodsId.Money, 0, false, 0, 1, 1)]
    [InlineData(GoodsId.Money, 0, true, 0, 0, 0)]
    [InlineData(GoodsId.GuildContribution, 0, false, 0, 0, 0)]
    [InlineData(GoodsId.Cultivation, 0, true, 0, 0, 1)]
    public void A_gain_gets_its_toasts(int kind, int container, bool isMore, int notShow, int lines, int flights)
    {
        var record = new ItemAttribute { id = 9001, modelId = kind, count = 5, gridId = 7 };
        var gain = new ResAddBackpackMessage { bagType = container, notShow = notShow };
        if (isMore)
        {
            // An increase needs a pile to add to. It is brought in with notShow 1, so that it
            // leaves nothing in the queues counted below.
            Store.OnAddPackegGoods(new ResAddBackpackMessage { bagType = container, notShow = 1, GoodList = { record } });
            // Amount is the new total and not the difference.
            gain.countChange.Add(new AmountChanged { GoodID = record.id, Amount = 8 });
        }
        else gain.GoodList.Add(record);

        // With no listener the toasts stay in their queue, where they can be counted.
        DelegateManager.ShowHitTipEvent = null;
        Store.OnAddPackegGoods(gain);

        // The pile grows from 5 to 8, so the toast says 3. A new pile is announced with its full
        // 5.
        Assert.Equal(
            Enumerable.Repeat(isMore ? 3L : 5, lines), Global.Instance.ShowHitGoodsTipQueue.Select(toast => toast.num));
        Assert.Equal(flights, Global.Instance.ShowGoodsToPackQueue.Count);
        // The amount must be right whether or not anything was shown.
        Assert.Equal(isMore ? 8 : 5, Me.GetPlayerGoods(record.id)!.Amount);
    }

    [Fact]
    public void An_unknown_item_costs_its_entry_and_money_outlasts_one_of_its_stacks()
    {
        // Model 42 has no template. Its entry is skipped, and the two stacks of money behind it
        // must still be taken in.
        Store.OnAddPackegGoods(new ResAddBackpackMessage
        {
            GoodList =
            {
                new ItemAttribute { id = 9001, modelId = 42, count = 1, gridId = 8 },
                new ItemAttribute { id = 9002, modelId = GoodsId.Money, count = 30, gridId = -1 },
                new ItemAttribute { id = 9003, modelId = GoodsId.Money, count = 12, gridId = -1 },
            },
        });
        // The first ID belongs to nothing and must not keep the second change from being applied.
        Store.OnPackageNumChange(new ResAmountChangedMessage
        {
            countChange = { new AmountChanged { GoodID = 404, Amount = 1 }, new AmountChanged { GoodID = 9002, Amount = 20 } },
        });
        Store.OnShowGoods(new ResUpdateGoodsMessage { equip = { new ItemAttribute { id = Held(Salve).ID, modelId = Salve, count = 9 } } });
        Store.OnDeletePackageGoods(new ResRemoveBackpackMessage { GoodID = { 404, 9003 } });
        OpenBag();

        // Money is the sum of its stacks: 30 + 12 = 42, then 20 + 12 = 32 after the change, and 20
        // once the second stack is removed.
        Assert.Equal((20, 9), (Me.pMoney, Me.GetGoodsNum(Salve)));
        // The salve went down by an update and not by use, so no cooldown may start.
        Assert.False(Held(Salve).IsCdTime);
    }

    [Fact]
    public void Equipment_keeps_the_colours_of_its_random_attributes_in_the_warehouse()
    {
        Give(BlueSword);
        Send(Move(Held(BlueSword), intoWarehouse: true));
        // The item is described anew when it changes its container. A quality of 0 on an attribute
        // would mean that its colour was lost on the way.
        Assert.DoesNotContain(0, Assert.Single(Me.InventoryGoods).recastInfoData.curAtt.Select(attribute => attribute.quality));
    }

    [Fact]
    public void Automatic_play_takes_apart_loot_of_the_chosen_qualities_and_nothing_that_came_another_way()
    {
        const int blueOnly = 2, greenStaff = Staff - 1, tooHighBlue = 1301162;
        // Wearing the blue sword puts the plain one into the bag and sets the mark that loot is
        // measured against. The staff waits in the warehouse for the later steps.
        Give(BlueSword);
        Use(Held(BlueSword), GoodUseType.EquipMent);
        Give(Staff);
        Send(Move(Held(Staff), intoWarehouse: true));
        Me.SetHotKey(HotKetType.AutoResolveType, blueOnly);
        Me.IsOnHook = true;

        foreach (int kind in new[] { greenStaff, Staff, tooHighBlue, 1301102 }) Gain(kind, Reason.Kill);
        // Two of the four pieces are gone. The green staff is not of the chosen quality, and the
        // other sword can't be worn yet, so both are kept. The plain sword didn't come as loot.
        Assert.Equal(
            [PlainSword, tooHighBlue, greenStaff], Me.GetGoodsListByType(GoodsKind.Equipment).Select(item => item.goodindex).Order());
        Assert.Equal(6, Me.GetGoodsNum(Stone));

        // Goods also enter the bag from the warehouse and from the hand. Both are of the chosen
        // quality, yet they must neither be taken apart nor be offered.
        Send(Move(Me.InventoryGoods[0], intoWarehouse: false));
        Send(new ReqPlayerRemoveEquipMessage { GoodID = Me.GetEquip(EquipPos.WEAPON)!.ID });
        Assert.Equal((1, 1), (Me.GetGoodsNum(Staff), Me.GetGoodsNum(BlueSword)));
        Assert.Empty(Store.quickEquipCache);
        Assert.Equal(0, Me.WeaponModelID);

        foreach (Reason reason in new[] { Reason.Shop, Reason.Mail, Reason.Auction }) Gain(Staff, reason);
        // The staff from the warehouse and one each from shop, mail and auction make four.
        Assert.Equal(4, Me.GetGoodsNum(Staff));
    }

    [Fact]
    public void What_is_better_by_itself_is_not_taken_apart_for_the_sake_of_gems_that_can_be_moved()
    {
        const int blueOnly = 2, bestGem = 1702005;
        // The gems lift the worn plain sword above a bare blue one. They could be moved over, so
        // the comparison for taking apart has to leave them out.
        foreach (InlaysInfo groove in Me.GetEquip(EquipPos.WEAPON)!.EquipInlayInfo.Values) groove.modeID = bestGem;
        Me.SetHotKey(HotKetType.AutoResolveType, blueOnly);
        Me.IsOnHook = true;
        Gain(BlueSword, Reason.Kill);
        Gain(BlueSword, Reason.Kill);
        // The first blue sword is kept for being better by itself, and the second is no gain over
        // the first. Neither is offered, because with its gems the worn one is still stronger.
        Assert.Equal(1, Me.GetGoodsNum(BlueSword));
        Assert.Empty(Store.quickEquipCache);

        // A still better one that can't be worn yet is no reason to do without.
        Use(Held(BlueSword), GoodUseType.Drop);
        Gain(1301162, Reason.Kill);
        // The sword gained just before is stronger but can't be worn yet. If it counted, the blue
        // one would be taken apart and the player left with nothing better.
        Gain(BlueSword, Reason.Kill);
        Assert.Equal(1, Me.GetGoodsNum(BlueSword));

        Me.IsOnHook = false;
        UIPackage bag = OpenBag(BagMode.Resolve);
        // Fills ResolveList with what the bag proposes to take apart. It has to spare the same
        // sword as automatic play does.
        bag.SetResolveData();
        Assert.DoesNotContain(Held(BlueSword).ID, bag.ResolveList);
    }

    [Fact]
    public void What_only_its_random_attributes_make_better_is_offered_too_and_not_taken_apart()
    {
        const int blueOnly = 2;
        // The worn sword sets the mark, and the later ones are of the same model, so only the
        // rolled attributes can decide.
        GainRolled(BlueSword, "401_50_50", "400_5");
        Use(Held(BlueSword), GoodUseType.EquipMent);
        Me.SetHotKey(HotKetType.AutoResolveType, blueOnly);
        Me.IsOnHook = true;
        // Against the worn 50 and 5 this one has 49 and 500, so it is kept and offered. The next,
        // with 49 and 5, is better in nothing and is taken apart.
        GainRolled(BlueSword, "401_49_49", "400_500");
        GainRolled(BlueSword, "401_49_49", "400_5");
        Assert.Equal(1, Me.GetGoodsNum(BlueSword));
        Assert.True(Store.quickEquipCache.ContainsKey(Held(BlueSword).ID));

        Me.IsOnHook = false;
        UIPackage bag = OpenBag(BagMode.Resolve);
        bag.SetResolveData();
        Assert.DoesNotContain(Held(BlueSword).ID, bag.ResolveList);
    }

    [Fact]
    public void The_forges_replies_reach_slot_and_item_and_a_strangers_success_is_not_the_players()
    {
        // Small tables take the place of the real ones: a line of column names, then the rows.
        // Slot 301 has the levels 0 and 1, and star 1 stands for 15 percent.
        CommonTest.UseTable<GoodsUpTemplate>("q_id,q_postionid,q_uplevel", "301000,301,0", "301001,301,1");
        CommonTest.UseTable<GoodsItemUpStar>("q_upstar,q_percent", "0,0", "1,15");
        int successes = 0;
        DelegateManager.StrenthResult = _ => successes++;
        Goods sword = Me.GetEquip(EquipPos.WEAPON)!;
        // Slot 301 holds the weapon, so this describes the same sword that the client has in hand,
        // with only the suit changed.
        ItemAttribute inSuit = Server.Get<BagFeature>().Describe(OnServer.Worn[301]);
        inSuit.suitType = 2;

        // Another player's ID: this reply must not raise the count of successes. The next one
        // bears the player's own ID and does.
        Store.ResStrengthenUp(new ResStrengthenUpMessage { playerid = Me.ID + 1, streng = { new Strengthen { posid = 301, level = 0 } } });
        Store.ResStrengthenUp(new ResStrengthenUpMessage { playerid = Me.ID, streng = { new Strengthen { posid = 301, level = 1 } } });
        Store.ResRefinelevelUp(new ResRefinelevelUpMessage { ID = 301, UpLevel = 1 });
        Store.ResSuitActMessage(new ResSuitActMessage { equip = inSuit });

        // One success out of two replies, and the slot stands at level 1. The star level is kept
        // by slot as well, while the suit belongs to the item.
        Assert.Equal((1, 1), (successes, Me.WeaponStrongData[EquipPos.WEAPON]!.q_uplevel));
        Assert.Equal((15, 2), (Me.PlayerEquipPosStarLvDics[301]!.q_percent, sword.suitType));
    }

    [Fact]
    public void Another_players_weapon_follows_what_it_wears()
    {
        using HeadlessClient other = Watcher();
        Character theirs = Server.Roster.Find(other.RoleId)!;
        RoleObject seen = GameObjectManager.Instance.GetRoleObject(other.RoleId)!;
        Assert.Equal(PlainSword, seen.WeaponData!.q_id);

        Do($"@旁观 give {PlainSword + 3}");
        // What was just given is the last in the other role's bag. The ID is read from the server,
        // as this client doesn't see into a stranger's bag.
        long sword = theirs.Bag.Items[^1].Id;
        other.Send(new ReqUseGoodBackpackMessage { gID = sword, useType = 2 });
        // The change reaches this client only by way of the server, so it is waited for. Weapon
        // data may be missing in between.
        RunUntil(() => seen.WeaponData?.q_id == PlainSword + 3);
        other.Send(new ReqPlayerRemoveEquipMessage { GoodID = sword });
        RunUntil(() => seen.WeaponModelID == 0);
    }

    [Fact]
    public void Stones_and_recasts_count_towards_the_power_of_a_worn_item()
    {
        Goods sword = Me.GetEquip(EquipPos.WEAPON)!;
        Store.ResObjRefine(new ResObjRefineMessage
        {
            ID = sword.ID,
            update = new UpAddonData
            {
                randomvalue =
                {
                    new UpAddonRandom { type = 401, value = 10 },
                    new UpAddonRandom { type = 402, value = 99 },
                    new UpAddonRandom { type = 400, value = 5 },
                },
            },
        });
        // New values count as a proposal until they are confirmed: the current attack stays 0
        // while the recast shows 21. After the confirmation the current value is 20.
        Assert.Equal((0, 21), (sword.recastInfoData.GetCurAttackValue(), sword.recastInfoData.GetRecastAttackValue()));
        Store.ResRefineMakeSure(new ResRefineMakeSureMessage { ID = sword.ID });
        Assert.Equal(20, sword.recastInfoData.GetCurAttackValue());

        // Of several entries for a bloodstone, the last is not applied.
        Inlay[] entries =
        [
            new() { index = 706, modelId = BlueSword },
            new() { index = 1, modelId = PlainSword },
            new() { index = 2, modelId = PlainSword },
        ];
        var operation = new InlayOperate { inlayType = 2, inlayPos = Goods.VipHole };
        operation.inlay.AddRange(entries);
        Store.ResInlayOperateMessage(new ResInlayOperateMessage { equipid = sword.ID, inlayOperate = { operation } });
        // The first entry adds the blue sword's attack and the second that of a plain sword, which
        // equals the worn one's own. The 20 come from the recast, and the third entry adds
        // nothing.
        Assert.Equal(
            GoodsTemplateData.GetTemplate(BlueSword)!.GetAttackValue(1) + sword.GetAttackValue() + 20, sword.GetAdditionAttackValue());
        Assert.Equal(sword.GetAttackValue(), Assert.Single(sword.GetEquipBloodFightInfo()).Value);
    }

    [Fact]
    public void Loot_that_a_full_bag_leaves_lying_is_spoken_of_and_money_is_still_taken()
    {
        // More swords than the bag can hold, so that no cell is free.
        Give(PlainSword, 100);
        Assert.True(Me.PackegIsFull);
        long money = Me.GetGoodsNum(GoodsId.Money);
        // The sword needs a cell and the money doesn't. Only the sword may stay on the ground, and
        // the player is told why.
        Do($"loot {BlueSword}");
        Do($"loot {GoodsId.Money}");
        RunUntil(() => UINormalTips.Instance!.Shown.Contains(GoodsText.LootStays.Format()), seconds: 4);
        RunUntil(() => Me.GetGoodsNum(GoodsId.Money) > money, seconds: 4);
        Assert.Contains(
            GameObjectManager.Instance.Objects, static lying => lying is DropObject { Goods.goodindex: BlueSword });
    }

    /// <summary>
    /// Both forms give the same columns in the same order and sort them, so the sides can be
    /// compared although their lists may be ordered differently. The cell is part of it, so a
    /// misplaced item is noticed too.
    /// </summary>
    private static IEnumerable<(long, int, long, int, bool)> Listing(List<Item> items) =>
        items.Select(item => (item.Id, item.ModelId, item.Count, item.Cell, item.Bound)).Order();

    private static IEnumerable<(long, int, long, int, bool)> Listing(List<Goods> items) =>
        items.Select(item => (item.ID, item.goodindex, item.Amount, item.PackegPos, item.bBind)).Order();
}
