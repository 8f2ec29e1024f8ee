/*
 * Runs the rune page: the row of holes, the summed attributes beside them and three pop-ups for
 * detail, bag and overview. Show registers the hole widgets with RuneManager and asks for the hole
 * list until one has arrived. Each server reply updates the holes it names and then goes through
 * Answered, which recomputes the totals and takes down the waiting screen. Changes to goods or
 * money only mark the page stale, and the next Update refreshes the arrows, dots and open pop-ups.
 */
using System.Globalization;
using com.proto;

namespace Kel;

/// <summary>The holes, and what the runes in them give together.</summary>
public sealed class UIRuneInlay : UIController
{
    private static readonly Vector3 DotPlace = new(24, 24, 0);

    private SceneObject trsHoleGroup => field ??= Find("Left/HoleGroup");
    private Widget TexBg => field ??= Find<Widget>("Left/TexBg");
    private SceneObject ObjRightContent => field ??= Find("Right");
    private Label lbTotalRunePower => field ??= Find<Label>("Right/TotalPower/Lb_Power");
    private GridLayout gridAddribute => field ??= Find<GridLayout>("Right/AddributeSV/Grid");
    private SceneObject ObjNoAddTips => field ??= Find("Right/Lb_NoAddTips");

    /// <summary>
    /// Set by each change of goods or money and cleared by ShowMeans, so many changes before one
    /// Update cost a single refresh.
    /// </summary>
    private bool _isStale;

    public UIRuneDetail TuiRuneDetail => field ??= Find<UIRuneDetail>("PopRuneDetail");

    public UIRunePackage TuiRunePackage => field ??= Find<UIRunePackage>("PopRunePackage");

    public UIRuneOverView TuiRuneOverView => field ??= Find<UIRuneOverView>("PopRuneOverView");

    private static RuneManager Runes => RuneManager.Instance;

    protected override bool HearsWhileOpen => true;

    public override void Show(params object?[] args)
    {
        base.Show(args);
        if (Runes.RuneInlayHoleDic.Count == 0) EnlistHoles();

        // Resolving may have paid for a level meanwhile.
        UpdateAllInlaidInfo();
        // The totals above are drawn from what the holes already hold; the reply redraws them.
        if (!Runes.IsHoleListInitialized)
        {
            new ReqRuneHoleListMessage().SendAndWait();
        }

        TexBg.PlayerUIEffect("UI_fuwenxiangqian", clearAll: true);
    }

    public override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        HidePopUps();
        // Positions start at 1, so 0 stands for no chosen hole.
        Runes.CurrentSelectedHolePos = 0;
        base.Hide(showLastWindow, hideBySelf);
    }

    public override void Update()
    {
        if (_isStale) ShowMeans();
    }

    [MessageHandler]
    public void OnResRuneHoleListMessage(ResRuneHoleListMessage msg)
    {
        // A position without a widget is skipped.
        foreach (RuneHole hole in msg.runeHole) Runes.RuneInlayHoleDic.GetValueOrDefault(hole.pos)?.SetHoleInfo(hole);
        // Once true it stays true here. An empty list does not set it, so the next Show asks
        // again.
        Runes.IsHoleListInitialized |= msg.runeHole.Count > 0;
        Answered();
    }

    [MessageHandler]
    public void OnResRuneInlayMessage(ResRuneInlayMessage msg)
    {
        // A reply without a hole changes nothing, but Answered must still run or the waiting
        // screen would stay up.
        if (msg.runeHole is not null) Runes.RuneInlayHoleDic.GetValueOrDefault(msg.pos)?.SetHoleInfo(msg.runeHole);
        Answered();
    }

    [MessageHandler]
    public void OnResRuneLevelUpMessage(ResRuneLevelUpMessage msg)
    {
        if (msg.rune is not null) Runes.RuneInlayHoleDic.GetValueOrDefault(msg.pos)?.SetRuneInfo(msg.rune);
        Answered();
    }

    public void UpdateAllInlaidInfo()
    {
        // This dictionary belongs to RuneManager and is refilled in place, so it must be cleared
        // first or the old sums would be counted again.
        OrderedDictionary<int, AttributeStr> totals = Runes.TotalAttributeStructDic;
        totals.Clear();
        float power = 0;
        foreach (UIRuneInlayHole hole in Runes.RuneInlayHoleDic.Values)
        {
            // A hole without a rune, or with a level that has no template, reads as an empty
            // string and is meant to add nothing.
            foreach (AttributeStr attribute in RuneLooks.Read(LevelOf(hole)?.attribute ?? ""))
            {
                // The first attribute of a type is stored whole, and later ones are added to it.
                // Two runes giving 10 and 15 of one type end as a single entry of 25.
                totals[attribute.type] = totals.TryGetValue(attribute.type, out AttributeStr sum)
                    ? Sum(sum, attribute)
                    : attribute;
                power += attribute.power;
            }
        }

        lbTotalRunePower.Text = power.ToString(CultureInfo.InvariantCulture);
        SetAddributeList(totals);
        ShowMeans();
    }

    public void SetAddributeList(OrderedDictionary<int, AttributeStr> totals)
    {
        ObjNoAddTips.SetActiveScale(totals.Count == 0);
        gridAddribute.ShowAttributes([.. totals.Values]);
        gridAddribute.ScrollToStart();
    }

    public void ShowRightContent(bool isShown) => ObjRightContent.SetActiveScale(isShown);

    public override void _OnClick(string name, SceneObject? obj)
    {
        // A click on a locked hole matches no branch and does nothing.
        if (name == "Btn_OverView") TuiRuneOverView.Show();
        else if (name == "Btn_GoTower") UIManager.Instance.OpenRuneTowerUI();
        else if (name.StartsWith("InlayHole", StringComparison.Ordinal)
            && obj?.Get<UIRuneInlayHole>() is { IsUnlock: true } hole)
        {
            OpenHole(hole);
        }
    }

    internal void HidePopUps()
    {
        TryInit();
        TuiRuneDetail.Hide();
        TuiRunePackage.Hide();
        TuiRuneOverView.Hide();
    }

    private static RuneItemTemplate? LevelOf(UIRuneInlayHole hole) =>
        hole.IsInlaid ? RuneItemTemplateData.GetRuneTemplate(hole.InlaidModelId, hole.InlaidLevel) : null;

    /// <summary>
    /// The display text cannot be added up, so it is written again from the summed value, which is
    /// first cut to a whole number.
    /// </summary>
    private static AttributeStr Sum(AttributeStr sum, AttributeStr more)
    {
        int value = (int)(sum.value + more.value);
        return sum with
        {
            value = value,
            power = sum.power + more.power,
            displayValue = Helper.Back_Addinfor(new AddonInfo(sum.type, value, value), showAddFlag: true),
        };
    }

    // PERF: the bag changes item by item.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    [Hears(nameof(DelegateManager.UpdateMoney))]
    private void OnHoldingsChanged() => _isStale = true;

    /// <summary>What can be done with the runes, essence and experience that the player holds.</summary>
    private void ShowMeans()
    {
        // Cleared before the work, so a change reported during the refresh marks the page stale
        // again.
        _isStale = false;
        foreach (UIRuneInlayHole hole in Runes.RuneInlayHoleDic.Values)
        {
            // The arrow needs a level-up cost above zero that the player holds. An empty hole, or
            // a level without a cost, gives no match and hides the arrow.
            hole.SetUpIcon(Helper.FirstConfigGoods(LevelOf(hole)?.levelupexp) is { goodsNum: > 0 } cost && cost.IsHeld);
            Helper.Instance.SetRedPointShow(hole.Object, DotPlace, UIRunePackage.CanFill(hole));
        }

        // Pop-ups that are closed are left alone, since their own Show draws them afresh.
        if (TuiRuneDetail.IsShowing) TuiRuneDetail.SetDetailInfo();
        if (TuiRunePackage.Object.IsShown) TuiRunePackage.FollowBag();
    }

    // The widgets outlive a character, whose runes must not show while the list is on its way.
    private void EnlistHoles()
    {
        // Inactive holes are included because the order of the widgets decides their positions:
        // the first is 1, and skipping one would shift all those after it.
        foreach ((int index, UIRuneInlayHole hole) in trsHoleGroup.GetAllBelow<UIRuneInlayHole>(includeInactive: true).Index())
        {
            Runes.RuneInlayHoleDic[index + 1] = hole;
            hole.Forget();
        }
    }

    private void OpenHole(UIRuneInlayHole hole)
    {
        // Must be set before either pop-up opens, because the bag rows read it while they are
        // drawn and both pop-ups send it with their requests.
        Runes.CurrentSelectedHolePos = hole.HolePos;
        if (hole.IsInlaid)
        {
            TuiRuneDetail.Show();
            return;
        }

        // Hiding the detail also brings back the totals that it had covered.
        TuiRuneDetail.Hide();
        TuiRunePackage.Show();
    }

    /// <summary>
    /// The common end of each reply handler, called after the holes have been updated, since the
    /// totals are read from them.
    /// </summary>
    private void Answered()
    {
        UpdateAllInlaidInfo();
        WindowWaitServer.HideWaitUI();
    }
}
