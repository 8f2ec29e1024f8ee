using com.proto;

namespace Kel;

public partial class MapObject
{
    private const int OnCaster = 1;

    /// <summary>Below the best quality only the local player shows effects.</summary>
    public virtual bool CanPlayEffect() =>
        ((QualityLevel)LocalSetting.SysSetting.QualityLevel >= QualityLevel.Fantastic || IsMainRole())
        && CurModel is { ActiveInHierarchy: true };

    /// <summary>Plays an effect, unless too many like it are shown. It arrives later, and the callback sees it before it starts.</summary>
    /// <param name="only">Refuse it while a single one like it is shown.</param>
    public virtual bool PlayManagerEffect(
        int effectID, bool only = false, Action<Effect>? callback = null, int bindPos = BindPoints.Down, bool forcedPlay = false)
    {
        if (!forcedPlay && !CanPlayEffect()) return false;

        SystemSetting limits = LocalSetting.SysSetting;
        if (GetEffectCount(effectID) >= (only ? 1 : limits.EffectMaxCount)) return false;
        if (UIManager.Instance.EffectManagerObject is { } holder && holder.GetEffectCount(effectID) >= (only ? 1 : limits.MaxShowNum))
            return false;

        FetchEffect(effectID, callback, bindPos);
        return true;
    }

    public void PlayManagerEffect(EffectPlayTemplate? epi, bool only, Action<Effect>? callback = null)
    {
        if (epi is null) return;

        PlayManagerEffect(epi.EffectID, only, Configure, epi.BindPos);

        void Configure(Effect effect)
        {
            effect.Loop = epi.bLoop == 1;
            effect.SetLastTime(epi.LastTime);
            effect.LocalScale = epi.Scale;
            effect.MaxDistance = epi.MaxDistance;
            effect.DelayTime = epi.DelayTime;
            effect.Dir = LocalRotation;
            effect.EffectPointType = epi.dimianmofa ? EffectPointType.World : (EffectPointType)epi.ETYPE;
            effect.Speed = epi.Speed;
            callback?.Invoke(effect);
        }
    }

    /// <summary>Plays an effect however many like it are shown.</summary>
    public void PlayEffect(int effectID, Action<Effect>? callback = null, int bindPos = BindPoints.Down, bool forcedPlay = false)
    {
        if (forcedPlay || CanPlayEffect()) FetchEffect(effectID, callback, bindPos);
    }

    public void PlayEffect(IReadOnlyList<string> effectPlayIds)
    {
        if (!CanPlayEffect()) return;

        foreach (string text in effectPlayIds)
        {
            if (int.TryParse(text, out int id)) PlayManagerEffect(EffectPlayTemplateData.FindTemplate(id), only: true);
        }
    }

    /// <param name="attacker">The effect is turned by the angle at which it stands.</param>
    public void PlayManagerHitEffect(SkillTemplate? skillModel, MapObject? attacker = null)
    {
        if (skillModel is null || !CanPlayEffect()) return;

        PlayManagerEffect(skillModel.Hit_EffectID, true, Configure, skillModel.Hit_BindPos);

        void Configure(Effect effect)
        {
            effect.Loop = skillModel.Hit_bLoop == 1;
            effect.SetLastTime(skillModel.Hit_LastTime);
            effect.LocalScale = skillModel.Hit_Scale;
            effect.MaxDistance = skillModel.Hit_MaxDistance;
            effect.EffectPointType = EffectPointType.BodyPointFollow;
            effect.DelayTime = skillModel.Hit_DelayTime;
            effect.Sound = skillModel.Hit_Sound;
            effect.Speed = skillModel.Hit_Speed;
            if (attacker.Exists()) effect.MainModel!.LocalRotation = Rotations.Yaw(Maths.Angle(Object.Forward, (attacker.Position - Position).Flat()));
        }
    }

    /// <summary>Called on the caster. Several missiles fan out in the order of their arrival.</summary>
    public void PlayManagerSkillEffect(
        SkillTemplate skillModel, SkilleffectTemplate? se, MapObject? target, Vector3 effectPos, Action<Effect>? callback = null)
    {
        if (se is null) return;

        MapObject host = se.TargetType == OnCaster || !target.Exists() ? this : target;
        int half = se.q_BallisticNumber / 2;
        int index = -half;
        for (int left = half == 0 ? 1 : 2 * half; left > 0; left--) host.PlayManagerEffect(se.EffectID, false, Configure, se.BindPos);

        void Configure(Effect effect)
        {
            effect.Loop = se.bLoop == 1;
            effect.SetLastTime(se.LastTime);
            effect.LocalScale = se.Scale;
            effect.MaxDistance = se.MaxDistance;
            effect.Speed = se.Speed;
            effect.Sound = se.Sound;
            effect.EffectPointType = se.ETYPE;
            effect.SetSkillEffect(this, skillModel, se, effectPos);
            effect.Target = target;
            effect.Owner = this;
            bool takesVector = effect.SkillEffectType == SkillEffectType.Ballistic && effect.Name == Effect.AimedByVector;
            effect.Dir = Rotations.Yaw(se.q_BallisticAngle * index).Turn(takesVector ? Object.Forward : LocalRotation);
            callback?.Invoke(effect);
            index++;
        }
    }

    public void PlayBuffEffect(BasicBuff buff)
    {
        if (buff.buffData is not { } row || !CanPlayEffect()) return;

        PlayManagerEffect(EffectPlayTemplateData.FindTemplate(row.q_buffeffect), only: false, effect => effect.ID = buff.ID);
    }

    /// <summary>Plays the effects by which a skill announces itself.</summary>
    public void DealPreskilleffect(SkillTemplate skill, int type, AnimalObject? user, PreSkillInfo? pskill)
    {
        if (!CanPlayEffect()) return;

        foreach (SkilleffectTemplate row in skill.skillEffects)
        {
            if (row.Effect_type is 1 or 2) PlayManagerSkillEffect(skill, row, user, default);
        }
    }

    /// <summary>How many of that effect are active on it.</summary>
    public int GetEffectCount(int effectID)
    {
        // PERF: the few effects are asked, since below the shared holder hangs the whole crowd.
        int count = 0;
        foreach (Effect effect in Effect.Active) count += effect.EffectID == effectID && effect.Object.IsWithin(Object) ? 1 : 0;
        return count;
    }

    /// <param name="conditon">None for all effects on it.</param>
    public void DestroyEffect(Func<Effect, bool>? conditon = null)
    {
        using var effects = Scratch<Effect>.Rent();
        Object.GetAllBelow(effects.Items, includeInactive: true);
        foreach (Effect effect in effects.Items)
        {
            if (effect.Exists() && (conditon?.Invoke(effect) ?? true)) effect.Destroy();
        }
    }

    private void FetchEffect(int effectID, Action<Effect>? configure, int bindPos)
    {
        ModelManager.Instance.CreateEffect(effectID, null, Receive, !IsMainRole());

        void Receive(Effect effect)
        {
            if (IsDestroyed || !IsAlive)
            {
                effect.Destroy();
                return;
            }

            effect.EffectID = effectID;
            effect.Owner = this;
            effect.SetParent(GetBindPos(bindPos), true);
            configure?.Invoke(effect);

            // The aura of a buff that has ended meanwhile would never be taken away.
            if (effect.ID != 0 && this is AnimalObject animal && !animal.Buffs.ContainsKey(effect.ID)) effect.Destroy();
            else StartEffect(effect);
        }
    }

    private void StartEffect(Effect effect)
    {
        effect.CanPlaySound = IsMainRole();
        effect.PlayEffect(true);
    }
}
