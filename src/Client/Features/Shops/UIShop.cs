/*
 * Runs the buying and the selling page of the NPC shop. The buying page shows a stretch of
 * GoodsList in a fixed set of cells, which OnUpdatePage refills on paging; the selling page shows
 * gList, the bag items to be sold together. Open loads the wares from Global.NpcShopDataMsg, and
 * Fill chooses selling if the bag has a selected item, otherwise buying. While the window is open
 * the bag adds items through DelegateManager.AddShopSellGoods, and DrawCounter has to follow a
 * change of gList to keep rows, total and button in step.
 */
using com.proto;

namespace Kel;

/// <summary>The NPC shop, a page of the character window beside the bag. The bag's mode says whether it buys or sells.</summary>
[Undrawn("Btn_Return", "closeBtn")]
public sealed class UIShop : WindowSingleton<UIShop>
{
    private const int MaxItemNum = 16;
    private const int PageItemNum = MaxItemNum / 4;
    private const string SellCell = "Sell_Item";
    private const float BagDelay = 0.5f;

    /// <summary>
    /// Holds the MaxItemNum cells made in Init and does not grow with the wares. Cell i shows the
    /// ware at the page's first index plus i.
    /// </summary>
    private readonly List<Shop_Item> ItemList = [];
    private readonly List<ShopGoods> GoodsList = [];

    /// <summary>What lies on the counter. The bag marks the same items.</summary>
    private readonly List<Goods> gList = [];

    private int CurShopType;

    private GridLayout Wares => field ??= Find<GridLayout>("ShopPanel/GoodsPanel/Grid");
    private GridLayout Counter => field ??= Find<GridLayout>("SellPanel/SellList/Grid");
    private UIDragControl Pages => field ??= Find<UIDragControl>("ShopPanel/GoodsPanel");
    private Label Total => field ??= Find<Label>("SellPanel/MoneyLabel");

    /// <summary>
    /// Kept in GameObjectManager and not here, so the bag and the shop see the same mode, and it
    /// outlives this window.
    /// </summary>
    private static int Mode
    {
        get => GameObjectManager.Instance.packagecurtype;
        set => GameObjectManager.Instance.packagecurtype = value;
    }

    public override bool Init()
    {
        Pages.OnUpdatePage = OnUpdatePage;
        for (int i = 0; i < MaxItemNum; i++)
        {
            // The grid already has one cell, which serves as the first and as the pattern for the
            // other 15.
            SceneObject cell = i == 0 ? Wares.Object.Children[0] : Wares.Object.Children[0].CloneAfresh(Wares.Object);
            cell.Name = $"Shop_Item{Helper.IntToString(i, 2)}";
            ItemList.Add(cell.Get<Shop_Item>()!);
        }

        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Assigned and not added, so there is one receiver at a time; Close takes it away again.
        DelegateManager.AddShopSellGoods = AddSellGoods;

        // The bag has just been opened, which has taken its marks off.
        gList.Clear();
        // Without a message an empty shop is filled in, which clears the wares of the last visit
        // and shows the tip.
        Fill(Global.Instance.NpcShopDataMsg ?? new ResShopDataMessage { shopType = (int)ShopType.MyShop });
        Counter.ScrollToStart();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // A second Close must not clear the selling list and the bag's selection once more.
        if (!Object.IsActiveSelf()) return;

        base.Close(showLastWindow, hideBySelf);
        // Delegates are equal when target and method are, so this removes only the window's own
        // handler and leaves one that somebody else has put there since.
        if (DelegateManager.AddShopSellGoods == AddSellGoods) DelegateManager.AddShopSellGoods = null;
        // Fill opens the selling page when an item is selected, so a leftover selection would
        // decide the next opening.
        UIPackage.Instance?.packageSelectGoods = null;
        SellClear();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Check_Buy":
                Mode = BagMode.Buy;
                CheckBuy();
                break;
            case "Check_Sell":
                Mode = BagMode.Sell;
                CheckSell();
                break;
            case "Btn_Sell": BtnSell(); break;
            case "closeBtn": Close(); break;
            case "Btn_Return":
                Close();
                UIManager.Instance.OpenCharacterUI(Player.MainPlayer, ECharaType.ECT_BACKPACKAGE);
                break;
            // A click on a counter cell takes its item back. The ID is passed on through
            // MsgManager, because the bag marks the same items.
            case var _ when name.Contains(SellCell) && obj?.Get<Shop_Item>()?.sellGoods is { } item:
                gList.Remove(item);
                MsgManager.Instance.OneLongMethod(MethodControlFlag.DeleteSellGoods, item.ID);
                DrawCounter();
                break;
        }
    }

    /// <summary>
    /// True makes the selling tab visible, false hides it, contrary to what the name suggests.
    /// </summary>
    public void HideSell(bool show) => Find("Check_Sell").SetActive(show);

    /// <summary>
    /// Updates the rows whose posindex equals a record's shopID and skips records without a row.
    /// The page is redrawn once at the end, from the same first ware, so the player keeps the
    /// place.
    /// </summary>
    public void ChangeGoodsByBuy(List<ShopGoodsData> changed)
    {
        foreach (ShopGoodsData record in changed)
        {
            if (GoodsList.Find(goods => goods.posindex == record.shopID) is { } row)
            {
                row.serverGoodsData = record;
                row.CostNum = record.playerCostNumber;
                row.GroupNum = record.groupNum;
            }
        }

        OnUpdatePage(Pages.First);
    }

    public void OnUpdatePage(int first)
    {
        for (int i = 0; i < ItemList.Count; i++)
        {
            // Cells past the end of the list are hidden: with 18 wares and a first index of 4,
            // cells 0 to 13 show wares 4 to 17, and cells 14 and 15 disappear.
            if (first + i < GoodsList.Count) ItemList[i].InitData(GoodsList[first + i], CurShopType);
            else ItemList[i].Object.SetActive(false);
        }

        Wares.Arrange();
    }

    [On]
    private void OnLevelChanged(LevelChanged _) => OnUpdatePage(Pages.First);

    public void AddSellGoods(Goods item)
    {
        gList.Add(item);
        DrawCounter();
    }

    [Hears(nameof(MsgManager.sellClear))]
    public void SellClear()
    {
        gList.Clear();
        DrawCounter();
        MsgManager.Instance.clearSellList_();
    }

    /// <summary>
    /// Leaves out the base class's layer sorting, since this window is a page beside the bag.
    /// </summary>
    protected override void SortLayer()
    {
    }

    private void Fill(ResShopDataMessage shop)
    {
        CurShopType = shop.shopType;
        GoodsList.Clear();
        // Each row gets the NPC's id along with its record, as the record alone does not come with
        // it here.
        GoodsList.AddRange(shop.goodsList.Select(record => new ShopGoods(record, shop.npcID)));
        if (UIPackage.Instance?.packageSelectGoods is not { } chosen)
        {
            CheckBuy();
            return;
        }

        CheckSell();
        // The item goes on the counter after a wait of half a second. It is looked up again by ID
        // then, since it may have left the bag; in that case nothing is added.
        StartRoutine(Helper.DelayToInvokeDo(() =>
        {
            if (Player.MainPlayer.GetGoodsPos(chosen.ID) is { } item) DelegateManager.AddSellGoods?.Invoke(item.PackegPos);
        }, BagDelay));
    }

    private void CheckBuy()
    {
        if (Mode == BagMode.Sell) SellClear();
        ShowPage(BagMode.Buy);
        // Draws the first wares and sets the paging to the same start, so that cells and page
        // position agree.
        OnUpdatePage(0);
        Pages.Init(GoodsList.Count, PageItemNum, first: 0);
        HideSell(show: true);
        ShowTip();
    }

    private void CheckSell()
    {
        ShowPage(BagMode.Sell);
        DrawCounter();
    }

    private void ShowPage(int page)
    {
        MsgManager.Instance.showPage_(page);
        Find("ShopPanel").SetActive(page == BagMode.Buy);
        Find("SellPanel").SetActive(page == BagMode.Sell);
        // Sets the tab's toggle too, because the page may be chosen by Fill and not by a click.
        Find<Toggle>(page == BagMode.Buy ? "Check_Buy" : "Check_Sell").Value = true;
    }

    // Medicine on the counter may be drunk meanwhile, and a sort replaces every record.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void FollowBag()
    {
        if (gList.Count == 0) return;

        // Looks each item up again by ID; those no longer in the bag come back null and are
        // dropped by OfType. The array has to be complete before gList is cleared, as a lazy query
        // would then read an empty list.
        Goods[] held = [.. gList.Select(item => Player.MainPlayer.GetGoodsPos(item.ID)).OfType<Goods>()];
        gList.Clear();
        gList.AddRange(held);
        DrawCounter();
    }

    private void DrawCounter()
    {
        Counter.ShowRows(gList, static (cell, item) => cell.Get<Shop_Item>()!.InitSellItemData(item));
        // Amount times selling price, summed over the counter: 3 pieces at 20 and 1 at 50 make
        // 110. An item without base info counts as 0.
        Total.Text = $"{gList.Sum(item => item.Amount * (item.GoodsBaseInfo?.s_sellPrice ?? 0))}";
        Find("SellPanel/Btn_Sell").Offer(() => Readiness.When(gList.Count > 0, MallText.CounterEmpty));
        ShowTip();
    }

    private void ShowTip()
    {
        // Reads the visible panel and not Mode, so ShowPage has to come first. The tip appears
        // when the list of that page is empty.
        bool isSelling = Find("SellPanel").ActiveSelf;
        Find("tip").SetActive((isSelling ? gList.Count : GoodsList.Count) == 0);
        Find<Label>("tip/Label").Text = (isSelling ? MallText.NothingToSell : MallText.NoWares).Format();
    }

    private void BtnSell()
    {
        if (gList.Count == 0)
        {
            WindowMessageTips.Instance?.ShowMessageTip(MallText.CounterEmpty.Format());
            return;
        }

        // The IDs are gathered on confirmation and not when the question is put, so items that
        // have left the counter meanwhile are not sent. If none remain, nothing goes out.
        WindowMessageTips.ConfirmFinal(MallText.ConfirmSale.Format(), () =>
        {
            var sale = new ReqShopSaleMessage { shopType = CurShopType };
            sale.goodsList.AddRange(gList.Select(item => item.ID));
            if (sale.goodsList.Count > 0) sale.Send();
        });
    }
}
