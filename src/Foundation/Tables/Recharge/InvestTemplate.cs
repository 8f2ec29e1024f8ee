/*
 * Holds the rewards of the investment plans and selects them by plan type and grade, where q_type
 * is the plan and q_dangci the grade.
 */
namespace Kel;

/// <summary>A reward of an investment plan.</summary>
[ConfigStructAttr]
public sealed class InvestTemplate : ITemplate<int>
{
    public int q_id;
    public string q_lable = "";
    public int q_type;
    public int q_dangci;
    public int q_sort;
    [Holds(CellShapes.GoodsList)] public string q_cost = "";
    public int q_level;
    [Holds(CellShapes.GoodsList)] public string q_reward = "";
    public string q_picture = "";
    [TextId] public int q_explain1;
    [TextId] public int q_explain2;

    public int GetKey() => q_id;
}

/// <summary>
/// GetGradeList has to thin the rows to one per grade before building its dictionary, since
/// ToDictionary throws on a repeated key.
/// </summary>
public sealed class InvestTemplateData : TemplateDict<int, InvestTemplate>
{
    /// <summary>Grade → its first row.</summary>
    public static Dictionary<int, InvestTemplate> GetGradeList(int type) =>
        QueryAll(row => row.q_type == type).DistinctBy(row => row.q_dangci).ToDictionary(row => row.q_dangci);

    /// <summary>
    /// A type or grade without rows gives an empty list.
    /// </summary>
    public static List<InvestTemplate> GetInvestList(int type, int grade) =>
        [.. QueryAll(row => row.q_type == type && row.q_dangci == grade)];
}
