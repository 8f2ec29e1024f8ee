using com.proto;

namespace Kel;

internal enum PeakText
{
    NeedsPeakLevel = 700230,
    ResetQuestion = 700231,
    NothingLearnt = 700232,
    Level = 831410,
    NeedsLevel = 831411,
    NameAndLevel = 831412,
    Total = 831413,
    Next = 831414,
}

/// <summary>The page of the character window on which peak points buy skills, and are taken back.</summary>
public sealed class UIPeakedness : Window
{
    private const float WaitSeconds = 2;
    private const string Info = "SkillInfo/LevelInfo";

    private static readonly Vector3 CellDot = new(135, 38, 0);

    /// <summary>Levels by id: of those that are learned, and of all that are listed.</summary>
    private readonly Dictionary<int, int> ActiveSkill = [];
    private readonly SortedDictionary<int, int> AllSkill = [];
    private readonly List<UICommonItem> itemOjbList = [];

    private GridLayout Grid => field ??= Find<GridLayout>("SkillList/Grid");
    private SceneObject Upgrade => field ??= Find("SkillInfo/Btn_Upgrade");
    private SceneObject Reset => field ??= Find("SkillInfo/Btn_Demotion");
    private int curSkillId;

    private static Player Me => Player.MainPlayer;

    /// <summary>For all points that are spent.</summary>
    private static Amount ResetFee
    {
        get
        {
            if (Amount.Of(PeakresetTemplateData.GetCost(Me.Level)) is not [var each, ..]
                || Amount.Of(PeakresetTemplateData.GetTotalReward(Me.Level)) is not [var given, ..]) return default;

            return each with { Count = each.Count * (given.Count - Me.GetGoodsNum(GoodsId.PeakPoints)) };
        }
    }

    private IEnumerable<UICommonItem> Cells => itemOjbList.Where(static cell => cell.Object.ActiveSelf);

    public override bool Init()
    {
        Reset.SetActiveScale(false);
        Reset.Offer(static () => Readiness.Holding(ResetFee));
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        StopListening();
        DelegateManager.OnResLearnSkillMessage += OnResPassiveSkillMessage;
        DelegateManager.UpdateMoney += OnBaseInfoChange;
        NetManager.On<ResPeakResetMessage>(OnResPeakResetMessage);
        SetSkillList(scrollBack: true);
        OnBaseInfoChange();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        curSkillId = 0;
        StopListening();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_Demotion":
                DemotionPoint();
                break;
            case "Btn_Upgrade":
                WindowWaitServer.ShowWaitUI(WaitSeconds);
                UserSkillManager.Instance.OnReqLearnSkill(curSkillId);
                break;
            case "SkillItem":
                curSkillId = obj!.Get<UICommonItem>()!.Index;
                SetSkillInfo();
                break;
        }
    }

    public void OnResPassiveSkillMessage(int skillId, int level)
    {
        if (SkillTemplateData.GetTemplate(skillId, level) is { } row && AllSkill.ContainsKey(skillId))
        {
            ActiveSkill[skillId] = AllSkill[skillId] = level;
            curSkillId = skillId;
            SetListItemInfo(Cells.First(cell => cell.Index == skillId), row);
        }

        WindowWaitServer.HideWaitUI();
        OnBaseInfoChange();
    }

    public void OnBaseInfoChange()
    {
        SetSkillInfo();
        SetPeakednessInfo();
    }

    // A new level brings points, and may unlock a skill.
    [On]
    private void OnLevelChanged(LevelChanged _)
    {
        SetSkillList(scrollBack: false);
        OnBaseInfoChange();
    }

    public void ReqPeakResetMessage() => new ReqPeakResetMessage().Send();

    public void OnResPeakResetMessage(ResPeakResetMessage msg)
    {
        if (!msg.success)
        {
            UINormalTips.ShowNormalTip("没能重置，请稍后再试");
            return;
        }

        SetSkillList(scrollBack: true);
        OnBaseInfoChange();
    }

    private static ConfigGoodsInfo? FirstItem(string? items) => Helper.FirstConfigGoods(items, ',', ':');

    private static AttributeStr? FirstBonus(SkillTemplate? row) =>
        DataManager.Instance.GetAddonInfoList(row?.q_Bonus) is [var first, ..]
            ? Helper.Instance.GetAddionStruct(first, Me.Job, showAddFlag: true)
            : null;

    private static SkillTemplate? NextOf(SkillTemplate row) =>
        row.q_skill_level < row.q_max_level ? SkillTemplateData.GetTemplate(row.q_skillID, row.q_skill_level + 1) : null;

    private static Readiness Purchase(SkillTemplate row, ConfigGoodsInfo cost) =>
        Readiness.FromLevel(row.q_needgrade).Then(Readiness.Holding(cost.goodsId, cost.goodsNum));

    private SkillTemplate? RowOf(int skillId) =>
        AllSkill.TryGetValue(skillId, out int level) ? SkillTemplateData.GetTemplate(skillId, level) : null;

    /// <summary>None at the highest level.</summary>
    private ConfigGoodsInfo? CostOf(SkillTemplate row) =>
        NextOf(row) is { } next ? FirstItem((ActiveSkill.ContainsKey(row.q_skillID) ? next : row).q_goodxiaohao) : null;

    private void StopListening()
    {
        DelegateManager.OnResLearnSkillMessage -= OnResPassiveSkillMessage;
        DelegateManager.UpdateMoney -= OnBaseInfoChange;
        NetManager.RemoveOn<ResPeakResetMessage>(OnResPeakResetMessage);
    }

    private void SetSkillList(bool scrollBack)
    {
        ActiveSkill.Clear();
        AllSkill.Clear();
        foreach (SkillTemplate row in SkillTemplateData.Rows
            .Where(static row => row is { q_skill_user: SkillTemplate.UsedAtThePeak, q_skill_level: 1 }))
        {
            if (Me.GetLearnedSkill(row.q_skillID) is { } learned)
            {
                ActiveSkill[row.q_skillID] = AllSkill[row.q_skillID] = learned.q_skill_level;
            }
            else if (row.q_skill_job == 0 || row.q_skill_job == Me.Job) AllSkill[row.q_skillID] = 1;
        }

        while (itemOjbList.Count < AllSkill.Count) itemOjbList.Add(Find("SkillList/ItemModel").Clone(Grid.Object).GetOrAdd<UICommonItem>());
        foreach ((int place, UICommonItem cell) in itemOjbList.Index()) cell.Object.SetActive(place < AllSkill.Count);
        foreach ((UICommonItem cell, int id) in itemOjbList.Zip(AllSkill.Keys)) SetListItemInfo(cell, RowOf(id)!);
        if (curSkillId == 0) curSkillId = AllSkill.Keys.FirstOrDefault();

        Grid.Arrange();
        if (scrollBack) Find<ScrollArea>("SkillList").ResetToStart();
    }

    private void SetListItemInfo(UICommonItem cell, SkillTemplate row)
    {
        bool isLearnt = ActiveSkill.ContainsKey(row.q_skillID);
        cell.Object.Name = "SkillItem";
        cell.SetName(row.q_skillID_q_grade);
        cell.SetIndex(row.q_skillID);
        cell.Find<Sprite>("IconBg/Icon").SpriteName = row.IconName;
        cell.Find<Sprite>("IconBg/Icon").Grey = !isLearnt;
        cell.Find<Label>("SkillName").Text = LanguageTemplateData.GetString(row.SkillName__);
        cell.Find<Label>("Bonus").Text = FirstBonus(row) is { } bonus ? $"{bonus.name} {bonus.displayValue}" : "";
        cell.Find<Label>("SkillLevel").Text = PeakText.Level.Format(row.q_skill_level);
        cell.Find("SkillLevel").SetActive(isLearnt);
        cell.Find<Label>("NeedLevel").Text = row.q_needgrade > MapObject.MaxLevel
            ? PeakText.NeedsPeakLevel.Format(row.q_needgrade - MapObject.MaxLevel)
            : PeakText.NeedsLevel.Format(row.q_needgrade);
        cell.Find("NeedLevel").SetActive(Me.Level < row.q_needgrade);

        ConfigGoodsInfo? cost = CostOf(row);
        cell.ShowDotWhile(() => cost is { } price && Purchase(row, price).IsReady, CellDot);
    }

    private void SetSkillInfo()
    {
        Find("SkillInfo").SetActive(curSkillId != 0);
        Reset.SetActiveScale(ActiveSkill.Count > 0);
        if (RowOf(curSkillId) is not { } row) return;

        Find<Label>("SkillInfo/NameBg/NameLevel").Text =
            PeakText.NameAndLevel.Format(LanguageTemplateData.GetString(row.SkillName__), row.q_skill_level);
        Find<Sprite>("SkillInfo/IconInfo/Icon").SpriteName = row.IconName;
        foreach (UICommonItem cell in Cells) cell.Find("selected").SetActive(cell.Index == curSkillId);

        ShowBonus("Attribute", row, static bonus => (bonus.name, bonus.displayValue));
        ShowBonus("CurBaseAttribute", row, static bonus => (PeakText.Total.Format(bonus.name), Me.BaseAbility.GetValueByType(bonus.type)));
        ShowBonus("NextAttribute", NextOf(row), static bonus => (PeakText.Next.Format(bonus.name), bonus.displayValue));
        Find($"{Info}/MaxLevelTips").SetActive(NextOf(row) is null);

        Upgrade.SetActive(CostOf(row) is not null);
        Find($"{Info}/NeedCost").SetActive(Upgrade.ActiveSelf);
        if (CostOf(row) is not { } cost) return;

        Find<Label>($"{Info}/NeedCost/Value").Text = $"[853D07FF]{Helper.SetCostNumInfo(cost.goodsId, cost.goodsNum)}[-]";
        Upgrade.Offer(() => Purchase(row, cost));
    }

    private void ShowBonus(string line, SkillTemplate? row, Func<AttributeStr, (string Name, string Value)> write)
    {
        Label label = Find<Label>($"{Info}/{line}");
        AttributeStr? bonus = FirstBonus(row);
        label.Object.SetActive(bonus is not null);
        if (bonus is not null) (label.Text, label.Find<Label>("Value").Text) = write(bonus.Value);
    }

    private void SetPeakednessInfo()
    {
        const string Points = "SkillInfo/PeakednessInfo";
        int next = Me.Level + 1;
        Find<Label>($"{Points}/CurLevel/Value").Text = $"{Me.PeakLevel}";
        Find<Label>($"{Points}/NextPoint/Value").Text = $"{FirstItem(RoleLevelTemplateData.GetNextPeakReward(next))?.goodsNum}";
        Find<Label>($"{Points}/HavePoint/Value").Text = $"{Me.GetGoodsNum(GoodsId.PeakPoints)}";
    }

    private void DemotionPoint()
    {
        if (ActiveSkill.Count == 0)
        {
            PeakText.NothingLearnt.Toast();
            return;
        }

        Amount fee = ResetFee;
        WindowMessageTips.Confirm(
            PeakText.ResetQuestion.Format(fee.Count, fee.ItemId == 0 ? "" : Helper.GoodsName(fee.ItemId)), ReqPeakResetMessage);
    }
}
