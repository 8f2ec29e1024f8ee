namespace Kel;

/// <summary>
/// What a change record of the server is about. The numbers that are missing change nothing in the client.
/// </summary>
public enum AttributeCode
{
    Level = 1,

    /// <summary>Renames only an object that has not been built.</summary>
    Name = 2,
    Cultivation = 6,
    Speed = 7,
    Hp = 8,
    Mount = 9,
    MaxHp = 10,

    /// <summary>In hundredths.</summary>
    Scale = 11,
    DefaultMount = 12,
    HeroSpirit = 13,
    ExpBead = 14,
    Realm = 15,
    Avatar = 16,
    OwnerId = 17,
    OwnerName = 18,
    BattleHero = 20,
    Faction = 22,
    Treasure = 23,
    Team = 24,
    ExpPillsUsed = 26,
    ExpBeadsUsed = 27,
    ExpPillLimit = 28,
    ExpBeadLimit = 29,
    VipLevel = 30,
    PkMark = 31,
    VipExp = 32,
    EquipmentStars = 33,
    TrialVip = 35,
    RuneTowerFloor = 37,
    ShownName = 38,
    Spouse = 39,
    EscortQuest = 40,
}

/// <summary>What a change record of the client is about.</summary>
public enum ReportCode
{
    OpenedFunctions = 3,
    GuideDone = 26,
}
