/*
 * Gives the windows of features typed entry points, so that callers needn't know their ids or the
 * order of their arguments. Arguments travel in one of two ways. Some are passed to OpenWindow as
 * plain objects, where the compiler checks neither order nor type, so a change here must be
 * matched in the window. Others are left in a manager, a static member or a field before the
 * window opens; these must be written first, and they keep their value until the next call writes
 * them.
 */
using com.proto;

namespace Kel;

// The windows of the features, each with the arguments that it expects. All answer as OpenWindow does.
public sealed partial class UIManager
{
    /// <summary>Where the action menu opens once the server has sent the player's details.</summary>
    public Vector3 openUIPos;

    /// <summary>What those details were asked for: the common menu, or else the character view.</summary>
    public EOpenBtnListType openTipsType;

    /// <summary>
    /// Both kinds of action menu set it in OpenActionMenu, whereas openTipsType is set here only
    /// for a relation.
    /// </summary>
    public EOpenBtnListType openType;

    // What the bag lists for compounding, and what it picks for resolving.
    public bool showCompound;
    /// <summary>
    /// These three are starting values. No method here resets them, so a change holds for later
    /// openings too.
    /// </summary>
    public int showResolveQuality = 2;
    public int showResolveDomLevel = 9;
    public int showResolveStar;

    /// <summary>
    /// The parameter openType hides the field of that name, which has another type and belongs to
    /// the action menu.
    /// </summary>
    public bool OpenCharacterUI(RoleObject playerData, ECharaType openType = ECharaType.ECT_CHARACTER, int goodstype = 0, int goodsid = 0) =>
        OpenWindow(UI_ID_ENUM.UICharacter, playerData, openType, goodstype, goodsid);

    public bool OpenPakageUI(Vector3 position, SceneObject? parent, bool showBg, int mode, bool showButtons, int goodsType = 0, int goodsId = 0) =>
        OpenWindow(UI_ID_ENUM.UIPackage, position, parent, showBg, mode, showButtons, goodsType, goodsId);

    public void HidePakageUI() => CloseWindow(UI_ID_ENUM.UIPackage);

    public bool ShowRollUI() => OpenWindow(UI_ID_ENUM.UI_Roll);

    public bool OpenMallUI(ResShopDataMessage shopData)
    {
        // Stored before the opening, because the window is given no arguments.
        UIMall.ShopData = shopData;
        return OpenWindow(UI_ID_ENUM.UI_Mall);
    }

    public void UpDateMallItem(List<ShopGoodsData> goodlist)
    {
        // While the mall isn't active the list is dropped, not kept for the next opening.
        if (isActiveWindow(UI_ID_ENUM.UI_Mall)) DelegateManager.OnMallItemsUpdate?.Invoke(goodlist);
    }

    public void RefreshGoodsNum(List<ShopGoodsData> goodlist)
    {
        // Both a shop that has no instance and one that is hidden are passed over.
        if (UIShop.Instance is { Object.ActiveInHierarchy: true } shop) shop.ChangeGoodsByBuy(goodlist);
    }

    public bool OpenBuyUI(Goods showGoods, int showType, int num)
    {
        // The buy window's input lies in data shared with others. All five values are written
        // together, and shopGoods is cleared, so that no shop item of an earlier purchase stays
        // beside showGoods.
        UIForgeData data = UIForgeData.Instance;
        (data.buyFlag, data.shopGoods, data.showGoods, data.shopType, data.curNum) = (UIBuy.BatchUse, null, showGoods, showType, num);
        return OpenWindow(UI_ID_ENUM.UI_Buy);
    }

    public bool ShowGoodsTips(Goods obj, ShowType stype, int opentype = 1, SceneObject? selectGsood = null, long longId = 0) =>
        OpenWindow(UI_ID_ENUM.UIGoodsTipNew, obj, stype, opentype, selectGsood, longId);

    /// <summary>
    /// The same window gets a template here and a Goods in the other overload, both as first
    /// argument. The default of opentype differs too, 2 instead of 1, so a caller that changes from
    /// one to the other should check it.
    /// </summary>
    public bool ShowGoodsTips(GoodsTemplate obj, ShowType stype, int opentype = 2, SceneObject? selectGsood = null, long longId = 0) =>
        OpenWindow(UI_ID_ENUM.UIGoodsTipNew, obj, stype, opentype, selectGsood, longId);

    /// <param name="heroId">0 for the first of the list.</param>
    public bool OpenHeroUI(HeroTotalType tab, int heroId)
    {
        HeroManager.Instance.SetOpenData(tab, heroId);
        return OpenWindow(UI_ID_ENUM.UI_Hero);
    }

    public bool OpenMountUI(MountUIType page)
    {
        // The page stays in the manager after the opening; each call here writes it anew.
        MountManger.Instance.defaultShowPageType = page;
        return OpenWindow(UI_ID_ENUM.UIMount);
    }

    public bool OpenDungeonMainUI(DungeonListType type, int dungeonId = 0) => OpenWindow(UI_ID_ENUM.UIDungeon, type, dungeonId);

    public bool OpenTriggerCaseUI(int triggerId)
    {
        // A refused id returns before the static id is touched, so a window that is already open
        // keeps its case.
        if (!TriggerCaseTemplateData.IsTriggerIdAalid(triggerId)) return false;

        UITriggerCase.id = triggerId;
        return OpenWindow(UI_ID_ENUM.UITriggerCase);
    }

    public bool OpenRechargeUI(int billingId = 0) => OpenWindow(UI_ID_ENUM.UIRecharge, billingId);

    public bool OpenVipUI(int level) => OpenWindow(UI_ID_ENUM.UIVip, level);

    public bool OpenAuctionHouseUI(AuctionHouseUIType uitype, string searchText = "")
    {
        // Both values are written each time: without a search text, the empty default replaces
        // that of an earlier opening.
        AuctionHouseManager auctions = AuctionHouseManager.Instance;
        (auctions.UiTypeWhenMainShow, auctions.searchTextWhenMainShow) = (uitype, searchText);
        return OpenWindow(UI_ID_ENUM.UIAuctionHouse);
    }

    public bool OpenClansmanUI(ClansmanUIType page)
    {
        ClansmanManager.Instance.UiTypeWhenMainShow = page;
        return OpenWindow(UI_ID_ENUM.UIClansman);
    }

    /// <param name="bgType">There is one battleground, whatever a link asks for.</param>
    public bool OpenBattleGroundInfoUI(int bgType = 1)
    {
        BattleGroundManager.Instance.BattleType = 1;
        return OpenWindow(UI_ID_ENUM.UIBattleGroundInfo);
    }

    /// <summary>
    /// The page goes along as an argument, so unlike that of the mounts it leaves nothing behind in
    /// a manager.
    /// </summary>
    public bool OpenRuneUI(RuneUiType page) => OpenWindow(UI_ID_ENUM.UIRune, page);

    public bool OpenRuneTowerUI() => OpenRuneUI(RuneUiType.TOWER);

    public bool OpenFoodOfLoveUI(FoodOfLoveUiType page) => OpenWindow(UI_ID_ENUM.UIFoodOfLove, page);

    public bool OpenMarriageUI(MarriageUiType page) => OpenWindow(UI_ID_ENUM.UIMarriage, page);

    public bool OpenMarriagePopUpUI(MarriagePopUpUiType type, ResTiQinInfosMessage? message, string weddingTime = "") =>
        OpenWindow(UI_ID_ENUM.UIMarriagePopUp, type, message, weddingTime);

    public bool OpenForgeUI(EForgeType type, int equipPos = 0) => OpenWindow(UI_ID_ENUM.UI_Forge, type, equipPos);

    public bool OpenRankUI(int page, int sortType) => OpenWindow(UI_ID_ENUM.UI_Rank, page, sortType);

    public bool ShowLayer(ResInstanceInfoChangeMessage msg) => OpenWindow(UI_ID_ENUM.UI_LayerShow, msg);

    /// <param name="localPos">As "x,y,z".</param>
    public bool ShowIconTips(string iconName, string iconBgName, Action? callBack, int type, string localPos) =>
        OpenWindow(UI_ID_ENUM.UI_IconTip, iconName, iconBgName, callBack, type, localPos);

    public bool OpenExhibitionUI(EEXhibitionType type, int showId) => OpenWindow(UI_ID_ENUM.UI_Exhibition, type, showId);

    public bool OpenActiveDetailUI(ActivityInfo info) => OpenWindow(UI_ID_ENUM.UI_ActiveDetail, info);

    /// <summary>
    /// The list of currencies is handed over as one argument, not spread over several.
    /// </summary>
    public bool SetCurrencyUI(SceneObject parent, Vector3 moneyPos, IReadOnlyList<int> currencyPara) =>
        OpenWindow(UI_ID_ENUM.UI_Money, parent, moneyPos, currencyPara);

    /// <summary>
    /// Asks for no earlier window to be shown, whereas HidePakageUI leaves that to the default of
    /// CloseWindow.
    /// </summary>
    public void HideCurrencyUI() => CloseWindow(UI_ID_ENUM.UI_Money, showLastWindow: false);

    public bool OpenAllAttPanel(List<AddonInfo>? addons, string head, string tips, List<AddonInfo>? moreAddons = null)
    {
        // Only a missing list is refused. An empty one opens the panel, and moreAddons may be
        // null.
        if (addons is not null) return OpenWindow(UI_ID_ENUM.UIAllAttributePanel, addons, head, tips, moreAddons);

        Log.Error("总属性加成界面数据错误");
        return false;
    }

    /// <summary>
    /// For somebody known by a RoleObject. The role and the relation have a slot each in
    /// GameObjectManager, and the slot that isn't written keeps its earlier value; isRalation tells
    /// which of them counts.
    /// </summary>
    public bool OpenSocialBtnListUI(RoleObject role, float x, float y, float z, EOpenBtnListType type)
    {
        GameObjectManager.Instance.playerData = role;
        return OpenActionMenu(new Vector2(x, y), type, isRelation: false);
    }

    public bool OpenSocialBtnListUI(RelationObject relation, float x, float y, float z, EOpenBtnListType type)
    {
        GameObjectManager.Instance.relatPlayerData = relation;
        openTipsType = type;
        return OpenActionMenu(new Vector2(x, y), type, isRelation: true);
    }

    /// <summary>
    /// The common end of both overloads, which must have stored the person before they call it. It
    /// fills in the rest of the shared state and opens the menu last.
    /// </summary>
    private bool OpenActionMenu(Vector2 pointer, EOpenBtnListType type, bool isRelation)
    {
        openType = type;
        GameObjectManager.Instance.isRalation = isRelation;
        // The pointer is a point on the screen, but the position is kept in world coordinates.
        GameObjectManager.Instance.curPosition = WidgetScreen.ToWorld(pointer);
        return OpenWindow(UI_ID_ENUM.UI_SocialBtnList);
    }
}
