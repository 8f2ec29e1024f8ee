namespace Kel;

public sealed partial class DataManager
{
    public readonly Dictionary<long, Vector3> teamPlayerPoint = [];
    public readonly List<Team_Invite> teamInvite = [];

    // The team has a manager of its own, and nobody has a price on his head, so these four know nothing.
    public bool TeamHaveMember(long uID) => false;
}
