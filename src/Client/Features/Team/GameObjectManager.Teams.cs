using com.proto;

namespace Kel;

// The first stop of the messages about teams.
public sealed partial class GameObjectManager
{
    // LATER(teams): OnResOrganizationList, for the type Team: TeamManagerNew.Instance.SetOrgList(message.organizations)
    // LATER(teams): OnResQuitRelation, for the type Team: TeamManagerNew.Instance.QuitTeam(message), then uti?.teamMember is emptied
    // LATER(teams): OnResTeamInfo: TeamManagerNew.Instance.UserTeamInfoChange(message)
    // LATER(teams): OnResSureEntreInstanceMessage, in a team: SureEntre(message), or for playerId 0 clear sureList, set targetId, open UI_Team_Center_Thr
    // LATER(teams): OnResAutoRequiredMessage: the team manager's matchModel, matchType, matchID and IsMatching

    [MessageHandler]
    public void OnResUpdateRequireTeamMessage(ResUpdateRequireTeamMessage message) => DelegateManager.OnHavePlayerApplyFor?.Invoke();

    /// <summary>Asks the team's leader to do something to a player.</summary>
    public void RequestLeaderToGetSomeOne(long id, InteractType eType) => new ReqDeliverMessage
    {
        type = eType,
        targetID = id,
        playerSnap = new PlayerSnap(),
        deliver = GameApp.Account.SelectPlayerID,
        deliverName = Player.MainPlayer.Name,
    }.Send();
}
