using com.proto;

namespace Kel;

/// <summary>
/// The skill book: what the player's occupation can learn, its passive levels and its buttons. The
/// player has the active levels.
/// </summary>
public sealed partial class UserSkillManager : Singleton<UserSkillManager>
{
    private const int AllSkills = -2;
    private const int ShownInBook = 1;
    private const int PassiveOfRoles = 3;
    private const int NotForButtons = 1;
    private const int HeroFormText = 740952;

    private readonly OrderedDictionary<string, SkillTemplate> allActiveSkillDic = [];
    private readonly OrderedDictionary<string, PassiveSkillTemplate> allPassiveSkillDic = [];

    /// <summary>Levels by passive type.</summary>
    private readonly Dictionary<int, int> passiveSkillDic = [];

    /// <summary>Skill ids by button.</summary>
    private readonly Dictionary<int, int> hotkeyDic = [];

    /// <summary>Where the skill window opens: "tab,choice,target", any of which may be left out.</summary>
    private string startSequence = "";

    private int _job;

    /// <summary>See <see cref="GetUserActiveSkill"/>; null until it is asked for.</summary>
    private int[]? _taught;

    /// <summary>The cells of the hotkey panel by skill id. They last as long as the character is played.</summary>
    public readonly OrderedDictionary<int, Item_HotkeySkill> skillDic = [];

    public IReadOnlyDictionary<int, int> HotKeys => hotkeyDic;

    private static Player Player => Player.MainPlayer;

    private IEnumerable<SkillTemplate> ActiveRows
    {
        get
        {
            if (allActiveSkillDic.Count == 0 || _job != Player.Job) InitSkill();
            return allActiveSkillDic.Values;
        }
    }

    public override bool Init()
    {
        InitSkill();
        return base.Init();
    }

    public override void Clear()
    {
        foreach (Item_HotkeySkill cell in skillDic.Values.Where(static cell => cell.Exists())) cell.Object.Destroy();
        skillDic.Clear();
        base.Clear();
    }

    /// <summary>Lists the rows of the player's occupation. What has been learned stays.</summary>
    public void InitSkill()
    {
        _job = Player.Job;
        InitUserPasssiveSkill();
        InitUserActiveSkill();
    }

    public void InitUserPasssiveSkill()
    {
        allPassiveSkillDic.Clear();
        foreach (PassiveSkillTemplate row in PassiveSkillTemplateData.Rows)
        {
            if (row.q_type == PassiveOfRoles && row.q_skillprofessional == Player.Job)
                allPassiveSkillDic.TryAdd(row.q_skillid, row);
        }
    }

    public void InitUserActiveSkill()
    {
        _taught = null;
        allActiveSkillDic.Clear();
        foreach (SkillTemplate row in SkillTemplateData.Rows)
        {
            if (IsInBook(row)) allActiveSkillDic.TryAdd(row.q_skillID_q_grade, row);
        }
    }

    public void OpenUI(string start)
    {
        startSequence = start;
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UISkill);
    }

    public void ResetStartSequence() => startSequence = "";

    public int GetTotalType() => StartField(0);

    public int GetDetailedTarget() => StartField(2);

    public void OnReqLearnSkill(int skillId) => MsgManager.Instance.SendLearnSkill(skillId);

    public void OnReqLearnAllSkill() => OnReqLearnSkill(AllSkills);

    public void OnReqLearnPassiveSkill(int type) =>
        new ReqLearnedPassiveSkillMessage { passiveSkillType = type, passiveSkillLevel = PassiveLevel(type) }.Send();

    public void OnReqPlayerHotkeyMessage(int key, int value)
    {
        if (Player.IsBeHero) UINormalTips.ShowNormalTip(HeroFormText);
        else SendHotKey(key, value);
    }

    /// <summary>The skills besides attack and dodge, in the order in which they unlock.</summary>
    public List<int> GetUserActiveSkill() => Listed(ActiveRows);

    /// <summary>The active skills that can be put on a button.</summary>
    public List<int> GetSkillListByKey() =>
        Listed(ActiveRows.Where(static row => row.q_skillclassify != NotForButtons));

    public SkillTemplate? GetBasicSkillModelByID(int skillId) => ActiveRow(skillId, 1);

    /// <summary>The row of the learned level, else of the first.</summary>
    public SkillTemplate? GetShownSkill(int skillId) =>
        Player.GetLearnedSkill(skillId) ?? GetBasicSkillModelByID(skillId);

    /// <summary>0 while it is not learned.</summary>
    public int GetLearnedPassiveLevel(int type) => passiveSkillDic.GetValueOrDefault(type);

    /// <summary>None for a skill that is not learned, and at its top level.</summary>
    public SkillTemplate? GetSkillNextLevelByID(int skillId) =>
        Player.GetLearnedSkill(skillId) is { } learned ? ActiveRow(skillId, learned.q_skill_level + 1) : null;

    /// <summary>A level without a price isn't for sale.</summary>
    public bool IsCanUpGrade(SkillTemplate cfg) =>
        GetSkillNextLevelByID(cfg.q_skillID) is { q_goodxiaohao: not "" } && RaiseActive(cfg.q_skillID).IsReady;

    /// <summary>Whether a skill can be learned, or its next level bought.</summary>
    public Readiness RaiseActive(int skillId)
    {
        bool isLearnt = Player.GetLearnedSkill(skillId) is not null;
        return (isLearnt ? GetSkillNextLevelByID(skillId) : GetBasicSkillModelByID(skillId)) is { } next
            ? Readiness.FromLevel(Math.Max(next.q_needgrade, next.q_deblocke)).Then(Readiness.Holding(next.q_goodxiaohao))
            : Readiness.Not(isLearnt ? NotReadyText.AtTop : NotReadyText.Locked);
    }

    /// <summary>Whether some skill's next level can be bought.</summary>
    public Readiness RaiseAny
    {
        get
        {
            // PERF: a button asks this many times a second.
            if (_taught is null || _job != Player.Job) _taught = [.. GetUserActiveSkill()];
            foreach (int id in _taught)
            {
                if (Player.GetLearnedSkill(id) is { } learned && IsCanUpGrade(learned)) return Readiness.Ready;
            }

            return Readiness.Not(SkillBookText.NothingToRaise);
        }
    }

    public bool CanRaiseAnyPassive
    {
        get
        {
            // PERF: a tab asks this many times a second.
            foreach ((_, PassiveSkillTemplate row) in allPassiveSkillDic)
            {
                if (row.q_skilllevel == PassiveLevel(row.q_skilltype) && Raise(row).IsReady) return true;
            }

            return false;
        }
    }

    /// <summary>Whether a passive skill can be learned, or its next level bought.</summary>
    public Readiness RaisePassive(int type) => GetPassiveCfgByID(type) is { } row ? Raise(row) : Readiness.Not(NotReadyText.Locked);

    public List<int> GetUserPassiveSkill() =>
        [.. allPassiveSkillDic.Values.Select(static row => row.q_skilltype).Distinct()];

    /// <param name="key">Of the passive row that the player now has.</param>
    public void AddNewPassiveSkill(string key)
    {
        if (PassiveSkillTemplateData.FindTemplate(key) is not { } row) return;

        passiveSkillDic[row.q_skilltype] = row.q_skilllevel;
        DelegateManager.OnUserPassiveUpgrade?.Invoke(row.q_skilltype);
    }

    /// <summary>The row of the learned level, else of the first.</summary>
    public PassiveSkillTemplate? GetPassiveCfgByID(int type)
    {
        // PERF: a button asks this many times a second.
        int level = PassiveLevel(type);
        foreach ((_, PassiveSkillTemplate row) in allPassiveSkillDic)
        {
            if (row.q_skilltype == type && row.q_skilllevel == level) return row;
        }

        return null;
    }

    /// <summary>
    /// Passes over all that is no skill of the book, such as the settings, which travel in the same records.
    /// </summary>
    public void AddNewHotKey(int key, int value)
    {
        if (!ActiveRows.Any(row => row.q_skillID == value)) return;

        hotkeyDic[key] = value;
        DelegateManager.OnUserHotKeyChange?.Invoke(key, value);
    }

    public int GetSkillIdByKet(int key) => hotkeyDic.GetValueOrDefault(key);

    internal static void SendHotKey(int key, int value)
    {
        var request = new ReqPlayerHotkeyMessage();
        request.hotKey.Add(new HotKey { key = key, value = value });
        request.Send();
    }

    private static bool IsInBook(SkillTemplate row) => row.q_skill_job == Player.Job && row.q_skill_showType == ShownInBook;

    private Readiness Raise(PassiveSkillTemplate passive) => GetLearnedPassiveLevel(passive.q_skilltype) >= passive.q_max_level
        ? Readiness.Not(NotReadyText.AtTop)
        : Readiness.FromLevel(passive.q_uplevel).Then(Readiness.Holding(passive.q_needstrial));

    private int PassiveLevel(int type) => passiveSkillDic.GetValueOrDefault(type, 1);

    private int StartField(int index) => PackedText.IntOrZero(startSequence.Split(',').ElementAtOrDefault(index));

    private SkillTemplate? ActiveRow(int skillId, int level) =>
        SkillTemplateData.GetTemplate(skillId, level) is { } row && row.q_skill_level == level && IsInBook(row) ? row : null;

    private List<int> Listed(IEnumerable<SkillTemplate> rows)
    {
        string dodges = GlobalConfigTemplateData.GetStr("shanbijineng") ?? "";
        return
        [
            .. rows.Where(row => row.q_firstskill == 0 && !dodges.Contains($"{row.q_skillID}", StringComparison.Ordinal))
                .Select(static row => row.q_skillID).Distinct().OrderBy(id => GetBasicSkillModelByID(id)?.q_deblocke),
        ];
    }
}
