namespace Kel;

/// <summary>One row of a ranking, as the texts of its columns.</summary>
public sealed class RankInfo(int type, string[] fields)
{
    public readonly int ranktype = type;
    public readonly string[] rankinfos = fields;

    public int Place => (int)Number(RankColumn.PlaceField);

    public long PlayerId => Number(RankColumn.IdField);

    public int Server => (int)Number(RankColumn.ServerField);

    // Each of these comes twice: for this server, and for all.
    public bool RanksLevels => ranktype is 1 or 2;

    public bool RanksDans => ranktype is 14 or 15;

    public bool RanksGuilds => ranktype is 22 or 23;

    public bool RanksRealms => ranktype is 28 or 29;

    private long Number(int field) => long.TryParse(rankinfos[field], out long number) ? number : 0;
}
