/*
 * Holds mount equipment with one row per level, so q_saddleid identifies a piece at a given
 * q_saddlelv and not the piece as a whole; properties and costs stay packed text.
 */
namespace Kel;

/// <summary>One level of a piece of mount equipment.</summary>
[ConfigStructAttr]
public sealed class MountEquipTemplate : ITemplate<int>
{
    public int q_saddleid;
    public int q_saddlelv;
    public int q_saddlename;
    public string q_icon = "";
    public int q_equipPos;
    public int q_tiaojian;
    public int q_starnumber;
    public int q_progressbar;
    public string q_property = "";
    [Holds(CellShapes.Costs)] public string q_consume = "";

    public int GetKey() => q_saddleid;
}

public sealed class MountEquipTemplateData : TemplateDict<int, MountEquipTemplate>;
