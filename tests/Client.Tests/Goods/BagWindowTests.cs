/*
 * Tests the bag, the roll window, the found-treasure window and a single item cell, each through
 * the window tree a player would see. A test fills the bag with Give or a server command, opens a
 * window, clicks paths in it and lets game time pass with Frames or Seconds before it reads labels
 * and cells. CellOf is the bridge from a bag index to the recycled cell that shows it. Static
 * delegates stand in for the shop and the resolving window.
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
        Give(Staff, 89);
        UIPackage bag = OpenBag();
        ScrollArea scroll = bag.Find<ScrollArea>("Cells/Zoom/PackageBox");
        // Small steps make the list recycle its cells many times on the way down. The last
        // distance set is 1081, since 47 * 23 = 1081 and the next step would pass 1100.
        for (float distance = 0; distance <= 1100; distance += 23)
        {
            scroll.Distance = distance;
            Frames();
        }

        Seconds(1);
        // Read only after a second of rest, so that a scroll still settling is not taken for a
        // jump caused by the gains.
        float before = scroll.Distance;
        Assert.Equal(35, bag.Find(Grid).ChildCount);
        List<int> drawn = [];
        // Added beside the window's own handler, after the scrolling, so the list holds only the
        // indexes redrawn by the gains below. An index drawn twice would mean more than one
        // redraw.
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
        // Each kind must be first under its tab with an empty second cell (goodsid 0), which shows
        // that the other kinds are filtered out. Salve is not given here, so the bag has to hold
        // it from the start.
        foreach ((string tab, int kind) in new[] { ("equip", Staff), ("material", Stone), ("consume", Salve) })
        {
            Click(bag, $"ChangePanelBtns/{tab}");
            Assert.Equal((kind, 0), (CellOf(bag, 0).goodsItem!.goodindex, CellOf(bag, 1).goodsid));
        }

        Do("hurt 10");
        Use(Held(Salve));
        Click(bag, "Equip_P/Btn_ClearUp");
        // After 6 s the button shows 4, so its pause is about 10 s, and the bar at half means a
        // cooldown of about 12 s. The 7 s that follow make 13 in total, past both.
        Seconds(6);
        Assert.Equal("[ff0000]4[-]", TextOf(bag, "Equip_P/Btn_ClearUp/Label"));
        Assert.Equal(0.5, CellOf(bag, 0).Find<Slider>("CDBar").Value, tolerance: 0.04);
        Seconds(7);
        Assert.False(CellOf(bag, 0).bCD);
        Assert.Equal("整理", TextOf(bag, "Equip_P/Btn_ClearUp/Label"));
    }

    [Fact]
    public void Marks_for_selling_and_resolving_live_in_the_data_not_in_the_cells()
    {
        const int preciousStaff = Staff + 2;
        Give(preciousStaff, 2);
        Give(Staff, 45);
        List<Goods> handed = [];
        // Both delegates fill the same list and must be set before the windows hand anything over.
        // The list is cleared between the two modes.
        DelegateManager.AddResolveGoods = DelegateManager.AddShopSellGoods = handed.Add;

        UIPackage bag = OpenBag(BagMode.Resolve);
        DelegateManager.AddResolvePackageGoods!();
        // Of 47 staffs only the 45 plain ones are handed over. The two precious ones lie at
        // indexes 0 and 1, so the marks begin at index 2.
        Assert.Equal(45, handed.Count);
        Frames();
        Assert.Equal([false, true], new[] { 0, 2 }.Select(index => CellOf(bag, index).Get<UICommonItem>()!.isDoubleClick));

        handed.Clear();
        OpenBag(BagMode.Sell);
        Click(bag, $"{Grid}/Box_PackageItem3");
        // A second click on a marked item hands nothing over again. The click on Box_PackageItem1
        // waits for the question to be confirmed, so one item is in the list until btn_ok, and the
        // second precious staff then goes without a new question.
        Click(bag, $"{Grid}/Box_PackageItem3");
        Click(bag, $"{Grid}/Box_PackageItem1");
        Assert.Single(handed);
        Click(WindowMessageTips.Instance!, "Box/btn_ok");
        Click(bag, $"{Grid}/Box_PackageItem2");
        Assert.Equal([Staff, preciousStaff, preciousStaff], handed.Select(item => item.goodindex));
    }

    [Fact]
    public void The_quick_use_choice_is_kept_by_its_kind()
    {
        const int powder = 1211028;
        Give(powder);
        Click(OpenBag(BagMode.QuickMedicine), $"{Grid}/Box_PackageItem1");
        // Sorting may move the goods, so a choice remembered by position would now point
        // elsewhere.
        Send(new ReqClearUpBackpackMessage());

        Assert.Equal(powder, OnServer.QuickUseItem);
        Assert.Same(Held(powder), Me.PrimerGoods);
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
        // The roll that moves up after the cancel has nearly 20,000 ms left although it arrived
        // over 15 s ago, so its time runs from being shown. Of 5 rolls, 3 were shown and 1 moved
        // up, which leaves 1 in the queue.
        Assert.InRange(entries[1].myRollGoods!.rollsRefTime, 19_000, 20_000);
        Assert.Single(DataManager.Instance.rollGoodsQunue);

        Seconds(30);
        Assert.All(entries, entry => Assert.Null(entry.myRollGoods));
        Assert.False(Global.Instance.isRoll);
        Assert.Equal(0, Me.GetGoodsNum(BlueSword));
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

        Assert.Equal("0", TextOf(find, "goods/NumLabel"));
        Assert.False(find.Find<UIButtonEnabled>("Btn_Equipment").isEnabled);
        Assert.Empty(Store.quickEquipCache);
    }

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
        // The same cell is filled a second time, as a recycled one is, so the stars of the first
        // item must be hidden again. Counts above 10,000 are cut to whole 万 (ten thousands):
        // 19,999 gives 1万, while 10,000 is still written out.
        cell.SetData(Stone, count);

        Assert.Equal(text, TextOf(cell, "num"));
        Assert.False(cell.Find("StarsAndTraits").IsShown);
    }

    private static Item_PackageBox CellOf(UIPackage bag, int index) => bag.Find<RecyclingList>(Grid).CellOf(index)!.Get<Item_PackageBox>()!;
}
