/*
 * Keeps the levels of passive skills under a text key, q_skillid, while the numeric columns, q_id
 * among them, only describe the row.
 */
namespace Kel;

/// <summary>One level of a passive skill.</summary>
[ConfigStructAttr]
public sealed class PassiveSkillTemplate : ITemplate<string>
{
    public int q_id;
    public int q_skillprofessional;
    public int q_type;
    public int q_type_sub;
    public int q_skill_job;
    public int q_max_level;
    public int q_default_study;
    [TextId] public int q_skilldescribe;
    /// <summary>
    /// The key of the row, although q_id looks like one; GetTemplate needs this string, and finding
    /// a row by number means searching.
    /// </summary>
    public string q_skillid = "";
    public int q_skilltype;
    public int q_quality;
    public int q_skilllevel;
    public string q_skillicon = "";
    [TextId] public int q_skilllanguage;
    [Holds(CellShapes.Costs)] public string q_needstrial = "";
    public int q_uplevel;
    public int q_upstate;

    public string GetKey() => q_skillid;
}

public sealed class PassiveSkillTemplateData : TemplateDict<string, PassiveSkillTemplate>;
