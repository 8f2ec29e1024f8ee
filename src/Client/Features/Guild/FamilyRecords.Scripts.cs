/*
 * Plain records of families, without logic of their own. DataManager holds the player's own family
 * in one field and the other records in collections. Texts start as empty strings, so they can be
 * shown before any data has come.
 */
namespace Kel;

/// <summary>The player's own family.</summary>
public sealed partial class MytradeInformation
{
    /// <summary>
    /// cleardate resets fields by name, so a new one has to be added there as well if it should be
    /// cleared. DataManager.ClearTrade makes a whole new record and needs no change.
    /// </summary>
    public long unFamilyID, leaderid, money, exp, contribute, Contributegold, Contributestone;
    public int level, maxCount, maxCredit, rank, guildjob, buffid, bufflevel, moneycount, stonecount;
    public string familyName = "", szLeaderName = "", notice = "";
    public bool isJoinWar, isgetbuff;
}

/// <summary>A member of a family.</summary>
public sealed class TradeMemberInfo
{
    public long charid, playerid, uFamilyContribute, contributemax, Contributegold, Contributestone, LaseOutTime;
    public int level, nFightPower, nRank, placeid;
    public byte Occupation, byJob;
    public string szCharName = "", szAlias = "";
    public bool byOnline, isfighter;
}

/// <summary>A family in a list.</summary>
public sealed class TradeInfo
{
    /// <summary>
    /// DataManager has both a list and a dictionary of these, and clears the two together.
    /// </summary>
    public long familyid, WarScore;
    public int familylevel, rank, number, maxnumber;
    public uint camp;
    public string familyName = "";
    public bool IsApplay;
}

/// <summary>A player who asks to join.</summary>
public sealed class AuditTradePlayer
{
    public long playerid;
    public int level, nFightPower, occp;
    public uint nRank;
    public string szApplyerName = "";
}

/// <summary>An invitation to a family.</summary>
public sealed class InviteInformation
{
    public long familyid, inviterid;
    public int familyRank, familyLevel;
    public string familyname = "", invitername = "";
}
