/*
 * Covers what things cost and what happens when the bag can't pay: parsing prices and rewards,
 * checking them, offering to buy the rest, and choosing stones or recipes. The tests put small
 * tables in place with UseTable and fill the bag with Hold before they ask. A purchase is played
 * by clicking the message box and then raising BuyCallBackEvent by hand, while Hold stands for the
 * goods that arrive.
 */
namespace Kel.Tests;

public sealed class CostTests : CommonTest
{
    [Fact]
    public void Configured_goods_inherit_counts_and_are_filtered()
    {
        PlayAs(job: 2, gender: 1);
        // Fields are id, count, bind, job and gender, with 0 for any. 102 takes over 2 and 1 from
        // the entry before it; id 0 and abc are dropped, as are 104 for job 3 and 105 for gender
        // 2. The unreadable count x leaves 106 with one piece, but 107 after it with none.
        List<ConfigGoodsInfo> goods = Helper.GetConfigGoods("101,2,1;102;0,5;abc,1;103,1,0,2,0;104,1,0,3;105,1,0,0,2;106,x;107");
        Assert.Equal([(101, 2, 1), (102, 2, 1), (103, 1, 0), (106, 1, 0), (107, 0, 0)],
            goods.Select(each => (each.goodsId, each.goodsNum, each.bind)));

        // Groups for job 2 and for 0 count, and full-width separators work like plain ones. 102 is
        // listed twice and the later entry wins whole, so its time and binding are gone too.
        List<RewardData> rewards = Help.getGoodsByConfigs(2, "1|x,101=3；2|y,102=1=9=True,102=5;0|z，103=1=7=True");
        Assert.Equal([(102, 5, 0, false), (103, 1, 7, true)],
            rewards.Select(each => (each.rewardModelId, each.rewardNum, each.rewardTime, each.rewardBind)));

        const string Price = "101,2,0,2,0;102,3,0,1,0;0";
        // The same text has to give another price once the job changes, so a result can't be kept
        // by its text alone.
        Assert.Equal([new(101, 2)], Amount.Of(Price));
        PlayAs(job: 1, gender: 1);
        Assert.Equal([new(102, 3)], Amount.Of(Price));
    }

    [Fact]
    public void A_check_stops_at_the_first_missing_item()
    {
        UseTable<QuickbuyTemplate>("q_goodsid,q_shopid", $"{Powder},9");
        Hold(Salve, 2);
        Hold(Salve, 1);

        Assert.True(Help.ConsumeIsEnough("0"));
        Assert.False(Help.ConsumeIsEnough($"{Ingots}")); // one
        // The two stacks add up: 2 + 1 = 3.
        Assert.True(Help.ConsumeIsEnough($"{Salve}:3", out int last) && last == Salve);
        // Salve is covered, Powder is the first to fall short, by 4, and its shop row is handed
        // out. Ingots are missing as well but aren't reported.
        Assert.False(Help.ConsumeIsEnough($"{Salve}:3,{Powder}:4,{Ingots}:9", out QuickbuyTemplate? offer, out long missing));
        Assert.Equal((9, 4), (offer?.q_shopid, missing));
        // The fourth field reserves Powder for job 5, so this role needn't have it.
        Assert.True(Help.ConsumeIsEnoughNew($"{Salve},3;{Powder},4,0,5"));
        Assert.Equal("[FF0000FF]3[-][FFFFFFFF]/5[-]", Helper.SetCostNumInfo(Salve, 5));
    }

    [Fact]
    public void Quick_buying_offers_only_what_is_missing_and_for_sale()
    {
        UseTable<QuickbuyTemplate>("q_goodsid,q_shopid,q_cost,q_costnum", $"{Salve},9,{Ingots},10");
        Hold(Salve, 2);
        int calls = 0;
        Action<int> bought = _ => { };

        // Neither price opens a box: the first is covered by the bag, and Powder has no row in the
        // shop table.
        Helper.QuickBuy($"{Salve}:2", () => calls++);
        Helper.QuickBuy($"{Powder}:2", () => calls++);
        Assert.False(UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIMessageTip));

        Helper.QuickBuy($"{Salve}:5", () => calls++, bought);
        WindowMessageTips box = WindowMessageTips.Instance!;
        Seconds(0.5f);
        // 5 wanted less 2 held leaves 3, at 10 each 30. The callback isn't registered until the
        // offer is accepted.
        Assert.Equal("花费30元宝，购买3个萤草膏吗？", TextOf(box, "Box/Content"));
        Assert.Null(DelegateManager.BuyCallBackEvent);

        Click(box, "Box/btn_ok");
        Assert.Equal((2, bought), (calls, DelegateManager.BuyCallBackEvent));

        // Whoever presses again before that has come isn't left with an offer to buy as much once more.
        Helper.QuickBuy($"{Salve}:5", () => calls++, bought);
        Seconds(0.5f);
        Assert.True(box.Object.ActiveSelf);
        // 2 + 3 covers the 5, so the open offer closes without a click.
        Hold(Salve, 3);
        Seconds(0.1f);
        Assert.False(box.Object.ActiveSelf);
    }

    [Fact]
    public void What_waits_for_a_purchase_goes_on_once_and_not_after_its_view_has_closed()
    {
        UseTable<QuickbuyTemplate>("q_goodsid,q_shopid,q_cost,q_costnum", $"{Salve},9,{Ingots},10");
        Window view = new SceneObject("View", WidgetScreen.Root).Add<Window>();
        int steps = 0;
        BuyFor($"{Salve},5");
        // News of another item, with the bag still short, must leave the step waiting.
        DelegateManager.BuyCallBackEvent!(Powder);
        Assert.Equal(0, steps);

        Hold(Salve, 5);
        DelegateManager.BuyCallBackEvent(Salve);
        // The handler takes itself off once it has run, so a later purchase can't repeat the step.
        Assert.Equal((1, null), (steps, DelegateManager.BuyCallBackEvent));

        // Nine, because the five already held would cover a smaller price at once. The bag then
        // reaches ten, so the closed view is what holds the step back.
        BuyFor($"{Salve},9");
        view.Object.SetActive(false);
        Hold(Salve, 5);
        DelegateManager.BuyCallBackEvent?.Invoke(Salve);
        Assert.Equal(1, steps);

        void BuyFor(string cost)
        {
            PaidStep.Take(view, cost, () => steps++);
            Seconds(0.5f);
            Click(WindowMessageTips.Instance!, "Box/btn_ok");
        }
    }

    [Fact]
    public void Sockets_take_the_best_stone_that_fits()
    {
        UseTable<GoodsTemplate>(
            "q_id,q_name,s_type,s_subType,q_Goodlevel,s_attributeindex",
            "1,a,7,701,1,407_100_100", "2,b,7,701,2,407_200_200", "3,c,11,702,5,", "4,d,2,701,9,", "5,e,7,703,3,407_150_150");
        Goods[] bag = [Hold(1), Hold(2), Hold(2), Hold(3), Hold(4), Hold(5)];

        // Item 4 has the right subtype and level 9 but another s_type, so it is passed over. Of
        // the two equal stones the first is taken.
        Assert.Same(bag[1], Help.FindInlayTypeGem(new InlaysInfo { holetype = 701 }));
        // The attribute decides, not the level: stone 5 gives 150, less than the 200 of stone 2
        // but more than the 100 of stone 1.
        Assert.Null(Help.CanUplevelInlay(new InlaysInfo { holetype = 706, modeID = 2 }));
        Assert.Same(bag[5], Help.CanUplevelInlay(new InlaysInfo { holetype = 706, modeID = 1 }));
        // Item 3 has no attribute of its own and counts by the stones set in it: 100 is too little
        // against 200, 100 + 200 is enough.
        bag[3].EquipInlayInfo[0] = new InlaysInfo { modeID = 1 };
        Assert.Null(Help.CanUplevelInlay(new InlaysInfo { holetype = 706, modeID = 2 }));
        bag[3].EquipInlayInfo[1] = new InlaysInfo { modeID = 2 };
        Assert.Same(bag[3], Help.CanUplevelInlay(new InlaysInfo { holetype = 706, modeID = 2 }));

        var filled = new InlaysInfo { holetype = 701, modeID = 2 };
        Assert.Null(Help.FindInlayTypeGem(filled));
        // An equal stone is of use once it can be composed: the recipe takes one item 4 and two
        // stones 2, and the bag has both. costList then holds the cost first and the material
        // after it.
        UseTable<HechengTemplate>("q_id,q_cost,q_minormaterial", "1,\"4,1\",\"2,2\"");
        Assert.Same(bag[1], Help.FindInlayTypeGem(filled));
        Assert.Equal([(4, 1), (2, 2)], Help.costList.Values.Select(cost => (cost.costID, cost.costNum)));

        var sword = new Goods();
        for (int hole = 0; hole < 7; hole++)
            sword.EquipInlayInfo[hole] = new InlaysInfo { holetype = hole < 5 ? 705 : 701, level = 1 };
        Assert.False(Help.FinInlayEquip(sword));
        // Nothing but the level of this one hole differs between the two checks.
        sword.EquipInlayInfo[Goods.VipHole].level = 0;
        Assert.True(Help.FinInlayEquip(sword));
    }

    [Fact]
    public void The_search_for_something_to_compose_ends_at_an_item_without_a_recipe()
    {
        UseTable<CompoundTemplate>("q_id,q_composegoods,q_composegod", $"{Salve},{Salve}:3,");
        Goods salve = Hold(Salve, 2);
        Assert.False(Help.ExistComposeItem(salve));

        salve.Amount = 3;
        Assert.True(Help.ExistComposeItem([salve, Hold(Powder)]));
        // The same items in the other order: Powder comes first, has no recipe, and the salve
        // behind it isn't looked at.
        Assert.False(Help.ExistComposeItem([Hold(Powder), salve]));
    }
}
