using com.proto;

namespace Kel.LocalServer;

// What a fight keeps of those who are in it. Moments are the server's uptime.
public abstract partial class Fighter
{
    private const int StunnedStatus = 12;

    /// <summary>Of its body, which an area need only touch.</summary>
    public virtual float Radius => 0.5f;

    /// <summary>In a battle: all of another side are its enemies, wherever they stand. 0 for none.</summary>
    public int Side { get; set; }

    /// <summary>The fighter keeps its last hit point.</summary>
    public bool IsUndying { get; set; }

    /// <summary>The fighter has struck or been struck in the last few seconds.</summary>
    public bool IsFighting { get; internal set; }

    public bool IsStunned => Buffs.Exists(static buff => buff.Kind.Stuns);

    public bool CanMove => !Buffs.Exists(static buff => buff.Kind.Stuns || buff.Kind.Roots);

    /// <summary>What it can cast. Null stands for its own: ask <see cref="SkillFeature.SkillsOf"/>.</summary>
    public IReadOnlyList<Skill>? Skills { get; set; }

    internal List<Buff> Buffs { get; } = [];

    /// <summary>When each <see cref="Skill.Chain"/> has cooled down.</summary>
    internal virtual Dictionary<int, long> ReadyAt => field ??= [];

    internal Cast? Chanting { get; set; }
    internal long StiffUntil { get; set; }
    internal long DodgesUntil { get; set; }

    /// <summary>Until then no blow harms it. Its own first blow ends that.</summary>
    internal long ShieldedUntil { get; set; }

    internal long FightsUntil { get; set; }

    protected override int StateWord => IsDead
        ? base.StateWord
        : (IsStunned ? WordOf(StunnedStatus) : base.StateWord) + (IsFighting ? 1 : 0);
}

public sealed partial class Character
{
    /// <summary>
    /// The share of its hit points with which it was last saved: logging out neither heals nor raises on the spot.
    /// </summary>
    public double Health { get; set; } = 1;

    /// <summary>Kept here, so that logging out cools nothing down.</summary>
    internal Dictionary<int, long> SkillsReadyAt { get; } = [];
}

public abstract partial class Role
{
    internal override Dictionary<int, long> ReadyAt => Character.SkillsReadyAt;
}

public sealed partial class Monster
{
    public override float Radius => field > 0 ? field : field = Row.Float("q_radius");

    /// <summary>A monster that can't fight can't be struck either.</summary>
    public bool CanFight => Strength is not null
        && (!IsLandmark || MonsterType is MonsterType.TOWER or MonsterType.KYLIN or MonsterType.BLOCK or MonsterType.FLAG);

    public bool IsBoss => MonsterType is MonsterType.BOSS or MonsterType.UNIONBOSS;

    /// <summary>Whose kill it will be: who struck it first and is still at it. A player takes it from a bot.</summary>
    public Role? Owner { get; internal set; }

    internal AttributeChanged OwnerNews => new() { type = (int)AttributeCode.OwnerName, value = Owner?.Name ?? "" };

    /// <summary>The damage that each of its present enemies has done to it.</summary>
    public Dictionary<Fighter, long> Hatred => field ??= [];

    /// <summary>The monster has given up and is on its way home, where it heals. Nothing hurts it meanwhile.</summary>
    public bool IsReturning { get; internal set; }

    /// <summary>
    /// Whose blows do nothing to it, as those of a player who has reached the day's limit do to a boss.
    /// </summary>
    public Predicate<Fighter>? IsProofAgainst { get; set; }

    /// <summary>Milliseconds after its death, another of its kind stands at its home; 0 for never.</summary>
    public long ComesBackAfter { get; set; }
}
