namespace Kel;

/// <summary>What a season's end pays for a band of ladder ranks, or for a dan.</summary>
[ConfigStructAttr]
public sealed class SeasonAwardTemplate : ITemplate<int>
{
    public int q_id;

    /// <summary>A <see cref="SeasonStanding"/>.</summary>
    public int q_standing;

    /// <summary>The band: of ranks, or of points.</summary>
    public int q_from;
    public int q_to;
    [TextId] public int q_name;
    [Holds("Goods:int,...")] public string q_reward = "";

    public int GetKey() => q_id;
}

public enum SeasonStanding { LadderRank = 1, LadderDan = 2, MatchDan = 3 }

public sealed class SeasonAwardTemplateData : TemplateDict<int, SeasonAwardTemplate>;
