/*
 * Holds the exchanges of the word collecting event and lists those of one q_type. The time columns
 * are not compared, so exchanges outside their time are listed too.
 */
namespace Kel;

/// <summary>An exchange of the event in which words are collected.</summary>
[ConfigStructAttr]
public sealed class WordcollectionTemplate : ITemplate<int>
{
    public int q_id;
    public string q_lable = "";
    public int q_type;
    public int q_timeType;
    public string q_time1 = "";
    public string q_time2 = "";
    public int q_timetxt;
    [TextId] public int q_txt;
    [Holds(CellShapes.GoodsList)] public string q_cost = "";
    [Holds(CellShapes.GoodsList)] public string q_reward = "";
    public int q_exchangetype;
    public int q_exchangetime;

    public int GetKey() => q_id;
}

public sealed class WordcollectionTemplateData : TemplateDict<int, WordcollectionTemplate>
{
    /// <summary>
    /// A new list on each call, holding the table's own rows.
    /// </summary>
    public static List<WordcollectionTemplate> GetWordCollectionList(int type) =>
        [.. QueryAll(row => row.q_type == type)];
}
