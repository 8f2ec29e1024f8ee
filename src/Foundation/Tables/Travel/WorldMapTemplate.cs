/*
 * Describes the entries of the world map, keyed by q_worldmap_id. Regions and scenes share the
 * table, so q_worldmap_kind has to be compared with the constants before a row is treated as
 * either. Coordinates and offsets stay text for the reader to parse.
 */
namespace Kel;

/// <summary>A region or a scene on the world map.</summary>
[ConfigStructAttr]
public sealed class WorldMapTemplate : ITemplate<int>
{
    // The values of q_worldmap_kind.
    public const int Region = 0;
    public const int Scene = 1;

    public int q_worldmap_id;
    [Holds("Sprite")] public string q_titlename = "";
    [TextId] public int q_worldmap_name;
    /// <summary>
    /// 0 is also the default of the field, so a row that leaves it unset counts as a region.
    /// </summary>
    public int q_worldmap_kind;
    public int q_worldmap_attribution;
    public string q_worldmap_coordinate = "";
    [Holds("Asset")] public string q_worldmap_pic = "";
    public string q_worldmap_offset = "";
    public int q_worldmap_scale;
    public string q_clickboxpos = "";
    [Holds("Asset")] public string q_worldmap_bg = "";
    public int q_worldmap_trans;
    public int q_worldmap_levellimit;
    public string q_labelpos = "";
    public string q_worldmap_dec = "";

    public int GetKey() => q_worldmap_id;
}

public sealed class WorldMapTemplateData : TemplateDict<int, WorldMapTemplate>;
