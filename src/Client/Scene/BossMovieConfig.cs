namespace Kel;

/// <summary>The staged entrances of bosses.</summary>
public sealed class BossMovieConfig
{
    public readonly List<BossMoveInfo> BossmovieList = [];
}

public sealed class BossMoveInfo
{
    public int MapID { get; set; }
}
