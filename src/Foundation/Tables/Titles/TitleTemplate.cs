/*
 * Describes the titles, keyed by q_title_id, and parses the attribute text of each once in Init.
 * What the player has of a title is kept apart, in titleSerDataDic, grouped by q_title_groupid.
 */
namespace Kel;

/// <summary>A title.</summary>
[ConfigStructAttr]
public sealed class TitleTemplate : ITemplate<int>
{
    public int q_title_id;
    public int q_title_groupid;
    [TextId] public int q_title_groupname;
    [NameId] public int q_title_name;
    public int q_modelid;
    public int q_title_quality;
    public int q_title_kind;
    public long q_title_timelimit;
    public int q_title_source;
    [Holds(CellShapes.Addons)] public string q_title_property = "";
    public int q_unlockitem;

    /// <summary>
    /// Built from q_title_property in Init and empty before that.
    /// </summary>
    public Dictionary<EGOODS_ADDON_PRO, AddonInfo> titleAddonDic = [];

    public int GetKey() => q_title_id;

    public void Init() => titleAddonDic = AddonInfo.AnalyticAddon(q_title_property);
}

public sealed partial class TitleTemplateData : TemplateDict<int, TitleTemplate>;
