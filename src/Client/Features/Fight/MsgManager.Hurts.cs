/*
 * Applies the server's hit reports. Each entry concerns one target: a push comes first, then Apply
 * takes its results one by one for combo, hit points and display, and flash, sound, flinch and hit
 * effect come last. Entries with an unknown target are skipped, while an unknown caster or skill
 * only drops the steps that need it.
 */
using com.proto;

namespace Kel;

// What the skills have done.
public sealed partial class MsgManager
{
    private const float ComboSeconds = 3;

    [MessageHandler]
    public void ResSkillHurtResultMessage(ResSkillHurtResultMessage msg)
    {
        AnimalObject? caster = Registry.FindMapObject<AnimalObject>(msg.casterID);
        SkillTemplate? skill = SkillTemplateData.GetTemplate(msg.skillID, 1);
        if (skill is null) Log.Error($"受击消息，找不到配置技能：{msg.skillID}");
        foreach (HurtResultInfo entry in msg.hurtResult) ResSkillHurtResult(caster, skill, entry);
    }

    public void ResSkillHurtResult(AnimalObject? caster, SkillTemplate? skillModel, HurtResultInfo entry)
    {
        if (Registry.FindMapObject<AnimalObject>(entry.targetID) is not { } target) return;

        // An absent or zero position, or the target's present one, means no push.
        if (entry.position?.ToVector3().OnGround() is { } pushed && pushed.IsNotZero() && pushed != target.Position)
            target.PushTo(pushed);

        bool isStruck = false;
        foreach (HurtResult result in entry.result)
        {
            isStruck |= HurtType.IsDamage(result.type);
            Apply(result, caster, target);
        }

        if (isStruck && target is Player me) me.StruckBy = caster;
        if (isStruck && caster is Player && target.HP <= 0) OpenBattleFields.OnFelled(target);
        // What follows is only show, so it is left out for the dead, the main role and quality
        // settings below Fantastic.
        if (!target.IsAlive || target.IsMainRole()
            || (QualityLevel)LocalSetting.SysSetting.QualityLevel < QualityLevel.Fantastic) return;

        if (isStruck && caster is Player)
        {
            EffectManager.Instance.PlayFlashColor(target);
            target.PlayHurtSound();
            target.Flinch(caster.Position);
        }

        PlayerHitEffect(caster, target, skillModel);
    }

    public void PlayerHitEffect(AnimalObject? caster, AnimalObject? defender, SkillTemplate? skillModel)
    {
        if (skillModel is { Hit_EffectID: not 0 } && defender.Exists() && defender.Object.IsActiveSelf())
        {
            defender.PlayManagerHitEffect(skillModel, caster);
        }
    }

    /// <summary>A row of hits ends with the map, or the mirror, in which it was made.</summary>
    [On]
    private static void EndCombo(MapEntering _) => DataManager.Instance.ComboRefTime = 0;

    private static void Apply(HurtResult result, AnimalObject? caster, AnimalObject target)
    {
        // Counts results, not casts: one swing that hits three targets adds three, and each
        // restarts the three seconds.
        if (caster is Player && HurtType.CountsForCombo(result.type))
        {
            DataManager.Instance.ComboNum++;
            DataManager.Instance.ComboRefTime = ComboSeconds;
            WindowMain.Instance?.UpdateComboShow();
        }

        // Until the server's own figure follows, which overrules this one and refreshes the bars.
        if (HurtType.IsDamage(result.type)) target.Attribute.hp = Math.Max(0, target.HP - result.value);

        if (HurtType.IsShownOnCaster(result.type))
        {
            caster?.OnHurt(result.type, result.value, 0);
            return;
        }

        // Must stay below the caster check. Missed is 51, itself a type shown on the caster, so
        // changing it earlier would put the main role's dodge over the attacker.
        if (result.type == HurtType.Dodged && target.IsMainRole()) result.type = HurtType.Missed;
        target.OnHurt(result.type, result.value, 0);
    }
}
