/*
 * Shows one form of the advanced mount, the attributes of its grade and the price of the next
 * star. SetData draws everything from the player's record, while the arrows change just the form
 * on show. An upgrade is sent by ToAdvanceMount; its success makes OnRiseStar ask for the mounts
 * again, and their arrival runs SetData once more. SetStarInfo then compares the new standing with
 * _last to choose the effects.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The page on which the advanced mount climbs its stars and stages, and its forms can be looked through.
/// </summary>
public sealed class UIMountAdvance : MountPage
{
    /// <summary>
    /// Parts of a grade's id: stage 3 with star 5 is 1,000,305.
    /// </summary>
    private const int FirstGrade = 1_000_000, GradesPerStage = 100;
    /// <summary>
    /// Up to this stage a new stage is celebrated with the exhibition of the mount; beyond it a
    /// note says that all forms are won.
    /// </summary>
    private const int LastStageWithForm = 8;
    private const int StageEffect = 2085;
    private const int WaitSeconds = 10;
    private const int Risen = 0, Short = 1, AtTheTop = 2;
    /// <summary>
    /// Types whose values are hundredths of a percent: 1250 becomes 12.5%, while other types show
    /// the bare number.
    /// </summary>
    private static readonly int[] Percentages = [420, 421, 424, 425];
    private static readonly Vector3 StageEffectPlace = new(-60, 110, 0);

    private Dictionary<int, MountTemplate> advanceMountData = [];

    /// <summary>The form on show, which need not be the player's.</summary>
    private int mountModelId;

    /// <summary>The grade whose cost is shown.</summary>
    private MountGradeTemplate? nextmgt;

    /// <summary>What was last shown, and to which character.</summary>
    private (long Player, int Stage, int Star, int Progress)? _last;

    /// <summary>
    /// Looked up at each reading, and null while the server has listed no record for the advanced
    /// mount.
    /// </summary>
    private static MountInfomation? Record => Mounts.ServerMountInfo.GetValueOrDefault(Me.AdvanceMountId);

    public static MountGradeTemplate? GetStageGradeInfo(int stage, int star) =>
        MountGradeTemplateData.FindTemplate(FirstGrade + stage * GradesPerStage + star);

    public static string TemplateCurValue(AddonInfo cur) => Valued(Shown(cur, cur.max) + Unit(cur));

    /// <param name="full">There is no higher grade.</param>
    public static string TemplateValue(AddonInfo? cur, AddonInfo next, bool full)
    {
        // The next grade brings an attribute that the present one lacks, so its whole value is the
        // gain.
        if (cur is null && !full) return $"[33FF00FF](+{Shown(next, next.max)}{Unit(next)})[-]";

        // The present value is touched only below the top, where the line above has ruled out
        // null. From 300 to 350 the text is 350 (+50).
        string increase = full ? MountTexts.Full.Format() : Shown(next, next.max - cur!.max);
        return TemplateCurValue(next) + (Unit(next) == "" ? "" : " ") + Gained($"(+{increase})");
    }

    public override void SetData()
    {
        advanceMountData = Mounts.GetMountData(MountManger.AdvancedKind);
        bool hasMount = advanceMountData.ContainsKey(Me.AdvanceMountId);
        foreach (string part in (string[])["StarInfo", "AdditiveAttribute", "Advance", "SoulBtn", "MountModel/Lb_power"])
        {
            Find(part).SetActive(hasMount);
        }

        Find("NoMount").SetActive(!hasMount);
        // Without a mount the first form serves as a preview. With no forms at all the id is 0,
        // and ShowMountModel leaves the display as it was.
        ShowMountModel(hasMount ? Me.AdvanceMountId : advanceMountData.Keys.FirstOrDefault());
        Write("MountModel/Lb_power/fight/fightValue", $"{Record?.fight ?? 0}");
        // Although named for the next, this is the grade the mount has now; its row holds the
        // price of the step and, in nextID, the grade that follows. Null keeps ToAdvanceMount from
        // sending anything.
        nextmgt = Record is null ? null : GetStageGradeInfo(Record.stage, Record.star);
        if (nextmgt is not null) ShowGrade(Record!, nextmgt);
    }

    public void ShowMountModel(int id)
    {
        if (!advanceMountData.TryGetValue(id, out MountTemplate? row)) return;

        // Set before SetDefaultUseMount below, which compares against it.
        mountModelId = id;
        Label name = Find<Label>("MountModel/Lb_Curr/Name");
        name.Text = row.MountName;
        name.Color = Helper.Instance.GetNameColorByQuality(row.q_quality);
        name.EffectColor = Helper.Instance.GetNameOutLineColorByQuality(row.q_quality);
        Find<ModelView>("MountModel/Current/CurrentRoot").Show(row.q_model, EModelUIType.EMUIT_Mount_Up_Left);

        bool isOwned = Mounts.MountGetStateById(id) != MountGetState.NoGet;
        Label state = Find<Label>("MountModel/Lb_Curr");
        (state.Text, state.Color) = isOwned
            ? (MountTexts.Owned.Format(), SignColors.InkGood)
            : (MountTexts.FormNeeds.Format(row.q_condition), SignColors.InkBad);
        SetDefaultUseMount(Me.DefaultMountId);
        CheckState(id);
    }

    public void CheckState(int id)
    {
        // Neighbouring forms have consecutive ids, so an arrow shows just when the id beside this
        // one exists.
        Find("Advance/Btn_Left").SetActive(advanceMountData.ContainsKey(id - 1));
        Find("Advance/Btn_Right").SetActive(advanceMountData.ContainsKey(id + 1));
    }

    /// <summary>
    /// At the last form the id itself comes back, so the page stays where it is.
    /// </summary>
    public int GetNextStageMountId(int id) => advanceMountData.ContainsKey(id + 1) ? id + 1 : id;

    public int GetLastStageMountId(int id) => advanceMountData.ContainsKey(id - 1) ? id - 1 : id;

    /// <summary>
    /// The argument settles the caption alone; whether the button may be used is read from the
    /// player and from MountManger when it is judged.
    /// </summary>
    public void SetDefaultUseMount(int mountId)
    {
        Find("Advance/Btn_Equip").Offer(
            () => Readiness.When(Me.DefaultMountId != mountModelId, MountTexts.RidesThisForm)
                .Then(Readiness.When(Mounts.MountGetStateById(mountModelId) != MountGetState.NoGet, MountTexts.NotOwned)));
        Write("Advance/Btn_Equip/Lb_text", (mountId == mountModelId ? MountTexts.RidesThisForm : MountTexts.RideThisForm).Format());
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_UpStar" or "Btn_AutoUpStar": ToAdvanceMount(automatic: name == "Btn_AutoUpStar"); break;
            case "Btn_Left": ShowMountModel(GetLastStageMountId(mountModelId)); break;
            case "Btn_Right": ShowMountModel(GetNextStageMountId(mountModelId)); break;
            case "Btn_Equip":
                MsgManager.Instance.ReqRideMountMessage(mountModelId, MountOperation.MakeDefault);
                // Changes the caption at once, before the server has answered.
                SetDefaultUseMount(mountModelId);
                break;
            // Clicks that this page doesn't know go up to the window around it.
            default: Object.GetAbove<UIMountMain>()?._OnClick(name, obj); break;
        }
    }

    // The price follows the bag by itself.
    protected override void ShowStock()
    {
    }

    private static string Unit(AddonInfo addon) => Percentages.Contains(addon.type) ? "%" : "";

    private static string Shown(AddonInfo addon, int value) => Unit(addon) == "" ? $"{value}" : $"{value / 100m}";

    /// <summary>
    /// Attributes with a value of zero are left out and get no line.
    /// </summary>
    private static List<AddonInfo> AttributesOf(MountGradeTemplate grade) =>
        DataManager.Instance.GetAddonInfoList(grade.q_cqproperty).FindAll(addon => addon.max != 0);

    [Hears(nameof(DelegateManager.OnMountRiseStarMessage))]
    private static void OnRiseStar(ResMountQHMessage msg)
    {
        WindowWaitServer.HideWaitUI();
        // The reply isn't used to redraw: the full list is requested, and its arrival fills the
        // page.
        if (msg.state == Risen) MsgManager.Instance.ReqMountInfoMessage();
        else if (msg.state is Short or AtTheTop) (msg.state == Short ? MountTexts.Short : MountTexts.AtTheTop).Toast();
    }

    private void ToAdvanceMount(bool automatic)
    {
        if (nextmgt is null || Record is not { } record) return;

        // The request sits in the callback, so nothing is sent and no waiting display appears
        // until QuickBuy calls it. OnRiseStar takes that display away again.
        Helper.QuickBuy(nextmgt.q_consume, () =>
        {
            MsgManager.Instance.ReqMountQHMessage(record.id, MountGrowth.Mount, Pace(automatic), 0);
            WindowWaitServer.ShowWaitUI(WaitSeconds);
        });
    }

    private void ShowGrade(MountInfomation record, MountGradeTemplate grade)
    {
        // A grade without a successor is the highest: bar, buttons and price give way to the tip.
        bool isFull = grade.nextID == 0;
        // The realm named in the present grade must be reached before the next star; at the top
        // this no longer matters.
        bool isGated = !isFull && Me.Realm < grade.q_jingjie;
        Find("Advance/Btn_UpStar").Offer(Rise);
        Find("Advance/Btn_AutoUpStar").Offer(Rise);
        Find("StarInfo/CantUpLabel").SetActive(isGated);
        Write("StarInfo/CantUpLabel", Rise().Reason);

        foreach (string part in (string[])[
            "StarInfo/StarBar", "Advance/Btn_UpStar", "Advance/Btn_AutoUpStar", "Advance/Heading", "Advance/Grid",
        ])
        {
            Find(part).SetActive(!isFull);
        }

        Find("Advance/FullTip").SetActive(isFull);

        // Reads the realm at each call, so the buttons can become ready without the page being
        // drawn again.
        Readiness Rise() => isFull || Me.Realm >= grade.q_jingjie ? Readiness.Ready : Readiness.Not(
            MountTexts.NeedsRealm, grade.q_jingjie, static realm => HolyManager.GetRealmName(realm, b: true, bColor: false, bBrackets: false));

        Find<GridLayout>("AdditiveAttribute/Grid").ShowUpgrade(
            AttributesOf(grade),
            isFull ? [] : AttributesOf(MountGradeTemplateData.GetTemplate(grade.nextID) ?? grade),
            static (name, now, next) =>
                (Named(name), now is null ? "" : TemplateCurValue(now), TemplateValue(now, (next ?? now)!, full: next is null)));
        Find<CostRow>("Advance/Grid").Show(Prices.InFull, Amount.Of(grade.q_consume));
        SetStarInfo(record.stage, record.star, record.progress, grade.q_starnumber);
    }

    private void SetStarInfo(int stage, int star, int progress, int needed)
    {
        ShowStars(MountTexts.StageAndStar.Format(stage, star), star, progress, needed);
        Find("StarInfo/Lb_AllModelTips").SetActive(stage > LastStageWithForm);
        if (stage > LastStageWithForm) Write("StarInfo/Lb_AllModelTips", MountTexts.AllFormsWon.Format());

        (long Player, int Stage, int Star, int Progress)? before = _last;
        // Stored before any return, so the next call compares with this standing even if nothing
        // is celebrated now.
        _last = (Me.ID, stage, star, progress);
        // No effect on the first showing, after a change of character, or when nothing moved, as
        // when the page is merely redrawn.
        if (before is not { } last || last.Player != Me.ID || last == _last) return;

        // From stage 2, star 10 to stage 3, star 0 no star lights up, but the progress and the new
        // stage are celebrated.
        if (star > 0 && (stage, star) != (last.Stage, last.Star)) CelebrateStar(star);
        CelebrateProgress();
        if (stage == last.Stage) return;

        Label value = Find<Label>("StarInfo/StarBar/Lb_barValue");
        UIManager.Instance.PlayUIEffect(StageEffect, value.Object, value, StageEffectPlace);
        // Reached only after a change of stage; AdvanceMountId then names the form to exhibit.
        if (stage <= LastStageWithForm)
            UIManager.Instance.OpenExhibitionUI(EEXhibitionType.EET_Mount, Me.AdvanceMountId);
    }
}
