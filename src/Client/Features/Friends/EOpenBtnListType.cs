namespace Kel;

/// <summary>Where the action menu of a player was opened, which decides its entries.</summary>
public enum EOpenBtnListType
{
    EOBLT_Common = 0,
    EOBLT_Friend = 1,
    EOBLT_Enemy = 2,
    EOBLT_Rank = 3,
    EOBLT_Team = 4,
    EOBLT_Recent = 5,
}
