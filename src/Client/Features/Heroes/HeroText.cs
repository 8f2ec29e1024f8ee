/*
 * Defines the tabs and states of heroes and names the language rows that the hero features show.
 * The order of HeroState carries meaning, since GetHeroListRuleOne sorts by it.
 */
namespace Kel;

/// <summary>The tabs of the hero window.</summary>
public enum HeroTotalType { AllBt, UpgradeBt, UpStarBt, HeroSkillBt, PassiveBt, LoveBt, normal = 1000 }

/// <summary>What <see cref="HeroManager.GetHeroState"/> says of a hero.</summary>
public enum HeroState { Activatable, InBattle, Resting, Locked }

/// <summary>
/// Each value is the id of a language row, as SetButton shows by casting it to int for
/// LanguageTemplateData. A changed number therefore shows another text.
/// </summary>
internal enum HeroTexts
{
    Critical = 407,
    WashAgain = 690806,
    WashIsWorse = 690815,
    LockDropsWash = 690816,
    QualityChange = 700173,
    LevelSuffix = 700691,
    Placed = 700915,
    FormCooldown = 700948,
    FormLength = 700949,
    NotYet = 720245,
    Activate = 721016,
    Place = 740022,
    Withdraw = 740023,
    NotReadyToPlace = 740054,
    HighestStar = 740055,
    HighestLevel = 740058,
    CannotTurnNow = 740062,
    Cooling = 740068,
    NoPower = 740069,
    InForm = 740094,
    SkillAtTop = 740942,
    NeedsRealm = 781152,
    BondsNote = 781159,
    BondsTitle = 781160,
    ConditionPrefix = 781184,
    SkillCooldown = 781187,
    QualityRow = 781189,
    LevelBonusRow = 782013,
    StarRow = 782626,
    BondNeeds = 782627,
    Help = 782631,
    SkillNeedsLevel = 782633,
}

/// <summary>What it takes to activate a hero.</summary>
internal enum HeroConditionText
{
    /// <summary>
    /// No row: GetHeroActiveString takes it as the sign that a condition is unknown and returns an
    /// empty text.
    /// </summary>
    None = 0,
    ReachLevel = 700872,
    ReachRealm = 700873,
    FightBattles = 700874,
    RiseToLevel = 700875,
    PassTrials = 700876,
    LogIn = 700877,
    GainContribution = 700878,
    GainExploit = 700879,
    PassTribulations = 700880,
    FinishDailies = 700881,
    ReachNamedRealm = 700882,
    HaveVip = 700910,
    FinishStory = 781146,
    CollectItems = 781149,
}
