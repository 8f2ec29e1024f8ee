namespace Kel;

public sealed class UserTeamInfo
{
    public bool isLeader;

    /// <summary>By player id.</summary>
    public readonly Dictionary<long, RelationObject> teamMember = [];
}

/// <summary>The local player's team.</summary>
public sealed partial class TeamManagerNew : Singleton<TeamManagerNew>
{
    /// <summary>None outside a team.</summary>
    public UserTeamInfo? uti;

    public RelationObject? GetTeamMemberById(long playerId) => uti?.teamMember.GetValueOrDefault(playerId);
}
