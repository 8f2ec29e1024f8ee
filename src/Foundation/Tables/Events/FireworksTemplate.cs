/*
 * Holds fireworks events and finds them by q_type, as a list or as a single row. Neither lookup
 * compares the level, world level or time columns, so deciding whether a row applies now is left
 * to the caller.
 */
namespace Kel;

/// <summary>A fireworks event.</summary>
[ConfigStructAttr]
public sealed class FireworksTemplate : ITemplate<int>
{
    public int q_id;
    public int q_type;
    public int q_layout;
    public int q_wordlevelmin;
    public int q_wordlevelmax;
    public string q_icon = "";
    [Holds("Goods")] public int q_biggood;
    [Holds(CellShapes.GoodsList)] public string q_award = "";
    [Holds(CellShapes.GoodsList)] public string q_inevitableaward = "";
    public int q_timeType;
    public string q_time1 = "";
    public string q_time2 = "";
    public bool q_appear;
    public string q_name = "";
    public int q_level;
    [TextId] public int q_txt;
    [Holds(CellShapes.GoodsList)] public string q_consume = "";
    public string q_picture1 = "";
    public string q_picture2 = "";

    public int GetKey() => q_id;
}

public sealed class FireworksTemplateData : TemplateDict<int, FireworksTemplate>
{
    /// <summary>
    /// A new list on each call; the rows in it are the table's own, so their fields must not be
    /// changed.
    /// </summary>
    public static List<FireworksTemplate> GetFireworksList(int type) => [.. QueryAll(row => row.q_type == type)];

    public static FireworksTemplate? GetFireworksTemplateInfo(int type) => Query(row => row.q_type == type);
}
