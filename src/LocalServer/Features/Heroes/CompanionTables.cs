namespace Kel.LocalServer;

/// <summary>What heroes and mounts read of the tables of others.</summary>
internal static class CompanionTables
{
    public static TableRow? RealmRow(this GameServer server, int realm) =>
        server.Tables["RealmUpTemplate"].Find("q_id", realm);

    public static string RealmName(this GameServer server, int realm) =>
        string.Concat(server.RealmRow(realm)?.Numbers("jjname").Take(2).Select(id => server.Text(id)) ?? []);
}
