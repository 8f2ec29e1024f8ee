/*
 * Plays buying and selling through the shop, the bag, the buy dialog and the mall. Shop rows come
 * either from Row and ShowShop, which hand the client a made-up server message, or from the goods
 * the mall already has. Robot scripts then click like a player, and their wait and expect steps
 * are checks as much as the asserts are. Many scripts continue the state left by the one before
 * them, so the order within a test matters.
 */
using com.proto;

namespace Kel.Tests;

public sealed class ShopWindowTests : GoodsTest
{
    private const int Rune = 2301001;
    /// <summary>
    /// Confirms the open question. Purchases in the mall and the sale at the counter go through
    /// only after it.
    /// </summary>
    private const string Yes = "click UIMessageTip/*/btn_ok";

    /// <summary>
    /// The typed 5000 is cut to the smallest limit. With 100 gems at 30 each, 3 can be paid; with 2
    /// left it is 2; a price of 0 ends at the cap of 999. The test hands out no bound gems, yet a
    /// price in them leaves only stock and cap to decide.
    /// </summary>
    [Theory]
    [InlineData(GoodsId.Gem, 30, -1, 3)]
    [InlineData(GoodsId.Gem, 30, 2, 2)]
    [InlineData(GoodsId.Gem, 0, -1, 999)]
    [InlineData(GoodsId.BoundGem, 30, 5, 5)]
    [InlineData(GoodsId.BoundGem, 30, -1, 999)]
    public void The_buy_dialog_allows_what_is_left_and_can_be_paid(int currency, int price, int left, int most)
    {
        Give(GoodsId.Gem, 100);
        ShowShop(ShopType.MyShop, Row(1, Salve, left, currency, price));
        Robot.Play("wait shown UIShop/*/Shop_Item00", "click UIShop/*/Shop_Item00/Btn_buy", "wait shown UI_Buy/InputNum",
            "click UI_Buy/InputNum", "key Control+A", "type \"5000\"");
        var dialog = (UIBuy)UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_Buy)!;
        Assert.Equal(most, dialog.Curnum);
        Assert.Contains($"{most * price}", TextOf(dialog, "TotalPrice/AllCostNum"));

        Robot.Play("key Control+A", "type \"0\"");
        // A typed 0 is raised to 1, whereas an emptied field stays empty, and then the button only
        // answers that a count is needed.
        Assert.Equal(1, dialog.Curnum);

        Robot.Play("key Control+A", "key Backspace", "click grey UI_Buy/Btn_OK");
        Assert.Contains(MallText.CountNeeded.Format(), UINormalTips.Instance!.Shown);
    }

    [Fact]
    public void The_shop_keeps_the_count_of_each_row_through_paging()
    {
        ShowShop(ShopType.MyShop, [.. Enumerable.Range(0, 30).Select(id => Row(id, Salve, left: 5))]);
        Robot.Play("wait shown UIShop/*/Shop_Item15");
        // Reports row 5 alone as sold out. The other 29 rows must keep their own counts.
        OnServer.Send(new ResShopBuyDataMessage { shopType = 3, goodsList = { Row(5, Salve, left: 0) } });
        Frames(4);
        // On this page row 5 lies in Shop_Item01, so that item has to look different from its
        // neighbour and refuse the purchase.
        UIShop.Instance!.OnUpdatePage(4);
        Robot.Play(
            "expect sprite UIShop/*/Shop_Item00/TopIcon ZB_hot2",
            "expect sprite UIShop/*/Shop_Item01/TopIcon ZB_hot3",
            "click grey UIShop/*/Shop_Item01/Btn_buy");
        Assert.Contains(MallText.SoldOut.Format(), UINormalTips.Instance!.Shown);
    }

    /// <summary>
    /// The row has stock and costs 1, so only the level or the VIP level stands in the way. The
    /// grey button can still be clicked and must name the right one of the two.
    /// </summary>
    [Theory]
    [InlineData(50, 0, "50级开启")]
    [InlineData(1, 3, "VIP3开启")]
    public void A_row_for_others_says_for_whom_it_is(int level, int vip, string reason)
    {
        ShopGoodsData row = Row(1, Salve, left: 5);
        (row.buyLevel, row.buyVipLevel) = (level, vip);
        ShowShop(ShopType.MyShop, row);
        Robot.Play("wait shown UIShop/*/Shop_Item00", "click grey UIShop/*/Shop_Item00/Btn_buy");
        Assert.Contains(reason, UINormalTips.Instance!.Shown);
    }

    [Fact]
    public void A_full_bag_buys_only_what_joins_its_like()
    {
        // Fills every free place, so that a purchase can only succeed by joining a stack already
        // in the bag.
        Give(Staff, Me.MaxPackegItem - Me.GetPackGoodsNum());
        ShopGoodsData boundSalve = Row(2, Salve, left: 5, price: 0);
        // Bound and unbound goods do not share a stack. The second row would need a place of its
        // own and may not be offered; the price of 0 keeps money out of the matter.
        boundSalve.bind = 1;
        ShowShop(ShopType.MyShop, Row(1, Salve, left: 5, price: 0), boundSalve);
        Robot.Play("wait shown UIShop/*/Shop_Item01");
        Assert.Equal([true, false], UIShop.Instance!.Object.GetAllBelow<Shop_Item>()
            .Where(row => row.Object.IsShown).Select(row => IsOffered(row, "Btn_buy")));
        // A rune still finds room although the bag is full.
        Assert.True(Me.RoomFor(Rune, isBound: false).IsReady);
    }

    [Fact]
    public void The_counter_and_the_marks_of_the_bag_stay_equal()
    {
        Give(Stone, 3);
        UIManager.Instance.OpenCharacterUI(Me, ECharaType.ECT_BACKPACKAGE);
        Robot.Play("wait shown UIPackage/*/Btn_FastShop");
        UIPackage.Instance!.packageSelectGoods = Held(Stone);
        // The selected stones lie on the counter at once and are worth 15. The salve adds 50,
        // making 65, and the second click on it must not count it again. Changing to the buy page
        // and back keeps the counter, and clicking the salve there takes it off.
        Robot.Play("click UIPackage/*/Btn_FastShop", "wait text UIShop/SellPanel/MoneyLabel \"15\"",
            "click UIPackage/*/Box_PackageItem0", "click UIPackage/*/Box_PackageItem0", "expect text UIShop/SellPanel/MoneyLabel \"65\"",
            "click UIShop/Check_Buy", "click UIShop/Check_Sell", "click UIShop/*/Sell_Item:萤草膏", "expect count UIShop/*/SellList/Grid 1");
        // The bag's list must have lost the salve too, or it would be sold along with the stones.
        Assert.Equal([Held(Stone).ID], UIPackage.Instance.SellList);

        long money = Me.pMoney;
        Robot.Play(
            "click UIShop/*/Btn_Sell",
            Yes,
            "wait shown UIShop/tip",
            "click UIPackage/*/Box_PackageItem0",
            "click UIPackage/*/Btn_FastShop");
        // Only the 15 for the stones has come in, and all ten salves are still there. The last two
        // clicks in the script check that the sale has also cleared the selection.
        Assert.Equal((money + 15, 10, 0), (Me.pMoney, Me.GetGoodsNum(Salve), UIPackage.Instance.SellList.Count));
        Assert.Null(UIPackage.Instance.packageSelectGoods);
    }

    [Fact]
    public void The_way_to_the_shop_leads_there_also_when_the_bag_lies_behind_another_window()
    {
        UIManager.Instance.OpenCharacterUI(Me, ECharaType.ECT_BACKPACKAGE);
        // The first link puts the mall over the bag, and the second must still bring up the shop;
        // the closing click finds its target only if it did.
        Robot.Play(
            "wait shown UIPackage/*/Btn_FastShop", "link \"211|2\"", "wait shown UI_Mall/*/GoodsItem_1410001", "link \"13|5\"", "wait 1",
            "click UIShop/Check_Sell");
    }

    [Fact]
    public void What_was_to_be_sold_before_an_outage_does_not_lie_on_the_counter_later()
    {
        UIManager.Instance.OpenCharacterUI(Me, ECharaType.ECT_BACKPACKAGE);
        // The server is muted before the click on sell, so the request stays unanswered until the
        // connection is dropped.
        Robot.Play(
            "unlock 7", "wait shown UIPackage/*/Box_PackageItem0", "click UIPackage/*/Box_PackageItem0", "wait open UIGoodsTipNew",
            "server mute", "click UIGoodsTipNew/*/sellBtn", "wait 0.5", "server drop", "wait 8");
        UIManager.Instance.OpenCharacterUI(Me, ECharaType.ECT_BACKPACKAGE);
        // Nothing has been chosen since the outage, so the shop must open on its buying side.
        Robot.Play("click UIPackage/*/Btn_FastShop", "wait shown UIShop/ShopPanel", "expect hidden UIShop/SellPanel");
    }

    [Fact]
    public void The_mall_counts_as_far_as_the_gems_go_and_buys_what_it_has_asked_about()
    {
        Give(GoodsId.Gem, 20);
        UIManager.Instance.CommonGotoConfig("211|2");
        // Holding the button stops at 18 because one more would cost over the 20 gems. A count of
        // 0 turns the button grey and raises no question, while 4 leaves the question open for the
        // next step.
        Robot.Play(
            "wait shown UI_Mall/BuyInfo",
            "click UI_Mall/*/LabelMenu:成长",
            "hold UI_Mall/*/AddBtn 3",
            "expect text UI_Mall/*/LB_GroosPrice \"18\"",
            "click UI_Mall/*/NumField", "key Control+A", "type \"0\"", "click grey UI_Mall/*/Btn_Buy", "expect closed UIMessageTip",
            "click UI_Mall/*/NumField", "key Control+A", "type \"4\"", "click UI_Mall/*/Btn_Buy", "wait open UIMessageTip");
        // Changes the goods in the mall while the question is still open. The confirmation must
        // buy the 4 stones it asked about, not the new row.
        ShowShop(ShopType.Camp, Row(70001, Salve, left: 2, price: int.MaxValue));
        // Of the new row 2 are left, so the typed 9 becomes 2, and 2 times 2147483647 is
        // 4294967294, a total too large for an int.
        Robot.Play(
            Yes,
            $"wait holding {Stone} 4 4",
            "click UI_Mall/*/NumField",
            "key Control+A",
            "type \"9\"",
            "expect text UI_Mall/*/LB_GroosPrice \"4294967294\"");
    }

    [Fact]
    public void The_shop_for_points_counts_its_limit_down()
    {
        Give(1489301, 60);
        UIManager.Instance.CommonGotoConfig("211|10");
        // The label on the item must fall to 4 through the purchase alone, without the mall being
        // opened again.
        Robot.Play(
            "wait shown UI_Mall/BuyInfo",
            "click UI_Mall/*/GoodsItem_1400003",
            "click UI_Mall/*/Btn_Buy",
            "wait open UIMessageTip",
            Yes,
            "wait text UI_Mall/*/GoodsItem_1400003/Lb_LimitNum \"4\"");
    }

    [Fact]
    public void A_vip_level_raises_the_limits_of_the_mall_behind_the_recharge()
    {
        Give(GoodsId.Gem, 100);
        // Two purchases use the limit up. The VIP level rises while the recharge window lies over
        // the mall, and once that is closed the limit must read 2 and buying must be possible
        // again.
        Robot.Play(
            "link \"211|2\"",
            "wait shown UI_Mall/BuyInfo",
            "click UI_Mall/*/Grid/LabelMenu:特惠",
            "click UI_Mall/*/AddBtn",
            "click UI_Mall/*/AddBtn",
            "click UI_Mall/*/Btn_Buy",
            "wait open UIMessageTip",
            Yes,
            "wait text UI_Mall/*/GoodsItem_1230004/Lb_LimitNum \"0\"",
            "click UI_Money/*/Btn_Add",
            "wait shown UIRecharge/*/Btn_close",
            "server \"vip 2\"",
            "wait 0.3",
            "click UIRecharge/*/Btn_close",
            "wait text UI_Mall/*/GoodsItem_1230004/Lb_LimitNum \"2\"",
            "click UI_Mall/*/Btn_Buy",
            "wait open UIMessageTip");
    }

    [Fact]
    public void After_a_batch_use_the_dialog_buys_a_row_of_the_mall_at_its_price()
    {
        Give(GoodsId.Gem, 20);
        Give(Bundle, 5);
        // Uses the dialog for a batch first, where no price is shown, so that leftovers of that
        // mode would show up in the purchase below.
        UIManager.Instance.OpenBuyUI(Held(Bundle), showType: 0, num: 5);
        Robot.Play("wait shown UI_Buy/InputNum", "expect hidden UI_Buy/TotalPrice", "click UI_Buy/*/Btn_Close");
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Buy, Row(20021, Stone, left: 4, GoodsId.Gem, price: 3));
        // The 20 gems would pay for 6 stones, but only 4 are left, so the maximum costs 12 and
        // leaves 8 gems. The five bundles must still be there: the dialog may not use what it held
        // before.
        Robot.Play(
            "wait shown UI_Buy/TotalPrice", "click UI_Buy/Btn_Max",
            "expect text UI_Buy/TotalPrice/AllCostNum \"12\"", "click UI_Buy/Btn_OK",
            $"wait holding {Stone} 4 4", $"wait holding {GoodsId.Gem} 8 8", $"wait holding {Bundle} 5 5");
    }

    [Fact]
    public void The_currency_bar_goes_back_to_the_window_below_the_mall()
    {
        UIManager.Instance.OpenCharacterUI(Me);
        // The mall takes over the currency bar of the character window, and closing it must give
        // the bar back.
        Robot.Play(
            "wait shown UICharacter/UI_Money",
            "link \"211|2\"",
            "wait shown UI_Mall/UI_Money",
            "wait 0.3",
            "click UI_Mall/*/Btn_Close",
            "expect shown UICharacter/UI_Money");
    }

    /// <summary>
    /// A negative count means no limit: -1 gives limitType 0. A count of 0 gives limitType 1 with
    /// nothing left, which is a sold-out row.
    /// </summary>
    private static ShopGoodsData Row(int id, int item, int left, int currency = GoodsId.Money, int price = 1) => new()
    {
        shopID = id,
        goodsId = item,
        type = 1,
        discount = 10,
        limitType = left < 0 ? 0 : 1,
        playerCostNumber = left,
        payment = { new ShopPayment { cost = currency, costValue = price } },
    };

    /// <summary>
    /// Sends the rows as the server's answer and lets four frames pass, so that the client has
    /// taken the message in before a script starts.
    /// </summary>
    private void ShowShop(ShopType type, params ShopGoodsData[] rows)
    {
        var shop = new ResShopDataMessage { shopType = (int)type };
        shop.goodsList.AddRange(rows);
        OnServer.Send(shop);
        Frames(4);
    }
}
