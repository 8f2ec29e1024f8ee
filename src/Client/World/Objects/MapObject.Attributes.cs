/*
 * Opens the snapshot's attribute record to the rest of the client and takes in new values. HP, Exp
 * and TeamID, for example, are read from the record at each call, while the level, the names and
 * the speed have copies of their own. SetAttribute swaps in a whole record and then runs the
 * setters, so that overrides, the copies, a run under way and the display of a selected object
 * follow. Single changes go through the same setters; a value written straight into the record
 * reaches none of these.
 */
using com.proto;

namespace Kel;

public partial class MapObject
{
    private const long LongestPlainHp = 1_000_000;

    public BaseAbility BaseAbility;

    protected int level;

    public static int MaxLevel => ConfiguredLevel("maxlevel");

    public static int MaxPeakLevel => ConfiguredLevel("maxpeaklevel");

    /// <summary>The snapshot's attribute record.</summary>
    public PlayerAttribute Attribute => Data.person ??= new PlayerAttribute();

    /// <summary>The name as it was received.</summary>
    public string OrgName { get; set; } = "";

    /// <summary>The name as it is shown.</summary>
    public virtual string DisName { get; set; } = "";

    public PkStateType PkStateType { get; set; } = PkStateType.PEACE;

    /// <summary>The side in a battle of camps, 1 or 2.</summary>
    public int FightGroup { get; set; }

    public int State { get; private set; }

    public int Level => level;

    /// <summary>
    /// The levels above the cap: with a MaxLevel of 100, level 103 gives 3 and level 90 gives 0.
    /// </summary>
    public int PeakLevel => Math.Max(0, level - MaxLevel);

    public long Exp => Attribute.exp;

    public int Realm => Attribute.realm;

    /// <summary>Millimetres a second.</summary>
    public int Speed => BaseAbility.Speed;

    public long TeamID => Attribute.teamId;

    public virtual long GuildID => Attribute.guildinfo?.guildid ?? 0;

    public int FactionID => Attribute.faction;

    public int AvatarID => Attribute.avatarId;

    public int FightHeroID => Attribute.battleHeroId;

    public virtual bool IsBeHero => FightHeroID != 0;

    public long HP => Attribute.hp;

    public long MaxHP => Attribute.maxHp;

    /// <summary>
    /// A maximum of 0 gives 0 instead of a division by zero. The result isn't clamped: 50 of 200
    /// gives 0.25, but 300 of 200 gives 1.5.
    /// </summary>
    public float HPPercent => MaxHP == 0 ? 0 : (float)((double)HP / MaxHP);

    public float curHpBarValue => Type is (ObType.Player or ObType.Monster) && HP > 0 ? HPPercent : 0;

    public string CurHPMaxHpValue => $"{HP}/{MaxHP}";

    public string CurHpValue => HpText(HP);

    public string CurMaxHpValue => HpText(MaxHP);

    public virtual void SetAttribute(PlayerAttribute attribute)
    {
        // The record goes in first, because the setters below write through Attribute and must
        // meet the new one. It is kept, not copied, so they change the caller's object too.
        Data.person = attribute;
        ID = attribute.id;
        OrgName = attribute.name;
        DisName = attribute.name;
        if (attribute.mapID > 0) MapUID = attribute.mapID;
        MapModelID = attribute.mapModelID;
        SetSpeed(attribute.speed);
        SetLevel(attribute.level);
        PkStateType = (PkStateType)attribute.pkState;
        FightGroup = attribute.fightGroup;

        // Things without hit points show a full bar.
        (long hp, long maxHp) = attribute is { hp: 0, maxHp: 0 }
            ? (int.MaxValue, int.MaxValue)
            : (attribute.hp, attribute.maxHp);
        // Only 0 of 0 has been replaced; 0 of 500 still shows an empty bar. The two setters write
        // the replaced values back into the record, so HPPercent gives 1 afterwards.
        SetHP(hp);
        SetMaxHP(maxHp);
        BaseAbility.Fight = attribute.fight;
        SetAvatarID(attribute.avatarId);
        SetHeroID(attribute.battleHeroId);
    }

    public virtual bool SetHP(long hp)
    {
        Attribute.hp = BaseAbility.Hp = hp;
        OnHPUpdate();
        return true;
    }

    public virtual void SetMaxHP(long maxhps)
    {
        Attribute.maxHp = BaseAbility.MaxHp = maxhps;
        OnHPUpdate();
    }

    public virtual void OnHPUpdate()
    {
        if (UIManager.Instance.Exists() && UIManager.Instance.SelectObject == this)
            WindowMain.Instance?.uiTop?.UpdateHp();
    }

    public virtual void SetSpeed(int speed)
    {
        Attribute.speed = BaseAbility.Speed = speed;
        // A run is handed its speed when it starts, so one that is under way has to be told.
        if (curStatusBase is StatusRun { runCoroutine: { } run }) run.Speed = speed;
    }

    public virtual void SetRealm(int realm)
    {
        Attribute.realm = realm;
        UpdateHeadUI(DisName, Hud_Type.HEAD_REALM, realm);

        // The realm writes the name too, and knows nothing of who is offline or red.
        if (!isOnline || HasRedName) ShowName();
    }

    public virtual bool SetMountID(int mountID)
    {
        Attribute.horseID = mountID;
        return true;
    }

    public virtual void SetAvatarID(int avatarID)
    {
        Attribute.avatarId = avatarID;
        // An id without a model name leaves the current ModelName in place.
        if (NameOfModel(avatarID) is { Length: > 0 } name) ModelName = name;
    }

    public virtual void SetArtifactData(List<ArtifactWear> data)
    {
        // Given the record's own list, Clear would empty it before it could be copied.
        if (data == Attribute.artifactWear) return;

        Attribute.artifactWear.Clear();
        Attribute.artifactWear.AddRange(data);
    }

    /// <summary>
    /// Changes the field alone, which Level and PeakLevel read; the record's level isn't written.
    /// </summary>
    public virtual void SetLevel(int level) => this.level = level;

    public virtual void SetExp(long exp) => Attribute.exp = exp;

    public virtual void SetTeamID(long TeamID) => Attribute.teamId = TeamID;

    public virtual void SetFactionID(int faction) => Attribute.faction = faction;

    public virtual void SetHeroID(int heroID) => Attribute.battleHeroId = heroID;

    public virtual void SetTreasureID(int treasureID)
    {
    }

    /// <summary>
    /// A text that is no whole number counts as 0. With a MaxLevel of 0, PeakLevel is the whole
    /// level.
    /// </summary>
    private static int ConfiguredLevel(string key) =>
        int.TryParse(GlobalConfigTemplateData.GetStr(key), out int value) ? value : 0;

    /// <summary>
    /// Exactly 1,000,000 is still written out. Above that, whole division drops the remainder: with
    /// a divisor of 10,000, 1,239,999 becomes 123.
    /// </summary>
    private static string HpText(long hp) =>
        hp <= LongestPlainHp
            ? NumberTexts.Plain(hp)
            : LanguageTemplateData.GetString(Helper.TenThousandsText, $"{hp / Helper.TenThousand}");
}
