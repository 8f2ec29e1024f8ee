/*
 * Plain mutable data; a new one has minLv 1 and maxLv 0, a range that holds no level until filled
 * in.
 */
namespace Kel;

/// <summary>A summary of some team.</summary>
public sealed class TeamInfo
{
    public long teamID;
    public int tarType;
    public int serverID;
    public int target;
    public string leaderName = "";
    public int minLv = 1;
    public int maxLv;
    public bool isJoin;
    public readonly RelationTable userTeamList = [];
}
