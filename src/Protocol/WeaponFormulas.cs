namespace Kel;

/// <summary>
/// How a magic weapon grows and what it is worth. Both sides use it, so that the server grants what the
/// window forecasts.
/// </summary>
public static class WeaponFormulas
{
    private const int MaxHp = 400, Attack = 401, MagicAttack = 402, Defence = 403, MagicDefence = 404, Hit = 405, Dodge = 406;
    private const int Crit = 407, CritResist = 410, MetalAttack = 450, EarthAttack = 454, MetalResist = 455, EarthResist = 459;
    private const int AnyJob = 0, PhysicalJob = 1, MagicJob = 2;

    /// <param name="growth">In ten-thousandths for the basic attributes, else in tenths a level.</param>
    public static int Attribute(int type, int basic, int growth, int level, int job) => type switch
    {
        Attack when job is not (AnyJob or PhysicalJob) => 0,
        MagicAttack when job is not (AnyJob or MagicJob) => 0,
        Defence or MagicDefence => basic + Grown(growth, 1.8f, level),
        >= MaxHp and <= CritResist => basic + Grown(growth, 1.4f, level),
        _ => basic + growth * level / 10,
    };

    /// <summary>Halves go up.</summary>
    public static int Power(int type, int amount, int job)
    {
        float power = amount * type switch
        {
            MaxHp => 0.5f,
            Attack => job == PhysicalJob ? 10 : 0,
            MagicAttack => job == MagicJob ? 10 : 0,
            Defence or MagicDefence or (>= MetalAttack and <= EarthAttack) => 5,
            Hit or Dodge or (>= MetalResist and <= EarthResist) => 2,
            >= Crit and <= CritResist => 3,
            _ => 0,
        };
        return (int)power + (power - (int)power >= 0.5f ? 1 : 0);
    }

    /// <summary>What a weapon in battle passes on to its master.</summary>
    public static int Share(int value, float ratio) => (int)MathF.Ceiling(value * ratio);

    /// <summary>All attributes at a level: the basic ones in their order, then those that only grow.</summary>
    public static List<(int Type, int Value)> Attributes(List<(int Type, int Value)> basics, List<(int Type, int Value)> growths, int level)
    {
        IEnumerable<(int Type, int Value)> onlyGrowing =
            growths.Select(growth => growth.Type).Except(basics.Select(basic => basic.Type)).Select(type => (type, 0));
        return [.. basics.Concat(onlyGrowing).Select(basic =>
            (basic.Type, Attribute(basic.Type, basic.Value, growths.Find(growth => growth.Type == basic.Type).Value, level, AnyJob)))];
    }

    // Halves go to the even neighbour.
    private static int Grown(int growth, float perTenLevels, int level) =>
        (int)MathF.Round(growth / 10000f * MathF.Pow(perTenLevels, level / 10f));
}
