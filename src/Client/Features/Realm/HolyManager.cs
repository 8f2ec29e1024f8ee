namespace Kel;

internal enum RealmText
{
    Highest = 740615,
    LevelTooLow = 740968,
    BreaksThroughAt = 740970,
    Light = 750013,
    LeadsTo = 750026,
    FirstRefusal = 750039,
    NotYet = 750042,
    TrialQuestion = 751015,
    Help = 780040,
    BonusTitle = 782007,
    BonusNote = 782008,
    Grade = 831320,
    Collect = 831321,
    Rate = 831322,
    VipBonus = 831323,
    VipLevel = 831324,
    PillValue = 831325,
    PillLevel = 831326,
    PillsLeft = 831327,
    NotFull = 1171433,
    NoPillToday = 1171434,
    NoAnswer = 1171435,
}

/// <summary>Looks things up in the table of realms, most of them from where the player stands in it.</summary>
public sealed partial class HolyManager : Singleton<HolyManager>
{
    public const int FirstRow = 0;
    public const int LastRow = 2;

    private const int FirstRealmColor = 300;
    private const int FirstOutlineColor = 400;
    private const int NodesPerRealm = 30;
    private const int GiftFlag = 11;

    /// <summary>The realm has just risen, and no function has been unlocked for that yet.</summary>
    public bool bRealmLevelUp;

    /// <summary>
    /// Scripts may keep the fight values after and before a breakthrough here; the game reads neither.
    /// </summary>
    public int fightValue;
    public int lastValue;

    /// <summary>Whether the next node can be lit, or the trial begun.</summary>
    public Readiness Raise => Current is not { } row || !RealmUpTemplateData.HasTemplate(row.q_id + 1)
        ? Readiness.Not(NotReadyText.AtTop)
        : Readiness.FromLevel(row.q_plevel).Then(Readiness.Holding(row.jjexp))
            .Then(row.advanceData.num == 0 ? Readiness.Ready : Readiness.Holding(row.advanceData.id, row.advanceData.num))
            .Then(row.instanceID == 0 ? Readiness.Ready : DungeonManager.Outside.Then(Readiness.From(EndOfRest(row))));

    /// <summary>Whether today's cultivation still waits.</summary>
    public static Readiness Gift =>
        GameObjectManager.Instance.redPointDataCache.GetValueOrDefault(GiftFlag)
            ? Readiness.Ready
            : Readiness.Not(NotReadyText.TakenToday);

    private static int Realm => Player.MainPlayer.Realm;

    /// <summary>In server time. Whoever has lost a trial waits before the next.</summary>
    private static long EndOfRest(RealmUpTemplate row) =>
        DungeonManager.Instance.InstanceInfoDic.GetValueOrDefault(row.instanceID)?.cdEndTime ?? 0;

    private RealmUpTemplate? Current => GetRealmUpItemByID(Realm);

    /// <param name="b">With the stage inside the realm.</param>
    public static string GetRealmName(int reamlID, bool b, bool bColor, bool bBrackets)
    {
        if (RealmUpTemplateData.GetTemplate(reamlID) is not { } realm) return "";

        string name = string.Concat(PackedText.LenientInts(realm.jjname).Take(b ? 2 : 1).Select(LanguageTemplateData.GetString));
        if (bBrackets) name = $"[{name}]";
        return bColor
            ? $"[{ColorTemplateData.GetHexColorById(FirstRealmColor + reamlID / NodesPerRealm)}]{name}[-]"
            : name;
    }

    public static Color GetRealmEffectColor(int reamlID) =>
        ColorTemplateData.GetColorById(FirstOutlineColor + reamlID / NodesPerRealm);

    public bool IsLevelIUp(int id) => Realm >= id;

    public RealmUpTemplate? GetRealmUpItemByID(int id) => RealmUpTemplateData.FindTemplate(id);

    public List<RealmUpTemplate> GetRealmUpItemByGroup(int group) =>
        [.. RealmUpTemplateData.Rows.Where(row => row.q_group == group)];

    public List<RealmUpTemplate> GetRealmUpItemByStep(int group, int step) =>
        GetRealmUpItemByGroup(group).FindAll(row => row.q_step == step);

    /// <summary>Among the rows of the player's step.</summary>
    public RealmUpTemplate? GetRealmUpItemBylv(int index) =>
        Current is { } row ? GetRealmUpItemByStep(row.q_group, row.q_step).ElementAtOrDefault(index) : null;

    public RealmUpTemplate? GetNowRealm() => RowOfGroup(0, FirstRow);

    public RealmUpTemplate? GetNextRealm() => RowOfGroup(1, FirstRow);

    public RealmUpTemplate? GetLastRealm() => RowOfGroup(-1, LastRow);

    public RealmUpTemplate? GetNowLastRealm() => RowOfGroup(0, LastRow);

    /// <summary>Already at the last row but one.</summary>
    public bool IsMaxRealm() => !RealmUpTemplateData.HasTemplate(Realm + 2);

    public int GetModelID(int id) => GetRealmUpItemByID(id)?.jjmodelList
        .Find(static entry => entry.language1 == GameApp.Account.SelectPlayer?.sex && entry.language2 == Player.MainPlayer.Job)?.data1 ?? 0;

    /// <summary>Whole seconds until the realm's trial can be entered again.</summary>
    public long GetCdTime(int id)
    {
        int dungeon = GetRealmUpItemByID(id)?.instanceID ?? 0;
        if (DungeonManager.Instance.InstanceInfoDic.TryGetValue(dungeon, out var trial))
            return Math.Max(0, trial.cdEndTime - GameApp.ServerTime) / 1000;

        Log.Error($"境界副本ID不存在：{dungeon}");
        return 0;
    }

    public int GetNextID(int id) => RealmUpTemplateData.HasTemplate(id + 1) ? id + 1 : -1;

    public int GetPreID(int id) => RealmUpTemplateData.HasTemplate(id - 1) ? id - 1 : -1;

    public void OpenAllAtt()
    {
        if (Current is { } row)
        {
            UIManager.Instance.OpenAllAttPanel(
                Listed(row.jjproperty), RealmText.BonusTitle.Format(), RealmText.BonusNote.Format(), Listed(row.q_percent_ability));
        }
        else Log.Error("没有找到当前境界数据");

        static List<AddonInfo> Listed(string attributes)
        {
            BaseAbility totals = default;
            totals.Parse(attributes, 0);
            totals.ClearNegative();
            return totals.ToList();
        }
    }

    private RealmUpTemplate? RowOfGroup(int groupsOn, int type) =>
        Current is { } now ? GetRealmUpItemByGroup(now.q_group + groupsOn).Find(row => row.q_type == type) : null;
}
