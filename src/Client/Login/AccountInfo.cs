/*
 * Holds the roles of the current account by id, the chosen role, and the login values that a
 * reconnect repeats. Entries of the role list are merged into existing records, while a full
 * PlayerAttribute replaces the record under its id. LoginSession calls Keep once a login is
 * accepted, and MsgManager.SendReconnectServerMsg reads the values back.
 */
using com.proto;

namespace Kel;

/// <summary>The account that is logged in, and its roles.</summary>
public sealed class AccountInfo
{
    public readonly Dictionary<long, PlayerAttribute> AllPlayer = [];

    public string username = "";
    public string token = "";
    public string nickname = "";
    public string os = "";
    public string screen = "";
    public string version = "";
    public string channel = "";
    public string info = "";
    public string imei = "";
    public long servertime;
    public long SelectPlayerID;

    /// <summary>The role that was chosen at the login.</summary>
    public PlayerAttribute? SelectPlayer
    {
        get;
        // Null leaves SelectPlayerID as it was, so the id of the last chosen role outlives the
        // reference.
        set
        {
            field = value;
            if (value is not null) SelectPlayerID = value.id;
        }
    }

    /// <summary>The one that was played last comes first.</summary>
    public List<PlayerAttribute> RolesByLastLogin() =>
        [.. AllPlayer.Values.OrderByDescending(role => role.lastLoginTime)];

    public void Clear()
    {
        AllPlayer.Clear();
        SelectPlayer = null;
        // Needed after the line above, because setting SelectPlayer to null does not reset the id.
        SelectPlayerID = 0;
    }

    public PlayerAttribute UpdatePlayerAttribute(PlayerAttribute record) => AllPlayer[record.id] = record;

    /// <summary>Takes an entry of the role list into the role's record.</summary>
    public PlayerAttribute UpdatePlayerAttribute(PlayerBase entry)
    {
        // A known role is updated in place, so references to its record elsewhere see the new
        // values.
        if (!AllPlayer.TryGetValue(entry.id, out PlayerAttribute? role))
            AllPlayer[entry.id] = role = new PlayerAttribute { id = entry.id };

        role.userId = entry.userid;
        role.lastLoginTime = entry.lastLoginTime;
        role.lastLoginServer = entry.lastLoginServer;
        role.name = entry.name;
        role.icon = entry.icon;
        role.job = entry.job;
        role.level = entry.level;
        role.vipLevel = entry.vip;
        role.modelId = entry.modelId;
        role.sex = Helper.Instance.GetSexByModelID(entry.modelId);
        // An empty list here leaves the old equipment standing, and likewise strengThen below;
        // artifactWear is refilled regardless, so a missing wear empties it.
        if (entry.equips.Count > 0) Refill(role.equipment, entry.equips);
        if (entry.strengThen.Count > 0) Refill(role.strengThen, entry.strengThen);
        Refill(role.artifactWear, entry.wear?.artifactWear ?? []);
        return role;
    }

    /// <summary>Keeps what a login has sent, for a reconnect to send again.</summary>
    public void Keep(Login_ReqTokenLoginMessage login)
    {
        username = login.username;
        token = login.token;
        nickname = login.nickname;
        imei = login.imei;
        os = login.os;
        screen = login.screen;
        version = login.version;
        channel = login.channel;
        info = login.info;
        servertime = login.servertime;
    }

    /// <summary>
    /// Keeps the role's own list object and copies the items into it. The two must be different
    /// lists, since clearing comes first.
    /// </summary>
    private static void Refill<T>(List<T> list, List<T> items)
    {
        list.Clear();
        list.AddRange(items);
    }
}
