/*
 * Holds the suit bonuses, one row for a suit type at a count of pieces. OnFinished parses the text
 * columns into dictionaries and the skill list, and the static methods then answer by suit type,
 * with names from LanguageTemplateData. A search by type alone takes whichever row Query finds, so
 * the rows of a suit must agree in name, prefix and positions.
 */
namespace Kel;

/// <summary>What a suit gives for so many pieces.</summary>
[ConfigStructAttr]
public sealed class SuitTemplate : ITemplate<int>
{
    public int q_id;
    public int q_suittype;
    public int q_suitnumber;
    [Holds(CellShapes.Addons)] public string q_suitproperty = "";
    [Holds("int,...")] public string q_suitskill = "";
    [TextId] public int q_suitname;
    [Holds("int:Language,...")] public string q_suititem = "";
    [TextId] public int q_suitprefix;
    [Holds(CellShapes.Addons)] public string q_percent_ability = "";

    public Dictionary<EGOODS_ADDON_PRO, AddonInfo> suitAddonDic = [];
    public Dictionary<EGOODS_ADDON_PRO, AddonInfo> suitPercentAddonDic = [];
    public Dictionary<int, int> suitPosNameDic = [];
    public List<int> activeSkillList = [];

    public int GetKey() => q_id;
}

public sealed class SuitTemplateData : TemplateDict<int, SuitTemplate>
{
    /// <summary>
    /// Type 12 with 4 pieces gives 12004. The pieces must stay below 1000, or the id runs into
    /// those of the next type.
    /// </summary>
    private const int IdsPerSuit = 1000;

    public static int GetSuitID(int suitType, int pieces) => suitType * IdsPerSuit + pieces;

    public static SuitTemplate? GetSuitData(int suitType) => Query(row => row.q_suittype == suitType);

    /// <summary>
    /// Type 0 gives empty text without a search, while an unknown type asks for the text with id 0.
    /// </summary>
    public static string GetSuitPrefName(int suitType) =>
        suitType == 0 ? "" : LanguageTemplateData.GetString(GetSuitData(suitType)?.q_suitprefix ?? 0);

    public static string GetSuitTitleName(int suitType) =>
        suitType == 0 ? "" : LanguageTemplateData.GetString(GetSuitData(suitType)?.q_suitname ?? 0);

    /// <summary>How many equipment positions the suit covers.</summary>
    public static int GetSuitMaxNum(int suitType) => GetSuitData(suitType)?.suitPosNameDic.Count ?? 0;

    public override void OnFinished() => PrepareRows(row =>
    {
        row.suitAddonDic = AddonInfo.AnalyticAddon(row.q_suitproperty);
        row.suitPercentAddonDic = AddonInfo.AnalyticAddon(row.q_percent_ability);
        row.activeSkillList = PackedText.StrictInts(row.q_suitskill);
        // Set before the early return, so a row without positions ends with an empty dictionary
        // and counts as 0 in GetSuitMaxNum.
        row.suitPosNameDic = [];
        if (PackedText.IsNone(row.q_suititem)) return;

        // "1:501,2:502" names two positions. If a position is listed twice, TryAdd keeps its first
        // name instead of throwing.
        foreach (string[] pair in PackedText.Entries(row.q_suititem, ',', ':', minFields: 1))
            row.suitPosNameDic.TryAdd(int.Parse(pair[0]), int.Parse(pair[1]));
    });
}
