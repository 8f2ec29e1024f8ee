/*
 * Gives the cost and the return of a reset. Rows are keyed by q_peaklevel, not q_id, so both
 * lookups take the level directly.
 */
namespace Kel;

/// <summary>What resetting the peak points costs and returns at a peak level.</summary>
[ConfigStructAttr]
public sealed class PeakresetTemplate : ITemplate<int>
{
    public int q_id;
    [Holds(CellShapes.Costs)] public string q_cost = "";
    public int q_peaklevel;
    [Holds(CellShapes.Costs)] public string q_peakTotalReward = "";

    public int GetKey() => q_peaklevel;
}

public sealed class PeakresetTemplateData : TemplateDict<int, PeakresetTemplate>
{
    /// <summary>
    /// A level without a row gives an empty string, so callers need no null check.
    /// </summary>
    public static string GetCost(int peakLevel) => GetTemplate(peakLevel)?.q_cost ?? "";

    public static string GetTotalReward(int peakLevel) => GetTemplate(peakLevel)?.q_peakTotalReward ?? "";
}
