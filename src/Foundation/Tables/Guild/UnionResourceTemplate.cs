namespace Kel;

/// <summary>An amount of one of a guild's resources at a guild level.</summary>
[ConfigStructAttr]
public sealed class UnionResourceTemplate : ITemplate<int>
{
    public int q_id;
    public int q_level;
    public int q_type;
    public long q_currencyNum;

    public int GetKey() => q_id;
}

public sealed class UnionResourceTemplateData : TemplateDict<int, UnionResourceTemplate>
{
    private const int LevelUpType = 3;

    /// <summary>What it takes to raise a guild from this level: -1 for an unknown level, 0 for the highest.</summary>
    public static long GetLevelupres(int level)
    {
        if (Array.Find(Rows, row => row.q_type == LevelUpType && row.q_level == level) is not { } current) return -1;

        return FindTemplate(current.q_id + 1) is { q_type: LevelUpType } next ? next.q_currencyNum : 0;
    }
}
