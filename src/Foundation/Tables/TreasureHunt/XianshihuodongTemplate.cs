/*
 * Keeps the tiers of time-limited awards by q_id; finding one by q_type or q_number means
 * searching the rows.
 */
namespace Kel;

/// <summary>A tier of a time-limited award.</summary>
[ConfigStructAttr]
public sealed class XianshihuodongTemplate : ITemplate<int>
{
    public int q_id;
    public int q_type;
    public int q_number;
    [Holds(CellShapes.Costs)] public string q_reward = "";
    [TextId] public int q_desc;

    public int GetKey() => q_id;
}

public sealed class XianshihuodongTemplateData : TemplateDict<int, XianshihuodongTemplate>;
