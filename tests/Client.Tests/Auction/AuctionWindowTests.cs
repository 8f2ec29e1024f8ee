/*
 * Plays the auction house through its windows with the Robot and compares the result with the lots
 * on the server. Offer puts up goods for a bot, which the player can then buy; where the player is
 * the seller, the tests go through the bag and the sale dialog or call PutUp for him. Lifetimes
 * are in milliseconds, so short ones expire while a script runs. The last test loads windows by
 * their type's name through OpenSpare and feeds them goods without the server.
 */
using kel.core;
using Kel.LocalServer;

namespace Kel.Tests;

public sealed class AuctionWindowTests : GoodsTest
{
    private const string Rows = "UIAuctionHouse/UI_Buy/ItemInfoList/ScrollView/Grid";
    private const int TrialCard = 1218001;

    /// <summary>
    /// The server's side, so a test can see what was really put up and not only what a window
    /// shows.
    /// </summary>
    private AuctionFeature House => Server.Get<AuctionFeature>();

    [Fact]
    public void A_part_of_a_listing_costs_what_the_panel_shows_and_an_expired_row_goes()
    {
        // The price is for the whole lot: 5 for 10 pieces is half a gem each, which the row shows
        // as "<1".
        Give(GoodsId.Gem, 10);
        Lot cheap = Offer(Salve, count: 10, price: 5);
        Lot brief = Offer(Salve, count: 1, price: 9, life: 5000);

        // The second opening finds the window on the page that it wants.
        UIManager.Instance.OpenAuctionHouseUI(AuctionHouseUIType.BuyUI);
        // Waiting for the full list lets the first answer arrive before the window closes, so that
        // it cannot pass for the searched one.
        Robot.Play($"wait count {Rows} 20", "click UIAuctionHouse/Frame/Btn_close");
        UIManager.Instance.OpenAuctionHouseUI(AuctionHouseUIType.BuyUI, "萤草膏");
        // Three steps down from 10 leave 7 pieces, whose 3.5 gems are rounded up to 4. So 6 of 10
        // gems stay, and 3 pieces stay in the row. The brief lot has to vanish while the panel is
        // open.
        Robot.Play(
            $"wait count {Rows} 2", $"expect text {Rows}/AuctionItem_{cheap.Id}/Item/price \"<1\"",
            $"click {Rows}/AuctionItem_{cheap.Id}", "wait 0.3",
            "click ConfirmPurchase/Btn_reduce", "click ConfirmPurchase/Btn_reduce", "click ConfirmPurchase/Btn_reduce",
            "expect text ConfirmPurchase/*/Lb_TotalPrice \"4\"", $"wait hidden {Rows}/AuctionItem_{brief.Id}",
            "click ConfirmPurchase/Btn_buy",
            $"wait holding {Salve} 17 17", $"wait holding {GoodsId.Gem} 6 6", $"wait text {Rows}/*/Item/num \"3\"");
    }

    [Fact]
    public void A_search_field_that_is_empty_again_narrows_nothing()
    {
        Offer(Salve, count: 1, price: 5);
        UIManager.Instance.OpenAuctionHouseUI(AuctionHouseUIType.BuyUI, "萤草膏");
        // The type is clicked after the name has been erased. Twenty rows instead of one show that
        // the old name no longer counts.
        Robot.Play(
            $"wait count {Rows} 1",
            "click UIAuctionHouse/*/SearchField",
            "key Control+A",
            "key Backspace",
            "click grey UIAuctionHouse/*/Btn_Search",
            "click UIAuctionHouse/*/TypeItem_1200/Lb_TypeName",
            $"wait count {Rows} 20");
    }

    [Fact]
    public void The_filters_narrow_equipment_only()
    {
        // As many kinds as the bots keep in stock, so that they add none.
        foreach (int sword in (int[])[BlueSword, PurpleSword, 1301123, 1301124, 1301134, 1301135])
            Offer(sword, count: 1, price: 50);
        UIManager.Instance.OpenAuctionHouseUI(AuctionHouseUIType.BuyUI);
        // The filter panel is hidden until a type of equipment is chosen. Quality then narrows six
        // swords to two and level narrows those to one, so the filters add up; the reset lifts
        // both.
        Robot.Play(
            $"wait count {Rows} 20", "expect hidden UIAuctionHouse/*/btnPanel", "click UIAuctionHouse/*/TypeItem_1100/Lb_TypeName",
            "wait 0.3",
            "click UIAuctionHouse/*/SubTypeItem_1101", $"wait count {Rows} 6",
            "click UIAuctionHouse/*/resolveQulity", "wait 0.3", "click UIAuctionHouse/*/qualityLevel3", $"wait count {Rows} 2",
            "click UIAuctionHouse/*/resolveLevel", "wait 0.3", "click UIAuctionHouse/*/domLevel2", $"wait count {Rows} 1",
            "click UIAuctionHouse/*/Btn_ReSet", $"wait count {Rows} 6");
    }

    [Fact]
    public void The_bag_hands_an_item_to_the_page_for_selling_which_checks_its_price()
    {
        Give(Stone, 3);
        UIManager.Instance.OpenCharacterUI(Me, ECharaType.ECT_BACKPACKAGE);
        Robot.Play(
            "wait shown UIPackage/*/Box_PackageItem1", "wait 0.3",
            "click UIPackage/*/Box_PackageItem1", "wait shown UIGoodsTipNew/*/putawayBtn", "wait 0.3",
            "click UIGoodsTipNew/*/putawayBtn", "wait shown ConfirmSale/Btn_sale", "wait 0.3");
        // The limits are 2 and 60, both for the total. 1 and 61 fall just outside and keep the
        // dialog open, while 60 is still taken.
        foreach ((string price, bool isTaken) in ((string, bool)[])[("1", false), ("61", false), ("60", true)])
        {
            // Enter is refused as the button is, and leaves the caret where the next price is typed.
            Robot.Play("click ConfirmSale/*/InputField", "type 99", "wait 0.5", "key Enter", "key Control+A", $"type \"{price}\"",
                $"expect text ConfirmSale/*/PriceTips {(price == "61" ? "总价不能高于60" : "总价不低于2")}",
                $"click {(isTaken ? "" : "grey ")}ConfirmSale/Btn_sale", "wait 0.2",
                $"expect {(isTaken ? "hidden" : "shown")} ConfirmSale");
        }

        // Escape must close the dialog alone and leave the house behind it open.
        Robot.Play(
            "click UI_Sale/*/PuttableItem/Item",
            "wait shown UIGoodsTipNew/*/putawayBtn",
            "wait 0.3",
            "click UIGoodsTipNew/*/putawayBtn",
            "wait shown ConfirmSale/Btn_sale", "wait 0.3", "key Escape", "expect hidden ConfirmSale", "expect open UIAuctionHouse");
        // One of the three stones was sold, and neither the refused prices nor the dialog left by
        // Escape has added a lot.
        Assert.Equal((60, 1), (House.Lots.Single().Price, House.Lots.Single().Item.Count));
    }

    [Fact]
    public void Enter_for_what_comes_over_a_price_sells_nothing_however_quick()
    {
        Give(Stone, 3);
        UIManager.Instance.OpenCharacterUI(Me, ECharaType.ECT_BACKPACKAGE);
        // 6 is a price that the dialog would take, so only the window on top can keep Enter from
        // selling.
        Robot.Play(
            "wait shown UIPackage/*/Box_PackageItem1", "wait 0.3", "click UIPackage/*/Box_PackageItem1",
            "wait shown UIGoodsTipNew/*/putawayBtn", "wait 0.3", "click UIGoodsTipNew/*/putawayBtn",
            "wait shown ConfirmSale/Btn_sale", "wait 0.3", "click ConfirmSale/*/InputField", "key Control+A", "type \"6\"");
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIDragCard);
        Robot.Play("wait 2", "key Enter", "wait 0.5");
        Assert.Empty(House.Lots);

        UIManager.Instance.CloseWindow(UI_ID_ENUM.UIDragCard);
        // The death window comes up by itself over the same dialog, and Enter must not reach the
        // price there either.
        Do("die");
        Robot.Play("wait open UIDeath", "wait 0.5", "key Enter", "wait 0.5");
        Assert.Empty(House.Lots);
    }

    [Fact]
    public void A_stall_is_free_as_soon_as_its_goods_have_expired_and_a_new_one_with_the_vip_level()
    {
        Give(Stone, 3);
        Give(TrialCard, 1);
        // Six lots fill the stalls that the player has at first. One of them ends after 8 seconds.
        foreach (long life in (long[])[8000, .. Enumerable.Repeat(AuctionFeature.LotLife, 5)])
            House.PutUp(OnServer, Server.Get<BagFeature>().Make(new Amount(PurpleSword, 1))[0], price: 60, life);
        UIManager.Instance.OpenAuctionHouseUI(AuctionHouseUIType.SaleUI);
        // Each way makes room for one more lot: an expiry, a VIP level and a trial card.
        foreach (Action way in (Action[])[() => Seconds(8), () => Do("vip 1"), UseTrialCard])
        {
            // The dialog stays open on a grey button while the room is made, so the button must
            // wake without being opened anew.
            Robot.Play(
                "wait shown UI_Sale/*/PuttableItem/Item", "wait 0.3", "click UI_Sale/*/PuttableItem/Item",
                "wait shown UIGoodsTipNew/*/putawayBtn", "wait 0.3", "click UIGoodsTipNew/*/putawayBtn",
                "wait shown ConfirmSale/Btn_sale", "wait 0.3", "click ConfirmSale/*/InputField", "type \"9\"",
                "click grey ConfirmSale/Btn_sale");
            way();
            Robot.Play("wait 0.5", "click ConfirmSale/Btn_sale", "wait 0.5");
        }

        // Six lots, less the expired one, plus one for each of the three ways.
        Assert.Equal(8, House.Lots.Count);

        static void UseTrialCard() => MsgManager.Instance.ReqUseGoodBackpack(Held(TrialCard), GoodUseType.Use, 1);
    }

    [Fact]
    public void What_comes_back_unsold_is_not_put_on()
    {
        // One lot is taken back by hand and the other expires after a second and returns by mail,
        // so both ways home are covered.
        foreach (long life in (long[])[AuctionFeature.LotLife, 1000])
            House.PutUp(OnServer, Server.Get<BagFeature>().Make(new Amount(PurpleSword, 1))[0], price: 60, life);
        Do("open 231");
        UIManager.Instance.OpenAuctionHouseUI(AuctionHouseUIType.SaleUI);
        Robot.Play(
            "wait shown UI_Sale/*/Btn_UnSale",
            "wait 0.3",
            "click UI_Sale/*/Btn_UnSale",
            "click UIMessageTip/*/btn_ok",
            $"wait holding {PurpleSword} 1",
            "wait 2");

        Mail letter = Assert.Single(OnServer.Mails);
        MailManager.Instance.OnReqMailListMessage();
        Seconds(1);
        // The attachment has to be taken from the mail before the second sword is in the bag.
        MailManager.Instance.OnReqModifyMailMessage([letter.Id], MailOperation.Take);
        Robot.Play($"wait holding {PurpleSword} 2");
        // Goods newly gained could be offered for wearing; these two were the player's own and
        // must not be.
        Assert.Empty(Store.quickEquipCache);
    }

    [Fact]
    public void The_spare_views_draw_a_listing_and_count_within_it()
    {
        Goods salve = Held(Salve);
        // Here the price is for one piece: 6 at 25 make the 150 that both views show.
        salve.goodAuction = new GoodsAutcion { id = 7, itemCount = 6, itemPrice = 25 };
        Window views = OpenSpare<UIAuction>();
        views.Find<UIAuctionGoodItem>("GoodItem").SetData(salve);
        views.Find<UIAuctionSellItem>("SellItem").ShowData(salve);
        Robot.Play(
            "expect text GoodItem/TotalPrice/Label_Name \"150\"",
            "expect text SellItem/*/Label_PriceTotal \"150\"",
            "expect hidden SellItem/EmptyLabel");
        views.Find<UIAuctionSellItem>("SellItem").DownGood();
        Robot.Play(
            "expect shown SellItem/EmptyLabel", "click History/Btn_CloseHistory", "expect hidden UIAuction/History");
        views.Close();

        BuyAuctionPanel dialog = OpenSpare<BuyAuctionPanel>();
        dialog.Open(salve);
        // The 9 typed is more than the listing holds and is cut to 6. One step down gives 5, and 5
        // at 25 make 125.
        Robot.Play(
            "click BuyAuctionPanel/Input",
            "key Control+A",
            "type \"9\"",
            "click BuyAuctionPanel/Btn_cut",
            "click BuyAuctionPanel/Btn_Ok",
            "expect text BuyAuctionSure/desc \"125\"", "click BuyAuctionSure/Btn_Buy", "expect hidden BuyAuctionPanel");
    }

    /// <summary>
    /// The window's template bears the name of its type. Loading may end in a later frame, so the
    /// callback keeps the window and the frames run until it is there.
    /// </summary>
    private static T OpenSpare<T>() where T : Window
    {
        T? window = null;
        AssetLoader.LoadAsset<SceneObject>(
            typeof(T).Name, template => window = UIManager.Instance.Instantiate(template!).Get<T>());
        RunUntil(() => window is not null);
        window!.Open();
        return window;
    }

    /// <summary>
    /// The seller is a bot, so the lot takes up none of the player's stalls. The price is for all
    /// pieces together.
    /// </summary>
    private Lot Offer(int kind, int count, int price, long life = AuctionFeature.LotLife) =>
        House.PutUp(Server.Roster.Bots.First(), Server.Get<BagFeature>().Make(new Amount(kind, count))[0], price, life);
}
