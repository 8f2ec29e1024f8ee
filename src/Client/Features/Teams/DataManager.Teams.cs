/*
 * Keeps team players' points by id and the team invitations until ForgetTeam empties both.
 */
namespace Kel;

public sealed partial class DataManager
{
    public readonly Dictionary<long, Vector3> teamPlayerPoint = [];
    public readonly List<Team_Invite> teamInvite = [];

    [Clears]
    private void ForgetTeam()
    {
        teamPlayerPoint.Clear();
        teamInvite.Clear();
    }
}
