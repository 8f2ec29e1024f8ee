/*
 * Holds the levels of the treasure pavilion, keyed by q_level. Init unpacks the costs into
 * consumeList and the attributes into attDic; both are empty until it has run, so it must come
 * before any use.
 */
namespace Kel;

/// <summary>A level of the treasure pavilion.</summary>
[ConfigStructAttr]
public sealed class TreasurePavilionTemplate : ITemplate<int>
{
    public int q_level;
    public int q_treasure;
    [Holds(CellShapes.Addons)] public string s_attributeindex = "";
    [Holds(CellShapes.Costs)] public string q_costs = "";

    public List<PayGood> consumeList = [];
    public Dictionary<EGOODS_ADDON_PRO, AddonInfo> attDic = [];

    public int GetKey() => q_level;

    public void Init()
    {
        consumeList = PayGood.GetPayGoodNew(q_costs, ',', ':');
        attDic = AddonInfo.AnalyticAddon(s_attributeindex);
    }
}

public sealed class TreasurePavilionTemplateData : TemplateDict<int, TreasurePavilionTemplate>;
