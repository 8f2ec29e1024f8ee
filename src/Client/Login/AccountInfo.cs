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
        set
        {
            field = value;
            if (value is not null) SelectPlayerID = value.id;
        }
    }

    /// <summary>The one that was played last comes first.</summary>
    public List<PlayerAttribute> RolesByLastLogin() => [.. AllPlayer.Values.OrderByDescending(role => role.lastLoginTime)];

    public void Clear()
    {
        AllPlayer.Clear();
        SelectPlayer = null;
        SelectPlayerID = 0;
    }

    public PlayerAttribute UpdatePlayerAttribute(PlayerAttribute record) => AllPlayer[record.id] = record;

    /// <summary>Takes an entry of the role list into the role's record.</summary>
    public PlayerAttribute UpdatePlayerAttribute(PlayerBase entry)
    {
        if (!AllPlayer.TryGetValue(entry.id, out PlayerAttribute? role)) AllPlayer[entry.id] = role = new PlayerAttribute { id = entry.id };

        (role.userId, role.lastLoginTime, role.lastLoginServer) = (entry.userid, entry.lastLoginTime, entry.lastLoginServer);
        (role.name, role.icon, role.job, role.level, role.vipLevel) = (entry.name, entry.icon, entry.job, entry.level, entry.vip);
        (role.modelId, role.sex) = (entry.modelId, Helper.Instance.GetSexByModelID(entry.modelId));
        if (entry.equips.Count > 0) Refill(role.equipment, entry.equips);
        if (entry.strengThen.Count > 0) Refill(role.strengThen, entry.strengThen);
        Refill(role.artifactWear, entry.wear?.artifactWear ?? []);
        return role;
    }

    /// <summary>Keeps what a login has sent, for a reconnect to send again.</summary>
    public void Keep(Login_ReqTokenLoginMessage login)
    {
        (username, token, nickname, imei) = (login.username, login.token, login.nickname, login.imei);
        (os, screen, version, channel, info, servertime) = (login.os, login.screen, login.version, login.channel, login.info, login.servertime);
    }

    private static void Refill<T>(List<T> list, List<T> items)
    {
        list.Clear();
        list.AddRange(items);
    }
}
