using System.Xml.Serialization;

namespace Kel;

/// <summary>A document of the highest values that recasting can bring.</summary>
[XmlRoot("Root")]
public sealed class GoodsRecast
{
    [XmlElement("GoodsRecast")] public List<GoodsRecastItem> ItemList = [];
}

[XmlRoot("GoodsRecast")]
public sealed class GoodsRecastItem
{
    [XmlElement("Property")] public List<PropertyItem> PropertyList = [];

    [XmlAttribute("level")] public int Level { get; set; }
    [XmlAttribute("sLevel")] public int SLevel { get; set; }
    [XmlAttribute("equipType")] public int EquipType { get; set; }
}

[XmlRoot("Property")]
public sealed class PropertyItem
{
    public EGOODS_ADDON_PRO PropType;

    /// <summary>
    /// Setting it sets <see cref="PropType"/>, and fails for what is neither a member's name nor a number.
    /// </summary>
    [XmlAttribute("name")]
    public string? Name
    {
        get;
        set
        {
            PropType = Enum.Parse<EGOODS_ADDON_PRO>(value!);
            field = value;
        }
    }

    [XmlAttribute] public int ValueMax { get; set; }
}
