namespace Kel;

// What the login keeps here. It outlasts a return to the role list; the account page forgets the account.
public sealed partial class GameApp
{
    public static AccountInfo Account = new();

    public readonly Dictionary<uint, LoginServerInfo> AllServerInfoList = [];

    /// <summary>The servers of each zone.</summary>
    public readonly Dictionary<uint, List<LoginServerInfo>> ServerList = [];

    public readonly List<LoginServerInfo> recomendList = [];

    public bool bSavePassword = true;
    public bool bFastLogin;
    public string CurUserName = "";
    public string CurLoginToken = "";
    public int CurGateServerID;
    public long CurUserID;
    public LoginServerInfo? ChoseServerInfo;

    /// <summary>Whoever sits down next finds neither the secrets nor the roles of the account that has left.</summary>
    public void ForgetAccount()
    {
        Account = new AccountInfo();
        CurUserID = 0;
        CurUserName = "";
        CurGateServerID = 0;
        CurLoginToken = "";
        ChoseServerInfo = null;
        DataManager.Instance.loginname = "";
    }

    /// <summary>Adds a server, or replaces the one of its id in its place.</summary>
    public void AddServer(LoginServerInfo server)
    {
        if (!ServerList.TryGetValue(server.ZoneId, out List<LoginServerInfo>? zone))
            ServerList[server.ZoneId] = zone = [];

        int known = zone.FindIndex(other => other.Id == server.Id);
        if (known < 0) zone.Add(server);
        else zone[known] = server;
        AllServerInfoList[server.Id] = server;
    }

    public LoginServerInfo? GetServerInfo(uint serverId) => AllServerInfoList.GetValueOrDefault(serverId);

    public string GetServerName(uint serverId) => GetServerInfo(serverId)?.Name ?? "";

    public string GetZoneName(uint serverId) => GetServerInfo(serverId) is { } server ? $"S{server.Id}-" : "";

    /// <summary>Empties the zones; servers stay known by id.</summary>
    public void ClearServerInfo() => ServerList.Clear();

    public void SetChoseServerInfo(LoginServerInfo? server) => ChoseServerInfo = server;
}
