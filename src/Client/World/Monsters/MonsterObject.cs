/*
 * Turns a server record into a map object by way of its monster table row. SetAttribute looks the
 * row up by model id, and name, scale, radius, sounds and model then come from it; without a row
 * those steps are skipped. MonsterType decides separately who can be hit, selected or greeted, and
 * subclasses override some of those answers. SetHP brings a dead one back when its hit points rise
 * above zero, while OnDeath plays the sound and counts the kill.
 */
using com.proto;

namespace Kel;

/// <summary>
/// Whatever the server places from the monster table: its row gives it its looks, its kind gives it its rules.
/// </summary>
public class MonsterObject : HumanObject
{
    private const int OwnerTitleText = 730031;
    private const int HostileRingEffect = 2006;

    /// <summary>The number by which quests know it.</summary>
    public int sceneID;

    public MonsterType MonsterType { get; set; }

    public MonsterTemplate? MonsterBase
    {
        get;
        set
        {
            field = value;
            if (value is not null) Radius = value.q_radius;
        }
    }

    public override string DisName
    {
        get => base.DisName == "" && MonsterBase is { } row ? LanguageTemplateData.GetString(row.q_showname) : base.DisName;
        set => base.DisName = value;
    }

    public override void SetAttribute(PlayerAttribute attribute)
    {
        // Set before the base call, so that an override it may reach, such as SetFashionData,
        // already finds the row for the model.
        MonsterBase = MonsterTemplateData.FindTemplate(attribute.modelId);
        base.SetAttribute(attribute);
        if (MonsterBase is { } row)
        {
            OrgName = row.q_name;
            Type = ObType.Monster;
            LocalScale = row.q_fCubage == 0 ? 1 : row.q_fCubage;
            DisName = attribute.name != "" ? attribute.name : LanguageTemplateData.GetString(row.q_showname);
        }
        else
        {
            Log.Error($"怪物找不到 IndexID={attribute.modelId}");
        }

        SetOwner(attribute.ownerName, attribute.ownerID);
        HasHeadUI = true;
    }

    public void SetOwner(string ownerName, long ownerID)
    {
        OwnerID = ownerID;
        // Both parts are needed: with an id but no name the title is emptied, though OwnerID is
        // still stored. The name is escaped so that its characters are not read as markup.
        bool isOwned = ownerID != 0 && ownerName != "";
        UpdateTittleShow(isOwned ? LanguageTemplateData.GetString(OwnerTitleText).Replace("{0}", Markup.Escape(ownerName)) : "");
    }

    /// <summary>Neither fashion nor artifacts change a monster's looks.</summary>
    public override void SetFashionData(ResOnFashionPosMessage? fashion)
    {
        Attribute.fashion = fashion;
        ShowModelOfRow();
    }

    public override void SetArtifactData(List<ArtifactWear> data) => ShowModelOfRow();

    public override string GetHeadIcon() => MonsterBase?.q_HeadIcon ?? "";

    public override void CreateHeadUI() => CreateHeadUI("MonsterHeadUI");

    public override void OnBorn(bool ignoreStatus)
    {
        SetLayer("Monster");
        base.OnBorn(ignoreStatus);
    }

    /// <summary>
    /// birthactiontime is in milliseconds: with lastTime 1 and a row value of 3000 the base gets 3
    /// seconds, so the birth is not shorter than its action.
    /// </summary>
    public override bool Born(float lastTime, Action? callback) =>
        base.Born(Math.Max(lastTime, (MonsterBase?.birthactiontime ?? 0) / 1000), callback);

    public override bool SetHP(long hp)
    {
        // HP still holds the old value here, so 0 to 50 counts as a revival and 50 to 80 does not.
        // The test must stay before the base call.
        if (hp > 0 && HP <= 0 && BaseStatus != PersonBaseStatus.STATIC_BORN) OnBorn(false);
        return base.SetHP(hp);
    }

    public override void OnDeath(float time)
    {
        // Without this, a second call while dead would play the sound and count the kill again.
        if (IsInBehaviourType(BehaviourType.Dead)) return;

        if (MonsterBase is { q_die_soundid: not "" }) Play2DSound(MonsterBase.q_die_soundid);
        base.OnDeath(time);
        if (MonsterType == MonsterType.EFFECT) return;

        SetLayer("Default");
        if (MonsterBase is { } row) DataManager.Instance.CheckFunction(NewFunType.KillMonster, row.q_id);
        WindowMain.Instance?.AddDungeonDeadAmount();
    }

    public override void PlaySkill(SkillTemplate skill, MapObject? target, Vector3 skillPos)
    {
        if (target.Exists() && target.IsMainRole()) Play3DSound(skill.Sound, only: false);
        base.PlaySkill(skill, target, skillPos);
    }

    public override void OnClick()
    {
        UIManager.Instance.TouchMonsterObject(this);
        bool greets = MonsterType is MonsterType.NPC or MonsterType.HIDE or MonsterType.GATHER or MonsterType.GRAVESTONE;
        if (greets && MonsterBase is { q_trigger_sound: not "" }) Play3DSound(MonsterBase.q_trigger_sound, only: true);
    }

    public override int GetSelectEffectID() =>
        MonsterType is MonsterType.MONSTER or MonsterType.BOSS ? HostileRingEffect : base.GetSelectEffectID();

    public override bool CanBeHurtBack() => MonsterType == MonsterType.MONSTER;

    /// <summary>
    /// The FLAG kind is refused here, but the Flag class overrides this with true.
    /// </summary>
    public override bool CanBeHurt() =>
        MonsterType is not (MonsterType.NONE or MonsterType.NPC or MonsterType.HIDE or MonsterType.GATHER or MonsterType.DOOR
            or MonsterType.BLOCK or MonsterType.SHOPNPC or MonsterType.EFFECT or MonsterType.GRAVESTONE or MonsterType.TREASURE
            or MonsterType.FLAG or MonsterType.WEAK or MonsterType.Other)
        && base.CanBeHurt();

    public override bool CanBeSelect(MapObject? selectObjcet) =>
        MonsterType is not (MonsterType.HIDE or MonsterType.DOOR or MonsterType.BLOCK or MonsterType.TREASURE or MonsterType.Other)
        && base.CanBeSelect(selectObjcet);

    /// <summary>Whether it can be the player's target: not when the player's PK mode puts them on one side.</summary>
    public override bool CanBeSelect(Player player)
    {
        // A team or guild id of 0 is no membership, so two without one are not allies.
        bool isAlly = player.PkStateType switch
        {
            PkStateType.TEAM => TeamID > 0 && TeamID == player.TeamID,
            PkStateType.CAMP => FactionID == player.FactionID,
            PkStateType.GUILD_MODE => player.GuildID != 0 && GuildID == player.GuildID,
            _ => false,
        };
        // The cast picks the MapObject overload with the rules by kind; a bare null could bind to
        // this method again.
        return !isAlly && CanBeSelect((MapObject?)null);
    }

    private void ShowModelOfRow()
    {
        if (MonsterBase is { } row) SetModelID(row.q_featureid);
    }
}
