/*
 * Runs the recast tab: choosing a piece shows its attributes beside any result that waits, and the
 * locks decide the price. A recast goes from the button through AskToRecast, perhaps a question,
 * to SendRecast; replaceBtn asks the server to accept the waiting result. The answer arrives as
 * UpdateRecastInfo, which two methods hear, one to redraw the attributes and one to play the
 * effect. The lock toggles are the only record of what is locked, and both the price here and the
 * dots in the equipment list are computed from them, so a flipped lock must refresh both.
 */
using com.proto;

namespace Kel;

/// <summary>The recast tab: an item's random attributes beside the result that waits, with their locks and the price.</summary>
public sealed class UIRecast : WindowSingleton<UIRecast>
{
    private const int Rows = 5;
    /// <summary>
    /// An unlocked attribute of this quality or above makes AskToRecast put a question first.
    /// </summary>
    private const int PreciousQuality = 4;

    private static readonly Color PlaceholderColor = SignColors.InkGood;

    /// <summary>
    /// Holds the rows in their order under their item IDs. It is refilled in place, because the
    /// list's cells read this very instance.
    /// </summary>
    private readonly OrderedDictionary<long, Goods> allEquipCache = [];

    private EquipList EquipRows => field ??= new EquipList(this);
    private SceneObject Detail => field ??= Find("EquipDetail");
    private SceneObject Current => field ??= Find("EquipDetail/detailAtt/curAtt");
    private SceneObject Result => field ??= Find("EquipDetail/detailAtt/recastedAtt");
    /// <summary>
    /// Toggle n belongs to attribute n of curAtt; IsLocked and SendRecast depend on that.
    /// </summary>
    private Toggle[] lockAttToggle => field ??= [.. Enumerable.Range(0, Rows).Select(row => Current.Part<Toggle>($"Grid/AttItem{row}/toggle"))];
    private int defaultSelectIndex;

    /// <summary>A request is on its way, and this result waited when it was sent.</summary>
    private (bool IsOpen, List<UpAddonRandom>? Result) _asked;

    /// <summary>
    /// HasPrice goes through all values of this enum. A new member needs its own arm in RateOf, or
    /// its rate is -1 and no item has a price any more.
    /// </summary>
    public enum CostEnum { Gold = 0, BangYuan = 1, Material = 2 }

    public Goods? selectGoods { get => field?.Latest(); private set; }

    private GoodsRecastInfo? recastData => selectGoods?.recastInfoData;

    /// <summary>A result waits.</summary>
    private bool allHide => recastData?.recastAtt is [_, ..];

    /// <summary>
    /// 0 without an item or its recast data, which UpdateAttUI takes as nothing to show.
    /// </summary>
    private int curValue => recastData?.GetCurAttackValue() ?? 0;

    private int recastValue => recastData?.GetRecastAttackValue() ?? 0;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Filled before initUI, which draws the list and chooses its first item.
        EquipList.Refill(allEquipCache, EquipList.WornAndCarried());
        initUI();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        allEquipCache.Clear();
    }

    /// <summary>At the present number of locks; 0 where that has no price.</summary>
    public int GetCostNum(CostEnum kind, Goods goods) => (int)(Math.Max(0, RateOf(kind, goods)) * kind switch
    {
        CostEnum.Gold => goods.recastInfoData.consumMoneyNum,
        CostEnum.BangYuan => goods.recastInfoData.consumGemNum,
        CostEnum.Material => goods.recastInfoData.consumMatNum,
        _ => 0,
    });

    /// <summary>
    /// Needs attributes to recast, a rate for each cost, and enough money and material. The rows
    /// call it for their own items, yet the rates follow the locks set in this tab. Bound gems are
    /// weighed by recastBtn, not here.
    /// </summary>
    public bool CanAfford(Goods goods) => goods.recastInfoData is { curAtt.Count: > 0, consumMatId: var material } && HasPrice(goods)
        && Readiness.Holding(GoodsId.Money, GetCostNum(CostEnum.Gold, goods))
            .Then(Readiness.Holding(material, GetCostNum(CostEnum.Material, goods))).IsReady;

    public void SetSelectRightUIData(Goods goods)
    {
        selectGoods = goods;
        // A request still on its way belongs to the former item, so its answer must not play the
        // effect on this one.
        _asked = default;
        // Locks go by row and would otherwise pass to the new item's attributes. They are cleared
        // before UpdateAttUI computes the price.
        foreach (Toggle toggle in lockAttToggle) toggle.Value = false;
        if (goods.GoodsBaseInfo is not { } gdata) return;

        Detail.Find("equipBseAtt")!.ShowHead(gdata);
        UpdateAttUI();
    }

    public void MessageBox(EMessageBtnClickType clicked)
    {
        if (clicked == EMessageBtnClickType.Click_OK) SendRecast();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // Handled before the check for a chosen item, so a row can be clicked when none is chosen
        // yet. The row's name then matches no case of the switch below.
        if (name.StartsWith(EquipList.CellName, StringComparison.Ordinal) && obj?.Get<UIEquipItem>()?.equipData is { } clicked)
        {
            defaultSelectIndex = name.NumberAfter(EquipList.CellName);
            obj.Choose();
            SetSelectRightUIData(clicked);
        }

        if (selectGoods is not { } item) return;

        switch (name)
        {
            case "recastBtn": AskToRecast(item.recastInfoData); break;
            case "replaceBtn" when allHide:
                // Remembers the present result, so that RecastEffect can tell the answer from
                // other updates.
                _asked = (true, recastData?.recastAtt);
                MsgManager.Instance.ReqRefineMakeSureMessage(item.ID);
                break;
            case "equipIcon": UIManager.Instance.ShowGoodsTips(item, ShowType.SHOW_STRENGHTHEN); break;
            case "matarial" when GoodsTemplateData.FindTemplate(item.recastInfoData.consumMatId) is { } material:
                UIManager.Instance.ShowGoodsTips(material, ShowType.SHOW_STRENGHTHEN);
                break;
            case "toggle": OnLockFlipped(obj!.Get<Toggle>()!, item); break;
        }
    }

    /// <summary>
    /// Clears the choice and the locks of the last visit before drawing. With an empty list no item
    /// is chosen, and later clicks end early.
    /// </summary>
    private void initUI()
    {
        defaultSelectIndex = 0;
        selectGoods = null;
        foreach (Toggle toggle in lockAttToggle) toggle.Value = false;
        EquipRows.Show(allEquipCache, () => defaultSelectIndex);
        if (allEquipCache.Count > 0) SetSelectRightUIData(allEquipCache.GetAt(0).Value);
    }

    /// <summary>
    /// The row is checked first, as an item may have more attributes than there are toggles. A
    /// toggle that is on but hidden does not count as a lock.
    /// </summary>
    private bool IsLocked(int row) => row < Rows && lockAttToggle[row].Value && lockAttToggle[row].Object.IsActiveInHierarchy();

    private int GetLockNum() => Enumerable.Range(0, Rows).Count(IsLocked);

    /// <summary>Below 0 where the table has none.</summary>
    private float RateOf(CostEnum kind, Goods goods) =>
        (RecastqualityTemplateData.FindTemplate(goods.GoodsBaseInfo?.s_quality ?? 0), kind) switch
        {
            ({ } rates, CostEnum.Gold) => rates.GetGoldRateByLockNum(GetLockNum()),
            ({ } rates, CostEnum.BangYuan) => rates.GetBangYuanRateByLockNum(GetLockNum()),
            ({ } rates, CostEnum.Material) => rates.GetMaterialRateByLockNum(GetLockNum()),
            _ => -1,
        };

    /// <summary>
    /// A single missing rate is enough to leave the item without a price.
    /// </summary>
    private bool HasPrice(Goods goods) => Array.TrueForAll(Enum.GetValues<CostEnum>(), kind => RateOf(kind, goods) >= 0);

    private void OnLockFlipped(Toggle toggle, Goods item)
    {
        // The count includes the toggle just clicked. At least one attribute must stay free: three
        // attributes allow two locks, one allows none, and five or more allow four.
        if (GetLockNum() > Math.Min(item.recastInfoData.curAtt.Count - 1, Rows - 1))
        {
            // Takes back the click before the list and the price are refreshed, so both use the
            // permitted number of locks.
            toggle.Value = false;
            ForgeTexts.TooManyLocks.Toast();
        }

        // Each lock raises the price, on which the dots of the list depend.
        EquipRows.Redraw();
        UpdateConsumeUI(item);
    }

    /// <summary>
    /// Puts at most one question: a precious attribute without a lock comes before a waiting result
    /// that is stronger than the present one. If neither applies, the request goes out at once.
    /// </summary>
    private void AskToRecast(GoodsRecastInfo info)
    {
        if (info.curAtt.Where((attribute, row) => attribute.quality >= PreciousQuality && !IsLocked(row)).Any())
        {
            Ask(ForgeTexts.PreciousUnlocked);
        }
        else if (recastValue > curValue) Ask(ForgeTexts.BetterResultWaits);
        else SendRecast();

        void Ask(ForgeTexts question) => WindowMessageTips.ConfirmFinal(
            question.Format(),
            () => MessageBox(EMessageBtnClickType.Click_OK),
            ForgeTexts.RecastAnyway.Format(),
            ForgeTexts.ThinkAgain.Format());
    }

    private void SendRecast()
    {
        // Looked up again, since the player may have confirmed a dialog some time after it opened.
        if (selectGoods is not { } item) return;

        var locked = new UpAddonData();
        foreach ((int row, UpAddonRandom attribute) in item.recastInfoData.curAtt.Index())
        {
            if (IsLocked(row))
            {
                // The row goes along with type and value, which tells apart two locked attributes
                // that are equal in both.
                locked.randomvalue.Add(new UpAddonRandom { type = attribute.type, value = attribute.value, lockIndex = row });
            }
        }

        int locks = locked.randomvalue.Count;
        // Stored before sending, so the answer finds the old result to compare with.
        _asked = (true, recastData?.recastAtt);
        // Math.Sign turns the count into a flag beside it: no locks send 0 and 0, three locks send
        // 1 and 3.
        MsgManager.Instance.ReqObjRefineMessage(locked, item.ID, Math.Sign(locks), locks);
    }

    /// <summary>
    /// Rebuilds the list only if its items or what is worn have changed, but always refreshes the
    /// price, since the amounts held may differ.
    /// </summary>
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void OnBagChanged()
    {
        if (!EquipRows.IsUpToDate(EquipList.WornAndCarried())) FollowEquipment(selectGoods?.ID ?? 0);
        if (selectGoods is { } item) UpdateConsumeUI(item);
    }

    /// <summary>
    /// An item that stays keeps its locks and its right side; only its row number is found again.
    /// If it has gone, IndexOf gives -1, the index becomes 0, and the first item is chosen with all
    /// locks off.
    /// </summary>
    private void FollowEquipment(long chosen)
    {
        EquipList.Refill(allEquipCache, EquipList.WornAndCarried());
        defaultSelectIndex = Math.Max(0, allEquipCache.IndexOf(chosen));
        EquipRows.Follow(allEquipCache);
        if (!allEquipCache.ContainsKey(chosen) && allEquipCache.Count > 0) SetSelectRightUIData(allEquipCache.GetAt(0).Value);
    }

    /// <summary>
    /// Runs on the event and directly from SetSelectRightUIData. The rows of the list are redrawn
    /// even if no item is chosen.
    /// </summary>
    [Hears(nameof(DelegateManager.UpdateRecastInfo))]
    private void UpdateAttUI()
    {
        EquipRows.Redraw();
        if (selectGoods is not { recastInfoData: var info } item) return;

        for (int i = 0; i < Rows; i++)
        {
            SceneObject now = Current.Find($"Grid/AttItem{i}")!;
            SceneObject then = Result.Find($"Grid/AttItem{i}")!;
            // Both sides are hidden first, so rows beyond this item's attributes do not keep those
            // of the last one.
            now.SetActiveScale(false);
            then.SetActiveScale(false);
            if (info.curAtt.ElementAtOrDefault(i) is { } attribute)
            {
                now.ShowRandom(attribute, $"{attribute.value}");
                // Put in for each present attribute and then overwritten where a result exists:
                // with three attributes and no result, three placeholders remain.
                ShowPlaceholder(then);
            }

            if (info.recastAtt?.ElementAtOrDefault(i) is { } offered) then.ShowRandom(offered, $"{offered.value}");
        }

        ShowPower(Current, curValue, isShown: curValue != 0);
        ShowPower(Result, recastValue, allHide);
        Detail.Find("replaceBtn")!.Offer(() => allHide ? Readiness.Ready : Readiness.Not(ForgeTexts.NotYetRecast));
        Detail.Find("detailAtt/Label_null").SetActiveScale(curValue + recastValue == 0);

        // 120 now and 150 offered show 30 upwards; 150 and 120 show 30 downwards; equal values
        // show neither arrow. Without a result the difference is negative, but the arrows lie
        // under fight, which ShowPower has hidden.
        int difference = recastValue - curValue;
        Result.Find("fight/up").SetActiveScale(difference > 0);
        Result.Find("fight/down").SetActiveScale(difference < 0);
        Result.Write(difference > 0 ? "fight/up/upValue" : "fight/down/downValue", $"{Math.Abs(difference)}");
        UpdateConsumeUI(item);
    }

    /// <summary>
    /// Lists are compared by reference, so a new list counts as a new result even if it holds equal
    /// values. Clearing _asked afterwards makes the effect play once for each request.
    /// </summary>
    [Hears(nameof(DelegateManager.UpdateRecastInfo))]
    private void RecastEffect()
    {
        // The server tells the same of every piece that enters the bag.
        if (!_asked.IsOpen || recastData?.recastAtt == _asked.Result) return;

        Detail.Part<Widget>("equipBseAtt/equipIcon").PlayerUIEffect(ForgeLook.IconFlash, clearAll: true);
        _asked = default;
    }

    /// <summary>
    /// Sets colour and effect as well as the text, because the same label also shows real
    /// attributes. The value beside it is hidden, having nothing to say yet.
    /// </summary>
    private static void ShowPlaceholder(SceneObject row)
    {
        Label name = row.Part<Label>("attLabel");
        name.Text = ForgeTexts.NotYetRecast.Format();
        name.Color = PlaceholderColor;
        name.Effect = LabelEffect.None;
        row.Find("attLabel/value").SetActiveScale(false);
        row.SetActiveScale(true);
    }

    private static void ShowPower(SceneObject column, int power, bool isShown)
    {
        column.Write("fight", ForgeTexts.Power.Format());
        column.Write("fight/value", $"+ {power}");
        column.Find("fight").SetActiveScale(isShown);
    }

    /// <summary>
    /// Must run after each change of item, locks or bag, since the price is computed here once and
    /// then kept by the button.
    /// </summary>
    private void UpdateConsumeUI(Goods item)
    {
        GoodsRecastInfo info = item.recastInfoData;
        // GetCostNum multiplies the base amount by the rate and cuts off the fraction: 15 at a
        // rate of 1.5 costs 22.
        Amount money = new(GoodsId.Money, GetCostNum(CostEnum.Gold, item));
        Amount material = new(info.consumMatId, GetCostNum(CostEnum.Material, item));
        int gems = GetCostNum(CostEnum.BangYuan, item);
        // Without a full set of rates the price is empty; bound gems are left out when they cost
        // nothing.
        Amount[] price = !HasPrice(item) ? [] : gems == 0 ? [money, material] : [money, material, new(GoodsId.BoundGem, gems)];
        Find<CostRow>("EquipDetail/consume/consumeGrid").Show(Prices.Shortened, price);

        // Beside the price with locks, what it would be without.
        Detail.Part<Label>("consume/money/Label").ShowPrice(
            GoodsId.Money, info.consumMoneyNum, static (goods, needed) => Prices.Signed(goods, needed, $"{needed}", ForgeLook.Enough));
        Detail.Part<Label>("consume/matarial/Num").ShowPrice(
            info.consumMatId,
            info.consumMatNum,
            static (goods, needed) => Prices.Signed(goods, needed, $"{Prices.Held(goods)}/{needed}", ForgeLook.Enough));
        Detail.Part<Sprite>("consume/matarial/icon").SpriteName = GoodsTemplateData.FindTemplate(info.consumMatId)?.c_icon ?? "";
        // The function holds the price array made above, so the button learns of another price
        // only when this method offers it anew. What the player holds is checked at each asking.
        Detail.Find("recastBtn")!.Offer(
            () => info.curAtt.Count == 0 ? Readiness.Not(ForgeTexts.NothingToRecast) : Readiness.Holding(price));
    }
}
