namespace Kel;

/// <summary>The local player's team.</summary>
public sealed class UserTeamInfo
{
    public const int UsualSize = 5;

    /// <summary>The most members that it takes.</summary>
    public int teamState = UsualSize;

    /// <summary>The leader's player id.</summary>
    public long teamID;

    public int serverId;
    public string leaderName = "";
    public int type;

    /// <summary>A <see cref="TeamTemplate.q_function_id"/>; 0 for none.</summary>
    public int target;

    public int minLv;
    public int maxLv;

    /// <summary>Nobody joins without the leader's word.</summary>
    public bool isInvite;

    /// <summary>By player id, in the order of their coming; the local player among them.</summary>
    public readonly RelationTable teamMember = [];

    public bool isLeader;
}
