using com.proto;

namespace Kel;

// The buttons that change the host's page, and what the bag picks for the shop and for taking apart.
public sealed partial class UIPackage
{
    private const int PreciousQuality = 4;
    private const int MapWithoutShop = 2400;

    private static readonly Color PressedCaption = Color.FromRgb(0x0D5349);

    /// <summary>The items that are up for sale, and those that are to be taken apart.</summary>
    public readonly List<long> SellList = [], ResolveList = [];

    // What the player has taken out by hand is chosen again only by hand.
    private readonly HashSet<long> _spared = [];

    /// <summary>The player has agreed once to sell something precious, and isn't asked again.</summary>
    public bool isConfirmSell;

    private bool isShop, isResolve, isInventory;

    /// <summary>Lets the buttons show the page that the mode belongs to.</summary>
    public void ClearBtnState()
    {
        isShop = Mode is BagMode.Buy or BagMode.Sell;
        isResolve = Mode == BagMode.Resolve;
        isInventory = Mode == BagMode.Warehouse;
        UpDateInfo();
    }

    public void OpenShop(bool firstOpen)
    {
        // The server's answer turns the page.
        if (!isShop || firstOpen) new ReqShopDataMessage { shopType = ShopType.MyShop }.Send();
        else ShowBagPage();
    }

    public void OpenInventory()
    {
        if (isInventory) ShowBagPage();
        else UICharacter.Instance?.OpenInventoryUI();
    }

    /// <param name="index">The item's cell in the bag.</param>
    [Hears(nameof(DelegateManager.AddSellGoods))]
    public void AddSellGoods(int index)
    {
        if (ShowGoods.Find(item => item.PackegPos == index) is { } item) PutUpForSale(item);
    }

    [Hears(nameof(MsgManager.OneLongMethod_))]
    public void DeleteSellGoods(MethodControlFlag flag, long id)
    {
        if (flag == MethodControlFlag.DeleteSellGoods && SellList.Remove(id)) UpDateInfo();
    }

    [Hears(nameof(MsgManager.clearSellList))]
    public void ClearSellList()
    {
        SellList.Clear();
        UpDateInfo();
    }

    [Hears(nameof(DelegateManager.RemoveResolveGoods))]
    public void RemoveResolveGoods(long id)
    {
        if (!ResolveList.Remove(id)) return;

        _spared.Add(id);
        UpDateInfo();
    }

    [Hears(nameof(DelegateManager.ClearResolveData))]
    public void ClearResolveData()
    {
        ResolveList.Clear();
        UpDateInfo();
    }

    /// <summary>
    /// Chooses all equipment that the filters of the resolve page let through, but nothing that is better than what the role wears.
    /// Bloodstones wait in the bag for their hole, and are broken down only by hand.
    /// </summary>
    [Hears(nameof(DelegateManager.AddResolvePackageGoods))]
    public void SetResolveData()
    {
        UIManager filter = UIManager.Instance;
        ClearResolveData();
        foreach (Goods item in ShowGoods.ToArray())
        {
            if (item.GoodsBaseInfo is not { Type: GoodsKind.Equipment } row || !DecompoundTemplateData.HasTemplate(row.q_id)) continue;

            bool passesFilters = row.s_quality <= filter.showResolveQuality
                && row.s_steps <= filter.showResolveDomLevel
                && row.s_stars <= filter.showResolveStar;
            if (passesFilters && !_spared.Contains(item.ID) && !GoodsManager.IsUpgrade(item)) ChooseToResolve(item);
        }
    }

    internal List<Goods> ChosenToResolve() => [.. ResolveList.Select(static id => Me.GetGoodsPos(id)).OfType<Goods>()];

    protected override bool IsChosen(Goods item) => Mode switch
    {
        BagMode.Resolve => ResolveList.Contains(item.ID),
        BagMode.QuickMedicine => item.ID == Me.PrimerGoods?.ID,
        _ => SellList.Contains(item.ID),
    };

    private void OpenResolve()
    {
        if (!isResolve)
        {
            UICharacter.Instance?.OpenResolveUI();
            return;
        }

        ShowBagPage();
        if (!bClearUpCD) CleanUpPackage();
    }

    private static void ShowBagPage() => UICharacter.Instance?.ShowPackUI();

    private static bool HostHas(ECharaType page) => UICharacter.Instance is { bShow: true } host && host.HasPage(page);

    private void OfferForSale(Goods item)
    {
        if (item.GoodsBaseInfo is not { s_sell: not 0 } row) GoodsText.NotForSale.Toast();
        else if (row.s_quality < PreciousQuality || isConfirmSell) PutUpForSale(item);
        else WindowMessageTips.ConfirmFinal(GoodsText.SellPrecious.Format(row.DisplayName), SellAnyway);

        void SellAnyway()
        {
            isConfirmSell = true;
            if (Me.GetGoodsPos(item.ID) is { } held) PutUpForSale(held);
        }
    }

    private void PutUpForSale(Goods item)
    {
        if (SellList.Contains(item.ID)) return;

        DelegateManager.AddShopSellGoods?.Invoke(item);
        SellList.Add(item.ID);
        UpDateInfo();
    }

    internal void ChooseToResolve(Goods item)
    {
        if (!DecompoundTemplateData.HasTemplate(item.goodindex))
        {
            string complaint = $"策划未配置ID为：{item.goodindex}的分解配置！";
            Log.Error(complaint);
            UINormalTips.ShowNormalTip(complaint);
            return;
        }

        _spared.Remove(item.ID);
        ResolveList.Add(item.ID);
        DelegateManager.AddResolveGoods?.Invoke(item);
        UpDateInfo();
    }

    private void SetPackageShow()
    {
        bool hasButtons = Mode != BagMode.Chat;
        bool hasShop = HostHas(ECharaType.ECT_SHOP) && (Mode != BagMode.Bag || Me.MapModelID != MapWithoutShop);
        Find("Equip_P/Btn_ClearUp").SetActiveScale(hasButtons);
        DrawButton("Btn_Inventory", hasButtons && HostHas(ECharaType.ECT_Inventory), isInventory, GoodsText.Warehouse);
        DrawButton("Btn_Resolve", hasButtons && HostHas(ECharaType.ECT_RESOLVE), isResolve, GoodsText.Resolve);
        DrawButton("Btn_FastShop", hasButtons && hasShop, isShop, GoodsText.Shop);
        Find<GridLayout>("Equip_P").Arrange();
    }

    /// <summary>The button of the page that is shown leads back to the bag.</summary>
    private void DrawButton(string name, bool isShown, bool isOn, GoodsText page)
    {
        SceneObject button = Find($"Equip_P/{name}");
        button.SetActiveScale(isShown);
        button.Part<Sprite>("bg").SpriteName = isOn ? "Button_xuanzhong" : "cmn_bth_01";

        Label caption = button.Part<Label>("Label");
        (caption.Text, caption.Color) = isOn ? (GoodsText.BackToBag.Format(), PressedCaption) : (page.Format(), Color.White);
        caption.EffectColor = caption.EffectColor with { A = isOn ? 0 : 1 };
    }
}
