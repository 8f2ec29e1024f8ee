using System.Net;
using System.Net.Sockets;
using com.proto;

namespace Kel;

public sealed partial class Helper
{
    private const int ServicePort = 8083;

    /// <summary>Opens the customer service's page, signed for this player.</summary>
    public static void ShowServiceWeb()
    {
        const string GameId = "3";
        const string Vip = "0";
        long userId = GameApp.Instance.CurUserID;
        uint sid = GameApp.Instance.ChoseServerInfo?.Id ?? 0;
        string roleName = Player.MainPlayer.DisName;

        // The site knows these two systems only.
        string os = OperatingSystem.IsAndroid() ? "android" : "ios";
        string sign = GetMD5($"{os}{roleName}{sid}{userId}{Vip}{ClientSettings.ServiceKey}");
        Device.OpenAddress($"http://{ClientSettings.ServiceHost}:{ServicePort}/faq/ask"
            + $"?userId={userId}&roleName={Uri.EscapeDataString(roleName)}&sid={sid}&gameId={GameId}&os={os}&vip={Vip}&sign={sign}");
    }

    public static void ShowSurveyWeb() => Device.OpenAddress($"http://{ClientSettings.SurveyHost}/wj/index.html");

    /// <summary>The address with a query that no cache has seen.</summary>
    public static string GetNoCacheURL(string url) => $"{url}?p={DateTime.Now.Ticks}";

    /// <summary>The host's first address; null when it has none. It blocks, and may be called on any thread.</summary>
    public static string? WWWToIP(string str)
    {
        try
        {
            return Dns.GetHostAddresses(str).FirstOrDefault()?.ToString();
        }
        catch (Exception error) when (error is SocketException or ArgumentException)
        {
            Log.Warning($"域名解析错误:{error.Message}");
            return null;
        }
    }

    public ServerInfo ChangeXmlToServer(LastSmallServer server) => new()
    {
        zoneid = server.zoneid,
        zonename = server.zonename,
        name = server.name,
        id = server.id,
        beId = server.id,
        state = server.state,
        openTime = server.openTime,
        maintainTime = server.maintainTime,
        newstate = server.newstate,
    };

    public LastSmallServer ChangeServerToXml(LoginServerInfo server) => new()
    {
        zoneid = server.ZoneId,
        zonename = server.ZoneName,
        name = server.Name,
        id = server.Id,
        state = server.State,
        content = server.Content,
        ownname = server.OwnName,
        power = server.Power,
        openTime = server.OpenTime,
        maintainTime = server.MaintainTime,
        newstate = server.NewState,
    };
}
