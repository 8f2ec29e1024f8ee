using System.Collections;
using com.proto;

namespace Kel;

/// <summary>A tier of the suits, and the text id of its name.</summary>
public readonly record struct TypeContent(int type, int name);

/// <summary>The suit tab: what a worn piece can join, tier by tier, and what so many pieces give.</summary>
public sealed class UISuit : WindowSingleton<UISuit>
{
    private const string TierButton = "suitTypeBtn";

    private static readonly Color Unreached = Color.FromBytes(126, 126, 126);

    /// <summary>From the template: the text ids of the tiers, in their order.</summary>
    public int[] tierNames = [];

    private EquipList EquipRows => field ??= new EquipList(this);
    private SceneObject TierButtons => field ??= Find("BtnGrid");
    private SceneObject Stages => field ??= Find("EquipDetail/right/drag/Panel/Table");
    private Sprite ActiveBtn => field ??= Find<Sprite>("EquipDetail/right/ActiveBtn");

    public List<TypeContent> typeDic => [.. tierNames.Select((name, tier) => new TypeContent(tier, name))];

    public int selectType { get; private set; }

    public UIEquipItem? selectEquipItem { get; private set; }

    /// <summary>Null when the chosen item has fewer tiers.</summary>
    public SuitTemplate? selectSuitData { get; private set; }

    public static int GetSuitNum(int suitType) =>
        Player.MainPlayer.Equipment.Values.Count(worn => worn.suitType == suitType);

    public override void Open(params object?[] args)
    {
        base.Open(args);
        SetTypeBtnUI();
    }

    public void UpdateSelectEquipData(Goods goods)
    {
        if (selectEquipItem is not { } chosen) return;

        SetEquipListData(update: true);
        SetSelectEquipData(chosen);
    }

    /// <summary>The two labels of a list cell, for the chosen tier.</summary>
    public (string Number, string Tip) DescribeSuit(Goods item, GoodsTemplate row)
    {
        int tiers = row.suitTypeList.Count;
        int reached = row.suitTypeList.IndexOf(item.suitType);
        if (selectType >= tiers) return (About(ForgeTexts.SuitImpossible, selectType), "");
        if (selectType == reached + 1) return (About(ForgeTexts.SuitPossible, selectType), "");
        if (selectType > reached) return (About(ForgeTexts.SuitNeedsTier, selectType - 1), "");

        return (ForgeTexts.SuitWorn.Format(GetSuitNum(item.suitType), SuitTemplateData.GetSuitMaxNum(item.suitType)),
            selectType == reached && reached + 1 < tiers ? About(ForgeTexts.SuitPossible, reached + 1) : "");

        string About(ForgeTexts text, int tier) =>
            text.Format(LanguageTemplateData.GetString(tierNames.ElementAtOrDefault(tier)));
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case var _ when name.StartsWith(TierButton, StringComparison.Ordinal): OnClickTypeBtn(obj!); break;
            case EquipList.CellName: OnClickEquipItem(obj); break;
            case "ActiveBtn" when selectEquipItem?.equipData is { } item:
                new ReqSuitActMessage { equipId = item.ID, equipPos = item.EquipPosition }.Send();
                break;
            case "HelpBtn": WindowMessageTips.Instance?.ShowMessageTip(ForgeTexts.SuitHelp.Format(), isAutoHight: true); break;
        }
    }

    private void SetTypeBtnUI()
    {
        TierButtons.ShowCells(TierButtons.Children[0], typeDic, (button, tier) =>
        {
            button.Name = TierButton + tier.type;
            button.Write("name", LanguageTemplateData.GetString(tier.name));
            button.Write("On/Label", LanguageTemplateData.GetString(tier.name));
        });
        OnClickTypeBtn(TierButtons.Children[0]);
    }

    private void OnClickTypeBtn(SceneObject button)
    {
        selectType = button.Name.NumberAfter(TierButton);
        button.Choose();
        SetEquipListData(update: false);
    }

    private void OnClickEquipItem(SceneObject? obj)
    {
        if (obj?.Get<UIEquipItem>() is { } cell) SetSelectEquipData(cell);
    }

    private static IEnumerable<Goods> Listed =>
        EquipList.Worn.Where(static item => (EquipPos)item.Slot() is <= EquipPos.BLET and not (EquipPos.WEAPON or EquipPos.CUFF));

    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void FollowWorn()
    {
        if (!EquipRows.IsUpToDate(Listed)) SetEquipListData(update: false, selectEquipItem?.goodsData?.q_Equiptype ?? 0);
    }

    /// <param name="update">The choice and the scroll position stay.</param>
    /// <param name="slot">Is chosen if something is worn there.</param>
    private void SetEquipListData(bool update, int slot = 0)
    {
        if (update)
        {
            EquipRows.Redraw();
            return;
        }

        selectEquipItem = null;
        EquipRows.Show(Listed, isEquip: true);
        if (EquipRows.CellOf(slot) is { } chosen) SetSelectEquipData(chosen);
    }

    private void SetSelectEquipData(UIEquipItem cell)
    {
        cell.Object.Choose();
        selectEquipItem = cell;
        if (cell is not { equipData: { } item, goodsData: { } row }) return;

        selectSuitData = selectType < row.suitTypeList.Count
            ? SuitTemplateData.GetSuitData(row.suitTypeList[selectType])
            : null;
        Label name = Find<Label>("EquipDetail/middle/name");
        name.ShowNameOf(row);
        if (selectSuitData is not null)
            name.Text = LanguageTemplateData.GetString(selectSuitData.q_suitprefix) + row.DisplayName;
        Helper.Instance.SetConsumeItemUI(Find("EquipDetail/middle/selectEquip"), 0, row.q_id, ID: item.ID);
        SetSuitAttribute();
        SetActiveBtnState(item, row);
    }

    private void SetSuitAttribute()
    {
        Label title = Find<Label>("EquipDetail/right/title");
        title.SetActiveScale(selectSuitData is not null);
        Find("EquipDetail/right/noSuitTip").SetActiveScale(selectSuitData is null);
        if (selectSuitData is not { q_suittype: var type } suit)
        {
            Helper.Instance.ClearGridChild(Stages);
            return;
        }

        int worn = GetSuitNum(type);
        title.Text = $"{LanguageTemplateData.GetString(suit.q_suitname)}({worn}/{suit.suitPosNameDic.Count})";
        Stages.ShowCells(
            Stages.Children[0], SuitTemplateData.QueryAll(stage => stage.q_suittype == type), (row, stage) => ShowStage(row, stage, worn));
        StartRoutine(DelayResetTable());
    }

    private static void ShowStage(SceneObject row, SuitTemplate stage, int worn)
    {
        row.Name = $"Suit_{stage.q_suitnumber}";
        Paint(row.Find("title")!, $"{stage.q_suitnumber}{ForgeTexts.Pieces.Format()}");
        SceneObject grid = row.Find("Grid")!;
        string[] lines =
        [
            .. stage.suitAddonDic.Values.Select(Helper.BonusLine),
            .. stage.suitPercentAddonDic.Values
                .Select(addon => $"{LanguageTemplateData.GetString(addon.type)} + {addon.min / CONST.specialNummax:0.0%}"),
            .. stage.activeSkillList.Select(LanguageTemplateData.GetString),
        ];
        grid.ShowCells(grid.Children[0], lines, Paint);

        void Paint(SceneObject line, string text)
        {
            Label label = line.Get<Label>()!;
            label.Text = text;
            label.Color = worn >= stage.q_suitnumber ? SignColors.Good : Unreached;
        }
    }

    private void SetActiveBtnState(Goods item, GoodsTemplate row)
    {
        int reached = row.suitTypeList.IndexOf(item.suitType);
        (ForgeTexts caption, int? costOfTier) = selectType switch
        {
            _ when selectType >= row.suitTypeList.Count => (ForgeTexts.CannotActivate, (int?)null),
            _ when selectType == reached + 1 => (ForgeTexts.Activate, selectType),
            _ when selectType <= reached => (ForgeTexts.Activated, null),
            _ => (ForgeTexts.EarlierTierFirst, item.suitType == 0 ? null : selectType - 1),
        };
        ActiveBtn.Object.Write("name", caption.Format());
        string? cost = costOfTier is { } tier ? row.suitcostList.GetValueOrDefault(row.suitTypeList[tier]) : null;
        ActiveBtn.Offer(() => caption == ForgeTexts.Activate ? Readiness.Holding(cost ?? "") : Readiness.Not(caption));
        Find("EquipDetail/middle/Caption").SetActiveScale(cost is not null);
        Find<CostRow>("EquipDetail/middle/cosumeGrid").Show(Prices.Shortened, Amount.Of(cost));
    }

    private IEnumerator DelayResetTable()
    {
        yield return null;
        Stages.Arrange();
    }
}
