/*
 * Holds the draws of the treasure hunt and groups them by type, so that the draws of one type are
 * at hand without a scan. OnFinished rebuilds the groups from the rows, and Clear empties them.
 */
namespace Kel;

/// <summary>A draw of the treasure hunt.</summary>
[ConfigStructAttr]
public sealed class XunbaoTemplate : ITemplate<int>
{
    public int q_id;
    public int q_type;
    public int q_subType;
    public int q_xunbaoNum;
    public int q_language;
    [Holds(CellShapes.Costs)] public string q_consume = "";
    [Holds(CellShapes.Costs)] public string q_integral = "";
    [Holds(CellShapes.Costs)] public string q_goods = "";
    [Holds(CellShapes.Costs)] public string q_goods1 = "";
    public string q_reward = "";
    public string q_time = "";
    [TextId] public int q_desc;
    public int q_model;
    public int q_bigawardtime;
    public int q_topTipsId;
    public int q_bottomTipsId;
    public int q_shopid;

    public int GetKey() => q_id;
}

public sealed class XunbaoTemplateData : TemplateDict<int, XunbaoTemplate>
{
    /// <summary>Hunt type → id → row.</summary>
    public static readonly Dictionary<int, Dictionary<int, XunbaoTemplate>> XunbaoDataCache = [];

    public override void OnFinished()
    {
        // Has to come first: Add throws on a repeated id, so filling a cache that still holds the
        // old rows would fail.
        Clear();
        // A row of type 2 with id 15 ends up at XunbaoDataCache[2][15].
        PrepareRows(row => XunbaoDataCache.GetOrCreate(row.q_type).Add(row.q_id, row));
    }

    public override void Clear() => XunbaoDataCache.Clear();
}
