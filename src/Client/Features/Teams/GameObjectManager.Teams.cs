using com.proto;

namespace Kel;

// The first stop of the messages about teams.
public sealed partial class GameObjectManager
{
    [MessageHandler]
    public void OnResOrganizationList(ResOrganizationListMessage message)
    {
        if (message.type == RelationType.Team) TeamManagerNew.Instance.SetOrgList(message.organizations);
    }

    [MessageHandler]
    public void OnResQuitRelation(ResQuitRelationMessage message)
    {
        if (message.type == RelationType.Team) TeamManagerNew.Instance.QuitTeam(message);
    }

    [MessageHandler]
    public void OnResTeamInfo(ResTeamInfoMessage message)
    {
        if (GoodsManager.HasRole) TeamManagerNew.Instance.UserTeamInfoChange(message);
    }

    /// <summary>
    /// A request that was lost with the connection must not word what happens later, and the server says again who invites.
    /// </summary>
    [On]
    private static void ForgetRequests(GameResuming _)
    {
        TeamManagerNew teams = TeamManagerNew.Instance;
        teams.isCreate = false;
        teams.changeTarget = false;
        teams.quitTeam = false;
        teams.inviteTeamIdList.Clear();
    }

    /// <summary>Without a player it begins a ready check; with one, it is that member's answer.</summary>
    [MessageHandler]
    public void OnResSureEntreInstanceMessage(ResSureEntreInstanceMessage message)
    {
        if (TeamManagerNew.Instance is not { uti: not null } teams) return;
        if (message.playerId != 0)
        {
            teams.SureEntre(message);
            return;
        }

        teams.sureList.Clear();
        teams.targetId = message.instanceId;
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Team_Center_Thr);
    }

    [MessageHandler]
    public void OnResAutoRequiredMessage(ResAutoRequiredMessage message)
    {
        TeamManagerNew teams = TeamManagerNew.Instance;
        teams.matchModel = message.type == TeamManagerNew.PlayerLooksForTeam;
        teams.matchType = message.tragetType;
        teams.matchID = message.traget;
        teams.IsMatching = message.respond;
    }

    // The next two messages carry nothing that the player needs.
    [MessageHandler]
    public void OnResClickInteractResult(ResClickInteractResultMessage message) { }

    [MessageHandler]
    public void OnReqDeliver(ReqDeliverMessage message) { }

    [MessageHandler]
    public void OnResUpdateRequireTeamMessage(ResUpdateRequireTeamMessage message) =>
        DelegateManager.OnHavePlayerApplyFor?.Invoke();

    private static void UpdateTeamMembers(ResRelationListUpdateMessage message)
    {
        foreach (com.proto.RelationObject update in message.result ? message.reObjs : [])
        {
            TeamManagerNew.Instance.AddNewTeamMember2(RelationObject.From(update));
        }

        foreach (long id in message.result ? [] : message.delIDs)
        {
            TeamManagerNew.Instance.MemberGetOut(id);
            Log.Info($"移除成员：{id}");
        }
    }
}
