using com.proto;

namespace Kel;

/// <summary>The battleground match that the player takes part in.</summary>
public sealed partial class BattleGroundManager : Singleton<BattleGroundManager>
{
    /// <summary>The players on the local player's side; empty without a match.</summary>
    public HashSet<long> OwnSide { get; } = [];

    public int BattleType { get; set; }

    public int CurrentBlueScore { get; set; }

    public int CurrentRedScore { get; set; }

    /// <summary>None until a match has been found.</summary>
    public ResBattleGroundMappingMessage? MatchData { get; private set; }

    public long BattleGroundId => MatchData?.battleGroundId ?? 0;

    /// <summary>The last match's result.</summary>
    public ResBattleGroundOverInfoHintMessage? ClearingInfo { get; private set; }

    // LATER(battles): OwnSide follows the match's two lists of players
    public void SetMatchData(ResBattleGroundMappingMessage data) => MatchData = data;

    public void SetClearingInfo(ResBattleGroundOverInfoHintMessage data) => ClearingInfo = data;

    public bool IsMyTeammate(long playerId) => OwnSide.Contains(playerId);
}
