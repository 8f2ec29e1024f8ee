/*
 * Applies what the server tells about a player to the character on the map. SetBaseInfo hands the
 * full record to SetAttribute, while UpdateAbsInfo takes the later state words and moves the role
 * into or out of its jump. The jump needs the StatusJump that Init registers, so Init has to come
 * first. PlaySkill, OnDeath and Relive surround the base behaviour with shakes, sounds and
 * effects, and CanBeSelect and IsEnemy narrow the base class's choice of targets by fighting mode.
 */
using com.proto;

namespace Kel;

/// <summary>A player's character on the map.</summary>
public partial class RoleObject : HumanObject
{
    private const int ReviveEffect = 2000;

    public int createServerId;
    public int onServerId;
    public bool isOnLine;
    public long userID;
    public bool IsFly;
    public bool IsJump;
    public bool IsAutoJump;
    public bool isDisableDirController;

    /// <summary>The companion that it escorts.</summary>
    public BeautyObject? BeautyObject { get; set; }

    public override void Init()
    {
        base.Init();
        Type = ObType.Player;
        statusBases[StatusType.Jump] = Object.Add<StatusJump>();
    }

    public virtual void SetBaseInfo(ResPlayerInfoMessage data)
    {
        Type = ObType.Player;
        userID = data.userID;
        if (data.playerAttribute is { } attribute) SetAttribute(attribute);
    }

    public override void SetAttribute(PlayerAttribute attribute)
    {
        base.SetAttribute(attribute);
        TakeStrength(attribute.strengThen);
        SetExp(attribute.exp);
        foreach (HotKey key in attribute.hotKey) TrySetHotKey(key);
        RealVipLevel = attribute.vipLevel;
        TempVipLevl = attribute.vipLevelTmp;
        // The higher of the two levels counts. A real 3 with a temporary 5 gives 5 and marks the
        // VIP as temporary; equal levels don't.
        VipLevel = Math.Max(RealVipLevel, TempVipLevl);
        VipExp = (int)attribute.vipExp;
        IsExperienceVip = RealVipLevel < TempVipLevl;
        VipExperienceEndTime = attribute.vipLevelTmpTime;
        RuneTowerUnlockFloor = attribute.runeTowerNum;
        // A job without a row keeps the camera height that was there before.
        if (CreateTemplateData.FindTemplate(attribute.job) is { } job) CameraHeight = job.q_cameraheight;

        // The record decides both ways: a task brings the companion, and 0 removes one that an
        // earlier record had brought.
        if (attribute.husongtask != 0) GameObjectManager.Instance.CreateBeautyObject(this);
        else if (BeautyObject.Exists()) BeautyObject.DetroyObject();
    }

    /// <summary>
    /// Does nothing here, yet SetAttribute calls it for each hotkey in the record, so an override
    /// gets them all.
    /// </summary>
    public virtual void SetHotKey(int type, int keyValue)
    {
    }

    public override void SetAvatarID(int avatarID)
    {
    }

    public override bool UpdateAbsInfo(AbsInfo absinfo)
    {
        PersonBaseStatus status = StateWord.BaseOf(absinfo.status);

        // The jumper's landing was never reported.
        if (!status.IsJumpStage() && curStatusBase is StatusJump { IsInAir: true } lost) lost.Leave();

        // Each stage has a direction. Without one, the server only tells that a fight has begun or ended.
        bool goesOn = status == BaseStatus && absinfo.targetPosition.Count == 0 && curStatusBase is StatusJump { IsInAir: true };

        // The old BaseStatus is needed for goesOn, which therefore has to be worked out before the
        // base class takes the message.
        bool isTaken = base.UpdateAbsInfo(absinfo);
        if (goesOn || !BaseStatus.IsJumpStage()) return isTaken;

        // Also drops the course that it had on the ground.
        Idle(changeStatus: false);
        // The switch comes before the call, because Jump is meant for the status that Init
        // registered under this type.
        StatusType = StatusType.Jump;
        curStatusBase?.Jump(absinfo, null);
        return isTaken;
    }

    public override void PlaySkill(SkillTemplate skill, MapObject? target, Vector3 skillPos)
    {
        // The main role shakes the camera with any shake type but 0; for another player the
        // shake's row must also have q_sync at 1.
        bool shakes = IsMainRole()
            ? skill.ShakeType != 0
            : ShakeTemplateData.FindTemplate(skill.ShakeType) is { q_sync: 1 };
        if (shakes) Helper.Instance.SetShakeByType(skill.ShakeType, skill.ShakeDelayTime);
        if (IsMainRole() && skill.Sound != "") Play3DSound(skill.Sound);
        base.PlaySkill(skill, target, skillPos);
    }

    public override void OnDeath(float time)
    {
        // Read before the base class handles the death, so that a repeated report for a dead role
        // plays no second cry.
        bool isNews = !IsInBehaviourType(BehaviourType.Dead);
        base.OnDeath(time);
        if (isNews) Play2DSound(Gender == Sexes.Female ? "nvxing_death" : "nanxing_death");
    }

    /// <summary>A dead player lies there until the server takes it away.</summary>
    public override void Disappear(Action? callback, float time, float speed)
    {
    }

    public virtual void Relive(long hp, long mp)
    {
        OnBorn(true);
        SetHP(hp);
        PlayManagerEffect(ReviveEffect, true, static effect => effect.EffectPointType = EffectPointType.BodyPointFollow, BindPoints.Feet);
        Idle();
    }

    public override bool CanBeSelect(Player player)
    {
        // The mode of the selecting player decides, not that of this role. A TeamID of 0 is no
        // team, so two players without one don't spare each other. Modes that aren't listed spare
        // nobody and leave the answer to the base class.
        bool isSpared = player.PkStateType switch
        {
            PkStateType.PEACE => !GameObjectManager.Instance.IsHatredTarget(ID),
            PkStateType.TEAM => TeamID > 0 && TeamID == player.TeamID,
            PkStateType.CAMP => FactionID == player.FactionID,
            PkStateType.GUILD_MODE => GuildID == player.GuildID,
            _ => false,
        };
        return !isSpared && base.CanBeSelect(player);
    }

    /// <summary>
    /// Here the role's own mode decides, and it can only narrow the base answer. PEACE asks for
    /// hatred only where the target is a player, so a monster that the base class calls an enemy
    /// remains one.
    /// </summary>
    public override bool IsEnemy(MapObject target) => base.IsEnemy(target) && PkStateType switch
    {
        PkStateType.TEAM => TeamID <= 0 || target.TeamID != TeamID,
        PkStateType.PEACE when target.Type == ObType.Player => GameObjectManager.Instance.IsHatredTarget(target.ID),
        _ => true,
    };

    /// <summary>
    /// Each key has its own catch, so that one failing key is reported while SetAttribute goes on
    /// with the rest of the record.
    /// </summary>
    private void TrySetHotKey(HotKey key)
    {
        try
        {
            SetHotKey(key.key, key.value);
        }
        catch (Exception error)
        {
            Faults.Report($"Hotkey {key.key} of role {ID}", error);
        }
    }
}
