using com.proto;

namespace Kel;

/// <summary>The rune of the chosen hole, now and at its next level. It takes the place of the totals.</summary>
public sealed class UIRuneDetail : UIController
{
    private UIRuneInlay TuiRuneInlay = null!; // bound in Init
    private UIGoodsItem _cell = null!;
    private GridLayout _attributes = null!;
    private GridLayout _gains = null!;
    private SceneObject _costGroup = null!;
    private Label _cost = null!;
    private SceneObject _topNote = null!;
    private Sprite _raise = null!;

    public bool IsShowing { get; private set; }

    public override bool Init()
    {
        TuiRuneInlay = Object.Parent!.Get<UIRuneInlay>()!;
        _cell = Find<UIGoodsItem>("RuneIcon");
        _attributes = Find<GridLayout>("AddributeGrid");
        _gains = Find<GridLayout>("AddributeUpgradeGrid");
        _costGroup = Find("UpgradeCost");
        _cost = Find<Label>("UpgradeCost/Lb_Num");
        _topNote = Find("Lb_UpOverView/Lb_FullLevelTips");
        _raise = Find<Sprite>("Btn_Upgrade");
        return base.Init();
    }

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

        _cell.SetData(GoodsTemplateData.GetTemplate(hole.InlaidModelId), 1, isShowEffect: false);
        _cell.Get<HitArea>()!.Enabled = false;
        _cell.Find<Label>("name").Text = RuneLooks.NameAt(_cell.GetGoodsName, hole.InlaidLevel);
        if (RuneItemTemplateData.GetRuneTemplate(hole.InlaidModelId, hole.InlaidLevel) is not { } current) return;

        SetAddributeList(current.attribute);
        RuneItemTemplate? next = RuneItemTemplateData.GetRuneTemplate(hole.InlaidModelId, hole.InlaidLevel + 1);
        _gains.SetActiveScale(next is not null);
        _costGroup.SetActiveScale(next is not null);
        _topNote.SetActiveScale(next is null);
        if (next is null)
        {
            _raise.SetUsable(false);
            return;
        }

        SetAddributeUpgradeList(next.attribute);
        ShowCost(Helper.FirstConfigGoods(current.levelupexp));
    }

    public void SetAddributeList(string attributes)
    {
        List<AttributeStr> now = RuneLooks.Read(attributes);
        _attributes.ShowAttributes(now);
        _gains.ShowRows(now, static (row, attribute) =>
        {
            row.SetType(attribute.type);
            (row.Find<Label>("Lb_Name").Text, row.Find<Label>("Lb_Old").Text, row.Find<Label>("Lb_New").Text) = (attribute.name, attribute.displayValue, "");
        });
    }

    public void SetAddributeUpgradeList(string attributes)
    {
        foreach ((AttributeStr next, SceneObject row) in RuneLooks.Read(attributes).Zip(_gains.Object.Children))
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
        _cost.SetActiveScale(price is not null);
        if (price is not { } cost) return;

        long held = Player.MainPlayer.GetGoodsNum(cost.goodsId);
        bool isHeld = held >= cost.goodsNum;
        _cost.Find<Sprite>("CostIcon").ShowSmallIcon(cost.goodsId);
        _cost.Text = $"{(isHeld ? "[009944FF]" : "[E33A14FF]")}{held}[-][A13A1EFF]/{cost.goodsNum}[-]";
        _raise.SetUsable(isHeld);
    }
}
