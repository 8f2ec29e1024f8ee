namespace Kel;

public sealed partial class DataManager
{
    public readonly Dictionary<long, Vector3> teamPlayerPoint = [];
    public readonly List<Team_Invite> teamInvite = [];

    // The team has a manager of its own, so this one knows nothing.
    public bool TeamHaveMember(long uID) => false;

    [Clears]
    private void ForgetTeam()
    {
        teamPlayerPoint.Clear();
        teamInvite.Clear();
    }
}
