using com.proto;

namespace Kel;

/// <summary>The guild's passive skills: what each gives, and raising it.</summary>
public sealed class UIClansmanSkill : Window
{
    private const float WaitSeconds = 2;

    private static readonly Vector3 RedPointPlace = new(135, 38, 0);

    /// <summary>The levels of the skills that are learnt.</summary>
    private readonly Dictionary<int, int> ActiveSkill = [];

    /// <summary>The learned skills, and all others at level 1.</summary>
    private readonly SortedDictionary<int, int> AllSkill = [];

    private GridLayout itemGrid => field ??= Find<GridLayout>("Box/Scroll/Grid");
    private SceneObject Detail => field ??= Find("Box/Detail");
    private SceneObject btnPractice => field ??= Find("Box/Detail/Btn_Practice");
    private Label lbNameLevel => field ??= Find<Label>("Box/Detail/Title");
    private Sprite spSkillIcon => field ??= Find<Sprite>("Box/Detail/Icon");
    private SceneObject lbNeedCost => field ??= Find("Box/Detail/Cost");
    private Label lbNeedCostValue => field ??= Find<Label>("Box/Detail/Cost/Price/Label");
    private Sprite spNeedCostIcon => field ??= Find<Sprite>("Box/Detail/Cost/Price/Icon");
    private SceneObject objMaxLevelTips => field ??= Find("Box/Detail/Highest");
    private int curSkillId;

    private static Player Me => Player.MainPlayer;

    private IEnumerable<UICommonItem> Rows =>
        itemGrid.Object.Children.Where(static row => row.ActiveSelf).Select(static row => row.Get<UICommonItem>()!);

    /// <param name="args">The server's list of what the player has learnt.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        Clear();
        DelegateManager.OnResLearnSkillMessage += OnResPassiveSkillMessage;
        DelegateManager.UpdateMoney += SetSkillInfo;
        GuildWidgets.ShowCurrencies(this);

        ActiveSkill.Clear();
        AllSkill.Clear();
        foreach (SkillInfo skill in args is [ResMyUnionSkillMessage message, ..] ? message.skillList : [])
            AllSkill[skill.skillID] = ActiveSkill[skill.skillID] = skill.skillLv;
        foreach (SkillTemplate row in SkillTemplateData.Rows)
        {
            bool isOwn = row.q_skill_job == 0 || row.q_skill_job == Me.Job;
            if (isOwn && row is { q_skill_user: SkillTemplate.UsedByGuilds, q_skill_level: 1 })
                AllSkill.TryAdd(row.q_skillID, 1);
        }

        SetSkillList(freshList: true);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        Clear();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear()
    {
        curSkillId = 0;
        DelegateManager.OnResLearnSkillMessage -= OnResPassiveSkillMessage;
        DelegateManager.UpdateMoney -= SetSkillInfo;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_close": Close(); break;
            case "Btn_Practice":
                WindowWaitServer.ShowWaitUI(WaitSeconds);
                UserSkillManager.Instance.OnReqLearnSkill(curSkillId);
                break;
            case "SkillItem" when obj.Row() is { } row:
                curSkillId = row.Index;
                SetSkillInfo();
                break;
        }
    }

    [On]
    private void OnLevelChanged(LevelChanged _) => SetSkillList(freshList: false);

    private static SkillTemplate? NextOf(SkillTemplate skill) =>
        skill.q_skill_level == skill.q_max_level
            ? null
            : SkillTemplateData.GetTemplate(skill.q_skillID, skill.q_skill_level + 1);

    private static AttributeStr? BonusOf(SkillTemplate? skill) =>
        DataManager.Instance.GetAddonInfoList(skill?.q_Bonus) is [var first, ..]
            ? Helper.Instance.GetAddionStruct(first)
            : null;

    private static Readiness Practice(SkillTemplate skill, ConfigGoodsInfo cost) =>
        Readiness.FromLevel(skill.q_needgrade).Then(Readiness.Holding(cost.goodsId, cost.goodsNum));

    private SkillTemplate? Listed(int id) =>
        AllSkill.TryGetValue(id, out int level) ? SkillTemplateData.GetTemplate(id, level) : null;

    /// <summary>Of the next step: a skill that is not learnt yet costs what its first level does.</summary>
    private ConfigGoodsInfo? CostOf(SkillTemplate skill)
    {
        SkillTemplate priced = ActiveSkill.ContainsKey(skill.q_skillID) ? NextOf(skill) ?? skill : skill;
        return Helper.FirstConfigGoods(priced.q_goodxiaohao, ',', ':');
    }

    private void SetSkillList(bool freshList)
    {
        List<SkillTemplate> skills = [.. AllSkill.Keys.Select(Listed).OfType<SkillTemplate>()];
        if (curSkillId == 0 && skills is [var first, ..]) curSkillId = first.q_skillID;
        itemGrid.ShowRows(skills, SetListItemInfo);
        if (freshList) itemGrid.ScrollToStart();
        SetSkillInfo();
    }

    private void SetListItemInfo(UICommonItem item, SkillTemplate skillData)
    {
        bool isLearnt = ActiveSkill.ContainsKey(skillData.q_skillID);
        item.SetIndex(skillData.q_skillID);
        item.Find<Sprite>("Icon").SpriteName = skillData.IconName;
        item.Find<Sprite>("Icon").Grey = !isLearnt;
        item.Object.Write("Name", LanguageTemplateData.GetString(skillData.SkillName__));
        item.Object.Write("Level", GuildText.SkillLevel.Format(skillData.q_skill_level));
        item.Object.Write("Needs", GuildText.SkillNeedsLevel.Format(skillData.q_needgrade));
        item.Find("Level").SetActive(isLearnt);
        item.Find("Needs").SetActive(Me.Level < skillData.q_needgrade);

        ConfigGoodsInfo? price = NextOf(skillData) is null ? null : CostOf(skillData);
        item.ShowDotWhile(() => price is { } cost && Practice(skillData, cost).IsReady, RedPointPlace);
    }

    private void SetSkillInfo()
    {
        if (Listed(curSkillId) is not { } skill) return;

        lbNameLevel.Text = GuildText.SkillTitle.Format(
            LanguageTemplateData.GetString(skill.SkillName__), skill.q_skill_level);
        spSkillIcon.SpriteName = skill.IconName;
        foreach (UICommonItem row in Rows) row.Find("selected").SetActive(row.Index == curSkillId);

        SkillTemplate? next = NextOf(skill);
        ShowLine("Now", BonusOf(skill), static bonus => (bonus.name, bonus.displayValue));
        ShowLine("Own", BonusOf(skill), static bonus => (GuildText.OwnValue.Format(bonus.name), Me.BaseAbility.GetValueByType(bonus.type)));
        ShowLine("Next", BonusOf(next), static bonus => (GuildText.NextValue.Format(bonus.name), bonus.displayValue));
        objMaxLevelTips.SetActive(next is null);

        ConfigGoodsInfo? price = next is null ? null : CostOf(skill);
        lbNeedCost.SetActive(price is not null);
        btnPractice.SetActive(price is not null);
        if (price is not { } cost) return;

        lbNeedCostValue.Text = $"[853D07FF]{Helper.SetCostNumInfo(cost.goodsId, cost.goodsNum, null, "[863E08FF]")}[-]";
        spNeedCostIcon.SpriteName = Helper.GetGoodsIconOrName(cost.goodsId);
        btnPractice.Offer(() => Practice(skill, cost));
    }

    private void ShowLine(string line, AttributeStr? bonus, Func<AttributeStr, (string Name, string Value)> word)
    {
        Detail.Find(line)!.SetActive(bonus is not null);
        if (bonus is null) return;

        (string name, string value) = word(bonus.Value);
        Detail.Write($"{line}/Name", name);
        Detail.Write($"{line}/Value", value);
    }

    private void OnResPassiveSkillMessage(int id, int level)
    {
        if (AllSkill.ContainsKey(id) && SkillTemplateData.GetTemplate(id, level) is not null)
        {
            AllSkill[id] = ActiveSkill[id] = level;
            curSkillId = id;
            SetSkillList(freshList: false);
        }

        WindowWaitServer.HideWaitUI();
    }
}
