using System.Collections;

namespace Kel;

// The province from which somebody plays.
public sealed partial class GameApp
{
    private IEnumerator GetLocation()
    {
        // The service lies on the configuration server unless it has a setting of its own, and that may
        // be yet to start.
        while (ClientSettings.LocationServer == "") yield return null;

        string query = $"ip=&ak={Uri.EscapeDataString(ClientSettings.LocationKey)}"
            + $"&coor={Uri.EscapeDataString(ClientSettings.LocationCoordinates)}";
        using var request = new WebRequest($"{ClientSettings.LocationServer}/location/ip?{query}", LongestDocument);
        yield return request;

        mProvice = ReadProvince(request.Text) ?? mProvice;
    }

    internal static string? ReadProvince(string json)
    {
        try
        {
            return Member(Member(Member(MyJson.jsonDecode(json), "content"), "address_detail"), "province") as string;
        }
        catch (FormatException error)
        {
            Log.Error($"The answer of the location service is no JSON: {error.Message}");
            return null;
        }

        static object? Member(object? table, string key) => (table as Hashtable)?[key];
    }
}
