using com.proto;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class BattleGroundManager
{
    /// <summary>1 for side a, 2 for side b, 0 for neither.</summary>
    public int GetPlayerBattleSide(long playerId) =>
        Among(MatchData?.aBaseInfo, playerId) is not null ? 1 : Among(MatchData?.bBaseInfo, playerId) is not null ? 2 : 0;

    /// <summary>Side b for a player who is on neither.</summary>
    public List<PlayerAttribute>? GetSelfList() =>
        MatchData is not { } match ? null : GetSelf(match.aBaseInfo) ? match.aBaseInfo : match.bBaseInfo;

    public bool GetTeam(long ID) => Among(GetSelfList(), ID) is not null;
}
