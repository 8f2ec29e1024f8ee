/*
 * Fills the mall window from the static ShopData, which has to be set before opening; null closes
 * the window again. SetShopBaseInfo indexes the goods by shopID and gathers the tabs that the
 * player's level opens, ReSetLabelMenuList picks one of them, and ReFreshGoodList builds its rows
 * and selects the first. Later records come in through OnMallItemsUpdate and replace those with
 * the same shopID. A timer started in Open and cancelled in Close changes the tip from time to
 * time.
 */
using com.proto;

namespace Kel;

/// <summary>Shows any shop but the NPC shop: its tabs, the goods of one tab, and beside them the purchase of one row.</summary>
public sealed partial class UIMall : WindowSingleton<UIMall>
{
    private const int ProtectionTab = 3;
    private const int ReportedTabs = 5;
    private const int TipSeconds = 5;

    private static readonly Vector3 CurrencyPlace = new(0, 321, 0);
    private static readonly Vector3 PlaceBelowCurrencies = new(0, -15, 0);

    /// <summary>
    /// Keyed by shopID, in the order received. Replacing a record keeps its place, and since
    /// OrderBy is stable, goods with the same index keep that order in the list.
    /// </summary>
    private readonly OrderedDictionary<int, ShopGoodsData> ShopGoddsDic = [];
    /// <summary>
    /// Sorted by tag, so the tabs stand in tag order and the first key is the lowest open tag.
    /// </summary>
    private readonly SortedDictionary<int, string> LabelIdNameDic = [];
    /// <summary>
    /// The cells of the shown tab only, in row order; goods of other tabs have a record but no
    /// cell.
    /// </summary>
    private readonly List<UIMallItem> ShopGoodsObjList = [];
    private int[] shoptipcontent = [];
    private int tipstime = TipSeconds;

    private GridLayout Tabs => field ??= Find<GridLayout>("MenuBtnList/MenuPanel/Grid");
    private GridLayout Goods => field ??= Find<GridLayout>("GoodsList/GoodsPanel/Grid");
    private Label Tip => field ??= Find<Label>("FrameBg/lb_tips");

    /// <summary>The shop that the next opening shows.</summary>
    public static ResShopDataMessage? ShopData { get; set; } = new();

    /// <summary>The item for whose sake a link has led here.</summary>
    public static int quickGoodsID { get; set; }

    public override bool Init()
    {
        // Done here and not in Open, where each further opening would add the Changed handler once
        // more.
        BindPurchase();
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (ShopData is null)
        {
            Close();
            return;
        }

        SetShopBaseInfo(ShopData);
        // The window may be opened for another shop while its timer still runs; the check prevents
        // a second one, which would make the tips change faster.
        if (!HasTimer(nameof(CountTime))) StartTimer(nameof(CountTime), CountTime, 0, 1);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // Tip is looked up inside the window, so the window has to be initialised even if it is
        // closed without having been opened.
        TryInit();
        shoptipcontent = [];
        tipstime = TipSeconds;
        Tip.Object.SetActive(false);
        base.Close(showLastWindow, hideBySelf);
        CancelTimer(nameof(CountTime));
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Close") Close();
        else if (name == "Btn_Buy") AskToBuy();
        else if (name == "LabelMenu" && obj?.Get<UICommonItem>() is { Type: var tab })
        {
            SetLabelMenuGoodsInfo(tab);
            // Only tabs 1 to 5 of the ordinary shop are reported, each as its own value: tab 1 as
            // ShopMenu_1, tab 3 as ShopMenu_1 + 2.
            if (ShopData?.shopType == (int)ShopType.Shop && tab is >= 1 and <= ReportedTabs) Report(SubmitType.ShopMenu_1 + (tab - 1));
        }
        else if (obj?.Get<UIMallItem>() is { } cell)
        {
            SetSelectedGoodsBuyInfo(cell.ShopId);
            Report(SubmitType.ShopGoodsItem);
        }
    }

    /// <summary>
    /// Takes changed records over without rebuilding the list. Records with type 0 or an unknown
    /// shopID are skipped, so an update never adds a row.
    /// </summary>
    [Hears(nameof(DelegateManager.OnMallItemsUpdate))]
    public void OnMallItemsUpdate(List<ShopGoodsData> changed)
    {
        foreach (ShopGoodsData record in changed.Where(record => record.type != 0 && ShopGoddsDic.ContainsKey(record.shopID)))
        {
            // Stored even if its tab is not shown, so that the tab has the new record when it is
            // opened. Only a visible cell needs redrawing.
            ShopGoddsDic[record.shopID] = record;
            if (ShopGoodsObjList.Find(cell => cell.ShopId == record.shopID) is not { } cell) continue;

            cell.SetItemInfo(record);
            // SetItemInfo takes the selection mark off, so it has to be put back afterwards.
            cell.IsSelected = record.shopID == curSelectedShopId;
            // Clamps the chosen count to the new limit and renews price and total: a count of 5
            // becomes 3 when only 3 are left.
            if (record.shopID == curSelectedShopId) SetBuyInfo(curBuyInfoNum);
        }
    }

    private static void Report(SubmitType click)
    {
        if (AllSDKManager.Instance.Exists())
        {
            AllSDKManager.Instance.SubmitData(click, new Dictionary<string, object> { ["ClickTimes"] = 1 });
        }
    }

    private void SetShopBaseInfo(ResShopDataMessage shop)
    {
        SetMallTypeInfo(shop.shopType);
        ShopGoddsDic.Clear();
        LabelIdNameDic.Clear();
        foreach (ShopGoodsData record in shop.goodsList)
        {
            ShopGoddsDic[record.shopID] = record;
            // Goods of a tab above the player's level stay in the dictionary, but without a tab
            // they cannot be reached. Several goods share a tag, and the last label read is the
            // one shown.
            if (Player.MainPlayer.Level >= ShopOpenLimitTemplateData.GetLevelByTypeAndTag(record.type, record.tag))
            {
                LabelIdNameDic[record.tag] = record.tagLabel;
            }
        }

        ReSetLabelMenuList();
    }

    private void ReSetLabelMenuList()
    {
        Tabs.ShowRows([.. LabelIdNameDic], static (UICommonItem button, KeyValuePair<int, string> tab) =>
        {
            button.SetType(tab.Key);
            button.Find<Label>("Lb_ShopName").Text = button.Find<Label>("Sp_selected/Label").Text = tab.Value;
        });

        // Read before SetLabelMenuGoodsInfo, which clears the flag. The wish counts only if that
        // tab exists; otherwise the lowest open tag is shown, or null if there is none.
        bool wantsProtection = UIAutoBuyProtect.Instance is { isProtectIn: true } && LabelIdNameDic.ContainsKey(ProtectionTab);
        SetLabelMenuGoodsInfo(wantsProtection ? ProtectionTab : LabelIdNameDic.Count > 0 ? LabelIdNameDic.Keys.First() : null);
        Tabs.ScrollToStart();
    }

    /// <param name="tab">Null when the shop has none that is open.</param>
    private void SetLabelMenuGoodsInfo(int? tab)
    {
        // A null tab equals no record's tag, so the list comes out empty and NoGoods appears.
        ReFreshGoodList(tab);
        // The wish is used up by the first tab shown; left standing, it would lead the next
        // opening to the protection tab again.
        UIAutoBuyProtect.Instance?.isProtectIn = false;
        foreach (SceneObject button in Tabs.Object.Children) button.Find("Sp_selected")!.SetActive(button.Get<UICommonItem>()?.Type == tab);
    }

    private void ReFreshGoodList(int? tab)
    {
        // Cleared before the rows are built, so that an empty tab does not keep the selection and
        // count of the tab before.
        curSelectedShopId = 0;
        curBuyInfoNum = 0;
        ShopGoodsObjList.Clear();
        Goods.ShowRows(
            [.. ShopGoddsDic.Values.Where(record => record.tag == tab).OrderBy(record => record.index)],
            (UICommonItem row, ShopGoodsData record) =>
            {
                row.Object.Name = $"GoodsItem_{record.goodsId}";
                ShopGoodsObjList.Add(row.Get<UIMallItem>()!);
                ShopGoodsObjList[^1].SetItemInfo(record);
            });
        Goods.ScrollToStart();
        Find("BuyInfo").SetActive(ShopGoodsObjList.Count > 0);
        Find("NoGoods").SetActive(ShopGoodsObjList.Count == 0);
        if (ShopGoodsObjList is [var first, ..]) SetSelectedGoodsBuyInfo(first.ShopId);
    }

    private void SetMallTypeInfo(int shopType)
    {
        string tips = GlobalConfigTemplateData.GetStr("shoptips");
        // The text holds entries parted by ';', each a shop type, ':' and text ids parted by ','.
        // With "2:101,102;4:103" shop type 2 gets 101 and 102. A type without an entry gets an
        // empty list, which hides the tip, and text that cannot be read falls back to the same.
        shoptipcontent = MalformedText.ReadOr<int[]>([], "list of shop tips", tips, text =>
            [.. PackedText.ValueFor(text, ';', ':', shopType)?.Split(',').Select(int.Parse) ?? []]);
        Tip.Object.SetActive(shoptipcontent.Length > 0);
        ShowAnyTip();

        this.ShowCurrencies(HuoBiTemplateData.GetDataByType((int)UI_ID_ENUM.UI_Mall, shopType), CurrencyPlace, PlaceBelowCurrencies);
        Find<Sprite>("Sp_Title").ShowFitted(shopType == (int)ShopType.Camp ? "gongxunshangdian" : "shangcheng");
    }

    private void CountTime()
    {
        // Tests before it counts down, so 5 has to run to -1: the first change comes on the
        // seventh call. That call also counts down, from 5 to 4, so later changes follow on every
        // sixth.
        if (tipstime < 0)
        {
            ShowAnyTip();
            tipstime = TipSeconds;
        }

        tipstime--;
    }

    private void ShowAnyTip()
    {
        // Drawn at random without regard to the tip on show, so the same one may come twice
        // running.
        if (shoptipcontent.Length > 0) Tip.Text = LanguageTemplateData.GetString(shoptipcontent[Random.Shared.Next(shoptipcontent.Length)]);
    }
}
