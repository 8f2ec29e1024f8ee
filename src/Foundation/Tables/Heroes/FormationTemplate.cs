/*
 * Holds the bond levels, found singly by q_id or as the list of a bond's levels by q_forid. Init
 * parses the heroes and the attribute of a row, OnFinished groups the rows, and Clear drops the
 * groups.
 */
namespace Kel;

/// <summary>One level of a bond between heroes.</summary>
[ConfigStructAttr]
public sealed class FormationTemplate : ITemplate<int>
{
    public int q_id;
    [NameId] public int q_name__;
    public int q_forid;
    [TextId] public int s_des;
    public int q_formationlevel;
    public int q_maxlevel;
    public int q_nextID;
    [Holds("Hero,...")] public string q_Obtain = "";
    public int q_Level;
    public int q_Star;
    public int q_quality;
    public string q_goods = "";
    [Holds(CellShapes.Addons)] public string q_Att = "";

    public List<int> HeroList = [];
    public AddonInfo AttInfo = new();

    public int GetKey() => q_id;

    public void Init()
    {
        // Only text with three or more parts between underscores is parsed. With shorter text, or
        // when ParsingStr returns null, the AddonInfo from construction stays, so readers of
        // AttInfo need no null check.
        if (q_Att.Split('_').Length > 2) AttInfo = AddonInfo.ParsingStr(q_Att, (int)EOCCUPATION.OC_ALL) ?? AttInfo;
        HeroList = PackedText.LenientInts(q_Obtain, "数据解析错误");
    }
}

public sealed class FormationTemplateData : TemplateDict<int, FormationTemplate>
{
    public static readonly Dictionary<int, List<FormationTemplate>> formationTypeDic = [];

    /// <summary>
    /// An unknown type gives a new empty list, but a known one gives the stored list, which callers
    /// should not change.
    /// </summary>
    public static List<FormationTemplate> GetFormationByType(int type) =>
        formationTypeDic.GetValueOrDefault(type) ?? [];

    public override void OnFinished() => formationTypeDic.Regroup(Rows, row => row.q_forid);

    public override void Clear() => formationTypeDic.Clear();
}
