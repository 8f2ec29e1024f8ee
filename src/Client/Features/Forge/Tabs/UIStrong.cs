namespace Kel;

/// <summary>Why a slot can't be strengthened.</summary>
public enum EReasonType
{
    EET_True = 0,
    ERT_Money = 1,
    ERT_Mat = 2,
    ERT_MONEY_MAT = 3,

    /// <summary>The next level needs a higher realm.</summary>
    ERT_RoleLv = 4,
}

/// <summary>The strengthen tab: a slot's level, what the next one adds, and its cost and odds.</summary>
public sealed class UIStrong : Window
{
    public const int maxStrongLv = 150;

    private const int OneSlot = 0, AllSlots = 1;
    private const int AfterOne = 1, AfterAll = 2;

    private EquipList itemList => field ??= new EquipList(this);
    private SceneObject Detail => field ??= Find("EquipDetail");
    private SceneObject Head => field ??= Find("EquipDetail/equipBseAtt");

    public Goods? selectGoods { get; private set; }

    public EReasonType reasonType { get; private set; }

    private static Player role => Player.MainPlayer;

    private GoodsTemplate? gdata => selectGoods?.GoodsBaseInfo;

    public static GoodsUpTemplate? NextOf(GoodsUpTemplate level) =>
        level.q_uplevel < maxStrongLv ? GoodsUpTemplateData.FindTemplate(level.q_id + 1) : null;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        SetEquipItemData();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        itemList.Hide();
    }

    /// <summary>With nothing worn in that slot, nothing is chosen and the right side asks for a choice.</summary>
    public void SetSelectItem(int equipPos)
    {
        UIEquipItem[] cells = itemList.Cells;
        selectGoods = null;
        Detail.SetActiveScale(false);
        Find("SelectTips").SetActiveScale(cells.Length > 0);
        foreach (UIEquipItem cell in cells) cell.Get<Toggle>()!.Value = false;
        if (Array.Find(cells, cell => cell.goodsData?.q_Equiptype == equipPos) is not { equipData: { } item } chosen) return;

        SetSelectRightUIData(item, chosen.Get<Toggle>()!);
        chosen.Object.GetAbove<ScrollArea>()!.ScrollIntoView(chosen.Object);
    }

    public void SetSelectRightUIData(Goods goods, Toggle toggle)
    {
        selectGoods = goods;
        toggle.Object.Choose();
        Detail.SetActiveScale(true);
        Find("SelectTips").SetActiveScale(false);
        updateUI(true, AfterOne);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case EquipList.CellName when obj?.Get<UIEquipItem>()?.equipData is { } item:
                SetSelectRightUIData(item, obj.Get<Toggle>()!);
                break;
            case "strong_Btn" when gdata is { } row: MsgManager.Instance.StrengthenUp(OneSlot, row.q_Equiptype); break;
            case "strongAllBtn": MsgManager.Instance.StrengthenUp(AllSlots, 0); break;
        }
    }

    internal static Readiness Rise(GoodsUpTemplate current)
    {
        if (NextOf(current) is not { } next) return Readiness.Not(NotReadyText.AtTop);

        return role.Realm < next.q_uplimit
            ? Readiness.Not(ForgeTexts.RealmTooLow)
            : Readiness.Holding(next.q_upstuff).Then(Readiness.Holding(current.q_upgold));
    }

    /// <summary>Ready when any worn slot can rise; else it tells what the chosen one lacks.</summary>
    private static Readiness RiseAny(GoodsUpTemplate chosen)
    {
        foreach ((EquipPos slot, GoodsUpTemplate level) in role.WeaponStrongData)
        {
            if (role.Equipment.ContainsKey(slot) && Rise(level).IsReady) return Readiness.Ready;
        }

        return Rise(chosen);
    }

    private void SetEquipItemData()
    {
        // In place: the other tabs list the slots in this order too.
        KeyValuePair<EquipPos, Goods>[] sorted = [.. role.Equipment.OrderBy(worn => worn.Key)];
        role.Equipment.Clear();
        foreach ((EquipPos slot, Goods item) in sorted) role.Equipment.Add(slot, item);
        itemList.Show(EquipList.Worn, isEquip: false);
    }

    // A failed try is answered by the bag alone.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void OnBagChanged()
    {
        if (itemList.IsUpToDate(EquipList.Worn)) updateUI(false, AfterOne);
        else
        {
            SetEquipItemData();
            SetSelectItem(gdata?.q_Equiptype ?? 0);
        }
    }

    [Hears(nameof(DelegateManager.StrenthResult))]
    private void StrengthResult(bool success)
    {
        if (!success) return;

        Find<Widget>("effectPos").PlayerUIEffect("E_UI_qianghua_end", clearAll: true);
        Head.Part<Widget>("equipIcon").PlayerUIEffect(ForgeLook.IconFlash, clearAll: true);
        SoundManager.Instance.Play2DSound(ForgeLook.SuccessSound);
    }

    /// <param name="bo">The attributes have changed too.</param>
    [Hears(nameof(DelegateManager.StrengthUp))]
    private void updateUI(bool bo, int strengthType)
    {
        if (gdata is not { } row || role.WeaponStrongData.GetValueOrDefault((EquipPos)row.q_Equiptype) is not { } current) return;

        GoodsUpTemplate? next = NextOf(current);
        Head.ShowHead(row);
        Head.Write("fightValue", ForgeTexts.Power.Format());
        Head.Write("fightValue/Value", $"{row.GetAttackValue(role.Job) + current.GetAttackValue(role.Job)}");
        Head.Write("equipStrongLv", ForgeTexts.Strengthening.Format());
        Head.Write("equipStrongLv/equipStrongLvValue", LevelOf(current));
        Head.Write("equipStrongLvMaxTip", ForgeTexts.FullyStrengthened.Format());
        Head.Find("equipStrongLvMaxTip").SetActiveScale(next is null);
        ShowCosts(current, next);
        if (!bo) return;

        ShowAttributes(current, next);
        if (strengthType == AfterAll) itemList.Redraw();
    }

    private void ShowCosts(GoodsUpTemplate current, GoodsUpTemplate? next)
    {
        bool isCapped = role.Realm < next?.q_uplimit;
        bool hasPrice = next is not null && !isCapped;
        Detail.Write("detailAtt/maxLvTipLabel", ForgeTexts.RealmTooLow.Format());
        Detail.Find("detailAtt/maxLvTipLabel").SetActiveScale(isCapped);
        Detail.Find("title2/littleTitle").SetActiveScale(next is not null);
        foreach (string part in (string[])["consume", "detailAtt/succesRate"])
        {
            Detail.Find(part).SetActiveScale(hasPrice);
        }

        if (next is not null && (Amount.Of(current.q_upgold), Amount.Of(next.q_upstuff)) is ([var gold, ..], [var material, ..]))
        {
            bool lacksGold = !Readiness.Holding(gold).IsReady;
            bool lacksMaterial = !Readiness.Holding(material).IsReady;
            Detail.Part<CostRow>("consume").Show(Prices.Shortened, gold, material);
            reasonType = (lacksGold, lacksMaterial) switch
            {
                _ when isCapped => EReasonType.ERT_RoleLv,
                (true, true) => EReasonType.ERT_MONEY_MAT,
                (true, _) => EReasonType.ERT_Money,
                (_, true) => EReasonType.ERT_Mat,
                _ => EReasonType.EET_True,
            };
        }

        Detail.Find("strong_Btn")!.Offer(() => Rise(current));
        Detail.Find("strongAllBtn")!.Offer(() => RiseAny(current));
    }

    private static string Gain(AddonInfo addon) => $"+ {Helper.Back_Addinfor(addon)}";

    private static string LevelOf(GoodsUpTemplate row) => $"{row.q_uplevel}{ForgeTexts.LevelSuffix.Format()}";

    private void ShowAttributes(GoodsUpTemplate current, GoodsUpTemplate? next)
    {
        Detail.Part<UpgradeRow>("detailAtt/Level")
            .Show(ForgeTexts.Strengthening.Format(), LevelOf(current), next is null ? "" : LevelOf(next));
        Detail.Part<GridLayout>("detailAtt/Attributes").ShowUpgrade(
            [.. current.additionIndex.Values],
            [.. next?.additionIndex.Values.AsEnumerable() ?? []],
            static (name, now, next) => (name, now is null ? "+ 0" : Gain(now), next is null ? "" : Gain(next)));

        int now = current.GetAttackValue(role.Job);
        int then = next?.GetAttackValue(role.Job) ?? now;
        Detail.Write("detailAtt/succesRate", $"{ForgeTexts.Odds.Format()}   {next?.q_upodds / CONST.specialNummax:0%}");
        Detail.Write("detailAtt/attTitle/fightLabel", $"[3B1D0CFF]{ForgeTexts.Power.Format()}{then}[-][009944](+{then - now})[-]");
    }
}
