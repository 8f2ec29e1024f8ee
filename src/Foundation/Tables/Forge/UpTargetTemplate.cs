/*
 * Holds the strengthening bonuses, keyed by q_ID, so finding one by q_uptarget takes a search.
 * Init fills additionIndex from q_property.
 */
namespace Kel;

/// <summary>The bonus for a total of strengthening levels.</summary>
[ConfigStructAttr]
public sealed class UpTargetTemplate : ITemplate<int>
{
    public int q_ID;
    public int q_uptarget;
    [Holds(CellShapes.Addons)] public string q_property = "";

    public Dictionary<EGOODS_ADDON_PRO, AddonInfo> additionIndex = [];

    public int GetKey() => q_ID;

    public void Init() => additionIndex = AddonInfo.AnalyticAddon(q_property);
}

public sealed class UpTargetTemplateData : TemplateDict<int, UpTargetTemplate>;
