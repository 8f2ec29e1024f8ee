/*
 * Holds the guild battles, keyed by q_id. Opening time, positions and rewards stay as raw text, so
 * whoever reads them has to parse them.
 */
namespace Kel;

/// <summary>A battle between guilds.</summary>
[ConfigStructAttr]
public sealed class UnionFightTemplate : ITemplate<int>
{
    public int q_id;
    [Holds("Map")] public int q_mapid;
    public string q_opentime = "";
    public string q_uipos = "";
    public string q_texture = "";
    public string q_titlepos = "";
    public string q_stutaspos = "";
    [TextId] public int q_helpstringid;
    public string q_rewardshow = "";

    public int GetKey() => q_id;
}

public sealed class UnionFightTemplateData : TemplateDict<int, UnionFightTemplate>;
