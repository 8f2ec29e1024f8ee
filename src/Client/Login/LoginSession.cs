using System.Runtime.InteropServices;
using com.proto;

namespace Kel;

/// <summary>
/// The login window's talk with the gate: one request at a time, each with a time limit. A new connection knows nobody,
/// so after a loss the account is logged in again and its server chosen again, behind the page that the player is on.
/// </summary>
public sealed class LoginSession : Component
{
    public const float Patience = 12;

    private const string RegistrationChannel = "100";
    private const string PanelNickname = "nickName";

    private (Login_ReqTokenLoginMessage Message, Action? Accepted)? _login;

    /// <summary>Whose login has given way to another before it was answered.</summary>
    private string? _replacedAccount;

    private double _answerDue = double.PositiveInfinity;
    private uint _connection;
    private bool _isLost;
    private bool _isRestoring;

    /// <summary>
    /// From the window's opening until a role has entered the game: there is no game that a reconnect could resume.
    /// </summary>
    public bool IsInLobby { get; private set; }

    public bool IsReady => !IsCut && !_isLost && !_isRestoring;

    private static GameApp App => GameApp.Instance;

    private WindowLogin Window => field ??= Get<WindowLogin>()!;

    // The count also tells of a loss that was mended between two frames, or while another window hid this one.
    private bool IsCut => !NetManager.IsConnect || _connection != NetManager.Instance.reconnectCount;

    private bool IsAsking => !double.IsPositiveInfinity(_answerDue);

    /// <summary>
    /// The window has opened. A return to the login has dropped all handlers, also those of a window that stayed open.
    /// </summary>
    public void Begin()
    {
        IsInLobby = true;
        _isRestoring = false;
        _login = null;
        _answerDue = double.PositiveInfinity;
        _connection = NetManager.Instance.reconnectCount;

        // The connection may have been lost, and be back, while the login scene was loading.
        _isLost = App.CurUserID != 0 && !MsgManager.Instance.HasIntroducedItself;
        End();
        NetManager.On<Login_ResTokenLoginMessage>(OnLoggedIn);
        NetManager.On<Login_ResGameListMessage>(OnServerNews);
        NetManager.On<ResPlayerListMessage>(OnRoles);
        NetManager.On<ResDeletePlayerMessage>(OnDeleted);
        NetManager.On<ResPlayerInfoMessage>(OnEntered);
    }

    public void End()
    {
        NetManager.RemoveOn<Login_ResTokenLoginMessage>(OnLoggedIn);
        NetManager.RemoveOn<Login_ResGameListMessage>(OnServerNews);
        NetManager.RemoveOn<ResPlayerListMessage>(OnRoles);
        NetManager.RemoveOn<ResDeletePlayerMessage>(OnDeleted);
        NetManager.RemoveOn<ResPlayerInfoMessage>(OnEntered);
    }

    /// <summary>Sends a request behind the wait window, or says on the page that there is no connection.</summary>
    public void Ask(Action send)
    {
        Window.Tell(IsReady ? "" : LoginText.NotConnected.Format());
        if (!IsReady) return;

        _answerDue = Time.RealtimeSinceStart + Patience;
        WindowWaitServer.ShowWaitUI(Patience);
        send();
    }

    public void LogIn(string account, string token, Action? accepted = null, string nickname = PanelNickname) =>
        Ask(() => SendLogin(account, token, nickname, registers: false, accepted));

    public void Register(string account, string password, Action accepted) =>
        Ask(() => SendLogin(account, password, PanelNickname, registers: true, accepted));

    public void AskForRoles() => Ask(SendServerChoice);

    /// <summary>Shows a refusal of the server on the page. False when no page is there to show it.</summary>
    public bool TakeRefusal(string text)
    {
        if (!IsInLobby || !IsRunning) return false;

        if (_isRestoring) Window.ShowLoginWindow(_login is null ? LoginWindow.SelectedServer : LoginWindow.Login);
        Settle();
        Window.Tell(text);
        if (Window.Page == LoginWindow.SelectedServer && App.ChoseServerInfo is { } server) AskForNews([server]);
        return true;
    }

    /// <summary>Has the states of these servers refreshed, without making the player wait.</summary>
    public void AskForNews(IEnumerable<LoginServerInfo> servers)
    {
        var request = new Login_ReqGameListMessage { userID = App.CurUserID };
        request.ids.AddRange(servers.Select(server => server.Id));
        if (IsReady) request.Send();
    }

    public override void Update()
    {
        if (!IsInLobby) return;

        if (IsCut) NoteLoss();
        else if (_isLost) Restore();
        else if (Time.RealtimeSinceStart >= _answerDue) GiveUp();
    }

    private static void SendServerChoice()
    {
        int serverId = (int)(App.ChoseServerInfo?.Id ?? 0);
        new ReqSelectServerMessage { serverID = serverId, userid = App.CurUserID }.Send();
        Log.Error($"发送登录游戏服务器请求:serverID={serverId},userid={App.CurUserID}");
    }

    private void SendLogin(string account, string token, string nickname, bool registers, Action? accepted)
    {
        Log.HideSecret(token);
        var message = new Login_ReqTokenLoginMessage
        {
            imei = Helper.DeviceID,
            token = token,
            username = account,
            nickname = nickname,
            os = RuntimeInformation.RuntimeIdentifier,
            screen = $"{GameApp.designWidth}x{GameApp.designHeight}",
            version = GameApp.GameVersion,
            channel = registers ? RegistrationChannel : $"{AllSDKManager.Instance.GetPlatFormID()}",
            info = "info",
            servertime = GameApp.ServerTime,
        };
        _replacedAccount = _login?.Message.username;
        _login = (message, accepted);
        MsgManager.Instance.SendReqTokenLoginMessage(message);
    }

    private void NoteLoss()
    {
        _connection = NetManager.Instance.reconnectCount;
        if (IsAsking && !_isRestoring) Window.Tell(LoginText.Interrupted.Format());
        if (IsAsking) Settle();
        _isLost = true;
    }

    private void Restore()
    {
        _isLost = false;
        Settle();
        if (Window.Page is LoginWindow.Login or LoginWindow.Regist) return;

        _isRestoring = true;
        _answerDue = Time.RealtimeSinceStart + Patience;
        AccountInfo account = GameApp.Account;
        SendLogin(account.username, account.token, account.nickname, registers: false, null);
    }

    // A silent connection still calls itself connected: only a new one is a way on.
    private void GiveUp()
    {
        Settle();
        Window.Tell(LoginText.NoAnswer.Format());
        NetManager.Instance.GetNet().Close();
        MsgManager.Instance.Offline();
    }

    private void Settle()
    {
        _isRestoring = false;
        _login = null;
        _answerDue = double.PositiveInfinity;
        Window.Retract(LoginText.NotConnected.Format());
        WindowWaitServer.HideWaitUI();
    }

    private void OnLoggedIn(Login_ResTokenLoginMessage answer)
    {
        if (_login is not var (message, accepted)) return;

        // Other servers may name the account otherwise, or not at all. So only an answer that is known to be late is passed over.
        bool isLate = answer.account.Equals(_replacedAccount, StringComparison.OrdinalIgnoreCase)
            && !answer.account.Equals(message.username, StringComparison.OrdinalIgnoreCase);
        if (isLate) return;

        Log.HideSecret(answer.loginToken);
        App.CurUserID = answer.userID;
        App.CurUserName = message.username;
        App.CurGateServerID = answer.gateID;
        App.CurLoginToken = answer.loginToken;
        App.GameState = GameState.Logined;
        GameApp.Account.Keep(message);
        ServerChoice.Rebuild(answer);
        if (_isRestoring)
        {
            ServerChoice.Refresh(answer.serverlist);
            _login = null;
            if (Window.ShowsRoles) SendServerChoice();
            else Settle();
            Window.Redraw();
            return;
        }

        Settle();
        accepted?.Invoke();
        App.SetChoseServerInfo(ServerChoice.Suggest());
        Window.ShowLoginWindow(LoginWindow.SelectedServer);
    }

    private void OnServerNews(Login_ResGameListMessage news)
    {
        ServerChoice.Refresh(news.serverlist);
        Window.Redraw();
    }

    private void OnRoles(ResPlayerListMessage answer)
    {
        bool isWanted = _isRestoring
            ? Window.ShowsRoles
            : Window.ShowsRoles || Window.Page == LoginWindow.SelectedServer;
        Settle();
        if (isWanted) Window.PageOf<UILoginNew>().ResPlayerListMessage(answer);
    }

    private void OnDeleted(ResDeletePlayerMessage answer)
    {
        Settle();
        Window.PageOf<UIEnterGameNew>().ResDeletePlayer(answer);
    }

    // The wait window stays until the map has loaded.
    private void OnEntered(ResPlayerInfoMessage answer)
    {
        IsInLobby = false;
        _answerDue = double.PositiveInfinity;
        App.GameState = GameState.Logined;
    }
}
