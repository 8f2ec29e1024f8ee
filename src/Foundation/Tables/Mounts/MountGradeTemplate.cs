/*
 * Holds the steps of mount advancement by q_gradeID; nextID refers to the following row in this
 * same table.
 */
namespace Kel;

/// <summary>One step of a mount's advancement.</summary>
[ConfigStructAttr]
public sealed class MountGradeTemplate : ITemplate<int>
{
    public int q_gradeID;
    [Holds("MountGrade")] public int nextID;
    public int q_xingshu;
    public int q_astrict;
    public int q_jingjie;
    public int q_starnumber;
    public int q_progressbar;
    public string q_cqproperty = "";
    [Holds(CellShapes.Costs)] public string q_consume = "";
    [TextId] public int q_tishi;

    public int GetKey() => q_gradeID;

    /// <summary>
    /// Looked up at each read, so the row itself keeps the text id and no copy of the text.
    /// </summary>
    public string GradeTips => LanguageTemplateData.GetString(q_tishi);
}

public sealed class MountGradeTemplateData : TemplateDict<int, MountGradeTemplate>;
