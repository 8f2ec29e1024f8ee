/*
 * Tests how the login copes with servers that refuse, connections that drop and answers that come
 * late or not at all. The tests send commands to the local server, work the window through Robot
 * and Press, and then compare the page, its notice and the account data held by GameApp and App.
 * Where the server drops the connection, they wait for the loss before they wait for the return,
 * since the old connection would otherwise satisfy the second wait at once.
 */
using kel.core;

namespace Kel.Tests;

public sealed class LoginConnectionTests : LoginTest
{
    [Fact]
    public void A_server_that_is_full_or_closed_says_so_and_another_can_be_chosen()
    {
        StartToLogin();
        Press("Btn_Quick");
        Server.Execute("state 1 maintenance");
        Press("Btn_Enter");
        Assert.Contains("正在维护", Notice);
        Robot.Play("wait text UILogin/*/Btn_Server/State \"维护\"");

        Choose(zone: 1, server: 4);
        Press("Btn_Enter");
        Assert.Contains("已满", Notice);

        Choose(zone: 2, server: 5);
        Press("Btn_Enter");
        Assert.Equal(LoginWindow.CreateRole, Login.Page);

        Press("Btn_Back");
        Press("Btn_Switch");
        Press("Btn_Quick");
        // Server 5 was chosen before going back to the login, and the new quick login returns to
        // it.
        Assert.Equal(5u, App.ChoseServerInfo!.Id);

        static void Choose(int zone, int server) =>
            Robot.Play(
                "click UILogin/*/Btn_Server", $"click UILogin/*/Zone_{zone}", $"click UILogin/*/Server_{server}");
    }

    [Fact]
    public void Every_page_outlasts_a_lost_connection_and_then_leads_on()
    {
        StartToLogin();
        LoseConnection();
        Press("Btn_Register");
        Robot.Play("type \"shoudeng\"", "key Tab", $"type \"{Password}\"", "key Tab", $"type \"{Password}\"");
        LoseConnection();
        Press("Btn_Register");
        LoseConnection();
        Press("Btn_Server");
        LoseConnection();
        Press("Server_5");
        Press("Btn_Enter");
        Fill("Bottom/Name", "晚照");
        LoseConnection();
        Press("Btn_Create");
        ReturnFromWorld(selectRole: true);
        LoseConnection();
        Press("Btn_Enter");

        RunUntil(() => Game.DirectEntry.IsInWorld, seconds: 30);
        Assert.Equal(("晚照", 5u), (Player.MainPlayer.DisName, App.ChoseServerInfo!.Id));
    }

    [Fact]
    public void After_a_logout_the_account_is_forgotten_and_no_new_connection_resumes_its_game()
    {
        StartToCreation();
        Press("Btn_Create");
        RunUntil(() => Game.DirectEntry.IsInWorld, seconds: 30);

        // The logout falls into the last moment of a reconnect, which then ends while the login scene is still loading.
        NetManager.Instance.GetNet().Close();
        MsgManager.Instance.Offline();
        RunUntil(() => NetManager.IsConnect);
        // The wait has to end while the reconnect is still running. If the timing shifts, the
        // assertion below fails before the logout is tried outside that moment.
        Seconds(0.93f);
        Assert.True(MsgManager.Instance.IsReconnecting);
        App.ReturnLogin(selectRole: false, sendLoginOutMsg: true, CallSdkLoginOut: true);
        RunUntil(() => IsAtLogin && Login.Session.IsReady, seconds: 30);

        AccountInfo account = GameApp.Account;
        // The text sought announces a request to reconnect. That none was logged shows that the
        // new connection did not try to resume the old game.
        Assert.DoesNotContain(Logged.Lines, line => line.Contains("发送断线重连请求"));
        Assert.Equal(
            ("", "", 0, 0L), (account.username, account.token, account.AllPlayer.Count, account.SelectPlayerID));
        Assert.Equal((0L, ""), (App.CurUserID, App.CurLoginToken));
    }

    [Fact]
    public void The_choice_of_role_logs_in_again_where_the_connection_has_changed_on_the_way_there()
    {
        StartToCreation();
        Press("Btn_Create");
        RunUntil(() => Game.DirectEntry.IsInWorld, seconds: 30);
        Server.Execute("drop");
        RunUntil(() => !NetManager.IsConnect);
        RunUntil(() => NetManager.IsConnect);

        ReturnFromWorld(selectRole: true);
        RunUntil(() => Login.Session.IsReady);
        Press("Btn_Enter");
        RunUntil(() => Game.DirectEntry.IsInWorld, seconds: 30);
    }

    [Fact]
    public void A_late_answer_to_one_login_does_not_count_for_the_next()
    {
        StartToLogin();
        Login.Session.Register("shoudeng", Password, static () => { });
        RunUntil(() => !IsWaiting);
        Login.Session.Register("tingyu", Password, static () => { });
        RunUntil(() => !IsWaiting);
        // The second registration came last, so this is the id of "tingyu".
        long second = App.CurUserID;

        Login.Session.LogIn("shoudeng", Password);
        // Sent without waiting for the answer to the first, so that both logins are under way
        // together.
        Login.Session.LogIn("tingyu", Password);
        RunUntil(() => !IsWaiting);
        // The waiting window may close before both answers are in. The extra half second gives a
        // late one time to arrive and overwrite the account.
        Seconds(0.5f);
        Assert.Equal(("tingyu", second), (App.CurUserName, App.CurUserID));
    }

    [Fact]
    public void A_server_need_not_name_the_account_that_it_has_logged_in()
    {
        StartToLogin();
        // The handler empties the account name in the answer to the token login, so the login has
        // to go on without it.
        NetManager.On<com.proto.Login_ResTokenLoginMessage>(static answer => answer.account = "");
        Press("Btn_Quick");
        Assert.Equal(LoginWindow.SelectedServer, Login.Page);
    }

    [Fact]
    public void Without_a_connection_a_click_is_answered_at_once()
    {
        StartToLogin();
        Server.Execute("drop 5");
        RunUntil(() => !Login.Session.IsReady);

        // Click is used here and not Press, which would first wait for an answer: the notice must
        // be there straight after the click.
        Click(Login, "Login/Welcome/Btn_Quick");

        Assert.Contains("还没有连上", Notice);
        RunUntil(() => Login.Session.IsReady);
        Assert.Equal("", Notice);

        // On this page the account is logged in again first.
        Press("Btn_Quick");
        Server.Execute("drop 2");
        RunUntil(() => !NetManager.IsConnect);
        RunUntil(() => NetManager.IsConnect);
        // The connection is back but the session is not ready until the account has been logged in
        // again. A request in that gap gets the same notice, which goes once the session is ready.
        Login.Session.AskForRoles();
        Assert.Contains("还没有连上", Notice);
        RunUntil(() => Login.Session.IsReady);
        Assert.Equal("", Notice);
    }

    [Fact]
    public void A_server_that_falls_silent_is_left_for_a_new_connection()
    {
        StartToCreation();
        Server.Execute("mute");

        // The wait allows one more than LoginSession.Patience. As the server sends nothing, the
        // notice has to come from the client giving up by itself.
        Robot.Play("click UILogin/*/Btn_Create", $"wait text UILogin/CreateRole/Notice/Label \"没有回应\" {LoginSession.Patience + 1}");

        // Only the answer was lost: the role is there, and is offered instead of being made twice.
        Robot.Play("wait shown UILogin/SelectRole");
        Assert.Single(GameApp.Account.AllPlayer);
        Robot.Play("click UILogin/*/Btn_Enter", "wait map 3800");
    }

    private void LoseConnection()
    {
        LoginWindow? page = Login.Page;
        Server.Execute("drop 2");
        // The overlay must come and go without changing the page noted above or leaving a notice
        // behind. The short wait at the end gives a late change time to show.
        Robot.Play("wait shown UILogin/CutOff", "wait hidden UILogin/CutOff", "wait 0.2");
        Assert.Equal((page, ""), (Login.Page, Notice));
    }
}
