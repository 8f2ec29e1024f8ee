/*
 * Holds the stages of the lucky shop and picks the one that fits both an event type and a level.
 */
namespace Kel;

/// <summary>A stage of the lucky shop.</summary>
[ConfigStructAttr]
public sealed class HappybusinessTemplate : ITemplate<int>
{
    public int q_ID;
    public int q_levelmin;
    public int q_levelmax;
    public int q_type;
    public int q_time;
    [Holds(CellShapes.GoodsList)] public string q_awardbig = "";
    [Holds(CellShapes.GoodsList)] public string q_awardnormal = "";
    [Holds(CellShapes.GoodsList)] public string q_inevitableaward = "";
    public int q_value;
    [TextId] public int q_txt;
    public string q_limittime = "";
    public string q_endtime = "";
    [Holds(CellShapes.GoodsList)] public string q_cost = "";
    public int q_rotation;

    public int GetKey() => q_ID;
}

public sealed class HappybusinessTemplateData : TemplateDict<int, HappybusinessTemplate>
{
    /// <summary>
    /// Both ends of a band count: with bands 1 to 50 and 51 to 100, level 50 is in the first and 51
    /// in the second. A level in a gap has no stage.
    /// </summary>
    public static HappybusinessTemplate? GetTemplateInfoByLevel(int type, int level) =>
        Query(row => row.q_type == type && row.q_levelmin <= level && level <= row.q_levelmax);
}
