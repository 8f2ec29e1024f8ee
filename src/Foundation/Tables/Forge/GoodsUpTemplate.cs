/*
 * Holds the strengthening levels, where a row stands for one position at one level. OnFinished
 * parses q_property into additionIndex, and GetAttackValue totals that index for an occupation, so
 * the fight power is only meaningful after loading.
 */
namespace Kel;

/// <summary>What one level of strengthening costs and adds in one equipment position.</summary>
[ConfigStructAttr]
public sealed class GoodsUpTemplate : ITemplate<int>
{
    public int q_id;
    public int q_postionid;
    public int q_uplevel;
    [Holds(CellShapes.Costs)] public string q_upgold = "";
    [Holds(CellShapes.Costs)] public string q_upstuff = "";
    public int q_upodds;
    public string q_minimumstuff = "";
    public int q_minimumodds;
    [Holds(CellShapes.Addons)] public string q_property = "";
    public int q_weapon_color;
    public int q_weapon_shine;
    public int q_uplimit;

    public Dictionary<EGOODS_ADDON_PRO, AddonInfo> additionIndex = [];

    public int GetKey() => q_id;

    /// <summary>The fight power of this level's attributes, rounded up.</summary>
    public int GetAttackValue(int occtype) => (int)MathF.Ceiling(AddonInfo.TotalAtckValue(additionIndex, occtype));
}

public sealed class GoodsUpTemplateData : TemplateDict<int, GoodsUpTemplate>
{
    /// <summary>
    /// The key is q_id and says nothing of position or level, hence the search by condition. Null
    /// when no row has this pair, for instance beyond the last level of a position.
    /// </summary>
    public static GoodsUpTemplate? GetGoodsUpTemplate(int pos, int level) =>
        Query(row => row.q_postionid == pos && row.q_uplevel == level);

    public override void OnFinished() =>
        PrepareRows(row => row.additionIndex = AddonInfo.AnalyticAddon(row.q_property));
}
