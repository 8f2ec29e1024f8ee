/*
 * Groups the ways to obtain items by q_goods_id when the table is finished, so that one dictionary
 * lookup gives an item's ways.
 */
namespace Kel;

/// <summary>A way to obtain an item.</summary>
[ConfigStructAttr]
public sealed class CommonGotoTemplate : ITemplate<int>
{
    public int q_id;
    [Holds("Goods")] public int q_goods_id;
    [Holds("UI")] public int q_way_id;
    public string q_way_type = "";
    [TextId] public int q_way_nameid;
    [TextId] public int q_language_id;

    public int GetKey() => q_id;
}

public sealed class CommonGotoTemplateData : TemplateDict<int, CommonGotoTemplate>
{
    private static readonly Dictionary<int, List<CommonGotoTemplate>> goodsCommon = [];

    /// <summary>
    /// Null, not an empty list, for an item without ways. Otherwise it is the stored list itself,
    /// so changing it changes the table.
    /// </summary>
    public static List<CommonGotoTemplate>? GetCommonGotos(int ID) => goodsCommon.GetValueOrDefault(ID);

    public override void OnFinished() => goodsCommon.Regroup(Rows, row => row.q_goods_id);

    public override void Clear() => goodsCommon.Clear();
}
