using System.Net;
using System.Net.Sockets;

namespace Kel;

public sealed partial class Helper
{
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
