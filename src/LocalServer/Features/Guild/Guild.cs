using System.Text.Json.Serialization;
using com.proto;

namespace Kel.LocalServer;

/// <summary>A character has founded or joined a guild.</summary>
public sealed record GuildJoined(Character Character, Guild Guild) : IDeed
{
    public Deed Deed => new(Character, Goal.Guild);
}

/// <summary>By its own will, by an officer's, or with the guild's end.</summary>
public sealed record GuildLeft(Character Character, Guild Guild) : IHappening;

public sealed partial class Character
{
    /// <summary>Null outside a guild. What is saved is the guild's list of members.</summary>
    [JsonIgnore]
    public Guild? Guild { get; internal set; }
}

public sealed class GuildMember
{
    public long Id { get; init; }
    public UnionPost Post { get; set; } = UnionPost.UNIONMEMBER;
    public DailyCount DayContribution { get; init; } = new();
    public long Contribution { get; set; }

    internal bool IsLeader => Post == UnionPost.UNIONBADGE;

    /// <summary>The member changes lower posts, writes the notice and raises the guild's level.</summary>
    internal bool Governs => Post <= UnionPost.UNIONPROBADGE;

    /// <summary>The member admits, invites, recruits, and expels those of lower posts.</summary>
    internal bool KeepsTheGate => Post <= UnionPost.UNIONELDER;
}

public sealed partial class Guild
{
    public const int NoCondition = -1;

    public long Id { get; init; }
    public string Name { get; set; } = "";

    /// <summary>The founder's camp. Members may be of either.</summary>
    public int Faction { get; init; }

    public int Level { get; set; } = 1;
    public long Funds { get; set; }
    public string Notice { get; set; } = "";
    public List<GuildMember> Members { get; init; } = [];
    public List<long> Applicants { get; init; } = [];

    /// <summary>With either of the two set, whoever meets them joins without being audited.</summary>
    public int AutoLevel { get; set; } = NoCondition;

    public int AutoPower { get; set; } = NoCondition;

    internal GuildMember Leader => Members.Find(member => member.IsLeader)!;

    public GuildMember? Find(long id) => Members.Find(member => member.Id == id);

    internal bool AdmitsAtOnce(Character applicant) =>
        (AutoLevel, AutoPower) != (NoCondition, NoCondition) && applicant.Level >= AutoLevel
            && applicant.Power >= AutoPower;
}

internal sealed class GuildBook
{
    public List<Guild> Guilds { get; init; } = [];

    /// <summary>The guilds of <c>srv_Guild</c> have been founded.</summary>
    public bool IsBegun { get; set; }
}
