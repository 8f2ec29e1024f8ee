/*
 * Runs the inlay tab around two choices, the equipment and the groove, from which the gem list,
 * the buttons and the totals are derived. Choosing equipment redraws the grooves and then chooses
 * groove 0; choosing a groove sets indexPos, refills the gems and offers the buttons anew. Clicks
 * only send requests through MsgManager. The screen changes when the UpdateInlayInfo,
 * UpdateGoodsNum or OnVipLevelExpChange handlers redraw it from the current data. The equipment
 * list recycles its cells, so the chosen row is kept as a number and not as a cell.
 */
using com.proto;

namespace Kel;

/// <summary>The inlay tab: an item's six grooves, the stones that fit the chosen one, and all that is inlaid.</summary>
public sealed partial class UIInlayNew : WindowSingleton<UIInlayNew>
{
    private const string GemName = "gemItem";
    private const int Grooves = 6;

    private static readonly Vector3 CompoundDotPlace = new(70, 25, 0);

    /// <summary>
    /// Keyed by item ID, while the position is the row in the list. The list's cells keep reading
    /// this same instance, so it is refilled in place and never replaced.
    /// </summary>
    private readonly OrderedDictionary<long, Goods> allEquipCache = [];

    private EquipList EquipRows => field ??= new EquipList(this);
    /// <summary>
    /// The place in the array, the number in the object's name and the hole's key in EquipInlayInfo
    /// are one and the same number.
    /// </summary>
    private UIInlayGrooveItem[] inlayGrooveItems => field ??= [.. Enumerable.Range(0, Grooves).Select(
        number => Find<UIInlayGrooveItem>($"EquipDetail/inlayTrench/{UIInlayGrooveItem.Prefix}{number}"))];
    private SceneObject Detail => field ??= Find("EquipDetail");
    private SceneObject Gems => field ??= Find("EquipDetail/gemPackage/gemPanel/Grid");
    private SceneObject Totals => field ??= Find("EquipDetail/totalAttPanel/Panel/Grid");
    /// <summary>
    /// The row that is drawn as chosen. Cells ask for it whenever they are filled, so it must be
    /// right before the list is drawn.
    /// </summary>
    private int defaultSelectIndex;

    /// <summary>Whether a plan for the chosen equipment has anything to set.</summary>
    private Readiness _planned;

    /// <summary>The chosen equipment, for which the cells send their requests.</summary>
    public Goods? inlaySelectGoods { get => field?.Latest(); private set; }

    /// <summary>
    /// Null after each refill of the gem list until a cell is chosen; changeBtn does nothing
    /// without it.
    /// </summary>
    public Goods? selecGem { get; private set; }

    /// <summary>The number of the chosen groove.</summary>
    public int indexPos { get; private set; }

    private static Player role => Player.MainPlayer;

    /// <summary>
    /// Null without equipment, or when the item has no hole of the chosen number.
    /// </summary>
    private InlaysInfo? selectInlayPosData => inlaySelectGoods?.EquipInlayInfo.GetValueOrDefault(indexPos);

    /// <summary>
    /// The first line decides whether the groove is open; the other two only pick the reason shown
    /// for a refusal, VIP level or ordinary lock.
    /// </summary>
    private Readiness GrooveIsOpen =>
        inlaySelectGoods is { } item && selectInlayPosData is { } hole && InlayPlan.IsOpen(item, indexPos, hole) ? Readiness.Ready
        : indexPos == Goods.VipHole ? Readiness.Not(ForgeTexts.VipGrooveLocked)
        : Readiness.Not(NotReadyText.Locked);

    public static bool IsBloodHaveGem(Goods stone) => stone.FilledHoles > 0;

    /// <summary>
    /// The old choice is dropped before the list is built, so nothing of the last visit shows
    /// through. With no equipment to list, none is chosen and clicks are ignored.
    /// </summary>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        defaultSelectIndex = 0;
        inlaySelectGoods = null;
        selecGem = null;
        SetEquipItemData();
        if (allEquipCache.Count > 0) ShowEquipment(allEquipCache.GetAt(0).Value);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        allEquipCache.Clear();
    }

    /// <summary>
    /// The choice is stored even when the item has no template; only the icon and plate are then
    /// left as they were.
    /// </summary>
    public void SetSelectRightUIData(Goods goods)
    {
        inlaySelectGoods = goods;
        if (goods.GoodsBaseInfo is not { } gdata) return;

        Detail.Part<Sprite>("inlayTrench/equipInlaying/icon").SpriteName = gdata.c_icon;
        Detail.Part<Sprite>("inlayTrench/equipInlaying/plate").SpriteName = GoodsManager.GetPlateIconName(gdata.s_quality);
    }

    /// <param name="type">An <see cref="InlayOperation"/>.</param>
    public void Operate(int type, int groove, long stoneId = 0, int inlaidKind = 0)
    {
        // stoneId is the ID of one item to put in, whereas inlaidKind is the modeID of the stone
        // already in the groove. A removal sends 0 for both. Without chosen equipment nothing is
        // sent.
        if (inlaySelectGoods is { } item) MsgManager.Instance.ReqInlayOperateMessage(type, item.ID, groove, stoneId, inlaidKind);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // Even a click on a row of the list needs chosen equipment; Open and FollowEquipment
        // choose the first row for that.
        if (inlaySelectGoods is not { } item) return;

        switch (name)
        {
            case var _ when name.Contains(EquipList.CellName): OnclickItemUI(obj!); break;
            case var _ when name.StartsWith(UIInlayGrooveItem.Prefix, StringComparison.Ordinal):
                UIInlayGrooveItem groove = obj!.Get<UIInlayGrooveItem>()!;
                // Chosen before the tips open. A groove without a hole changes nothing here, and
                // Hide has cleared its goodsData, so no tips open either.
                SetSelectGrooveData(groove);
                if (groove.goodsData is { } stone) UIManager.Instance.ShowGoodsTips(stone, ShowType.SHOW_STRENGHTHEN);
                break;
            case GemName: SetSelectGem(obj!); break;
            case "equipInlaying": UIManager.Instance.ShowGoodsTips(item, ShowType.SHOW_STRENGHTHEN); break;
            case "goToCompound": UIManager.TellIfRefused(UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Compose)); break;
            case "goToShop": new ReqShopDataMessage { shopType = ShopType.Shop }.Send(); break;
            case "removeBtn":
                Operate(InlayOperation.Remove, indexPos);
                SoundManager.Instance.Play2DSound("ui_caijishiyong");
                break;
            // The guard lets the click fall through to no case at all while no gem is chosen.
            case "changeBtn" when selecGem is { } gem:
                Operate(InlayOperation.Inlay, indexPos, gem.ID);
                Log.Info($"血石ID == {gem.ID}");
                SoundManager.Instance.Play2DSound(ForgeLook.SuccessSound);
                break;
            case "AllInlay": AllInlay(item); break;
        }
    }

    private static bool IsHaveGems() => role.PackegGoods.Exists(item => item.GoodsBaseInfo?.Type is GoodsKind.Gem or GoodsKind.Bloodstone);

    /// <summary>
    /// Counts locked holes too: an item with six holes and five stones is not full, even if the
    /// sixth cannot be opened yet.
    /// </summary>
    private static bool IsAllInlay(Goods item) => item.FilledHoles == item.EquipInlayInfo.Count;

    /// <summary>
    /// The order decides which reason the player reads: first no stones at all, then no hole left,
    /// and only then that no stone fits. The plan, the costly step, is made last.
    /// </summary>
    private static Readiness InlayEverything(Goods item) =>
        !IsHaveGems() ? Readiness.Not(ForgeTexts.NoStones)
        : IsAllInlay(item) ? Readiness.Not(ForgeTexts.AllInlaid)
        : new InlayPlan(role.PackegGoods).TextFor(item) is null ? Readiness.Not(ForgeTexts.NothingFits)
        : Readiness.Ready;

    /// <summary>
    /// Makes the plan again from the bag as it is at the click, and does not rely on the answer
    /// stored in _planned.
    /// </summary>
    private static void AllInlay(Goods item)
    {
        if (new InlayPlan(role.PackegGoods).TextFor(item) is { } text)
        {
            MsgManager.Instance.ReqInlayOperateMessageAll(InlayOperation.Inlay, item.ID, -1, -1, 0, text);
        }
    }

    /// <summary>The first stack of each kind of gem that fits, and every bloodstone that does; the best first.</summary>
    private static Goods[] SetGemData(int holeType) => [.. Helper.Instance.GetInlayGemList(holeType)
        .DistinctBy(stone => stone.GoodsBaseInfo!.Type == GoodsKind.Gem ? (stone.goodindex, 0) : (0, stone.ID))
        .OrderByDescending(stone => stone.GoodsBaseInfo!.q_Goodlevel)];

    /// <summary>
    /// Lazy: each pass goes through the equipment and the bag again, and WornAndCarried marks
    /// isEquip on the items anew.
    /// </summary>
    private static IEnumerable<Goods> Listed => EquipList.WornAndCarried().Where(static item => item.EquipInlayInfo.Count > 0);

    private void SetEquipItemData()
    {
        EquipList.Refill(allEquipCache, Listed);
        // The row is passed as a function, so a cell that is recycled while scrolling compares
        // itself with the present choice, not with the one at opening.
        EquipRows.Show(allEquipCache, () => defaultSelectIndex);
    }

    /// <summary>
    /// Keeps the choice while rows come and go. If two rows above row 4 vanish, the index becomes 2
    /// and the right side stays. If the chosen item itself is gone, IndexOf gives -1, the index
    /// becomes 0 and the first item is shown. The index is set before Follow, as the cells read it.
    /// </summary>
    private void FollowEquipment(long chosen)
    {
        EquipList.Refill(allEquipCache, Listed);
        defaultSelectIndex = Math.Max(0, allEquipCache.IndexOf(chosen));
        EquipRows.Follow(allEquipCache);
        if (!allEquipCache.ContainsKey(chosen) && allEquipCache.Count > 0) ShowEquipment(allEquipCache.GetAt(0).Value);
    }

    private void OnclickItemUI(SceneObject row)
    {
        defaultSelectIndex = row.Name.NumberAfter(EquipList.CellName);
        row.Choose();
        ShowEquipment(row.Get<UIEquipItem>()!.equipData!);
    }

    /// <summary>
    /// The item must be set first, since the other two steps read it. The 0 is a groove number, so
    /// a stone in groove 0 plays its effect. An item without hole 0 leaves the chosen groove as it
    /// was.
    /// </summary>
    private void ShowEquipment(Goods item)
    {
        SetSelectRightUIData(item);
        SetInlayData(0);
        SetSelectGrooveData(inlayGrooveItems[0]);
    }

    /// <summary>
    /// The first argument is used as the number of the changed groove, whatever its name says: 2
    /// makes groove 2 play its effect if it holds a stone. The grooves, gems, visible rows and
    /// buttons are then redrawn for the equipment chosen now.
    /// </summary>
    [Hears(nameof(DelegateManager.UpdateInlayInfo))]
    private void UpdatebyServe(int holeType, long Id)
    {
        SetInlayData(holeType);
        SetGemPack();
        EquipRows.Redraw();
        SetGemUpBtn();
    }

    // The compose window and the mall open over this tab, and bring new gems.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void OnBagChanged()
    {
        // The list is rebuilt only if IDs, their order or what is worn have changed; a mere change
        // in a stack of gems leaves it alone.
        if (!EquipRows.IsUpToDate(Listed)) FollowEquipment(inlaySelectGoods?.ID ?? 0);

        // Remembered here because SetGemPack resets selecGem.
        Goods? chosen = selecGem;
        SetInlayData(changedHole: -1);
        SetGemPack();
        SetGemUpBtn();
        // Chooses the same stack again by its ID. If it is used up, or nothing was chosen, no cell
        // matches and the choice made by SetGemPack stands.
        if (Gems.Children.FirstOrDefault(cell => cell.IsActiveSelf() && cell.Get<UIGemItem>()!.goods?.ID == chosen?.ID) is { } same)
        {
            SetSelectGem(same);
        }
    }

    // It opens the last groove, and may rise in a window above this tab.
    [Hears(nameof(DelegateManager.OnVipLevelExpChange))]
    private void OnVipLevelChanged()
    {
        SetInlayData(changedHole: -1);
        EquipRows.Redraw();
        SetGemUpBtn();
    }

    /// <summary>
    /// Goes over all six grooves, not over the item's holes, so that grooves left from an item with
    /// more holes are hidden. Being worn matters only for the red dots.
    /// </summary>
    private void SetInlayData(int changedHole)
    {
        if (inlaySelectGoods is not { GoodsBaseInfo: { } gdata } item) return;

        bool isWorn = role.GetEquip(item.ID) is not null;
        foreach ((int number, UIInlayGrooveItem groove) in inlayGrooveItems.Index())
        {
            if (item.EquipInlayInfo.TryGetValue(number, out InlaysInfo? hole))
            {
                groove.SetInalyHoleData(hole, gdata, changedHole, isWorn, number == Goods.VipHole);
            }
            else groove.Hide();
        }

        SetTotalAtt(item);
    }

    private void SetSelectGrooveData(UIInlayGrooveItem groove)
    {
        // Comparing with true covers both a missing item and a missing hole, for either of which
        // the expression is null or false.
        if (inlaySelectGoods?.EquipInlayInfo.ContainsKey(groove.index) != true) return;

        // Set before SetGemPack and SetGemUpBtn, which find the hole through it.
        indexPos = groove.index;
        SetGemPack();
        groove.Object.Choose();
        Gems.ScrollToStart();
        SetGemUpBtn();
    }

    /// <summary>
    /// Rebuilds everything that depends on the chosen hole. A modeID of 0 means empty: then
    /// changeBtn shows and a gem is chosen in advance; otherwise only removeBtn shows.
    /// </summary>
    private void SetGemPack()
    {
        if (selectInlayPosData is not { } hole) return;

        Goods[] gemGoods = SetGemData(hole.holetype);
        Detail.Find("removeBtn").SetActiveScale(hole.modeID != 0);
        Detail.Find("removeBtn")!.Offer(static () => Readiness.Ready);
        Detail.Find("changeBtn").SetActiveScale(hole.modeID == 0);
        Gems.ShowCells(Gems.Parent!.Find(GemName)!, gemGoods, (cell, stone) =>
        {
            // The click handler knows a gem cell by this exact name, so every cell gets it.
            cell.Name = GemName;
            cell.Get<Toggle>()!.Value = false;
            cell.Get<UIGemItem>()!.SetData(stone, indexPos);
            // Offer takes a function, so the button can ask again later, for instance after the
            // VIP level has risen.
            cell.Find("inlayBtn")!.Offer(() => GrooveIsOpen);
        });
        selecGem = null;
        // The gems are sorted by level, so the first cell is the highest that fits. This must
        // follow the reset of selecGem above.
        if (hole.modeID == 0 && gemGoods.Length > 0) SetSelectGem(Gems.Children[0]);
        Detail.Find("goToShop").SetActiveScale(gemGoods.Length == 0);
        // A locked groove is named as the reason before a lack of stones.
        Detail.Find("changeBtn")!.Offer(() => GrooveIsOpen.Then(Readiness.When(gemGoods.Length > 0, ForgeTexts.NothingFits)));
    }

    private void SetSelectGem(SceneObject cell)
    {
        cell.Choose();
        selecGem = cell.GetOrAdd<UIGemItem>().goods;
    }

    /// <summary>
    /// To be called after each change of item, hole, bag or VIP level: the AllInlay button reads
    /// only the stored answer, which grows stale otherwise.
    /// </summary>
    private void SetGemUpBtn()
    {
        // PERF: the button asks many times a second, and the plan looks through the whole bag.
        if (inlaySelectGoods is { } item) _planned = InlayEverything(item);
        Detail.Find("AllInlay")!.Offer(() => _planned);
        int inlaid = selectInlayPosData?.modeID ?? 0;
        Sprite button = Detail.Part<Sprite>("goToCompound");
        button.SetBtnState(inlaid != 0);
        Helper.Instance.SetRedPointShow(button.Object, CompoundDotPlace, inlaid != 0 && Helper.Instance.InlayIsUp(inlaid));
    }

    /// <summary>
    /// Collects the stone of each hole, then the stones listed in its inlay, and gives each addon a
    /// row of its own. Equal attributes are not added up: two stones with the same one make two
    /// rows. An ID without a template adds none.
    /// </summary>
    private void SetTotalAtt(Goods item)
    {
        AddonInfo[] addons = [.. item.EquipInlayInfo.Values
            .SelectMany(hole => hole.inlay.Values.Select(gem => gem.modelID).Prepend(hole.modeID))
            .SelectMany(stone => GoodsTemplateData.FindTemplate(stone)?.UsefulAddons() ?? [])];
        Totals.ShowCells(Totals.Parent!.Find("attItem")!, addons, (row, addon) =>
        {
            row.Write("attName", LanguageTemplateData.GetString(addon.type));
            row.Write("attValue", $"+ {Helper.Back_Addinfor(addon)}");
        });
        Detail.Find("totalAttPanel/noneTips").SetActiveScale(addons.Length == 0);
    }
}
