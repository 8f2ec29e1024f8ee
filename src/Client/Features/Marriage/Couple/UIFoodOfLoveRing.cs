/*
 * Shows the couple's ring, its attributes and its next grade, and sends the requests to wake or
 * raise it. Show hides both halves and asks for the ring; the answer enters at
 * OnResMarryRingInfoMessage, and SetMarryRingInfo stores the ring and its grades in fields before
 * the smaller methods draw from them. A ring that is not awake is shown as a preview of the first
 * row in the ring table. Clicks only send requests built from the stored ids.
 */
using com.proto;

namespace Kel;

/// <summary>The wedding ring: waking it, and raising it. It redraws only on the server's word.</summary>
public sealed class UIFoodOfLoveRing : FoodOfLovePage
{
    private const int Awake = 1;
    /// <summary>
    /// The two kinds of raising that the upgrade request can carry: a single step, or on to the
    /// next grade.
    /// </summary>
    private const int Once = 1;
    private const int ToNextGrade = 2;

    private SceneObject GoLeftContent => field ??= Find("Left");
    private SceneObject GoRightContent => field ??= Find("Right");
    /// <summary>
    /// Found once and kept. ShowCondition may rename this object, and a search by this path would
    /// then miss it.
    /// </summary>
    private SceneObject GoBtnWantIt => field ??= Find("Left/Btn_WantIt");
    private SceneObject GoUpGrade => field ??= Find("Right/UpGrade");
    private Toggle UtRing => field ??= Find<Toggle>("Ut_Ring");
    private SceneObject RoseRang => field ??= Find("Left/RoseRang");
    private UIGoodsItem RingGoods => field ??= Find<UIGoodsItem>("Left/RingGoods");
    private Label LbGrade => field ??= Find<Label>("Left/Lb_Grade");
    private Label lbState => field ??= Find<Label>("Left/Lb_State");
    private Label LbTips => field ??= Find<Label>("Left/Lb_Tips");
    private Label LbFightPower => field ??= Find<Label>("Left/Lb_FightPower");
    private Label LbButtonText => field ??= GoBtnWantIt.Part<Label>("Label");
    private Label LbAddState => field ??= Find<Label>("Right/Lb_AddState");
    private Label LbMaxTips => field ??= Find<Label>("Right/Lb_MaxTips");
    private GridLayout LoverAddributeGrid => field ??= Find<GridLayout>("Right/LoverAddributes");
    private GridLayout PlayerAddributeGrid => field ??= Find<GridLayout>("Right/PlayerAddributes");
    private Slider PbExpSchedule => field ??= Find<Slider>("Right/UpGrade/Schedule");
    private Label LbSchedule => field ??= Find<Label>("Right/UpGrade/Schedule/Label");
    /// <summary>
    /// 0 until the ring is awake, while CurrentRingModelId then already names the ring to be woken.
    /// </summary>
    private long CurrentRingId;
    private int CurrentRingModelId;
    private bool IsActivated;
    private RinggradeTemplate? CurrRingGradeTemplateInfo;
    /// <summary>
    /// Null at the highest grade, and also when the present grade has no row.
    /// </summary>
    private RinggradeTemplate? NextRingGradeTemplateInfo;

    protected override bool HearsWhileOpen => true;

    public override void Show(params object?[] args)
    {
        base.Show(args);
        UtRing.Value = true;
        // Hidden until the answer arrives, so that no values of an earlier visit are seen.
        ShowContent(false);
        new ReqMarryRingInfoMessage().SendAndWait();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_WantIt": GiveWayTo(MarriageUiType.PROPOSAL); break;
            // Waking goes by model, since a sleeping ring has no id stored here. Raising goes by
            // the ring's own id.
            case "Btn_ActiveRing": new ReqActivateMarryRingMessage { modelID = CurrentRingModelId }.SendAndWait(); break;
            case "Btn_Tips": MarriageWidgets.ShowRules(MarriageUiText.RingRules); break;
            case "Btn_OneKeyPromote" or "Btn_Promote":
                // Both buttons share this request and differ in its type: "Btn_Promote" sends 1,
                // "Btn_OneKeyPromote" sends 2.
                new ReqUpGradeMarryRingMessage { id = CurrentRingId, type = name == "Btn_Promote" ? Once : ToNextGrade }.SendAndWait();
                break;
        }
    }

    [MessageHandler]
    public void OnResMarryRingInfoMessage(ResMarryRingInfoMessage message)
    {
        ShowContent(true);
        // An answer without a ring record closes the couple's window. The wait is ended below in
        // either case.
        if (message.marryRingInfomation is { } ring) SetMarryRingInfo(ring);
        else TuiFoodOfLoveMain.Close();
        WindowWaitServer.HideWaitUI();
    }

    private void ShowContent(bool isShown)
    {
        GoLeftContent.SetActiveScale(isShown);
        GoRightContent.SetActiveScale(isShown);
    }

    private void SetMarryRingInfo(MarryRingInfomation ring)
    {
        // The first row serves as the preview and as the condition for waking, so without one
        // nothing can be drawn and the fields stay as they were.
        if (RingTemplateData.Rows is not [var first, ..])
        {
            Log.Error("RingTemplate配置表为空，请检查配置表！");
            return;
        }

        // From here on the server's values count only for an awake ring. Otherwise the id is 0 and
        // the model is that of the first row, whatever the message holds.
        IsActivated = ring.status == Awake;
        (CurrentRingId, CurrentRingModelId) = IsActivated ? (ring.id, ring.modelID) : (0, first.q_ID);
        RinggradeTemplate? grade = CurrRingGradeTemplateInfo = RinggradeTemplateData.FindTemplate(CurrentRingModelId);
        // There are three cases. With a next id of, say, 7 that row is looked up and the upgrade
        // block shown. With 0 the block is hidden and the text for the finest ring appears.
        // Without a row for the present grade both stay away.
        NextRingGradeTemplateInfo = grade is { nextID: not 0 } ? RinggradeTemplateData.FindTemplate(grade.nextID) : null;
        LbMaxTips.Text = grade is { nextID: 0 } ? MarriageUiText.FinestRing.Format() : "";
        GoUpGrade.SetActive(grade is { nextID: not 0 });

        lbState.Text = (IsActivated ? MarriageUiText.RingAwake : MarriageUiText.RingAsleep).Format();
        // A sleeping ring is shown as grade 1 with power 0 and no lit roses, in keeping with the
        // preview.
        LbGrade.Text = MarriageUiText.Grade.Format(Helper.GetChineseNum(IsActivated ? ring.stage : 1));
        LbFightPower.Text = $"{(IsActivated ? ring.fight : 0)}";
        ShowRoses(IsActivated ? grade?.q_xingshu ?? 0 : 0);
        ShowCondition(first);
        ShowRing();
        // The partner's bonus needs both an awake ring and a partner. The player's own attributes
        // below need only the ring.
        bool hasSpouse = IsActivated && MarriageWidgets.PartnerId != 0;
        ShowAttributes(LoverAddributeGrid, hasSpouse, static row => row.q_marriage);
        LbAddState.Text = (hasSpouse ? MarriageUiText.BonusAwake : MarriageUiText.BonusAsleep).Format();
        ShowAttributes(PlayerAddributeGrid, IsActivated, static row => row.q_cqproperty);
        ShowUpgrade(ring.progress);
    }

    private void ShowRoses(int lit)
    {
        // Counted from 0, so with 3 lit the roses 0, 1 and 2 shine. A number above the count of
        // roses lights them all.
        foreach ((int index, SceneObject rose) in RoseRang.Children.Index()) rose.Get<Sprite>()!.SetLit(index < lit);
    }

    private void ShowCondition(RingTemplate first)
    {
        GoBtnWantIt.SetActive(!IsActivated);
        // For an awake ring the list is empty, so the tip is blank. The check below then counts as
        // fulfilled, which has no effect on screen because the button is hidden.
        List<ConfigGoodsInfo> needed = IsActivated ? [] : Helper.GetConfigGoods(first.q_condition);
        LbTips.Text = needed is [var item, ..] ? string.Format(LanguageTemplateData.GetString(first.q_desc), item.Name, item.goodsNum) : "";

        // A click is told by the button's name.
        bool holdsAll = needed.TrueForAll(static item => item.IsHeld);
        // The name set here decides what _OnClick does: "Btn_ActiveRing" asks the server to wake
        // the ring, "Btn_WantIt" leaves for the proposal page.
        GoBtnWantIt.Name = holdsAll ? "Btn_ActiveRing" : "Btn_WantIt";
        LbButtonText.Text = (holdsAll ? MarriageUiText.WakeRing : MarriageUiText.WantRing).Format();
    }

    private void ShowRing()
    {
        // The cell is visible only if SetData returns true for this model.
        RingGoods.SetActiveScale(RingGoods.SetData(CurrentRingModelId, 1));
        RingGoods.Find<Sprite>("bg").SetLit(IsActivated);
        RingGoods.Find<Sprite>("icon").SetLit(IsActivated);
        Label caption = RingGoods.Find<Label>("name");
        caption.Effect = LabelEffect.Outline8;
        caption.EffectColor = Color.White;
    }

    /// <param name="isInEffect">Or else this grade is what comes next.</param>
    private void ShowAttributes(GridLayout grid, bool isInEffect, Func<RinggradeTemplate, string> column)
    {
        List<AddonInfo> present = AttributesAt(CurrRingGradeTemplateInfo);
        // In effect, the present values are set against those of the next grade. Not in effect,
        // they are set against nothing, so the present grade itself appears as the gain.
        if (isInEffect) grid.ShowUpgrade(present, AttributesAt(NextRingGradeTemplateInfo));
        else grid.ShowUpgrade([], present);

        List<AddonInfo> AttributesAt(RinggradeTemplate? grade) =>
            DataManager.Instance.GetAddonInfoList(grade is null ? "" : column(grade), Player.MainPlayer.Job);
    }

    /// <summary>Without a grade the whole block is hidden.</summary>
    private void ShowUpgrade(float progress)
    {
        if (CurrRingGradeTemplateInfo is not { } grade) return;

        GoUpGrade.Find("Btn_Promote")!.Offer(Promotion);
        GoUpGrade.Find("Btn_OneKeyPromote")!.Offer(Promotion);

        // The readiness is worked out when the button asks. A sleeping ring gives its own reason
        // before the cost is looked at.
        Readiness Promotion() => IsActivated ? Readiness.Holding(grade.q_consume) : Readiness.Not(MarriageUiText.WakeRingFirst);
        GoUpGrade.Part<CostRow>("WishGoods").Show(Prices.InFull, Amount.Of(grade.q_consume));
        // A progress of 30 out of 120 fills a quarter of the bar. A grade that needs 0 leaves it
        // empty and avoids dividing by zero.
        PbExpSchedule.Value = grade.q_starnumber == 0 ? 0 : progress / grade.q_starnumber;
        LbSchedule.Text = $"{progress}/{grade.q_starnumber}";
    }
}
