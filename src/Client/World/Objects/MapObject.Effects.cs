using com.proto;

namespace Kel;

public partial class MapObject
{
    private const int OnCaster = 1;

    /// <summary>The local player and its target always show effects; at the best quality others do too.</summary>
    public virtual bool CanPlayEffect() =>
        (IsMainRole()
            || UIManager.Instance.SelectObject == this
            || (QualityLevel)LocalSetting.SysSetting.QualityLevel >= QualityLevel.Fantastic)
        && CurModel is { ActiveInHierarchy: true };

    /// <summary>
    /// Plays an effect, unless too many like it are shown. It arrives later, and the callback sees it before it starts.
    /// </summary>
    /// <param name="only">Refuse it while a single one like it is shown.</param>
    public virtual bool PlayManagerEffect(
        int effectID, bool only = false, Action<Effect>? callback = null, int bindPos = BindPoints.Down, bool forcedPlay = false) =>
        (forcedPlay || CanPlayEffect())
            && TryOrder(new EffectOrder(this, effectID, bindPos) { Callback = callback }, only);

    public void PlayManagerEffect(EffectPlayTemplate? epi, bool only, Action<Effect>? callback = null)
    {
        if (epi is not null && CanPlayEffect())
        {
            TryOrder(new EffectOrder(this, epi.EffectID, epi.BindPos) { Play = epi, Callback = callback }, only);
        }
    }

    /// <summary>Plays an effect however many like it are shown.</summary>
    public void PlayEffect(int effectID, Action<Effect>? callback = null, int bindPos = BindPoints.Down, bool forcedPlay = false)
    {
        if (forcedPlay || CanPlayEffect())
            EffectManager.Instance.Order(new EffectOrder(this, effectID, bindPos) { Callback = callback });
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
        if (skillModel is null || !CanShowBlow()) return;

        TryOrder(
            new EffectOrder(this, skillModel.Hit_EffectID, skillModel.Hit_BindPos) { Skill = skillModel, Caster = attacker }, only: true);
    }

    /// <summary>Called on the caster. Several missiles fan out.</summary>
    public void PlayManagerSkillEffect(
        SkillTemplate skillModel, SkilleffectTemplate? se, MapObject? target, Vector3 effectPos, Action<Effect>? callback = null)
    {
        if (se is null) return;

        MapObject host = se.TargetType == OnCaster || !target.Exists() ? this : target;
        if (!host.CanShowBlow() && !IsThreat(skillModel, target)) return;

        var order = new EffectOrder(host, se.EffectID, se.BindPos)
        {
            Skill = skillModel,
            Cast = se,
            Caster = this,
            Target = target,
            Aim = effectPos,
            Callback = callback,
        };
        int half = se.q_BallisticNumber / 2;
        for (int fan = -half; fan < Math.Max(half, 1); fan++) host.TryOrder(order with { Fan = fan }, only: false);
    }

    public void PlayBuffEffect(BasicBuff buff)
    {
        if (buff.buffData is not { } row || !CanPlayEffect()
            || EffectPlayTemplateData.FindTemplate(row.q_buffeffect) is not { } aura)
            return;

        TryOrder(new EffectOrder(this, aura.EffectID, aura.BindPos) { Play = aura, BuffId = buff.ID }, only: false);
    }

    /// <summary>Plays the effects by which a skill announces itself.</summary>
    public void DealPreskilleffect(SkillTemplate skill, int type, AnimalObject? user, PreSkillInfo? pskill)
    {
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
        foreach (Effect effect in Effect.Active)
            count += effect.EffectID == effectID && effect.Object.IsWithin(Object) ? 1 : 0;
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

    public void DestroyAura(long buffId)
    {
        using var effects = Scratch<Effect>.Rent();
        Object.GetAllBelow(effects.Items, includeInactive: true);
        foreach (Effect effect in effects.Items)
        {
            if (effect.ID == buffId) effect.Destroy();
        }
    }

    /// <summary>
    /// What is aimed at the local player, and a monster's warned attack, are seen at every quality: one
    /// must be able to step aside.
    /// </summary>
    private bool IsThreat(SkillTemplate skill, MapObject? target) =>
        this is not Player && (target is Player || (Type == ObType.Monster && skill.Sing_time > 0));

    private bool CanShowBlow() => CanPlayEffect() && !CrowdRules.DrownsPlayer(this);

    private bool TryOrder(in EffectOrder order, bool only)
    {
        SystemSetting limits = LocalSetting.SysSetting;
        if (GetEffectCount(order.EffectID) >= (only ? 1 : limits.EffectMaxCount)) return false;
        if (UIManager.Instance.EffectManagerObject?.GetEffectCount(order.EffectID) >= (only ? 1 : limits.MaxShowNum))
            return false;

        EffectManager.Instance.Order(order);
        return true;
    }
}
