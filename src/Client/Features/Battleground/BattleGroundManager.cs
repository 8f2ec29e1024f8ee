namespace Kel;

/// <summary>The battleground match that the player takes part in.</summary>
public sealed partial class BattleGroundManager : Singleton<BattleGroundManager>
{
    /// <summary>The players on the local player's side; empty without a match.</summary>
    public HashSet<long> OwnSide { get; } = [];

    public int BattleType { get; set; }

    public int CurrentBlueScore { get; set; }

    public int CurrentRedScore { get; set; }

    public bool IsMyTeammate(long playerId) => OwnSide.Contains(playerId);
}
