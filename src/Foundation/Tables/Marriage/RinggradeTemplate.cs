/*
 * Holds the grades of wedding rings by q_gradeID, where nextID refers to another row of this same
 * table, so a reader follows the grades by looking up nextID.
 */
namespace Kel;

/// <summary>One grade of a wedding ring.</summary>
[ConfigStructAttr]
public sealed class RinggradeTemplate : ITemplate<int>
{
    public int q_gradeID;
    [Holds("Ringgrade")] public int nextID;
    public int q_xingshu;
    public int q_jingjie;
    public int q_lv;
    public float q_starnumber;
    public float q_progressbar;
    public string q_cqproperty = "";
    public string q_marriage = "";
    [Holds(CellShapes.GoodsList)] public string q_consume = "";

    public int GetKey() => q_gradeID;
}

public sealed class RinggradeTemplateData : TemplateDict<int, RinggradeTemplate>;
