using com.proto;

namespace Kel;

/// <summary>How many members of a guild can hold a post at the same time.</summary>
public static class GuildSeats
{
    private const int Deputies = 2;
    private const int Elders = 4;

    public static int Of(UnionPost post) => post switch
    {
        UnionPost.UNIONPROBADGE => Deputies,
        UnionPost.UNIONELDER => Elders,
        _ => int.MaxValue,
    };
}
