namespace Kel.LocalServer;

public enum HeroText
{
    NotOwned = 1180101,
    NotYetWon = 1180102,
    HighestLevel = 1180103,
    RealmTooLow = 1180104,
    WrongItem = 1180105,
    HighestStar = 1180106,
    SkillAtTop = 1180107,
    LevelTooLow = 1180108,
    NothingToSave = 1180109,
    OneStaysUnlocked = 1180110,
    NotInBattle = 1180111,
    StillResting = 1180112,
    InForm = 740094,
    NoPower = 740069,
    NotNow = 740062,
}

public sealed record HeroActivated(Character Character, int Hero) : IDeed
{
    public Deed Deed => new(Character, Goal.Hero, Hero);
}

public sealed record HeroRaised(Character Character, int Hero, int Level) : IDeed
{
    public Deed Deed => new(Character, Goal.HeroLevel, Hero, Level) { IsMeasure = true };
}

public sealed record HeroStarred(Character Character, int Hero, int Stars) : IDeed
{
    public Deed Deed => new(Character, Goal.HeroStar, Hero, Stars);
}

/// <summary>A player has taken a hero's form.</summary>
public sealed record HeroFormTaken(Character Character, int Hero) : IDeed
{
    internal const int Function = 110;

    public Deed Deed => new(Character, Goal.Function, Function);
}

/// <summary>A hero that a character has activated.</summary>
public sealed class OwnedHero
{
    public long Id { get; init; }
    public int ModelId { get; init; }
    public int Level { get; set; } = 1;
    public int Star { get; set; }
    public int Exp { get; set; }

    /// <summary>Of the skills that have been raised.</summary>
    public Dictionary<int, int> SkillLevels { get; init; } = [];

    /// <summary>By slot: keys of <c>srv_HeroPassive</c>.</summary>
    public List<int> Passives { get; set; } = [];

    /// <summary>What the last wash has offered, by slot; empty when there is nothing to save.</summary>
    public List<int> Washed { get; set; } = [];

    public SortedSet<int> LockedSlots { get; init; } = [];

    /// <summary>
    /// When its last form was due to end. An early end leaves it, which is how the client knows of one.
    /// </summary>
    public long FormEndsAt { get; set; }

    public long ReadyAt { get; set; }
}

public sealed partial class Character
{
    public List<OwnedHero> Heroes { get; init; } = [];

    /// <summary>The model id of the hero in the one battle groove; 0 for none.</summary>
    public int BattleHero { get; set; }

    /// <summary>What a hero's form is paid with.</summary>
    public int HeroPower { get; set; }

    /// <summary>When the cooldown that all heroes share is over.</summary>
    public long HeroesReadyAt { get; set; }

    public OwnedHero? HeroOf(int modelId) => Heroes.Find(hero => hero.ModelId == modelId);
}

public sealed partial class Player
{
    /// <summary>The hero whose form it has.</summary>
    public OwnedHero? Form { get; internal set; }

    /// <summary>What its client was last told of the heroes that it lacks.</summary>
    internal List<(int Hero, long Progress, bool IsMet)> KnownConditions { get; set; } = [];
}
