using System.Xml.Serialization;

namespace Kel;

/// <summary>A document of what each level adds to the properties.</summary>
[XmlRoot("Root")]
public sealed class GoodsUpgrade
{
    [XmlElement("GoodsUpgrade")] public List<GoodsUpgradeItem> ItemList = [];
}

[XmlRoot("GoodsUpgrade")]
public sealed class GoodsUpgradeItem
{
    [XmlAttribute("level")] public int Level;
    [XmlElement("Property")] public List<PropertyLevelItem> PropertyList = [];
}

[XmlRoot("Property")]
public sealed class PropertyLevelItem
{
    public EGOODS_ADDON_PRO proptype;
    [XmlAttribute] public float propup;

    /// <summary>
    /// Setting it sets <see cref="proptype"/>, and fails for what is neither a member's name nor a number.
    /// </summary>
    [XmlAttribute("name")]
    public string? TypeName
    {
        get;
        set
        {
            proptype = Enum.Parse<EGOODS_ADDON_PRO>(value!);
            field = value;
        }
    }
}
