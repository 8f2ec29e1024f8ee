using com.proto;

namespace Kel;

/// <summary>Another player, as lists, teams and the chat know them. Records are shared, never copied.</summary>
public sealed class RelationObject
{
    public long id;
    public string name = "";
    public int icon;
    public int mapModelId;
    public int level;
    public int job;
    public long hp;
    public long maxHp;
    public int modelId;
    public long fight;
    public string guildName = "";
    public long guildId;
    public int vipLevel;
    public int server;

    /// <summary>The weapon, to dress the player's model with.</summary>
    public Equipment? equipment;

    public string nickname = "";
    public bool isOnline;
    public long userId;

    /// <summary>Of the team that it was listed with, as is <see cref="type"/>.</summary>
    public long teamId;

    /// <summary>The server's time of the last private word.</summary>
    public long chatTime;

    public int intimacy;
    public int type;

    /// <summary>0 when it is not known.</summary>
    public long logoutTime;

    public int sex;
    public List<ArtifactWear>? ArtifactData;
    public long marryOtherId;

    /// <summary>The model tells it only where the server has not.</summary>
    public int KnownSex => sex != 0 ? sex : Helper.Instance.GetSexByModelID(modelId);

    public string HeadIcon => Helper.Instance.GetHeadIconByOcc(job, KnownSex);

    public static RelationObject From(PlayerSnap snap) => new()
    {
        id = snap.id,
        name = snap.name,
        nickname = snap.name,
        modelId = snap.modelId,
        ArtifactData = snap.arts?.artifactWear,
        equipment = new Equipment { CharEuipID = snap.weaponId, EuipPOS = (int)EquipPos.WEAPON },
        fight = snap.fight,
        level = snap.level,
        job = snap.job,
        sex = snap.sex,
        isOnline = snap.isOnline,
        icon = snap.icon,
        server = snap.serverId,
        chatTime = snap.chatTime,
        logoutTime = snap.logoutTime,
        vipLevel = snap.vip,
        guildId = snap.unionId,
        intimacy = snap.intimacy,
        marryOtherId = snap.marryOtherId,
    };

    /// <summary>An update holds only the values that change.</summary>
    public static RelationObject From(com.proto.RelationObject update) =>
        new RelationObject { id = update.id }.Take(update);

    public static RelationObject From(RoleObject role) => new()
    {
        id = role.ID,
        userId = role.userID,
        name = role.DisName,
        nickname = role.DisName,
        job = role.Job,
        sex = role.Gender,
        modelId = role.ModelID,
        level = role.Level,
        fight = role.BaseAbility.Fight,
        vipLevel = role.VipLevel,
        isOnline = true,
        server = role.createServerId,
        teamId = role.TeamID,
        guildId = role.GuildID,
        guildName = role.UnionHeadName,
    };

    /// <summary>What a figure of this player is dressed from.</summary>
    public PlayerAttribute Looks()
    {
        var record = new PlayerAttribute { id = id, name = name, icon = icon, level = level, job = job, sex = sex, modelId = modelId };
        record.mapModelID = mapModelId;
        record.hp = hp;
        record.maxHp = maxHp;
        record.userId = userId;
        record.teamId = teamId;
        record.guildinfo = new GuildBaseInfo { name = guildName, guildid = guildId };
        record.artifactWear.AddRange(ArtifactData ?? []);
        if (equipment is not null) record.equipment.Add(equipment);
        return record;
    }

    public RelationObject Take(com.proto.RelationObject update)
    {
        if (isOnline && !update.isOnline) logoutTime = GameApp.ServerTime;
        hp = update.hp;
        maxHp = update.maxHp;
        isOnline = update.isOnline;
        marryOtherId = update.marryPersonId;
        return this;
    }
}
