/*
 * Greets the player, shows the chosen server with its state, and asks for the account's roles
 * there. LoginToGame sends the question through the session, and ResPlayerListMessage takes the
 * answer, rebuilds the account's roles and picks the next page. Obstacle words the reason why a
 * server doesn't admit anyone, which is shown as a notice but doesn't block the attempt.
 */
using com.proto;

namespace Kel;

/// <summary>Shows the chosen server, and enters it.</summary>
public sealed class UILoginNew : LoginPage
{
    public override LoginWindow Id => LoginWindow.SelectedServer;

    public override void Enter()
    {
        base.Enter();
        // Set after base.Enter, which clears the notice.
        Notice = Obstacle(App.ChoseServerInfo);
    }

    public override void Draw()
    {
        AccountInfo account = GameApp.Account;
        // An SDK nickname comes first, then the guest label after a quick login, and the account
        // name last.
        string name = GameApp.UseSdkLogin && account.nickname != "" ? account.nickname
            : App.bFastLogin ? LoginText.Guest.Format()
            : account.username;
        Find<Label>("Welcome").Text = LoginText.Welcome.Format(name);

        Find("Btn_Server").SetActive(App.ChoseServerInfo is not null);
        if (App.ChoseServerInfo is not { } server) return;

        Find<Label>("Btn_Server/Zone").Text = server.ZoneName;
        Find<Label>("Btn_Server/Name").Text = server.Name;
        Find<ServerStateMark>("Btn_Server/State").Show(server);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Enter") LoginToGame();
        if (name == "Btn_Server") Login.ShowLoginWindow(LoginWindow.SelectServer);
        if (name == "Btn_Switch") App.ReturnLogin(selectRole: false, sendLoginOutMsg: true, CallSdkLoginOut: true);
    }

    /// <summary>Also for a server that is shown as closed: only the gate knows whether it still is.</summary>
    public void LoginToGame()
    {
        if (App.ChoseServerInfo is null) Notice = Obstacle(null);
        else Login.Session.AskForRoles();
    }

    public void ResPlayerListMessage(ResPlayerListMessage answer)
    {
        Log.Info($"接收到选择服务器返回消息,获取角色列表,当前拥有角色个数：{answer.playerlist.Count}");
        AccountInfo account = GameApp.Account;

        // The list also comes behind an open role page, after a lost connection. A role more means that
        // the last creation got through.
        long keptChoice = Login.Page == LoginWindow.SelectRole ? account.SelectPlayerID : 0;
        // With two roles known, an answer of two keeps the player on the creation page, while
        // three means that the new role exists and leads to the role page.
        bool goesOnCreating = Login.Page == LoginWindow.CreateRole
            && answer.playerlist.Count <= account.AllPlayer.Count;

        // The kept choice and the old count are worked out above, before this clears what they are
        // read from.
        account.Clear();
        answer.playerlist.ForEach(role => account.UpdatePlayerAttribute(role));
        // A kept id that is 0 or no longer in the list finds nothing, and the role with the latest
        // login is taken, or null if there are none.
        account.SelectPlayer = account.AllPlayer.GetValueOrDefault(keptChoice)
            ?? account.RolesByLastLogin().FirstOrDefault();
        if (App.ChoseServerInfo is { } server) ServerChoice.Remember(server);
        ServerChoice.NoteRoles();
        Login.ShowLoginWindow(account.SelectPlayer is null || goesOnCreating ? LoginWindow.CreateRole : LoginWindow.SelectRole);
    }

    /// <summary>
    /// The order of the cases counts: a server that admits players gives no text whatever its
    /// state, and the last case covers a closure without a known end.
    /// </summary>
    private static string Obstacle(LoginServerInfo? server) => server switch
    {
        null => LoginText.NoServers.Format(),
        { Admits: true } => "",
        { State: LoginServerInfo.Full } => LoginText.ServerFull.Format(),
        { MaintenanceEnd: { } end } => LoginText.MaintenanceUntil.Format(end),
        _ => LoginText.MaintenanceOpenEnded.Format(),
    };
}
