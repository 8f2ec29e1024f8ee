namespace Kel;

/// <summary>
/// An effect that a map object is to show, and the table row that says how. It is a value, so that a
/// crowd's fight makes no garbage.
/// </summary>
internal readonly record struct EffectOrder(MapObject Host, int EffectID, int BindPos)
{
    /// <summary>For auras and whatever else the effect-play table describes.</summary>
    public EffectPlayTemplate? Play { get; init; }

    public long BuffId { get; init; }

    /// <summary>With <see cref="Cast"/> it is an effect of the skill's cast, without it that of its hit.</summary>
    public SkillTemplate? Skill { get; init; }

    public SkilleffectTemplate? Cast { get; init; }

    public MapObject? Caster { get; init; }

    public MapObject? Target { get; init; }

    public Vector3 Aim { get; init; }

    /// <summary>The missile's place in a fan; 0 is the middle.</summary>
    public int Fan { get; init; }

    /// <summary>Sees the effect before it starts.</summary>
    public Action<Effect>? Callback { get; init; }

    /// <summary>Sets the effect up and plays it, unless it is no longer wanted.</summary>
    public void Start(Effect effect)
    {
        // The aura of a buff that has ended meanwhile would never be taken away.
        bool isStale = BuffId != 0 && Host is AnimalObject animal && !animal.Buffs.ContainsKey(BuffId);
        bool isHostGone = Host.IsDestroyed || !Host.IsAlive;
        bool isCasterGone = Cast is not null && !Caster.Exists();
        if (isStale || isHostGone || isCasterGone)
        {
            effect.Destroy();
            return;
        }

        effect.EffectID = EffectID;
        effect.Owner = Host;
        effect.ID = BuffId;
        effect.SetParent(Host.GetBindPos(BindPos), true);
        if (Play is not null) SetUp(effect, Play);
        else if (Cast is not null) SetUpCast(effect, Cast);
        else if (Skill is not null) SetUpHit(effect, Skill);
        Callback?.Invoke(effect);
        effect.CanPlaySound = Host.IsMainRole();
        effect.PlayEffect(true);
    }

    private void SetUp(Effect effect, EffectPlayTemplate row)
    {
        effect.SetLastTime(row.LastTime);
        effect.LocalScale = row.Scale;
        effect.MaxDistance = row.MaxDistance;
        effect.DelayTime = row.DelayTime;
        effect.Speed = row.Speed;
        effect.Dir = Host.LocalRotation;
        effect.EffectPointType = row.dimianmofa ? EffectPointType.World : (EffectPointType)row.ETYPE;
    }

    private void SetUpCast(Effect effect, SkilleffectTemplate row)
    {
        effect.SetLastTime(row.LastTime);
        effect.LocalScale = row.Scale;
        effect.MaxDistance = row.MaxDistance;
        effect.Speed = row.Speed;
        effect.Sound = row.Sound;
        effect.EffectPointType = row.ETYPE;
        effect.SetSkillEffect(Caster, Skill!, row, Aim);
        effect.Target = Target;
        effect.Owner = Caster;
        if (Aim.IsNotZero()) effect.EndPos = Aim;

        bool takesVector = effect.SkillEffectType == SkillEffectType.Ballistic && effect.Name == Effect.AimedByVector;
        effect.Dir = Rotations.Yaw(row.q_BallisticAngle * Fan).Turn(takesVector ? Caster!.Object.Forward : Caster!.LocalRotation);
    }

    private void SetUpHit(Effect effect, SkillTemplate row)
    {
        effect.SetLastTime(row.Hit_LastTime);
        effect.LocalScale = row.Hit_Scale;
        effect.MaxDistance = row.Hit_MaxDistance;
        effect.DelayTime = row.Hit_DelayTime;
        effect.EffectPointType = EffectPointType.BodyPointFollow;
        effect.Sound = row.Hit_Sound;
        effect.Speed = row.Hit_Speed;

        // On the body, since playing straightens a holder that follows its bind point.
        if (Caster.Exists())
        {
            effect.MainModel!.LocalRotation = Rotations.Yaw(Maths.Angle(Host.Object.Forward, (Caster.Position - Host.Position).Flat()));
        }
    }
}
