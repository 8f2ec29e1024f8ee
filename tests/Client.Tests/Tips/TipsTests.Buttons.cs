/*
 * Checks which buttons the item tips offer in each context and what a press on them leads to. A
 * test puts goods into the player's bag with Item, shows one with Ui.ShowGoodsTips, clicks a
 * button by its path, and then reads the toasts or the requests in Sent. Reading Sent is expected
 * to use up what it returns, so a second read in the same test counts just what was sent since.
 * The window in Tips is already open when a test begins.
 */
using com.proto;
using static Kel.TipsButtons;

namespace Kel.Tests;

// What the buttons of the tips do.
public sealed partial class TipsTests
{
    [Fact]
    public void Each_context_has_its_buttons()
    {
        // A context that is missing here must offer nothing, since GetValueOrDefault then gives
        // the zero value of the flags.
        Dictionary<int, TipsButtons> expected = new()
        {
            [2] = equipBtn | dropBtn,
            [3] = unEquipBtn | strengthBtn,
            [24] = addIn,
            [25] = removeOut,
            [27] = addIn,
            [28] = use,
            [29] = putawayBtn,
            [30] = buyBtn,
            [31] = strengthBtn,
            [32] = pop,
            [33] = deposit,
        };
        foreach (ShowType context in Enum.GetValues<ShowType>())
        {
            Ui.ShowGoodsTips(Item(Sword), context);
            // The context stands in both tuples so that a failure names it. sellBtn and get are
            // masked out, so this comparison says nothing about them.
            Assert.Equal((context, expected.GetValueOrDefault((int)context)), (context, Buttons & ~(sellBtn | get)));
        }

        Goods bead = Item(Bead);
        Goods lapsed = Item(Guardian);
        // With its experience this high the bead offers use, but neither equipBtn nor dropBtn.
        bead.ExperiencePearlExp = long.MaxValue;
        lapsed.lasthastime = 1;
        Ui.ShowGoodsTips(bead, ShowType.SHOW_PACKAGE);
        Assert.Equal(use, Buttons & (use | equipBtn | dropBtn));
        Ui.ShowGoodsTips(lapsed, ShowType.SHOW_PACKAGE);
        Assert.False(Buttons.HasFlag(equipBtn));
    }

    [Fact]
    public void What_the_role_cannot_wear_or_use_yet_is_grey_and_says_why()
    {
        const string Buttons = "UIGoodsInfo/rightBtnList";
        const int staff = 1301202, strongMedicine = 1211028;
        Me.SetLevel(9);
        // A reason of 0 means that the button must be offered; another number is the id of the
        // text that a click on the grey button must toast.
        foreach ((int kind, TipsButtons button, int reason) in ((int, TipsButtons, int)[])[
            (BetterSword, equipBtn, 1140104), (staff, equipBtn, 1140103), (strongMedicine, use, 1140104), (Sword, equipBtn, 0),
            (Medicine, use, 0), (Medicine, use, 1140109),
        ])
        {
            // The fixture sets maxHp to 100, so 100 is full health. That is why the same Medicine
            // is offered at 50 and refused at 100.
            Me.Attribute.hp = reason == 1140109 ? 100 : 50;
            Ui.ShowGoodsTips(Item(kind), ShowType.SHOW_PACKAGE);
            Assert.Equal((kind, reason == 0), (kind, IsOffered(Tips, $"{Buttons}/{button}")));
            // Offered buttons are not clicked, because a request from one of them would spoil the
            // check after the loop.
            if (reason == 0) continue;

            Click(Tips, $"{Buttons}/{button}");
            Assert.Contains(LanguageTemplateData.GetString(reason), Toasts);
        }

        Assert.Empty(Sent<ReqUseGoodBackpackMessage>());
    }

    [Fact]
    public void A_full_warehouse_takes_only_what_finds_room_on_its_like()
    {
        const string Deposit = "UIGoodsInfo/rightBtnList/deposit";
        // The only place is taken by one Medicine: another Medicine can join that stack, while a
        // Sword would need a second place.
        Me.MaxInventoryItem = 1;
        Me.InventoryGoods.Add(Goods.From(new ItemAttribute { id = 1, modelId = Medicine, count = 1 }));
        foreach ((int kind, bool hasRoom) in ((int, bool)[])[(Medicine, true), (Sword, false)])
        {
            Ui.ShowGoodsTips(Item(kind), ShowType.Show_Inventory_Package);
            Assert.Equal((kind, hasRoom), (kind, IsOffered(Tips, Deposit)));
        }

        // The loop ends on the Sword, so this click falls on its refused button; with the cases
        // swapped it would deposit the Medicine.
        Click(Tips, Deposit);
        Assert.Contains(LanguageTemplateData.GetString(1140112), Toasts);
        Assert.Empty(Sent<ReqBackpackInOutStoreMessage>());
    }

    [Fact]
    public void A_question_acts_on_the_item_that_it_asked_about_and_only_while_that_is_there()
    {
        Goods asked = Item(BetterSword);
        Goods other = Item(Sword);
        AskToWear(asked);
        // Other tips shown while the question is open must not redirect its answer: the request
        // still carries the ID of the item asked about.
        Ui.ShowGoodsTips(other, ShowType.SHOW_PACKAGE);
        Press(Key.Enter);
        Assert.Equal(asked.ID, Assert.Single(Sent<ReqUseGoodBackpackMessage>()).gID);

        AskToWear(asked);
        // The item leaves the bag while the question waits. Frames lets the window notice and
        // close, and Enter then answers for an item that is gone.
        Me.PackegGoods.Remove(asked);
        Frames();
        Assert.False(Tips.Object.ActiveSelf);
        Press(Key.Enter);
        Assert.Empty(Sent<ReqUseGoodBackpackMessage>());
        Assert.Contains(LanguageTemplateData.GetString(1150001), Toasts);
    }

    [Fact]
    public void Unbound_loot_that_breaks_a_suit_asks_about_both()
    {
        Goods worn = Item(Sword);
        worn.suitType = 1;
        Wear(worn);
        AskToWear(Item(BetterSword));
        // The first Enter only leads on to the second question, so no request is out yet; the
        // second Enter sends the one request.
        foreach (int requests in (int[])[0, 1])
        {
            Seconds(1);
            Press(Key.Enter);
            Assert.Equal(requests, Sent<ReqUseGoodBackpackMessage>().Count);
        }
    }

    [Fact]
    public void After_a_sort_the_buttons_name_the_new_cell_and_in_a_battle_nothing_is_used()
    {
        Goods medicine = Item(Medicine);
        Ui.ShowGoodsTips(medicine, ShowType.SHOW_PACKAGE);
        // Item added the medicine last, so ^1 is its entry. A new object with the same ID but cell
        // 9 plays the sorted bag: the tips must find the item again by ID, not rely on the object
        // they were given.
        Me.PackegGoods[^1] = new Goods { ID = medicine.ID, goodindex = Medicine, Amount = 1, PackegPos = 9 };

        SceneManager.Instance.CurMapType = (int)MapType.BATTLE;
        Click(Tips, "UIGoodsInfo/rightBtnList/use");
        Assert.Empty(Sent<ReqUseGoodBackpackMessage>());

        // The tips are not shown again before the next click, so the refused one must have left
        // them usable.
        SceneManager.Instance.CurMapType = 0;
        Click(Tips, "UIGoodsInfo/rightBtnList/use");
        Assert.Equal((1, 9), Sent<ReqUseGoodBackpackMessage>().Select(sent => (sent.useType, sent.gridId)).Single());
        Assert.False(Tips.Object.ActiveSelf);
    }

    [Fact]
    public void Storing_taking_off_and_dropping_name_the_shown_item()
    {
        Goods stack = Item(Medicine);
        Goods sword = Item(Sword);
        Goods bead = Item(Bead);
        stack.Amount = 5;
        bead.ExperiencePearlExp = bead.GoodsBaseInfo!.q_heroexp;
        Do(stack, ShowType.Show_Inventory_Package, deposit);
        Do(stack, ShowType.Show_Inventory, pop);
        // Requests come in the order of the presses. Both carry the whole stack of 5; bagType and
        // type tell storing (0, 1) from taking out (1, 2).
        Assert.Equal(
            [(0, 1, 5, stack.ID), (1, 2, 5, stack.ID)],
            Sent<ReqBackpackInOutStoreMessage>().Select(sent => (sent.bagType, sent.type, sent.num, sent.goodsId)));

        Wear(sword);
        Do(sword, ShowType.SHOW_EQUIP, unEquipBtn);
        Assert.Equal((sword.ID, 301), Sent<ReqPlayerRemoveEquipMessage>().Select(sent => (sent.GoodID, sent.BackPackPosIndex)).Single());

        Do(stack, ShowType.SHOW_PACKAGE, dropBtn);
        Wear(bead);
        Do(bead, ShowType.SHOW_MAIN_UI, use);
        // Dropping and using share one message and differ in useType, 0 and 4. The count is 1 even
        // for the stack of five.
        Assert.Equal(
            [(0, stack.ID, 1), (4, bead.ID, 1)], Sent<ReqUseGoodBackpackMessage>().Select(sent => (sent.useType, sent.gID, sent.count)));
    }

    [Fact]
    public void An_item_for_the_auction_is_handed_over_when_the_sale_page_is_ready_whatever_was_shown_since()
    {
        StandIn(UI_ID_ENUM.UIAuctionHouse);
        StandIn(UI_ID_ENUM.UIPackage).Open();
        GameObjectManager.Instance.packagecurtype = BagMode.Bag;
        List<Goods> offered = [];
        DelegateManager.PutAwayGoods = offered.Add;

        Goods sword = Item(Sword);
        Do(sword, ShowType.SHOW_AUCTION_PUTAWAY, putawayBtn);
        // The press hands over nothing yet, it only leaves a callback. Calling that by hand plays
        // the page becoming ready; it must have kept the sword, since other tips were shown in
        // between, and be cleared afterwards so that the sword is not offered twice.
        Assert.Empty(offered);
        Ui.ShowGoodsTips(Item(Medicine), ShowType.SHOW_PACKAGE);
        DelegateManager.OnAuctionSaleMessageBack!();
        Assert.Same(sword, Assert.Single(offered));
        Assert.Null(DelegateManager.OnAuctionSaleMessageBack);
    }

    /// <summary>
    /// Needs an item in the bag whose wearing raises a question, as a BetterSword does. The box is
    /// open on return, so that the caller can answer with Enter.
    /// </summary>
    private void AskToWear(Goods item)
    {
        Ui.ShowGoodsTips(item, ShowType.SHOW_PACKAGE);
        Click(Tips, "UIGoodsInfo/rightBtnList/equipBtn");
        Assert.NotNull(Box.Current);
    }
}
