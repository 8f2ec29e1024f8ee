namespace Kel.LocalServer;

public enum MountText
{
    NotOwned = 1180201,
    AlreadyHatched = 1180202,
    NoMountYet = 1180203,
    NotHere = 720315,
    NotAsHero = 720318,
    NotNow = 720322,
    RealmTooLow = 1180204,
    AtTheTop = 1180205,
    NoMorePills = 1180206,
    Expired = 1180207,
    Quest = 1180265,
}

public sealed record MountGained(Character Character, int Mount) : IDeed
{
    public Deed Deed => new(Character, Goal.Mount, Mount);
}

/// <param name="Steps">The stars and stages that it has climbed in all.</param>
public sealed record MountAdvanced(Character Character, int Steps) : IDeed
{
    public Deed Deed => new(Character, Goal.MountGrade, Level: Steps);
}

/// <summary>How far something that is raised star by star has come.</summary>
public sealed class Ascent
{
    /// <summary>The stage of the advanced mount, or the key of a piece's level.</summary>
    public int Level { get; set; }

    public int Star { get; set; }
    public int Progress { get; set; }
}

/// <summary>A character's mounts.</summary>
public sealed class Stable
{
    public const long ForGood = -1;

    /// <summary>When each of the collected mounts runs away, or <see cref="ForGood"/>.</summary>
    public SortedDictionary<int, long> Collected { get; init; } = [];

    /// <summary>Null until the egg has hatched.</summary>
    public Ascent? Advance { get; set; }

    /// <summary>By position: the equipment that has been unlocked.</summary>
    public SortedDictionary<int, Ascent> Equipment { get; init; } = [];

    /// <summary>By row of <c>srv_MountSoul</c>: the pills that have been fed.</summary>
    public SortedDictionary<int, int> Pills { get; init; } = [];

    /// <summary>The one that is ridden on the next getting on.</summary>
    public int Chosen { get; set; }
}

public sealed partial class Character
{
    public Stable Stable { get; init; } = new();
}

public abstract partial class Role
{
    /// <summary>What it rides; 0 on foot.</summary>
    public int Mount { get; internal set; }
}
