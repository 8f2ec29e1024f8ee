using com.proto;

namespace Kel;

/// <summary>The rune of the chosen hole, now and at its next level. It takes the place of the totals.</summary>
public sealed class UIRuneDetail : UIController
{
    private UIRuneInlay TuiRuneInlay => field ??= Object.Parent!.Get<UIRuneInlay>()!;
    private UIGoodsItem Cell => field ??= Find<UIGoodsItem>("RuneIcon");
    private GridLayout Attributes => field ??= Find<GridLayout>("AddributeGrid");
    private GridLayout Gains => field ??= Find<GridLayout>("AddributeUpgradeGrid");
    private SceneObject CostGroup => field ??= Find("UpgradeCost");
    private Label Cost => field ??= Find<Label>("UpgradeCost/Lb_Num");
    private SceneObject TopNote => field ??= Find("Lb_UpOverView/Lb_FullLevelTips");
    private Sprite Raise => field ??= Find<Sprite>("Btn_Upgrade");

    public bool IsShowing { get; private set; }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        TuiRuneInlay.ShowRightContent(false);
        IsShowing = true;
        SetDetailInfo();
    }

    public override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Hide(showLastWindow, hideBySelf);
        IsShowing = false;
        TuiRuneInlay.ShowRightContent(true);
    }

    public void SetDetailInfo()
    {
        if (RuneManager.Instance.SelectedHole is not { } hole) return;

        Cell.SetData(GoodsTemplateData.GetTemplate(hole.InlaidModelId), 1, isShowEffect: false);
        Cell.Get<HitArea>()!.Enabled = false;
        Cell.Find<Label>("name").Text = RuneLooks.NameAt(Cell.GetGoodsName, hole.InlaidLevel);
        if (RuneItemTemplateData.GetRuneTemplate(hole.InlaidModelId, hole.InlaidLevel) is not { } current) return;

        SetAddributeList(current.attribute);
        RuneItemTemplate? next = RuneItemTemplateData.GetRuneTemplate(hole.InlaidModelId, hole.InlaidLevel + 1);
        Gains.SetActiveScale(next is not null);
        CostGroup.SetActiveScale(next is not null);
        TopNote.SetActiveScale(next is null);
        if (next is null)
        {
            Raise.Offer(() => Readiness.Not(NotReadyText.AtTop));
            return;
        }

        SetAddributeUpgradeList(next.attribute);
        ShowCost(Helper.FirstConfigGoods(current.levelupexp));
        Raise.Offer(() => Readiness.Holding(current.levelupexp));
    }

    public void SetAddributeList(string attributes)
    {
        List<AttributeStr> now = RuneLooks.Read(attributes);
        Attributes.ShowAttributes(now);
        Gains.ShowRows(now, static (row, attribute) =>
        {
            row.SetType(attribute.type);
            row.Find<Label>("Lb_Name").Text = attribute.name;
            row.Find<Label>("Lb_Old").Text = attribute.displayValue;
            row.Find<Label>("Lb_New").Text = "";
        });
    }

    public void SetAddributeUpgradeList(string attributes)
    {
        foreach ((AttributeStr next, SceneObject row) in RuneLooks.Read(attributes).Zip(Gains.Object.Children))
        {
            if (row.Get<UICommonItem>()?.Type == next.type) row.Part<Label>("Lb_New").Text = next.displayValue;
        }
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_Close": Hide(); break;
            case "Btn_Replace": TuiRuneInlay.TuiRunePackage.Show(); break;
            case "Btn_Upgrade":
                new ReqRuneLevelUpMessage { pos = RuneManager.Instance.CurrentSelectedHolePos }.SendAndWait();
                break;
        }
    }

    private void ShowCost(ConfigGoodsInfo? price)
    {
        Cost.SetActiveScale(price is not null);
        if (price is not { } cost) return;

        long held = Player.MainPlayer.GetGoodsNum(cost.goodsId);
        bool isHeld = Readiness.Holding(cost.goodsId, cost.goodsNum).IsReady;
        Cost.Find<Sprite>("CostIcon").ShowSmallIcon(cost.goodsId);
        Cost.Text = $"{(isHeld ? "[009944FF]" : "[E33A14FF]")}{held}[-]/{cost.goodsNum}";
    }
}
