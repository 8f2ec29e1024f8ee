/*
 * Holds one row for each level and looks up its experience and peak reward. The level itself is
 * the key, and a level without a row gets an empty answer instead of an exception.
 */
namespace Kel;

/// <summary>The experience that it takes to pass a level.</summary>
[ConfigStructAttr]
public sealed class RoleLevelTemplate : ITemplate<int>
{
    public int q_Level;
    public ulong q_Experience;
    public int q_max_power;
    [Holds(CellShapes.Costs)] public string q_peakReward = "";

    public int GetKey() => q_Level;
}

public sealed class RoleLevelTemplateData : TemplateDict<int, RoleLevelTemplate>
{
    public static long GetNextLvExp(int level)
    {
        // The column is unsigned, so its values must not exceed long.MaxValue to survive the cast.
        if (GetTemplate(level) is { } row) return (long)row.q_Experience;

        // A row may hold 0 as well, so only this warning tells a missing level apart.
        Log.Warning($"LV is Error ____ {Rows.Length}");
        return 0;
    }

    /// <summary>
    /// Unlike the experience lookup, a missing level gives an empty text without a warning.
    /// </summary>
    public static string GetNextPeakReward(int level) => GetTemplate(level)?.q_peakReward ?? "";
}
