using com.proto;

namespace Kel;

/// <summary>
/// The base of players and monsters: it runs, rides, wears wings and fashion, and leaves the scene when it has died.
/// </summary>
public partial class HumanObject : AnimalObject
{
    private const float DyingSeconds = 2;
    private const float SinkingSeconds = 2;
    private const float SinkingStep = 0.01f;
    private const int Chant = 2;
    private const int Warning = 3;

    /// <summary>What it has on its conscience from killing other players.</summary>
    public int sinvalue;

    /// <summary>A mask of the states that the server's buffs put it in.</summary>
    public long ServerBuffState { get; set; }

    /// <summary>The level that was bought.</summary>
    public int RealVipLevel { get; set; }

    /// <summary>The level that is on trial.</summary>
    public int TempVipLevl { get; set; }

    /// <summary>The level that counts, and that the head display shows.</summary>
    public int VipLevel
    {
        get;
        set
        {
            field = value;
            UpdateHeadUI("", Hud_Type.HEAD_VIP, value);
        }
    }

    public int VipExp { get; set; }

    public bool IsExperienceVip { get; set; }

    public long VipExperienceEndTime { get; set; }

    public int RuneTowerUnlockFloor { get; set; }

    public override bool IsAlive => base.IsAlive || HP > 0;

    public override void Init()
    {
        base.Init();
        if (!hasStatusBase) return;

        statusBases[StatusType.Run] = Object.Add<StatusRun>();
        statusBases[StatusType.Mount] = Object.Add<StatusMount>();
    }

    public override void SetAttribute(PlayerAttribute attribute)
    {
        Job = attribute.job;
        base.SetAttribute(attribute);
    }

    public override bool CanMove() =>
        !(CurStatusBase?.CurBehaviourType is BehaviourType.Dead or BehaviourType.PreSkill or BehaviourType.Skill
            or BehaviourType.Dizziness or BehaviourType.Stiff or BehaviourType.StopFrame)
        && base.CanMove();

    public bool IsState(long state) => (ServerBuffState & state) != 0;

    public override void PreSkillAction(SkillTemplate skill, int type, Action? callback = null)
    {
        var action = (ActionID)(skill.FirstActionOf(type)?.ActionID ?? 0);
        if (action == ActionID.NULL)
        {
            Log.Error($"没有为技能 ：{skill.q_skillID_q_grade} 的类型为 {type} 的行为(1冲锋、2吟唱 3 预警)配置动作, 默认使用sing1");
            if (type is Chant or Warning) action = ActionID.SING_1;
        }

        PlayBehaviour(skill.Sing_time / 1000, BehaviourType.PreSkill, action, callback);
    }

    public override void OnDeath(float time)
    {
        // Each further record of a fallen object tells of its death again.
        if (IsInBehaviourType(BehaviourType.Dead)) return;

        // A blow that it was announcing will not fall, and nobody need step out of its mark.
        Effect.EndBlows(this);

        base.OnDeath(time);
        DestroyEffect(null);
        ClearBuff();
        Log.Info($"ID{ID}调用HumanObject中Ondeath方法播放死亡动作，并消失！");
        if (BaseStatus != PersonBaseStatus.NONE || IsAlive) Die(LeaveScene, time + DyingSeconds);
        else Dead();
        SetBaseStatus(PersonBaseStatus.NONE);
    }

    public override void Destroy()
    {
        DropPart(ref wing);
        DropPart(ref treasure);
        DropPart(ref mount);
        base.Destroy();
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        wing = null;
        treasure = null;
        mount = null;
    }

    public override void ClearData()
    {
        ArtifactData = null;
        fashionID = 0;
        FashionModelID = 0;
        wingID = 0;
        wingModelID = 0;
        AdvanceMountId = 0;
        base.ClearData();
    }

    private void LeaveScene()
    {
        if (Type == ObType.Monster) Vanish();
        else Disappear(Vanish, SinkingSeconds, SinkingStep);
    }

    private void Vanish()
    {
        Object.SetActive(false);
        if (mainModel.Exists()) mainModel.LocalPosition = default;
    }
}
