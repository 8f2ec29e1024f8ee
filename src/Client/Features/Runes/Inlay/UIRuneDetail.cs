/*
 * Shows the selected hole's rune with its attributes, the gain at the next level and the cost of
 * getting there. Show and Hide swap this panel with the right-hand content of the parent
 * UIRuneInlay. SetDetailInfo does the drawing, both on opening and whenever the parent finds that
 * holdings or runes have changed. The level-up request is sent from here, but the parent handles
 * the reply and redraws this panel through SetDetailInfo.
 */
using com.proto;

namespace Kel;

/// <summary>The rune of the chosen hole, now and at its next level. It takes the place of the totals.</summary>
public sealed class UIRuneDetail : UIController
{
    private UIRuneInlay TuiRuneInlay => field ??= Object.Parent!.Get<UIRuneInlay>()!;
    private UIGoodsItem Cell => field ??= Find<UIGoodsItem>("RuneIcon");
    private GridLayout Attributes => field ??= Find<GridLayout>("AddributeGrid");
    private SceneObject CostGroup => field ??= Find("UpgradeCost");
    private Sprite Raise => field ??= Find<Sprite>("Btn_Upgrade");
    /// <summary>
    /// The current level's bonuses, kept so that the upgrade list can be compared with them.
    /// </summary>
    private List<AddonInfo> _now = [];

    public bool IsShowing { get; private set; }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        TuiRuneInlay.ShowRightContent(false);
        // The parent's ShowMeans redraws this panel only while this is true.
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
        // The icon is for display only, so it takes no clicks.
        Cell.Get<HitArea>()!.Enabled = false;
        Cell.Find<Label>("name").Text = RuneLooks.NameAt(Cell.GetGoodsName, hole.InlaidLevel);
        if (RuneItemTemplateData.GetRuneTemplate(hole.InlaidModelId, hole.InlaidLevel) is not { } current) return;

        SetAddributeList(current.attribute);
        // A missing row for the next level is what marks the rune as being at its top level. The
        // cost then gives way to the full-level note, and the button answers with a refusal.
        RuneItemTemplate? next = RuneItemTemplateData.GetRuneTemplate(hole.InlaidModelId, hole.InlaidLevel + 1);
        CostGroup.SetActiveScale(next is not null);
        Find("Lb_UpOverView/Lb_FullLevelTips").SetActiveScale(next is null);
        if (next is null)
        {
            Raise.Offer(() => Readiness.Not(NotReadyText.AtTop));
            return;
        }

        SetAddributeUpgradeList(next.attribute);
        Find<CostRow>("UpgradeCost/Lb_Num").Show(Worded, Amount.Of(current.levelupexp));
        Raise.Offer(() => Readiness.Holding(current.levelupexp));
    }

    public void SetAddributeList(string attributes)
    {
        // Must run before SetAddributeUpgradeList, which reads _now. The empty second list shows
        // the present values without any gain, and that is how they stay at the top level.
        _now = RuneLooks.Bonuses(attributes);
        Attributes.ShowUpgrade(_now, []);
    }

    public void SetAddributeUpgradeList(string attributes) => Attributes.ShowUpgrade(_now, RuneLooks.Bonuses(attributes));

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

    /// <summary>
    /// Writes held over needed, with the held part green if there is enough and red if not. Holding
    /// 30 of 50 gives a red 30 before /50.
    /// </summary>
    private static string Worded(int goods, long needed) =>
        $"{(Readiness.Holding(goods, needed).IsReady ? "[009944FF]" : "[E33A14FF]")}{Prices.Held(goods)}[-][A13A1EFF]/{needed}[-]";
}
