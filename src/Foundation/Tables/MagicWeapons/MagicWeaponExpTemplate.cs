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

    /// <summary>The items that the level takes.</summary>
    [Derived] public int[] Foods = [];

    public int GetKey() => q_ID;
}

public sealed class MagicWeaponExpTemplateData : TemplateDict<int, MagicWeaponExpTemplate>
{
    public static MagicWeaponExpTemplate? GetMagicWeaponExp(int quality, int level)
    {
        // PERF: buttons and dots ask for it many times a second.
        foreach (MagicWeaponExpTemplate row in Rows)
        {
            if (row.q_level == level && row.q_quality == quality) return row;
        }

        return null;
    }

    public override void OnFinished() =>
        PrepareRows(static row => row.Foods = [.. PackedText.LenientInts(row.q_propConsume).Where(static id => id != 0)]);
}
