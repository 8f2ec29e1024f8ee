using System.Collections;

namespace Kel;

/// <summary>The game's side of the channel SDK and of the analytics.</summary>
public sealed class AllSDKManager : MonoSingleton<AllSDKManager>
{
    /// <summary>The channel's name until the SDK has reported the real one.</summary>
    public const string UnknownChannel = "KelGame";

    private const string ApplicationId = "kel.desktop";
    private const float AnalyticsDelay = 1;

    private SDkInterface _bridge = new();
    private int? _platformId;
    private bool _ignoresLogoutResult;

    public string CurrChannel { get; set; } = UnknownChannel;

    public void UseBridge(SDkInterface bridge)
    {
        _bridge = bridge;
        bridge.Init();
    }

    /// <summary>The id that the SDK has reported, else the one of this build.</summary>
    public int GetPlatFormID() =>
        _platformId ?? (GameApp.Instance.IsBuildForAudit ? GameApp.Instance.AuditChannel : GameApp.Instance.GameChannel);

    public IEnumerator InitAnalytics() => Helper.DelayToInvokeDo(
        () => AnalyticsLog.Write(nameof(InitAnalytics), new() { ["appId"] = ApplicationId, ["channel"] = CurrChannel }), AnalyticsDelay);

    public void LoginGame() => _bridge.LoginGame();

    /// <param name="ignoreCallback">The caller has gone back to the login by itself.</param>
    public void LoginOut(bool ignoreCallback)
    {
        _ignoresLogoutResult = ignoreCallback;
        _bridge.LogoutGame();
    }

    public void ExitGameFormPlat() => _bridge.ExitGame();

    public void MaiMaiMai(
        int buyNum, int coinNum, string extension, int price, string productId, string productDesc,
        string roleId, string orderId, string vip, int roleLevel, int ratio, string productName,
        string serverId, string roleName, string serverName, string payNotifyUrl, string userId, string userName) =>
        _bridge.MaiMaiMai(
            buyNum, coinNum, extension, price, productId, productDesc, roleId, orderId, vip,
            roleLevel, ratio, productName, serverId, roleName, serverName, payNotifyUrl, userId, userName);

    /// <summary>
    /// Tells the channel of the local player. The numbers are those of <see cref="ChannelRoleData"/>, not
    /// of <see cref="SubmitType"/>.
    /// </summary>
    public void SubmitData(int dataType)
    {
        Player player = Player.MainPlayer;
        LoginServerInfo? server = GameApp.Instance.ChoseServerInfo;
        _bridge.SubmitData(new ChannelRoleData(dataType, player.ID, player.DisName, player.Level, server?.Id ?? 0, server?.Name ?? ""));
    }

    public void SubmitData(SubmitType type, SubmitDataInfo info) => SubmitData(type, info.FilledEntries());

    public void SubmitData(SubmitType type, Dictionary<string, object>? entries)
    {
        if (entries is not null) AnalyticsLog.Write($"{type}", entries);
    }

    public void OnInitResult(string channel, int platformId)
    {
        CurrChannel = channel;
        _platformId = platformId;
    }

    /// <param name="result">"user,token" or "user,token,nickname"; anything else is a login that has failed.</param>
    public void OnLoginResult(string result)
    {
        // The player has changed the account inside the SDK.
        if (WindowLogin.Instance is not { Page: LoginWindow.Login } window)
        {
            GameApp.Instance.ReturnLogin(selectRole: false, sendLoginOutMsg: true, CallSdkLoginOut: true);
            return;
        }

        if (result.Split(',', 3) is [not "" and var user, not "" and var token, .. var nickname])
        {
            window.Session.LogIn(user, token, nickname: nickname.FirstOrDefault(""));
        }
        else
        {
            window.Tell(LoginText.ChannelRefused.Format());
        }
    }

    public void OnLogoutResult()
    {
        // One answer for each request: a later logout from inside the SDK counts again.
        if (_ignoresLogoutResult) _ignoresLogoutResult = false;
        else GameApp.Instance.ReturnLogin(selectRole: false, sendLoginOutMsg: true, CallSdkLoginOut: false);
    }

    public void OnPayResult(string result) => Log.Info($"The channel's answer to a payment: {result}");
}
