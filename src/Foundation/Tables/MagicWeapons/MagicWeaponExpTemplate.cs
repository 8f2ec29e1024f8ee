namespace Kel;

/// <summary>The experience and cost of a magic weapon's level, by quality.</summary>
[ConfigStructAttr]
public sealed class MagicWeaponExpTemplate : ITemplate<int>
{
    public int q_ID;
    public int q_level;
    public int q_quality;
    public int q_exp;
    public int q_jingjie;
    [Holds("Goods,...")] public string q_propConsume = "";

    public int GetKey() => q_ID;
}

public sealed class MagicWeaponExpTemplateData : TemplateDict<int, MagicWeaponExpTemplate>
{
    public static MagicWeaponExpTemplate? GetMagicWeaponExp(int quality, int level) =>
        Query(row => row.q_level == level && row.q_quality == quality);
}
