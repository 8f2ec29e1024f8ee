using com.proto;

namespace Kel;

/// <summary>
/// The one store of the local player's team. Only the server's messages change it, and events tell the windows.
/// </summary>
public sealed partial class TeamManagerNew : Singleton<TeamManagerNew>
{
    /// <summary>The members of a team of this type are updated field by field, and redraw no card.</summary>
    private const int QuietType = 1;

    /// <summary>None outside a team.</summary>
    public UserTeamInfo? uti;

    /// <summary>The dungeon of the running ready check.</summary>
    public int targetId;

    /// <summary>The team's page is to open on its invitations.</summary>
    public bool isOpenInvite;

    // Set just before a request, these choose the tip for its answer.
    public bool isCreate;
    public bool changeTarget;
    public bool quitTeam;
    public readonly List<long> removeIdList = [];

    // Moments of the server's clock.
    public long lastTimeReq;
    public long lastTimeInvite;
    public long lastTimeRecruit;

    /// <summary>The members of the last snapshot.</summary>
    public readonly List<RelationObject> list = [];

    public List<PlayerSnap> applyList = [];

    /// <summary>The answers of the ready check by player id: true for ready.</summary>
    public readonly Dictionary<long, bool> sureList = [];

    /// <summary>The player looks for a team, and not the team for members.</summary>
    public bool matchModel;

    public int matchType;
    public int matchID;

    private bool isMatching;

    public bool IsMatching
    {
        get => isMatching;
        set
        {
            isMatching = value;
            DelegateManager.OnUserTeamMatchingChange?.Invoke(value);
        }
    }

    internal static long OwnId => GameApp.Account.SelectPlayerID;

    /// <summary>A member's record, as listed with that team.</summary>
    internal static RelationObject Member(PlayerSnap snap, int type, long teamId)
    {
        var member = RelationObject.From(snap);
        member.type = type;
        member.teamId = teamId;
        return member;
    }

    internal static string TargetName(int target) =>
        target == 0
            ? TeamText.NoTarget.Format()
            : LanguageTemplateData.GetString(TeamTemplateData.GetTargetLanguage(target));

    /// <summary>Whoever still holds this one finds it empty.</summary>
    public override void Clear()
    {
        uti?.teamMember.Clear();
        uti = null;
        startSequence = "";
        isCreate = changeTarget = quitTeam = isMatching = false;
        lastTimeReq = lastTimeInvite = lastTimeRecruit = 0;
        removeIdList.Clear();
        applyList.Clear();
        orgDic.Clear();
        sureList.Clear();
        inviteTeamIdList.Clear();
        base.Clear();
    }

    /// <summary>The leader first, then the strongest; null outside a team.</summary>
    public List<RelationObject>? GetTeamMember() => uti is { } team
        ? [.. team.teamMember.Values
            .OrderBy(member => member.id != team.teamID)
            .ThenByDescending(member => member.fight)
            .ThenByDescending(member => member.level)]
        : null;

    public RelationObject? GetTeamMemberById(long playerId) => uti?.teamMember.GetValueOrDefault(playerId);

    /// <summary>0 without a team, 1 as a member, 2 as its leader.</summary>
    public int JudeUserTeamStatus() => uti is null ? 0 : uti.isLeader ? 2 : 1;

    /// <summary>0 without a team, 1 in one.</summary>
    public int JudgeUserRankOrTeamState() => uti is null ? 0 : 1;

    /// <summary>1 in a team of five, else 2.</summary>
    public int GetUserRankOrTeamState() => uti?.teamState == UserTeamInfo.UsualSize ? 1 : 2;

    /// <summary>The one message for a team that is formed, joined or changed. It removes no member.</summary>
    public void UserTeamInfoChange(ResTeamInfoMessage message)
    {
        if (uti is null) EnterTeam(message);
        else UpdateTeam(uti, message);
    }

    public void ChangeTeamBaseMsg(ResTeamInfoMessage message)
    {
        if (uti is not { } team) return;

        // The team's page would take an older choice for a wish, and go back to it.
        if (message.target != team.target && message.target != GetDetailedTarget()) ResetStartSequence();

        team.teamState = message.maxNum;
        team.teamID = message.id;
        team.serverId = message.server;
        team.leaderName = message.captainName;
        team.type = message.type;
        team.target = message.target;
        team.minLv = message.minLevel;
        team.maxLv = message.maxLevel;
        team.isInvite = message.onlyInvite;
        team.isLeader = message.id == OwnId;
    }

    public void AddNewTeamMember(RelationObject member)
    {
        if (uti is null) return;
        if (GetTeamMemberById(member.id) is not { } known)
        {
            Admit(uti, member);
            return;
        }

        // A snapshot carries no hit points.
        if (member.maxHp == 0)
        {
            member.hp = known.hp;
            member.maxHp = known.maxHp;
        }

        if (known.isOnline != member.isOnline) known.isOnline = member.isOnline;
        else if (member.type != QuietType) uti.teamMember[member.id] = member;
        else
        {
            known.hp = member.hp;
            known.maxHp = member.maxHp;
            known.fight = member.fight;
            known.teamId = member.teamId;
            known.userId = member.userId;
            known.level = member.level;
        }

        AnnounceChange(member);
    }

    /// <summary>Takes only the hit points of a known member.</summary>
    public void AddNewTeamMember2(RelationObject member)
    {
        if (uti is null) return;
        if (GetTeamMemberById(member.id) is not { } known)
        {
            Admit(uti, member);
            return;
        }

        known.hp = member.hp;
        known.maxHp = member.maxHp;
        AnnounceChange(member);
    }

    public void MemberGetOut(long playerId)
    {
        if (uti is not { } team) return;

        if (team.teamMember.Remove(playerId, out RelationObject? member))
        {
            (removeIdList.Remove(playerId) ? TeamText.MemberRemoved : TeamText.MemberLeft).ToastWith(Markup.Escape(member.name));
            DelegateManager.OnTeamMemberGetOut?.Invoke(playerId);
        }

        if (playerId == OwnId) team.teamMember.Clear();
    }

    /// <summary>
    /// A refusal changes nothing. After a reconnect the server says it also to those who have no team.
    /// </summary>
    public void QuitTeam(ResQuitRelationMessage message)
    {
        bool wasAsked = quitTeam;
        quitTeam = false;
        if (!message.result || uti is null) return;

        (wasAsked ? TeamText.Quit : TeamText.Expelled).Toast();
        uti = null;
        applyList = [];
        DelegateManager.OnTeamDissolution?.Invoke();
        DelegateManager.UpdateLeaderStaet?.Invoke(false);
    }

    public void ApplyListChange(List<PlayerSnap> applicants)
    {
        applyList = applicants;
        DelegateManager.OnTeamApplyForList?.Invoke(applicants);
    }

    public void SureEntre(ResSureEntreInstanceMessage message)
    {
        sureList[message.playerId] = message.sure;
        DelegateManager.OnTeamDungeonsConfirm?.Invoke(message.sure);
    }

    private static void Admit(UserTeamInfo team, RelationObject member)
    {
        if (member.id != OwnId && member.id != team.teamID) TeamText.MemberJoined.ToastWith(Markup.Escape(member.name));
        team.teamMember[member.id] = member;
        Log.Info($"新加成员：{member.id}");
        DelegateManager.OnTeamAddNewMember?.Invoke(member);
    }

    private static void AnnounceChange(RelationObject member)
    {
        DelegateManager.OnTeamMemberMsgChange?.Invoke(member.id);
        if (member.type != QuietType) DelegateManager.OnTeamRefreshUI?.Invoke(member.id);
    }

    private static void AnnounceTeam(UserTeamInfo team, bool isNew)
    {
        DelegateManager.OnCreateTeamOrChangeTarget?.Invoke(isNew);
        DelegateManager.UpdateLeaderStaet?.Invoke(team.isLeader);
    }

    private void EnterTeam(ResTeamInfoMessage message)
    {
        if (isCreate) TeamText.Created.Toast();
        else if (message.id != OwnId) TeamText.Joined.ToastWith(Markup.Escape(message.captainName));
        isCreate = false;

        UserTeamInfo team = uti = new UserTeamInfo();
        ChangeTeamBaseMsg(message);
        TakeMembers(message);
        if (IsMatching) OnReqAutoRequiredMessage(PlayerLooksForTeam, respond: false, matchType, matchID);
        AnnounceTeam(team, isNew: true);
    }

    private void UpdateTeam(UserTeamInfo team, ResTeamInfoMessage message)
    {
        if (changeTarget) TeamText.TargetChanged.Toast();
        changeTarget = false;

        if ((team.teamState, team.teamID, team.serverId, team.leaderName, team.type, team.target, team.minLv, team.maxLv, team.isInvite)
            != (
                message.maxNum, message.id, message.server, message.captainName, message.type,
                message.target, message.minLevel, message.maxLevel, message.onlyInvite))
        {
            if (message.id != team.teamID && message.id == OwnId) TeamText.YouLead.Toast();
            else if (message.id != team.teamID)
            {
                TeamText.OtherLeads.ToastWith(Markup.Escape(GetTeamMemberById(message.id)?.name ?? message.captainName));
            }

            ChangeTeamBaseMsg(message);
            AnnounceTeam(team, isNew: false);
        }

        TakeMembers(message);
        if (team.teamMember.Count >= team.teamState) StopTeamMatching();
        ApplyListChange(message.candidateObjects);
    }

    private void TakeMembers(ResTeamInfoMessage message)
    {
        list.Clear();
        list.AddRange(message.playerSnaps.Select(snap => Member(snap, message.type, message.id)));
        list.ForEach(AddNewTeamMember);
    }
}
