using com.proto;

namespace Kel;

/// <summary>The wedding ring: waking it, and raising it. It redraws only on the server's word.</summary>
public sealed class UIFoodOfLoveRing : FoodOfLovePage
{
    private const int Awake = 1;
    private const int Once = 1;
    private const int ToNextGrade = 2;

    private SceneObject GoLeftContent = null!; // bound in Init
    private SceneObject GoRightContent = null!;
    private SceneObject GoBtnWantIt = null!;
    private SceneObject GoUpGrade = null!;
    private long CurrentRingId;
    private int CurrentRingModelId;
    private bool IsActivated;
    private RinggradeTemplate? CurrRingGradeTemplateInfo;
    private RinggradeTemplate? NextRingGradeTemplateInfo;

    public override bool Init()
    {
        (GoLeftContent, GoRightContent) = (Find("Left"), Find("Right"));
        (GoBtnWantIt, GoUpGrade) = (Find("Left/Btn_WantIt"), Find("Right/UpGrade"));
        return base.Init();
    }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        NetManager.On<ResMarryRingInfoMessage>(OnResMarryRingInfoMessage);
        Find<Toggle>("Ut_Ring").Value = true;
        ShowContent(false);
        MarriageWidgets.SendAndWait(new ReqMarryRingInfoMessage());
    }

    public override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        NetManager.RemoveOn<ResMarryRingInfoMessage>(OnResMarryRingInfoMessage);
        base.Hide(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_WantIt": GiveWayTo(MarriageUiType.PROPOSAL); break;
            case "Btn_ActiveRing": MarriageWidgets.SendAndWait(new ReqActivateMarryRingMessage { modelID = CurrentRingModelId }); break;
            case "Btn_Tips": MarriageWidgets.ShowRules(MarriageUiText.RingRules); break;
            case "Btn_OneKeyPromote" or "Btn_Promote" when !IsActivated: MarriageUiText.WakeRingFirst.Toast(); break;
            case "Btn_OneKeyPromote" or "Btn_Promote":
                MarriageWidgets.SendAndWait(new ReqUpGradeMarryRingMessage { id = CurrentRingId, type = name == "Btn_Promote" ? Once : ToNextGrade });
                break;
        }
    }

    public void OnResMarryRingInfoMessage(ResMarryRingInfoMessage message)
    {
        ShowContent(true);
        if (message.marryRingInfomation is { } ring) SetMarryRingInfo(ring);
        else TuiFoodOfLoveMain.Close();
        WindowWaitServer.HideWaitUI();
    }

    private static List<AttributeStr> AttributesOf(string? text) => DataManager.Instance.GetAttrubuteStructList(text, Player.MainPlayer.Job);

    private void ShowContent(bool isShown)
    {
        GoLeftContent.SetActiveScale(isShown);
        GoRightContent.SetActiveScale(isShown);
    }

    private void SetMarryRingInfo(MarryRingInfomation ring)
    {
        if (RingTemplateData.Rows is not [var first, ..])
        {
            Log.Error("RingTemplate配置表为空，请检查配置表！");
            return;
        }

        IsActivated = ring.status == Awake;
        (CurrentRingId, CurrentRingModelId) = IsActivated ? (ring.id, ring.modelID) : (0, first.q_ID);
        RinggradeTemplate? grade = CurrRingGradeTemplateInfo = RinggradeTemplateData.FindTemplate(CurrentRingModelId);
        NextRingGradeTemplateInfo = grade is { nextID: not 0 } ? RinggradeTemplateData.FindTemplate(grade.nextID) : null;
        GoRightContent.Write("Lb_MaxTips", grade is { nextID: 0 } ? MarriageUiText.FinestRing.Format() : "");
        GoUpGrade.SetActive(grade is { nextID: not 0 });

        GoLeftContent.Write("Lb_State", (IsActivated ? MarriageUiText.RingAwake : MarriageUiText.RingAsleep).Format());
        GoLeftContent.Write("Lb_Grade", MarriageUiText.Grade.Format(Helper.GetChineseNum(IsActivated ? ring.stage : 1)));
        GoLeftContent.Write("Lb_FightPower", $"{(IsActivated ? ring.fight : 0)}");
        ShowRoses(IsActivated ? grade?.q_xingshu ?? 0 : 0);
        ShowCondition(first);
        ShowRing();
        ShowAttributes("LoverAddributes", static row => row.q_marriage);
        GoRightContent.Write("Lb_AddState", (IsActivated && MarriageWidgets.PartnerId != 0 ? MarriageUiText.BonusAwake : MarriageUiText.BonusAsleep).Format());
        ShowAttributes("PlayerAddributes", static row => row.q_cqproperty);
        ShowUpgrade(ring.progress);
    }

    private void ShowRoses(int lit)
    {
        foreach ((int index, SceneObject rose) in Find("Left/RoseRang").Children.Index()) rose.Get<Sprite>()!.Color = index < lit ? Color.White : Color.Black;
    }

    private void ShowCondition(RingTemplate first)
    {
        GoBtnWantIt.SetActive(!IsActivated);
        List<ConfigGoodsInfo> needed = IsActivated ? [] : Helper.GetConfigGoods(first.q_condition);
        GoLeftContent.Write("Lb_Tips", needed is [var item, ..]
            ? string.Format(LanguageTemplateData.GetString(first.q_desc), item.Name, item.goodsNum)
            : "");

        // A click is told by the button's name.
        bool holdsAll = needed.TrueForAll(static item => item.IsHeld);
        GoBtnWantIt.Name = holdsAll ? "Btn_ActiveRing" : "Btn_WantIt";
        GoBtnWantIt.Write("Label", (holdsAll ? MarriageUiText.WakeRing : MarriageUiText.WantRing).Format());
    }

    private void ShowRing()
    {
        var cell = Find<UIGoodsItem>("Left/RingGoods");
        cell.SetActiveScale(cell.SetData(CurrentRingModelId, 1));
        cell.Find<Sprite>("bg").Color = cell.Find<Sprite>("icon").Color = IsActivated ? Color.White : Color.Black;
        Label caption = cell.Find<Label>("name");
        (caption.Effect, caption.EffectColor) = (LabelEffect.Outline8, Color.White);
    }

    private void ShowAttributes(string grid, Func<RinggradeTemplate, string> column)
    {
        List<AttributeStr> next = NextRingGradeTemplateInfo is { } better ? AttributesOf(column(better)) : [];
        GoRightContent.Part<GridLayout>(grid).ShowRows(CurrRingGradeTemplateInfo is { } grade ? AttributesOf(column(grade)) : [], (row, attribute) =>
            row.Get<UIMarryRingAddributeItem>()!.SetData(attribute.name, attribute.displayValue, next.Find(other => other.type == attribute.type).displayValue));
    }

    /// <summary>Without a grade the whole block is hidden.</summary>
    private void ShowUpgrade(float progress)
    {
        if (CurrRingGradeTemplateInfo is not { } grade) return;

        if (Helper.GetConfigGoods(grade.q_consume) is [var material, ..])
        {
            var cell = GoUpGrade.Part<UIGoodsItem>("WishGoods");
            cell.SetActiveScale(cell.SetData(material.goodsId, material.goodsNum));
            Helper.SetCostNumInfo(material.goodsId, material.goodsNum, cell.Find<Label>("num"));
        }

        GoUpGrade.Part<Slider>("Schedule").Value = grade.q_starnumber == 0 ? 0 : progress / grade.q_starnumber;
        GoUpGrade.Write("Schedule/Label", $"{progress}/{grade.q_starnumber}");
    }
}
