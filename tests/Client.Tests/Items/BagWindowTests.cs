/*
 * Checks the bag window in its various modes, the item cells, the quick-use button, and the
 * windows for rolled loot and found treasure. Items come from the server through Give or Do, which
 * run a few frames so that the client has them before the next step. The tests then click cells by
 * their place in the grid and compare the texts, the marks or the goods handed to the delegates.
 * The ten salves of the base class take up a cell in every test, which is why many expectations
 * start at cell 1.
 */
using com.proto;

namespace Kel.Tests;

public sealed class BagWindowTests : GoodsTest
{
    private const string Grid = "Cells/Zoom/PackageBox/PackageGrid";

    [Fact]
    public void A_full_bag_scrolls_with_35_cells_and_ten_gains_cost_one_redraw_in_place()
    {
        Give(GoodsId.Gem, 1000);
        Send(new ReqUnlockBoxMessage { ExpandPosIndex = 99 });
        // With the salves in one cell this fills 90 of the 100 cells, so the ten later staffs fill
        // the bag exactly. The gems count towards no cell.
        Give(Staff, 89);
        UIPackage bag = OpenBag();
        ScrollArea scroll = bag.Find<ScrollArea>("Cells/Zoom/PackageBox");
        // Small steps with a frame after each let the list recycle its cells as in real scrolling;
        // 35 must serve all 100 places.
        for (float distance = 0; distance <= 1100; distance += 23)
        {
            scroll.Distance = distance;
            Frames();
        }

        Seconds(1);
        float before = scroll.Distance;
        Assert.Equal(35, bag.Find(Grid).ChildCount);
        List<int> drawn = [];
        // Hooked in after the scrolling, so it records only the redraws caused by the gain.
        // Distinct indices mean that no cell was drawn twice, although ten items arrived.
        bag.Find<LoopScrollView>(Grid).SetItemData += (_, index) => drawn.Add(index);

        Give(Staff, 10);
        Assert.Distinct(drawn);
        Assert.Equal(Staff, CellOf(bag, 99).goodsItem!.goodindex);
        Assert.Equal((before, "100/100"), (scroll.Distance, TextOf(bag, "Label_Capacity")));
    }

    [Fact]
    public void Tabs_filter_and_sorting_pauses_and_cooldowns_follow_the_clock()
    {
        Give(Stone, 3);
        Give(Staff);
        UIPackage bag = OpenBag();
        foreach ((string tab, int kind) in new[] { ("equip", Staff), ("material", Stone), ("consume", Salve) })
        {
            Click(bag, $"ChangePanelBtns/{tab}");
            // The tab's own kind fills cell 0, and a goodsid of 0 in cell 1 shows that nothing
            // else passed the filter.
            Assert.Equal((kind, 0), (CellOf(bag, 0).goodsItem!.goodindex, CellOf(bag, 1).goodsid));
        }

        Do("hurt 10");
        Use(Held(Salve));
        Click(bag, "Equip_P/Btn_ClearUp");
        // After 6 seconds the button counts 4, so sorting pauses for about 10. The cooldown bar is
        // half way, so the salve needs about 12, and both are over after 13.
        Seconds(6);
        Assert.Equal("[ff0000]4[-]", TextOf(bag, "Equip_P/Btn_ClearUp/Label"));
        Assert.Equal(0.5, CellOf(bag, 0).Find<Slider>("CDBar").Value, tolerance: 0.04);
        Seconds(7);
        Assert.False(CellOf(bag, 0).bCD);
        Assert.Equal("整理", TextOf(bag, "Equip_P/Btn_ClearUp/Label"));
    }

    [Fact]
    public void An_open_bag_lifts_its_shade_from_what_a_new_level_allows()
    {
        const int swordOfLevel30 = 1301133;
        Give(swordOfLevel30);
        SceneObject shade = OpenBag().Object.GetAllBelow<Item_PackageBox>()
            .First(cell => cell.goodsItem?.goodindex == swordOfLevel30).Find("shelter");
        Assert.True(shade.IsShown);
        // The bag stays open while the level rises from 20 to 30; the cell must react without
        // being opened again.
        Do("level 30");
        Assert.False(shade.IsShown);
    }

    [Fact]
    public void Marks_for_selling_and_resolving_live_in_the_data_not_in_the_cells()
    {
        const int preciousStaff = Staff + 2;
        Give(preciousStaff, 2);
        Give(Staff, 45);
        List<Goods> handed = [];
        // Both modes report into the same list, which is why it is cleared before selling.
        DelegateManager.AddResolveGoods = DelegateManager.AddShopSellGoods = handed.Add;

        UIPackage bag = OpenBag(BagMode.Resolve);
        // Opening for resolving hands over the 45 plain staffs by itself and leaves the two
        // precious ones out.
        Assert.Equal(45, handed.Count);
        Frames();
        Assert.Equal(
            [false, true], new[] { 0, 2 }.Select(index => CellOf(bag, index).Get<UICommonItem>()!.isDoubleClick));

        handed.Clear();
        OpenBag(BagMode.Sell);
        Click(bag, $"{Grid}/Box_PackageItem3");
        // The second click on the same cell must not hand the item over again.
        Click(bag, $"{Grid}/Box_PackageItem3");
        Click(bag, $"{Grid}/Box_PackageItem1");
        Assert.Single(handed);
        // A precious item is handed over only after a yes. That yes also covers the next one, as
        // cell 2 is clicked without another question.
        Click(WindowMessageTips.Instance!, "Box/btn_ok");
        Click(bag, $"{Grid}/Box_PackageItem2");
        Assert.Equal([Staff, preciousStaff, preciousStaff], handed.Select(item => item.goodindex));
    }

    [Fact]
    public void For_compounding_it_lists_the_materials_and_marks_those_that_are_enough()
    {
        const int sand = 1400002;
        // Three stones make one sand and three sand make one salve. With 3 stones and 2 sand in
        // the bag, only the stones are enough.
        CommonTest.UseTable<CompoundTemplate>(
            "q_id,q_composegoods,q_targetgoods", $"{Stone},{Stone}:3,{sand}", $"{sand},{sand}:3,{Salve}");
        GoodsTemplateData.GetTemplate(Stone)!.q_compound = GoodsTemplateData.GetTemplate(sand)!.q_compound = 1;
        Give(sand, 2);
        Give(Stone, 3);
        List<Goods> handed = [];
        DelegateManager.AddCompoundMat = handed.Add;

        UIPackage bag = OpenBag(BagMode.Compound);
        Click(bag, $"{Grid}/Box_PackageItem1");
        Assert.Equal(Stone, Assert.Single(handed).goodindex);
        string[] dotted = [$"{Grid}/Box_PackageItem0", $"{Grid}/Box_PackageItem1", "ChangePanelBtns/equip", "ChangePanelBtns/material"];
        // A cell or tab without a red point counts as unmarked. The material tab is marked because
        // one of its items is.
        Assert.Equal(
            [false, true, false, true], dotted.Select(path => bag.Find(path).Find("redPoint")?.IsShown ?? false));

        // With this flag set, the list leaves out the sand, of which there is too little.
        UIManager.Instance.showCompound = true;
        Assert.Equal(Stone, Assert.Single(OpenBag(BagMode.Compound).ShowGoods).goodindex);
    }

    [Fact]
    public void What_is_taken_off_is_shown_in_the_first_empty_cell_only_in_its_own_mode()
    {
        Goods sword = Me.GetEquip(EquipPos.WEAPON)!;
        foreach ((int mode, Goods? shown) in new[] { (BagMode.Unequipped, sword), (BagMode.Bag, null) })
        {
            UIPackage bag = OpenBag(mode);
            // The sword is still worn; the bag is only told of the change. Cell 0 holds the
            // salves, so cell 1 is the first empty one.
            bag.ChangeGoods(sword, GoodsChange.TakenOff);
            Frames();
            Assert.Equal((shown, null), (CellOf(bag, 1).goodsItem, CellOf(bag, 2).goodsItem));
        }
    }

    [Fact]
    public void A_cell_that_counts_down_to_its_opening_makes_no_garbage_within_a_second()
    {
        Item_PackageBox cell = CellOf(OpenBag(), 1);
        // 3700 seconds are 1 hour, 1 minute and 40 seconds. After 101 more, 3599 are left and the
        // hours are dropped from the text.
        cell.SetGridTime(3700);
        Assert.Equal("01:01:40", TextOf(cell, "Opens"));

        long before = GC.GetAllocatedBytesForCurrentThread();
        // The shown second has not changed, so the update must not build a new string. The counter
        // covers this thread only.
        cell.UpCD();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Seconds(101);
        Assert.Equal("59:59", TextOf(cell, "Opens"));
    }

    [Fact]
    public void The_cell_with_its_own_stars_keeps_nothing_of_the_item_before()
    {
        UIInventoryItem cell = Assets.Load<SceneObject>("BagCell")!.Clone(WindowMain.Instance!.Object).GetOrAdd<UIInventoryItem>();
        // The order matters: the same cell first takes a piece with two stars and then a stone,
        // which must clear both the stars and the step.
        foreach ((int kind, string step, int stars) in new[] { (1301135, "三阶", 2), (Stone, "", 0) })
        {
            cell.SetData(new Goods { goodindex = kind });
            Assert.Equal(($"Box_PackageItem_{kind}", step), (cell.Name, TextOf(cell, "Label_Order")));
            Assert.Equal(stars, cell.Find("StartGrid").Children.Count(star => star.IsShown));
        }
    }

    [Fact]
    public void The_quick_use_choice_is_kept_by_its_kind()
    {
        const int powder = 1211028;
        Give(powder);
        Click(OpenBag(BagMode.QuickMedicine), $"{Grid}/Box_PackageItem1");
        // Sorting may move the items, so a choice kept by place would be lost. The server stores
        // the kind, and the client must find the very item it holds.
        Send(new ReqClearUpBackpackMessage());

        Assert.Equal(powder, OnServer.QuickUseItem);
        Assert.Same(Held(powder), Me.PrimerGoods);
    }

    [Fact]
    public void The_quick_use_button_goes_over_to_the_medicine_of_the_level_when_the_chosen_one_is_used_up()
    {
        const int powder = 1211028;
        Label count = WindowMain.Instance!.Object.FindBelow("btn_primering")!.Find("maskPanel/num")!.Get<Label>()!;
        Do("level 31");
        Give(powder, 3);
        Assert.Equal((Salve, "10"), (Me.PrimerGoods!.goodindex, count.Text));

        Send(new ReqUseGoodBackpackMessage { gID = Held(Salve).ID, useType = 0, count = 10 });
        // Using up the salves switches to the powder, and one new salve at the end switches back.
        // The label follows the amount of whichever is current.
        Assert.Equal((powder, "3"), (Me.PrimerGoods.goodindex, count.Text));

        Give(powder, 2);
        Assert.Equal("5", count.Text);

        Give(Salve);
        Assert.Equal((Salve, "1"), (Me.PrimerGoods.goodindex, count.Text));
    }

    [Fact]
    public void A_medicine_that_is_chosen_before_there_is_any_keeps_the_quick_use_button_until_some_has_come_and_gone()
    {
        const int pill = 1210001;
        Me.SetXMLData();
        // GoodsList has an entry for the pill although the bag holds none, so it can be chosen.
        // Getting salves must not replace it; only gaining and then dropping a pill does.
        Me.ChooseQuickUseItem(Me.GoodsList.Find(static medicine => medicine.goodindex == pill)!);
        Give(Salve);
        Assert.Equal(pill, Me.PrimerGoods!.goodindex);

        Give(pill);
        Use(Held(pill), GoodUseType.Drop);
        Assert.Equal(Salve, Me.PrimerGoods.goodindex);
    }

    [Fact]
    public void Rolls_are_shown_three_at_a_time_and_each_gets_its_whole_time()
    {
        Do($"roll {BlueSword} 5");
        UIRollNew window = Open<UIRollNew>(UI_ID_ENUM.UI_Roll);
        List<UIRollItemNew> entries = window.Object.GetAllBelow<UIRollItemNew>(includeInactive: true);
        Seconds(15);
        Click(entries[1], "btn_canel");
        Seconds(0.6f);
        // Three of five rolls are shown. The fourth moves into the declined place with its full 20
        // seconds instead of the 5 its neighbours have left, and one stays queued.
        Assert.InRange(entries[1].myRollGoods!.rollsRefTime, 19_000, 20_000);
        Assert.Single(DataManager.Instance.rollGoodsQunue);

        // The fifth roll starts when the first ones run out, about 4 seconds from now, and needs
        // 20 more, so 30 cover everything.
        Seconds(30);
        Assert.All(entries, entry => Assert.Null(entry.myRollGoods));
        Assert.False(Global.Instance.isRoll);
    }

    [Fact]
    public void Who_falls_with_a_boss_rolls_for_its_loot_before_choosing_how_to_revive()
    {
        Do($"roll {BlueSword} 1");
        RunUntil(() => IsOpen(UI_ID_ENUM.UI_Roll));
        Seconds(1);
        Do("die");
        RunUntil(() => IsOpen(UI_ID_ENUM.UIDeath));
        SceneObject death = UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UIDeath)!.Object;
        Seconds(1);
        // The death window is already open but stays hidden while a roll waits for an answer.
        Assert.False(death.IsShown);

        // Behind another window he sees no roll that he could answer.
        Window letters = Open<UIMail>(UI_ID_ENUM.UIMail);
        Frames(2);
        Assert.True(death.IsShown);
        letters.Close();
        Frames(2);
        Assert.False(death.IsShown);

        Click(UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_Roll)!.Object.GetAllBelow<UIRollItemNew>()[0], "btn_roll");
        Frames(2);
        Assert.True(death.IsShown);
    }

    [Fact]
    public void A_found_treasure_can_be_used_for_as_long_as_it_lasts()
    {
        Give(Bundle);
        OnServer.Send(new ResShowItemMessage { modelId = Bundle });
        RunUntil(() => IsOpen(UI_ID_ENUM.UIFindTreasure));
        Window find = UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UIFindTreasure)!;
        Click(find, "Btn_Equipment");
        Frames(4);

        // The only bundle is used, so the window stays with a count of 0, offers no further use
        // and leaves nothing in the quick-equip cache.
        Assert.Equal("0", TextOf(find, "goods/NumLabel"));
        Assert.False(IsOffered(find, "Btn_Equipment"));
        Assert.Empty(Store.quickEquipCache);
    }

    [Fact]
    public void A_find_whose_countdown_is_started_is_used_after_a_minute()
    {
        const int incense = 1217001;
        Give(incense);
        Global.Instance.TreasureGoodsMessage = new ResShowItemMessage { modelId = incense };
        UIFindTreasure find = Open<UIFindTreasure>(UI_ID_ENUM.UIFindTreasure);
        // The countdown is started by hand here. The incense is still there after 58 seconds and
        // gone after 63.
        find.StartRoutine(find.StartCount());

        Seconds(58);
        Assert.Equal(1, Me.GetGoodsNum(incense));
        Seconds(5);
        Assert.Equal(0, Me.GetGoodsNum(incense));
    }

    /// <summary>
    /// A count of 1 is not written, and a negative one loses its sign. 10,000 is still written out,
    /// while 19,999 is cut down to 1万, not rounded up to 2.
    /// </summary>
    [Theory]
    [InlineData(1, "")]
    [InlineData(-5, "5")]
    [InlineData(10_000, "10000")]
    [InlineData(19_999, "1万")]
    public void An_item_cell_shortens_its_count_and_forgets_the_stars_of_the_item_before(long count, string text)
    {
        UIGoodsItem cell = Assets.Load<SceneObject>("GoodsItem")!.Clone(WindowMain.Instance!.Object).Get<UIGoodsItem>()!;
        cell.SetData(1301135, 1);
        Assert.Equal("三阶", TextOf(cell, "StarsAndTraits/Traits"));
        cell.SetData(Stone, count);

        Assert.Equal(text, TextOf(cell, "num"));
        Assert.False(cell.Find("StarsAndTraits").IsShown);
    }

    /// <summary>
    /// Cells are recycled, so a child's place in the grid does not tell its index; the list has to
    /// be asked. The index must have a cell at the moment.
    /// </summary>
    private static Item_PackageBox CellOf(UIPackage bag, int index) =>
        bag.Find<RecyclingList>(Grid).CellOf(index)!.Get<Item_PackageBox>()!;
}
