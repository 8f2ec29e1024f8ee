/*
 * Shows two lists in one window: teams, asked of the server by ReqTeamList and drawn once
 * OnReturnOrganizationList is called, and players without a team, read at once from the map
 * objects with no request. ShowPanel opens on the teams. Both drawing methods go through Choose,
 * which records the visible list in curtype, and Button_Refresh follows that field to decide
 * between asking the server again and rereading the map.
 */
namespace Kel;

/// <summary>The page of the teams around, which the server lists, and of the players around who are in none.</summary>
public sealed class UITeamNearby : Window
{
    private const int Players = 0;
    private const int TeamsAround = 1;
    private const int NearbyType = -1;

    private SceneObject Panel_Team => field ??= Find("Panel_Team");
    private SceneObject Panel_Player => field ??= Find("Panel_Player");
    private int curtype = TeamsAround;

    private static TeamManagerNew Teams => TeamManagerNew.Instance;

    public void ShowPanel()
    {
        SetActive(true);
        Find("Button_createTeam").SetActiveScale(Teams.uti is null);
        Find("Button_quit").SetActiveScale(Teams.uti is not null);
        ReqTeamList();
        Teams.ResetStartSequence();
    }

    public void ReqTeamList()
    {
        // The rows are not touched here; they change when the reply leads to ShowNearTeam.
        Teams.OnReqOrganizationListMessage(NearbyType, 0);
        Find<Toggle>("Button_Team").Value = true;
    }

    public void OnReturnOrganizationList() => ShowNearTeam();

    public void ShowNearTeam()
    {
        Choose(TeamsAround);
        TeamRows.Show(Panel_Team, [.. Teams.OtherTeams], static (row, team) => TeamRows.ShowTeam(row, team));
    }

    public void ShowNearPlayer()
    {
        Choose(Players);
        // The pattern also fails when person is null, which is why the row code below can use
        // person without a check.
        var alone = GameObjectManager.Instance.GetMapObjectsData(static snapshot =>
            snapshot is { type: (int)ObType.Player, person.teamId: 0 } && snapshot.id != Player.MainPlayer.ID);
        TeamRows.Show(Panel_Player, alone, static (row, snapshot) =>
        {
            com.proto.PlayerAttribute person = snapshot.person!;
            row.SetID(snapshot.id);
            TeamRows.ShowPerson(
                row, new RelationObject { name = person.name, job = person.job, modelId = person.modelId, level = person.level });
            TeamRows.ShowInvited(row.Find("InvateBtn"), isInvited: false);
        });
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Button_createTeam": Teams.CreateTeam(); break;
            case "Button_quit": Teams.AskToQuit(); break;
            case "InvateBtn": TeamRows.Invite(obj); break;
            case "Button_Player":
            // The condition belongs to Button_Refresh alone; while the teams are shown, that click
            // falls through to the next case.
            case "Button_Refresh" when curtype == Players: ShowNearPlayer(); break;
            case "Button_Team" or "Button_Refresh": ReqTeamList(); break;
            case "Button_join" when obj.Row()?.ID is { } team: Teams.OnReqClickOhterInteractMessage(team); break;
        }
    }

    private void Choose(int list)
    {
        curtype = list;
        Panel_Team.SetActive(list == TeamsAround);
        Panel_Player.SetActive(list == Players);
        Find<Toggle>(list == Players ? "Button_Player" : "Button_Team").Value = true;
    }
}
