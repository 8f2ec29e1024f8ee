namespace Kel;

/// <summary>An invitation to a team, and who sent it.</summary>
public sealed class Team_Invite
{
    public uint dwReqUserID;
    public string szName = "";
}
