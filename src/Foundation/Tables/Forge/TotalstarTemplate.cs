/*
 * Holds the star bonuses, keyed by q_id and not by the total in q_star. Init parses q_attribute
 * into additionIndex, which is empty until then; the q_shuxing columns stay as they were read.
 */
namespace Kel;

/// <summary>The bonus for a total of stars on the worn equipment.</summary>
[ConfigStructAttr]
public sealed class TotalstarTemplate : ITemplate<int>
{
    public int q_id;
    public int q_star;
    [Holds(CellShapes.Addons)] public string q_attribute = "";
    public string q_gongshi = "";
    public int q_shuxing1;
    public int q_shuxing2;
    public int q_shuxing3;
    public int q_shuxing4;
    public int q_shuxing5;

    public Dictionary<EGOODS_ADDON_PRO, AddonInfo> additionIndex = [];

    public int GetKey() => q_id;

    public void Init() => additionIndex = AddonInfo.AnalyticAddon(q_attribute);
}

public sealed class TotalstarTemplateData : TemplateDict<int, TotalstarTemplate>;
