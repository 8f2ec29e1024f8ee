using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>Null outside one. Teams are not saved: they end with the server.</summary>
    internal Team? Team { get; set; }
}

/// <summary>Up to five who play together, people and bots alike. Clients know it by its leader's id.</summary>
public sealed class Team(Character leader)
{
    public const int Size = 5;

    public Character Leader { get; internal set; } = leader;

    public long Id => Leader.Id;

    /// <summary>In the order of their coming, the leader among them.</summary>
    public List<Character> Members { get; } = [];

    /// <summary>
    /// The team's row of the table of targets; none for a team that is out for nothing in particular.
    /// </summary>
    public TableRow? Aim { get; internal set; }

    public int Target => Aim?.Int("q_function_id") ?? 0;

    public int MinLevel { get; internal set; } = 1;

    public int MaxLevel { get; internal set; } = int.MaxValue;

    /// <summary>Whoever asks to join waits for the leader's word.</summary>
    public bool IsGuarded { get; internal set; } = true;

    public bool IsFull => Members.Count >= Size;

    /// <summary>The members that people play.</summary>
    public IEnumerable<Player> Players => Members.Select(member => member.Player).OfType<Player>();

    internal int AimType => Aim?.Int("q_type") ?? 0;

    internal List<Character> Applicants { get; } = [];

    /// <summary>A client that was cut off has missed their going, and no snapshot removes anybody.</summary>
    internal HashSet<long> Departed { get; } = [];

    /// <summary>The hit points that the members were last told of.</summary>
    internal Dictionary<long, (long Hp, long MaxHp)> ShownHealth { get; } = [];

    /// <summary>While it looks for members: the uptime from which the next bot may come.</summary>
    internal long? MatchesAt { get; set; }

    /// <summary>
    /// It came of matching. Until it sets out, whoever looks for the same finds the places that are left, though others must ask.
    /// </summary>
    internal bool AdmitsSeekers { get; set; }

    internal ReadyCheck? Check { get; set; }

    internal void Send(IMessage message) => Members.ForEach(member => member.Send(message));

    internal bool Suits(Character character) => character.Level >= MinLevel && character.Level <= MaxLevel;
}
