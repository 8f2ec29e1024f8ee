/*
 * Shows the player and the partner as figures, with their intimacy, days, ring and next title.
 * Show clears the page, draws the player's own side at once and asks the server for the rest; the
 * answer goes through SetData, which fills the other side. Intimacy and MissRingLevel are kept
 * from that answer and drive the title's progress. Update starts the whole round again when the
 * partner changes.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The two side by side, how they stand with each other, and the title that they are working towards.
/// </summary>
public sealed class UIFoodOfLoveInfo : FoodOfLovePage
{
    private const float FigureScale = 180;
    private const float StanceDelay = 0.1f;
    private const float StanceFade = 0.05f;
    private static readonly Vector3 FigureFeet = new(0, -150, 0);

    private SceneObject GoLPlayerModel => field ??= Find("LPlayer");
    private SceneObject GoRPlayerModel => field ??= Find("RPlayer");
    private UILoveTitleList TuiLoveTitleList => field ??= Find<UILoveTitleList>("LoveTitleList");
    private UIMarryFlowTips TuiMarryFlowTips => field ??= Find<UIMarryFlowTips>("MarryFlowTips");
    private Label LbGetTitleSchedule => field ??= Find<Label>("Lb_GetTitleSchedule");
    private Widget UWTitleIcon => field ??= Find<Widget>("Title/Icon");
    private ModelView LPlayerModelRoot => field ??= Find<ModelView>("LPlayer/Model");
    private ModelView RPlayerModelRoot => field ??= Find<ModelView>("RPlayer/Model");
    private Label LbIntimacy => field ??= Find<Label>("Intimacy/Value");
    private Label LbLoveDays => field ??= Find<Label>("LoveDays/Value");
    private Label LbMarryRing => field ??= Find<Label>("MarryRing/Value");
    /// <summary>
    /// Taken from the last answer, not from PartnerId. SetPlayersDisplay needs it so as not to
    /// bring back an empty right side.
    /// </summary>
    private bool haveLover;
    /// <summary>
    /// The partner at the time of the last Show, against which Update compares.
    /// </summary>
    private long _partner;

    public int Intimacy { get; private set; }

    /// <summary>The level of the couple's ring; 0 without one.</summary>
    public int MissRingLevel { get; private set; }

    protected override bool HearsWhileOpen => true;

    public override void Show(params object?[] args)
    {
        base.Show(args);
        // Stored before anything else is drawn, so that Update sees a change once and doesn't call
        // Show in each frame.
        _partner = MarriageWidgets.PartnerId;
        TuiLoveTitleList.Close();
        TuiMarryFlowTips.Close();
        // Both figures go, since the right one may be of a former partner until the answer
        // arrives.
        ClearModels();
        LbGetTitleSchedule.Text = "";
        SetMyInfo();
        new ReqYinYuanInfosMessage().SendAndWait();
    }

    // The other one may leave, or say yes, while the page is open.
    public override void Update()
    {
        if (Object.IsShown && _partner != MarriageWidgets.PartnerId) Show();
    }

    public override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        ClearModels();
        base.Hide(showLastWindow, hideBySelf);
    }

    public override void Clear()
    {
        haveLover = false;
        Intimacy = 0;
        MissRingLevel = 0;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_MarryFlow": TuiMarryFlowTips.Open(); break;
            case "Btn_LoveTitle": TuiLoveTitleList.Open(); break;
            case "Btn_GoMarry": GiveWayTo(MarriageUiType.MARRIAGEOPTION); break;
        }
    }

    [MessageHandler]
    public void OnResYinYuanInfosMessage(ResYinYuanInfosMessage message)
    {
        SetData(message);
        // Ends the wait that Show began with SendAndWait.
        WindowWaitServer.HideWaitUI();
    }

    /// <summary>The models would stand in front of a pop-up.</summary>
    public void SetPlayersDisplay(bool isShow)
    {
        GoLPlayerModel.SetActiveScale(isShow);
        GoRPlayerModel.SetActiveScale(isShow && haveLover);
    }

    private void SetMyInfo() =>
        ShowCharactorModel(GoLPlayerModel, Player.MainPlayer.Attribute, Player.MainPlayer.DisName);

    private void SetData(ResYinYuanInfosMessage message)
    {
        // An answer without a snapshot means no partner: the right side is hidden and the
        // "NoLover" object takes its place.
        haveLover = message.playerSnaps is not null;
        GoRPlayerModel.SetActiveScale(haveLover);
        Find("NoLover").SetActive(!haveLover);
        if (message.playerSnaps is { } lover)
        {
            PlayerAttribute looks = RelationObject.From(lover).Looks();
            // Entries with the id 0 are removed before the figure is built from these looks.
            looks.equipment.RemoveAll(static weapon => weapon.CharEuipID == 0);
            ShowCharactorModel(GoRPlayerModel, looks, lover.name);
        }

        Intimacy = message.intimacy;
        // A ring model that is 0 or has no row in the grade table counts as level 0. This and
        // Intimacy must be set before ShowTitleInProgress, which reads both.
        MissRingLevel = RinggradeTemplateData.FindTemplate(message.ringModelId)?.q_lv ?? 0;
        LbIntimacy.Text = $"{Intimacy}";
        LbLoveDays.Text = $"{message.marryDay}";
        // Model 0 gives the text for no ring. A model that is set but has no goods row leaves the
        // label blank.
        LbMarryRing.Text = message.ringModelId == 0
            ? MarriageUiText.NoRing.Format()
            : GoodsTemplateData.FindTemplate(message.ringModelId)?.DisplayName ?? "";
        ShowTitleInProgress();
    }

    private void ShowTitleInProgress()
    {
        LovetitleTemplate[] titles = LoveTitles.Sorted;
        // The first title that is not complete is the goal. With progress 1, 1 and 0.4 it is the
        // third; with all at 1 it is the last, and with no titles it is null.
        LovetitleTemplate? next = Array.Find(titles, title => title.Progress(Intimacy, MissRingLevel) < 1)
            ?? titles.LastOrDefault();
        // If the first love title is missing from the title table, none is shown, whichever was
        // found above.
        if (titles is [var first, ..] && !TitleTemplateData.HasTemplate(first.q_title)) next = null;

        UWTitleIcon.ShowTitle(next?.q_title ?? 0);
        LbGetTitleSchedule.Text = next is null
            ? ""
            : MarriageUiText.TitleProgress.Format(LoveTitles.Percent(next.Progress(Intimacy, MissRingLevel)));
    }

    private void ShowCharactorModel(SceneObject side, PlayerAttribute record, string name)
    {
        side.Part<Sprite>("Sex").ShowFitted(record.sex == Sexes.Male ? "man" : "woman");
        side.Write("Name", name);
        side.Part<ModelView>("Model").ShowRole(record, FigureFeet, FigureScale, figure =>
        {
            figure.Object.Parent!.LocalRotation = Rotations.Yaw(180);
            // The stance waits a tenth of a second after the figure is delivered. In that time
            // ClearModels may have removed it, which is why TakeStance asks first whether it still
            // exists.
            StartRoutine(Helper.DelayToInvokeDo(() => TakeStance(figure), StanceDelay));
        });
    }

    private static void TakeStance(RoleObject figure)
    {
        // Only a warrior with a status object changes its stance; other figures stay as ShowRole
        // left them.
        if (figure.Exists() && figure is { Job: (int)EOCCUPATION.OC_WARRIOR, CurStatusBase: { } status })
        {
            status.CrossFade(ActionID.SHOW_STAND, StanceFade);
        }
    }

    private void ClearModels()
    {
        LPlayerModelRoot.Clear();
        RPlayerModelRoot.Clear();
    }
}
