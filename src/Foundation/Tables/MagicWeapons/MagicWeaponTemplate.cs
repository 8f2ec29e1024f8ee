/*
 * Holds the magic weapons by q_ID, with q_goods naming the item that belongs to one; costs and
 * growth stay as raw text here, for the reader to split.
 */
namespace Kel;

/// <summary>A magic weapon.</summary>
[ConfigStructAttr]
public sealed class MagicWeaponTemplate : ITemplate<int>
{
    public int q_ID;
    [Holds("Goods")] public int q_goods;
    public string q_growthvalue = "";
    public string q_resetconsume1 = "";
    public string q_resetconsume2 = "";
    public string q_keepconsume = "";
    public int q_effect;
    public string q_passiveSkill = "";
    public int q_weaponExp;

    public int GetKey() => q_ID;
}

public sealed class MagicWeaponTemplateData : TemplateDict<int, MagicWeaponTemplate>;
