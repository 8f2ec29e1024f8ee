namespace Kel;

/// <summary>
/// What the server keeps of a role's controls: the skill of each button, and from 30 on how it fights by itself.
/// </summary>
public enum HotKetType
{
    SkillNorml = 0,
    Skill_1 = 1,
    Skill_2 = 2,
    Skill_3 = 3,
    Skill_4 = 4,
    Skill_5 = 5,
    Skill_6 = 6,

    /// <summary>1: takes medicine.</summary>
    Fightautomed = 30,

    /// <summary>The percentage of health at which it takes the first medicine.</summary>
    AutoRecoverHp = 31,

    /// <summary>The same for the second.</summary>
    Fightautomed2 = 32,

    /// <summary>The first medicine.</summary>
    DefautGoodID = 33,

    /// <summary>The second medicine.</summary>
    Fightautomed2good = 34,

    /// <summary>Bits: 1 around the starting point, 2 nearby, 4 the whole map.</summary>
    AutoFightDis = 35,

    /// <summary>A bit for each quality of equipment that it takes apart.</summary>
    AutoResolveType = 36,

    /// <summary>1: revives on the spot with an item.</summary>
    FightautoDiscover = 37,

    /// <summary>1: changes into a hero that is ready.</summary>
    AutoFightHero = 38,

    AutoBuyDrug = 39,
    AutoBuyDrugID = 40,
    NoShow = 41,
    DailyQuest = 42,

    /// <summary>1: goes on with quests when idle.</summary>
    AutoOnHook = 50,
}
