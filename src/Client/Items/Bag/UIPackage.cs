/*
 * Shows the player's bag and gives a click on an item the meaning that the current mode calls for:
 * tips, sale, compounding, taking apart or choosing a quick medicine. Open takes the mode, empties
 * the choices and sets curGridType, which draws the cells; only then can it pick items from
 * ShowGoods. Lists decides what may be acted upon, while ItemAt decides what a cell shows, and the
 * two can differ. Item changes and events mainly mark the window stale, and the base class redraws
 * it.
 */
namespace Kel;

/// <summary>
/// The bag. It is a panel of whichever window opens it through <see cref="UIManager.OpenPakageUI"/>, for one of the <see cref="BagMode"/>s.
/// </summary>
public sealed partial class UIPackage : ContainerWindow<UIPackage>, IStandsFor
{
    private const int NeverResolved = 556;
    private const int ShowWaysToGet = 2;

    // In the order of EGoodsType.
    private static readonly string[] Tabs = ["allWoods", "consume", "equip", "material"];
    private static readonly Vector3 TabDotPlace = new(48, 14, 0);

    /// <summary>What the tips have chosen for the shop that opens next.</summary>
    public Goods? packageSelectGoods;

    /// <summary>What has been taken off is shown in the first empty cell, although the bag doesn't hold it.</summary>
    private Goods? _takenOff;

    /// <summary>
    /// Setting it draws the grid again from the top, even if the value is the same, so state that
    /// the drawing reads must be set before.
    /// </summary>
    public EGoodsType curGridType
    {
        get;
        set
        {
            field = value;
            InitShow();
        }
    }

    /// <summary>In another mode, the same cells and buttons do something else.</summary>
    long IStandsFor.Subject => Mode;

    protected override int BagType => GoodsManager.Bag;

    protected override List<Goods> Items => Me.PackegGoods;

    protected override int OpenCells => Me.MaxPackegItem;

    protected override int TakenCells => Me.GetPackGoodsNum();

    protected override List<PacketGridsTemplate> UnlockRows => PacketGridsTemplateData.packageGridData;

    protected override int NextUnlock => Me.nUnlockRemainTime;

    /// <summary>
    /// In the other modes a click on a locked cell does nothing.
    /// </summary>
    protected override bool SellsCells => Mode is BagMode.Bag or BagMode.Warehouse;

    /// <summary>
    /// If true, a cell's index is the item's position in the bag. If false, the listed items close
    /// up: those at positions 2 and 7 appear in cells 0 and 1.
    /// </summary>
    private bool ShowsEachInItsCell =>
        curGridType == EGoodsType.EGT_all && Mode is not (BagMode.Compound or BagMode.Resolve or BagMode.QuickMedicine);

    /// <param name="args">As <see cref="UIManager.OpenPakageUI"/> packs them.</param>
    public override void Open(params object?[] args)
    {
        TakePlace(args);
        base.Open(args);
        // What the last opening left must go before curGridType draws below. The spared items are
        // kept, as only Clear forgets them.
        _takenOff = null;
        SellList.Clear();
        ResolveList.Clear();
        ClearBtnState();
        Find<Toggle>($"ChangePanelBtns/{Tabs[0]}").Value = true;
        curGridType = EGoodsType.EGT_all;
        // Both this and the tips below search ShowGoods, which the line above has just filled with
        // the items of the first tab.
        if (Mode == BagMode.Resolve) SetResolveData();
        if (Mode == BagMode.Bag && args is [_, _, _, _, _, int goodsType and not 0, int goodsID]) ShowTips(goodsType, goodsID);
    }

    public override void Clear()
    {
        base.Clear();
        _spared.Clear();
        isConfirmSell = false;
    }

    public override void OnEnable() => UpDateInfo();

    public override void OnDisable() => packageSelectGoods = null;

    public override void ChangeGoods(Goods goods, GoodsChange type)
    {
        base.ChangeGoods(goods, type);
        // Any further change replaces or drops it, so at most one such item is shown.
        _takenOff = type == GoodsChange.TakenOff && Mode == BagMode.Unequipped ? goods : null;
        if (type == GoodsChange.Added && Mode == BagMode.Buy && ShowsEachInItsCell) ScrollTo(goods.PackegPos);
        if (type != GoodsChange.Removed) return;

        // An item that has left the bag must not stay chosen, since the lists hold only IDs.
        SellList.Remove(goods.ID);
        ResolveList.Remove(goods.ID);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_Inventory": OpenInventory(); break;
            case "Btn_FastShop": OpenShop(firstOpen: false); break;
            case "Btn_Resolve": OpenResolve(); break;
            case "Btn_close": UIManager.Instance.HidePakageUI(); break;
            // The tab's place in Tabs is its enum value, so "equip" at index 2 becomes
            // (EGoodsType)2. Names that aren't tabs give -1 and go on to the base, which handles
            // cells and sorting.
            case var _ when Array.IndexOf(Tabs, name) is var tab and >= 0:
                curGridType = (EGoodsType)tab;
                DelegateManager.OnClassifyPackge?.Invoke(curGridType);
                GameObjectManager.Instance.CurPage = 0;
                break;
            default: base._OnClick(name, obj); break;
        }
    }

    protected override void DrawFrame()
    {
        base.DrawFrame();
        // Must follow the base call, which empties the list. Being listed also lets the item react
        // to clicks.
        if (_takenOff is not null) ShowGoods.Add(_takenOff);
        SetPackageShow();
        if (Mode == BagMode.Sell) MsgManager.Instance.showPage_(BagMode.Sell);
        for (int tab = 0; tab < Tabs.Length; tab++)
        {
            bool canCompound = Mode == BagMode.Compound && HoldsCompoundable((EGoodsType)tab);
            Helper.Instance.SetRedPointShow(Find($"ChangePanelBtns/{Tabs[tab]}"), TabDotPlace, canCompound);
        }
    }

    /// <summary>
    /// An item must fit both the tab and the mode. Taking apart, quick medicine and compounding
    /// with showCompound set don't check the position. Modes without a branch list nothing, so when
    /// something was taken off, only that item answers a click though the cells show the rest.
    /// </summary>
    protected override bool Lists(Goods item, GoodsTemplate row) => IsOnTab(row, curGridType) && Mode switch
    {
        BagMode.Bag or BagMode.Chat or BagMode.Buy or BagMode.Sell or BagMode.Warehouse => base.Lists(item, row),
        BagMode.Compound =>
            row.q_compound == 1 && (UIManager.Instance.showCompound ? Helper.Instance.ExistComposeItem(item) : base.Lists(item, row)),
        BagMode.Resolve => row is { q_resolve: 1, s_subType: not NeverResolved },
        BagMode.QuickMedicine => row.s_subType == Player.LastingMedicine,
        _ => false,
    };

    /// <summary>
    /// A closed-up list gives null past its end. Otherwise the taken-off item fills the first gap:
    /// with positions 0, 1 and 3 in use it goes to cell 2.
    /// </summary>
    protected override Goods? ItemAt(int index) => !ShowsEachInItsCell ? ShowGoods.ElementAtOrDefault(index)
        : base.ItemAt(index) ?? (_takenOff is not null && index == FirstEmptyCell() ? _takenOff : null);

    protected override void ClickItem(Goods item, int index)
    {
        if (Mode is BagMode.Bag or BagMode.Warehouse) Global.Instance.selectGoodsID = item.ID;
        // Cells may show items that the mode doesn't list; these can be selected but do nothing
        // more.
        if (!ShowGoods.Contains(item)) return;

        switch (Mode)
        {
            case BagMode.Sell: OfferForSale(item); break;
            case BagMode.Compound: DelegateManager.AddCompoundMat?.Invoke(item); break;
            // An item that is already chosen fails the condition and falls to the default, which
            // opens its tips.
            case BagMode.Resolve when !ResolveList.Contains(item.ID): ChooseToResolve(item); break;
            case BagMode.QuickMedicine:
                Me.ChooseQuickUseItem(item);
                UIManager.Instance.HidePakageUI();
                break;
            default: UIManager.Instance.ShowGoodsTips(item, TipsContext); break;
        }
    }

    private static ShowType TipsContext => Mode switch
    {
        BagMode.Auction => ShowType.SHOW_AuctionSell,
        BagMode.Warehouse => ShowType.Show_Inventory_Package,
        BagMode.Buy => ShowType.SHOW_SHOP,
        BagMode.Chat => ShowType.SHOW_CHATMAIL,
        BagMode.Resolve => ShowType.SHOW_STRENGHTHEN,
        _ => ShowType.SHOW_PACKAGE,
    };

    /// <summary>
    /// Kinds that no branch names turn up only on the tab for everything.
    /// </summary>
    private static bool IsOnTab(GoodsTemplate row, EGoodsType tab) => tab switch
    {
        EGoodsType.EGT_consume => row.Type is GoodsKind.Consumable or GoodsKind.Box,
        EGoodsType.EGT_equip => row.Type is GoodsKind.Equipment,
        EGoodsType.EGT_material => row.Type is GoodsKind.Material or GoodsKind.Scroll or GoodsKind.Gem or GoodsKind.HeroItem,
        _ => true,
    };

    /// <summary>
    /// Gives -1 when the bag is full, which matches no cell, so the taken-off item isn't drawn
    /// then.
    /// </summary>
    private int FirstEmptyCell() => Enumerable.Range(0, OpenCells).Except(Items.Select(item => item.PackegPos)).FirstOrDefault(-1);

    /// <summary>
    /// Searches all Items, because ShowGoods holds only the current tab and each tab needs its own
    /// dot.
    /// </summary>
    private bool HoldsCompoundable(EGoodsType tab) =>
        Items.Exists(item => item is { IsListed: true, GoodsBaseInfo: { q_compound: 1 } row }
            && IsOnTab(row, tab)
            && Helper.Instance.ExistComposeItem(item));

    /// <summary>Opens the tips of the best item of that sub-type below the player's level, or else tells where to get one.</summary>
    private void ShowTips(int goodsType, int goodsID)
    {
        // The comparison is strict: at level 30, items of levels 20, 29 and 30 give the one of 29.
        // Without a match MaxBy returns null.
        Goods? best = ShowGoods.Where(item => item.GoodsBaseInfo is { } row && row.s_subType == goodsType && row.s_level < Me.Level)
            .MaxBy(item => item.GoodsBaseInfo!.s_level);
        if (best is not null)
        {
            PlaySoundOf(best);
            UIManager.Instance.ShowGoodsTips(best, ShowType.SHOW_PACKAGE);
        }
        else if (goodsID != 0) UIManager.Instance.OpenWindow(UI_ID_ENUM.UICommonGoto, null, goodsID, ShowWaysToGet);
    }

    [Hears(nameof(DelegateManager.StartUnLock))]
    [Hears(nameof(DelegateManager.UnlockSucceed))]
    [Hears(nameof(DelegateManager.UpdatePackageEvent))]
    private void OnChanged() => UpDateInfo();

    [Hears(nameof(DelegateManager.ClearUpPackageEvent))]
    private void OnSorted() => OpenPackage();

    /// <summary>
    /// The arguments aren't needed, as each cell reads the start time from its own item.
    /// </summary>
    [Hears(nameof(DelegateManager.GoodsCDTimeEvent))]
    private void AddGoodsCDTime(string group, long useTime, int modelId) => ShowCooldowns();

    [Hears(nameof(DelegateManager.GoodCDTimeEvent))]
    private void AddGoodCDTime(string name, long useTime) => ShowCooldowns();
}
