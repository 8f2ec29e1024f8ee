/*
 * Turns the server lists of the login messages into LoginServerInfo entries, and picks the one to
 * offer an account. Rebuild fills both lists from the answer to a login; Refresh and NoteRoles
 * later change single entries through Replace. Remember stores a choice under two keys, one of the
 * account and one shared by the accounts on the device, and Suggest reads both.
 */
using com.proto;

namespace Kel;

/// <summary>
/// Keeps the server lists of <see cref="GameApp"/> true, and remembers which server each account has chosen.
/// </summary>
internal static class ServerChoice
{
    private const string LastServerKey = "KeyLastServer";
    private const int JobsInALevel = 100;

    private static GameApp App => GameApp.Instance;

    private static string AccountKey => $"{App.CurUserID}Server";

    /// <summary>Builds the lists anew from the answer to a login.</summary>
    public static void Rebuild(Login_ResTokenLoginMessage answer)
    {
        App.ClearServerInfo();
        App.AllServerInfoList.Clear();
        App.recomendList.Clear();
        App.recomendList.AddRange(answer.recommends.Select(Entry));
        foreach (ServerInfo server in answer.serverlist) App.AddServer(Entry(server));

        LoginServerInfo Entry(ServerInfo server)
        {
            // One number carries level and job: 4503 gives level 45 and job 3. A server without a
            // role of the account gives 0 for both.
            long levelJob = answer.roleinfos.Find(role => role.serverid == server.id)?.leveljob ?? 0;
            return new LoginServerInfo
            {
                IsRecommended = answer.recommends.Exists(other => other.id == server.id),
                RoleLevel = (int)(levelJob / JobsInALevel),
                RoleJob = (int)(levelJob % JobsInALevel),
            }.With(server);
        }
    }

    public static void Refresh(IEnumerable<ServerInfo> news)
    {
        // A known entry is the base, so its role and recommendation carry over; an unknown id
        // starts from a blank entry.
        foreach (ServerInfo server in news)
            Replace((App.GetServerInfo(server.id) ?? new LoginServerInfo()).With(server));
    }

    /// <summary>The account's roles on the chosen server have changed.</summary>
    public static void NoteRoles()
    {
        PlayerAttribute? best = GameApp.Account.AllPlayer.Values.MaxBy(role => role.level);
        if (App.ChoseServerInfo is { } server)
            Replace(server with { RoleJob = best?.job ?? 0, RoleLevel = best?.level ?? 0 });
    }

    /// <summary>The account's last choice, else the home of its best role, else a server that admits it.</summary>
    public static LoginServerInfo? Suggest()
    {
        var all = App.AllServerInfoList.Values;
        LastSmallServer? lastOnDevice = StoredRecord.Read<LastSmallServer>(LastServerKey);
        // The account's own choice and the home of its best role are taken without asking Admits.
        // The later candidates must admit; if none does, the first server is returned, and null
        // comes only from an empty list.
        return App.GetServerInfo((uint)Settings.GetInt(AccountKey))
            ?? all.Where(server => server.HasRole).MaxBy(server => server.RoleLevel)
            ?? all
                .Where(server => server.Id == lastOnDevice?.id)
                .Concat(App.recomendList)
                .Concat(all)
                .FirstOrDefault(server => server.Admits)
            ?? all.FirstOrDefault();
    }

    public static void Remember(LoginServerInfo server)
    {
        Settings.Set(AccountKey, (int)server.Id);
        StoredRecord.Write(LastServerKey, Helper.Instance.ChangeServerToXml(server));
    }

    /// <summary>
    /// Entries are swapped whole, so the full list, the recommended list and the current choice
    /// each need the new one, or they would disagree.
    /// </summary>
    private static void Replace(LoginServerInfo server)
    {
        App.AddServer(server);
        if (App.recomendList.FindIndex(other => other.Id == server.Id) is >= 0 and int place)
            App.recomendList[place] = server;
        if (App.ChoseServerInfo?.Id == server.Id) App.SetChoseServerInfo(server);
    }
}
