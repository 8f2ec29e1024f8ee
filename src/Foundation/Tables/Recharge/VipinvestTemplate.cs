/*
 * Keeps the rewards of VIP investment plans, keyed by q_id, and lets a caller reach a row by plan
 * type instead.
 */
namespace Kel;

/// <summary>A reward of a VIP investment plan.</summary>
[ConfigStructAttr]
public sealed class VipinvestTemplate : ITemplate<int>
{
    public int q_id;
    public string q_lable = "";
    public int q_type;
    public int q_viplimit;
    [Holds(CellShapes.GoodsList)] public string q_cost = "";
    public int q_week;
    public int q_day;
    [Holds(CellShapes.GoodsList)] public string q_reward = "";
    public string q_picture = "";
    [TextId] public int q_explain1;
    [TextId] public int q_explain2;

    public int GetKey() => q_id;
}

public sealed class VipinvestTemplateData : TemplateDict<int, VipinvestTemplate>
{
    /// <summary>
    /// Searches by q_type, which is not the key, so several rows can match and the caller still
    /// gets one; the result can be null.
    /// </summary>
    public static VipinvestTemplate? GetVipinvestInfo(int type) => Query(row => row.q_type == type);
}
