using System.Globalization;

namespace Kel.LocalServer;

/// <summary>What many features read of the tables alike.</summary>
internal static class TableReading
{
    /// <summary>Reads "1,2,3"; an empty text has none.</summary>
    public static int[] Numbers(this string text, char separator = ',') =>
        Array.ConvertAll(
            text.Split(separator, StringSplitOptions.RemoveEmptyEntries), field => int.Parse(field, CultureInfo.InvariantCulture));

    public static int[] Numbers(this TableRow row, string column) => row.Text(column).Numbers();

    /// <summary>Whether a column in which 0 means "any" allows the value.</summary>
    public static bool Allows(this int wanted, int value) => wanted == 0 || wanted == value;

    /// <summary>A value of <c>GlobalConfigTemplate</c>.</summary>
    public static string Setting(this GameServer server, string name) =>
        server.Tables["GlobalConfigTemplate"].First(row => row.Text("name") == name).Text("value");

    public static int NumberSetting(this GameServer server, string name) =>
        int.Parse(server.Setting(name), CultureInfo.InvariantCulture);

    /// <summary>The level that a row of <c>FunctionLimitTemplate</c> asks for; 0 for a function without one.</summary>
    public static int OpeningLevel(this GameServer server, int function) =>
        server.Tables["FunctionLimitTemplate"].Find("functionID", function)?.Int("UseLevel") ?? 0;

    public static string MonsterName(this GameServer server, int monster) =>
        server.Text(server.Tables["MonsterTemplate"].Find("q_id", monster)!.Value.Int("q_showname"));
}
