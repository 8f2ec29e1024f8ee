/*
 * Holds the stages of the lucky wish, keyed by q_ID, and picks one by event type and level.
 */
namespace Kel;

/// <summary>A stage of the lucky wish.</summary>
[ConfigStructAttr]
public sealed class HappypromiseTemplate : ITemplate<int>
{
    public int q_ID;
    public int q_levelmin;
    public int q_levelmax;
    public int q_type;
    public int q_vowvalue;
    [Holds(CellShapes.GoodsList)] public string q_awardbig = "";
    [Holds(CellShapes.GoodsList)] public string q_awardnormal = "";
    [Holds(CellShapes.GoodsList)] public string q_inevitableaward = "";
    [Holds(CellShapes.GoodsList)] public string q_cost = "";
    public int q_timeType;
    [TextId] public int q_txt;

    public int GetKey() => q_ID;
}

public sealed class HappypromiseTemplateData : TemplateDict<int, HappypromiseTemplate>
{
    /// <summary>
    /// The type must match as well as the band, so stages of different types may cover the same
    /// levels. With a single band of 10 to 20, levels 10 and 20 match and 21 does not.
    /// </summary>
    public static HappypromiseTemplate? GetTemplateInfoByLevel(int type, int level) =>
        Query(row => row.q_type == type && row.q_levelmin <= level && level <= row.q_levelmax);
}
