namespace Kel;

/// <summary>One row of a ranking, as the texts of its columns.</summary>
public sealed class RankInfo(int type, string[] fields)
{
    public readonly int ranktype = type;
    public readonly string[] rankinfos = fields;
}
