namespace Kel;

public sealed partial class DataManager
{
    public readonly Dictionary<long, Vector3> teamPlayerPoint = [];
    public readonly List<Team_Invite> teamInvite = [];
    public long teamLeaderID, teamID;

    public void AddTeamPoint(long playerID, Vector3 point) => teamPlayerPoint[playerID] = point;

    public void DelTeamPoint(long playerID)
    {
        if (!teamPlayerPoint.Remove(playerID)) Log.Warning($"找不到当前这个ID：{playerID}");
    }

    public void CleanTeamPoint() => teamPlayerPoint.Clear();

    // The team has a manager of its own, and nobody has a price on his head, so these four know nothing.
    public bool TeamHaveMember(long uID) => false;

    public void ClearTeamData()
    {
    }

    public void UpdateTeamPlayerInfo(long id, int type, long value)
    {
    }
}
