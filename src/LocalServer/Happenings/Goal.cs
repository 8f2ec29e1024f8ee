namespace Kel.LocalServer;

/// <summary>
/// What a deed is and an objective asks for. Clients know the numbers below 100; the server's own tables use the names.
/// </summary>
public enum Goal
{
    Talk = 0,

    /// <summary>Using the function whose id is the key, where no other kind says it.</summary>
    Function = 1,

    /// <summary>Key: the monster.</summary>
    Kill = 2,

    /// <summary>Staying to the end of a match. Key: its size. Level: the wins so far.</summary>
    Battle = 3,
    Gather = 4,
    UseItem = 12,
    Level = 18,

    /// <summary>Level: how many there are now.</summary>
    Friends = 20,

    /// <summary>Handing in a quest. Key: its kind.</summary>
    Quests = 22,

    /// <summary>Staying to the end of a fight. Level: the wins so far.</summary>
    Ladder = 23,

    /// <summary>Key: the skill. Level: its new one.</summary>
    RaiseSkill = 26,

    /// <summary>Winning or sweeping one. Key: the dungeon. Level: the floor of a tower.</summary>
    Dungeon = 29,

    /// <summary>Level: the number of nodes reached.</summary>
    Realm = 30,

    /// <summary>Key: the slot. Level: its new one.</summary>
    Strengthen = 31,

    /// <summary>Level: that of the gem.</summary>
    Inlay = 32,
    Recast = 33,

    /// <summary>Key: the hero. Level: its new one.</summary>
    HeroLevel = 34,

    /// <summary>Joining or founding one.</summary>
    Guild = 36,
    Loot = 43,

    /// <summary>Key: the monster, which has to be beaten first.</summary>
    Catch = 44,

    /// <summary>Of equipment. Level: the stars it has now.</summary>
    Star = 100,
    Compound,
    Resolve,
    Title,
    Fashion,

    /// <summary>Activating one. Key: the hero.</summary>
    Hero,

    /// <summary>Key: the hero. Level: its stars.</summary>
    HeroStar,

    /// <summary>Gaining one. Key: the mount.</summary>
    Mount,

    /// <summary>Level: the number of steps taken.</summary>
    MountGrade,

    /// <summary>Level: the weapon's new one.</summary>
    MagicWeaponLevel,

    /// <summary>Setting or raising one. Level: the rune's.</summary>
    Rune,

    /// <summary>Activating or raising one. Level: the artifact's.</summary>
    Artifact,

    /// <summary>Founding or joining one.</summary>
    Team,
    Donate,
    GuildBoss,

    /// <summary>Choosing one. Key: the camp.</summary>
    Camp,
    Worship,

    /// <summary>Staying to the end of a camp battle, of TianYi or of a melee. Key: its map.</summary>
    OpenBattle,

    /// <summary>Winning one. Key: its map.</summary>
    OpenBattleWon,

    /// <summary>In a shop or the mall. Key: the item.</summary>
    Buy,

    /// <summary>Putting up or buying a lot.</summary>
    Auction,

    /// <summary>Level: the new one.</summary>
    Vip,

    /// <summary>A proposal that is accepted. Key: the bride price.</summary>
    Marry,

    /// <summary>Eating at a table of a wedding feast.</summary>
    Feast,

    /// <summary>Waking or raising the wedding ring. Level: its new one.</summary>
    Ring,

    /// <summary>Times: the rockets.</summary>
    Fireworks,
    Wish,

    /// <summary>Buying a share of the lucky shop.</summary>
    SnapUp,

    /// <summary>Exchanging collected words.</summary>
    Words,

    /// <summary>Key: its row of the boss table.</summary>
    Boss,

    /// <summary>Key: the item. Times: how many.</summary>
    Gain,

    /// <summary>Key: the item. Times: how many.</summary>
    Spend,

    /// <summary>Claiming anything in the welfare window. Key: the tab or list.</summary>
    Welfare,

    /// <summary>Key: the kind of hunt. Times: the draws.</summary>
    TreasureHunt,

    /// <summary>Staying to the end of one. Level: the wins in a row.</summary>
    PeakFight,

    /// <summary>Times: the points.</summary>
    Liveness,
    Treasure,
}
