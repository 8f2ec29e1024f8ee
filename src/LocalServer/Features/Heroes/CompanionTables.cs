namespace Kel.LocalServer;

/// <summary>What heroes and mounts read of the tables of others.</summary>
internal static class CompanionTables
{
    /// <summary>The numbers of a setting, which "_" parts.</summary>
    public static int[] Setting(this GameServer server, string key) =>
        Array.ConvertAll(server.Tables["GlobalConfigTemplate"].First(row => row.Text("name") == key).Text("value").Split('_'), int.Parse);

    public static TableRow? RealmRow(this GameServer server, int realm) => server.Tables["RealmUpTemplate"].Find("q_id", realm);

    public static string RealmName(this GameServer server, int realm) =>
        string.Concat(server.RealmRow(realm)?.Text("jjname").Split(',').Take(2).Select(id => server.Text(int.Parse(id))) ?? []);
}
