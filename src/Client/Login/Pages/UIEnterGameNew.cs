/*
 * Shows the roles on the chosen server and lets the player enter with one, delete one or go on to
 * make another. The selection lives in the account, not in the page, so Draw and UILoginNew see
 * the same one. Draw takes a sorted copy into _roles, and card names hold an index into it, so
 * clicks and arrow keys both end in Choose. Deleting takes two steps: SendReqDeletePlayer notes
 * the id and sends the request, and ResDeletePlayer uses that id when the answer comes.
 */
using com.proto;

namespace Kel;

/// <summary>The account's roles on the chosen server: choose one, enter with it, or delete it.</summary>
public sealed class UIEnterGameNew : LoginPage
{
    private const string RolePrefix = "Role_";
    private const int Deleted = 0;

    private RecyclingList Cards => field ??= Find<RecyclingList>("Left/Roles/List");
    private List<PlayerAttribute> _roles = [];
    /// <summary>
    /// Set just before the request is sent, because ResDeletePlayer takes the id from here and
    /// reads only the state from the answer.
    /// </summary>
    private long _doomedId;

    public override LoginWindow Id => LoginWindow.SelectRole;

    private static AccountInfo Account => GameApp.Account;

    public override void Draw()
    {
        _roles = Account.RolesByLastLogin();
        // While there is room, one card more than there are roles is drawn: two roles give three
        // cards, and DrawCard turns the last into the button for a new role.
        Cards.Show(_roles.Count < LoginRules.MostRoles ? _roles.Count + 1 : _roles.Count, DrawCard);
        Find<Label>("Left/Server").Text = App.ChoseServerInfo is { } server ? $"{server.ZoneName} · {server.Name}" : "";
        Find("Chosen").SetActive(Account.SelectPlayer is not null);
        Login.ShowFigure(Account.SelectPlayer is { } chosen ? RoleLook.Of(chosen) : null);
        if (Account.SelectPlayer is not { } role) return;

        Find<Label>("Chosen/Name").Text = role.name;
        Find<Label>("Chosen/Level").Text = LevelAndJob(role);
    }

    public override void Update()
    {
        // With nothing chosen IndexOf gives -1, so the down key lands on the first role and the up
        // key does nothing.
        if (ArrowStep is not 0 and int step) Choose(_roles.IndexOf(Account.SelectPlayer!) + step);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (NumberOf(name, RolePrefix) is { } index) Choose((int)index);
        if (name == "Btn_New") Login.ShowLoginWindow(LoginWindow.CreateRole);
        if (name == "Btn_Back") Login.ShowLoginWindow(LoginWindow.SelectedServer);
        if (name == "Btn_Enter") EnterGame();
        if (name == "Btn_Delete" && Account.SelectPlayer is { } role) AskToDelete(role);
    }

    public void SendReqDeletePlayer(long playerId) => Login.Session.Ask(() =>
    {
        _doomedId = playerId;
        new ReqDeletePlayerMessage { userid = App.CurUserID, playerid = playerId }.Send();
        Log.Info($"发送删除请求:playerid={playerId},userid={App.CurUserID}");
    });

    public void ResDeletePlayer(ResDeletePlayerMessage answer)
    {
        Log.Info($"删除角色是否成功={answer.state}:");
        if (answer.state != Deleted)
        {
            Login.Tell(LoginText.NotDeleted.Format());
            return;
        }

        Account.AllPlayer.Remove(_doomedId);
        // The first entry may only be taken when a role is left, hence the test. The choice then
        // falls on the role that logged in latest.
        if (Account.AllPlayer.Count == 0) Account.Clear();
        else Account.SelectPlayer = Account.RolesByLastLogin()[0];
        // Comes after the removal, so that the roles are noted as they now stand.
        ServerChoice.NoteRoles();
        Login.ShowLoginWindow(Account.SelectPlayer is null ? LoginWindow.CreateRole : LoginWindow.SelectRole);
    }

    private static string LevelAndJob(PlayerAttribute role) =>
        LoginText.LevelAndJob.Format(role.level, Helper.Instance.GetOccNameByOcc(role.job));

    private void Choose(int index)
    {
        // An index outside the list is ignored, so the arrow keys stop at both ends.
        if (_roles.ElementAtOrDefault(index) is not { } role) return;

        Account.SelectPlayer = role;
        Draw();
    }

    private void EnterGame() => Login.Session.Ask(() =>
    {
        // UICreateNew sets this flag when it asks for a new role, so it has to be reset for
        // entering with an existing one.
        MsgManager.Instance.isNewRole = false;
        MsgManager.Instance.SendLoginServer();
    });

    private void AskToDelete(PlayerAttribute role) => WindowMessageTips.ConfirmFinal(
        LoginText.DeleteQuestion.Format(Markup.Escape(role.name), role.level),
        () => SendReqDeletePlayer(role.id),
        LoginText.Delete.Format());

    private void DrawCard(SceneObject card, int index)
    {
        PlayerAttribute? role = _roles.ElementAtOrDefault(index);
        // The card's name decides what a click does: "Role_1" chooses the second role, while
        // "Btn_New" opens role creation.
        card.Name = role is null ? "Btn_New" : $"{RolePrefix}{index}";
        card.Find("Empty")!.SetActive(role is null);
        card.Find("Role")!.SetActive(role is not null);
        card.Find("Select")!.SetActive(role is not null && role.id == Account.SelectPlayerID);
        if (role is null) return;

        card.Part<Sprite>("Role/Head/Icon").SpriteName = Helper.Instance.GetHeadIconByOcc(role.job, role.sex);
        card.Write("Role/Name", role.name);
        card.Write("Role/Level", LevelAndJob(role));
        // The mark for the last login goes to the first card, as the list is sorted that way, and
        // is left out when there is only one role.
        card.Find("Role/Last")!.SetActive(index == 0 && _roles.Count > 1);
    }
}
