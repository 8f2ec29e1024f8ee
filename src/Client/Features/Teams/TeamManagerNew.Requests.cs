using com.proto;

namespace Kel;

// What the team's windows ask of the server, the lists of teams, and where the team centre starts.
public sealed partial class TeamManagerNew
{
    public const int PlayerLooksForTeam = 1;
    public const int TeamLooksForMembers = 2;

    /// <summary>"page,type,target": where the team centre is to start. Write it just before opening that.</summary>
    public string startSequence = "";

    /// <summary>The listed teams, by <see cref="KeyOf"/>.</summary>
    public readonly OrderedDictionary<string, List<Organization>> orgDic = [];

    /// <summary>All that are listed, but the one that the player leads.</summary>
    internal IEnumerable<Organization> OtherTeams =>
        orgDic.Values.SelectMany(teams => teams).Where(team => team.id != OwnId);

    public static string KeyOf(int type, int target) => $"{type}-{target}";

    public int GetTotalType() => StartNumber(0);

    public int GetSecondaryType() => StartNumber(1);

    public int GetDetailedTarget() => StartNumber(2);

    public void ResetStartSequence() => startSequence = "";

    /// <summary>Founds a team, or changes the one that the player leads.</summary>
    public void OnReqCreateOrganization(int maxNum, int sonType, int target, int minLevel, int maxLevel, bool onlyInvite) =>
        new ReqCreateOrganizationMessage
        {
            type = RelationType.Team,
            sonType = sonType,
            target = target,
            minLevel = minLevel,
            maxLevel = maxLevel,
            onlyInvite = onlyInvite,
            maxNum = maxNum,
        }.Send();

    /// <summary>Founds a team of five that all levels from that one on may ask to join.</summary>
    public void CreateTeam(int type = 0, int target = 0, int minLevel = 1)
    {
        isCreate = true;
        OnReqCreateOrganization(
            UserTeamInfo.UsualSize, type, target, minLevel, MapObject.MaxPeakLevel, onlyInvite: true);
    }

    public void OnReqOrganizationListMessage(int sonType, int target)
    {
        lastTimeReq = GameApp.ServerTime;
        new ReqOrganizationListMessage { type = RelationType.Team, sonType = sonType, target = target }.Send();
    }

    /// <param name="model"><see cref="PlayerLooksForTeam"/> or <see cref="TeamLooksForMembers"/>.</param>
    /// <param name="respond">Starts it; false stops it.</param>
    public void OnReqAutoRequiredMessage(int model, bool respond, int targetType, int target) =>
        new ReqAutoRequiredMessage
        {
            type = model,
            respond = respond,
            time = GameApp.ServerTime,
            tragetType = targetType,
            traget = target,
        }.Send();

    /// <summary>Invites a player. The server forms a team if there is none.</summary>
    public void OnReqClickInteractMessage(long playerId)
    {
        if (uti is { isLeader: false }) TeamText.OnlyLeaderInvites.Toast();
        else if (GetTeamMemberById(playerId) is not null) TeamText.MemberAlready.Toast();
        else new ReqClickInteractMessage { type = InteractType.InviteTeam, targetID = playerId, targetUserId = OwnId }.Send();
    }

    public static Readiness Inviting =>
        Readiness.When(Instance.uti is not { isLeader: false }, TeamText.OnlyLeaderInvites).Then(Readiness.When(HasRoom, TeamText.Full));

    internal static bool HasRoom => Instance.uti is not { } team || team.teamMember.Count < team.teamState;

    /// <summary>A member of one team joins no other.</summary>
    public static Readiness Joining => Readiness.When(Instance.uti is null, TeamText.InATeamAlready);

    /// <summary>Asks to join a team.</summary>
    public void OnReqClickOhterInteractMessage(long teamId)
    {
        if (uti is not null)
        {
            TeamText.InATeamAlready.Toast();
            return;
        }

        new ReqClickInteractMessage { type = InteractType.RequireTeam, targetID = teamId, targetUserId = OwnId }.Send();
        Log.Error("请求加入他人的队伍");
    }

    public void SetOrgList(List<Organization> teams)
    {
        orgDic.Clear();
        foreach (IGrouping<string, Organization> alike in teams.GroupBy(team => KeyOf(team.type, team.traget)))
        {
            orgDic[alike.Key] = [.. alike];
        }

        DelegateManager.OnReturnOrganizationList?.Invoke();
    }

    public List<Organization> GetOrgListByKeys(string key) => orgDic.GetValueOrDefault(key) ?? [];

    internal void StopTeamMatching()
    {
        if (IsMatching && uti is { } team)
            OnReqAutoRequiredMessage(TeamLooksForMembers, respond: false, team.type, team.target);
    }

    internal void AskToQuit() => WindowMessageTips.Confirm((int)TeamText.AskQuit, () =>
    {
        StopTeamMatching();
        quitTeam = true;
        new ReqQuitRelationMessage { type = RelationType.Team }.Send();
    });

    private int StartNumber(int place) =>
        PackedText.IntOrZero(startSequence.Split(',').ElementAtOrDefault(place) ?? "");
}
