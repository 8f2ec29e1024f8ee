/*
 * Describes a skill at one level: its costs, range, timing, sounds, effects and actions, plus a
 * little state that changes in play. The columns come from the table; SkillTemplateData then fills
 * the lists, sets upSkillID and may raise q_cd, so these are complete only after its passes. The
 * action lookups both search skillActions by Action_type, one taking the first match and the other
 * a random one. Because rows are shared, a write to CDEndTime or ComboSkill is seen by all who
 * hold the row.
 */
using System.Diagnostics.CodeAnalysis;

namespace Kel;

/// <summary>One level of a skill. The player's cooldown and place in a combo live on these shared rows.</summary>
[ConfigStructAttr]
public sealed class SkillTemplate : ITemplate<string>
{
    /// <summary>The <see cref="q_skill_user"/> of the passive skills that guilds teach.</summary>
    public const int UsedByGuilds = 4;

    /// <summary>The <see cref="q_skill_user"/> of the skills that peak points buy.</summary>
    public const int UsedAtThePeak = 5;

    public int SkillType;
    public string q_skillID_q_grade = "";
    public int q_skillID;
    public int q_firstskill;
    public bool MoveHide;
    /// <summary>
    /// LinkChain looks this id up at level 1, whatever the level of this row, and the chain ends
    /// where no such row exists.
    /// </summary>
    [Holds("SkillId")] public int q_nextskillID;
    public int q_skillgroup;
    public int q_stiff;
    public float Sing_time;
    public int q_hotkey;
    public int q_inhotkey;
    [Holds("int,...")] public string q_damage_point = "";
    public int q_rangeType;
    public float q_rangedis;
    public int q_rangewidth;
    public int q_skill_level;
    public int q_study_needgrade;
    public int q_default_study;
    public int q_study_needbook;
    public int q_skill_job;
    public int q_skill_user;
    public int q_trigger_type;
    public int q_skill_showType;
    public float q_range_limit;
    public int q_passive_action;
    public int q_passive_prob;
    public int q_target;
    public int q_area_target;
    public int q_target_max;
    /// <summary>
    /// Not always the number in the table: LinkChain can overwrite it with the longest cooldown of
    /// a chain that the row belongs to.
    /// </summary>
    public int q_cd;
    public int q_public_cd;
    public int q_needgrade;
    public int q_needng;
    [Holds(CellShapes.Costs)] public string q_goodxiaohao = "";
    public int moveType;
    public float moveDistance;
    public int q_movetime;
    public int q_beatbacktype;
    public float q_beatback;
    public int q_hitback_dulltime;
    public int q_showtype;
    public int q_skiitype;
    public int q_skillclassify;
    public int q_max_level;
    public int q_costgold;
    [Holds(CellShapes.Costs)] public string q_stuff = "";
    [NameId] public int SkillName__;
    public int bSelect;
    [TextId] public int SkillTypeDesc__;
    [Holds("Sprite")] public string IconName = "";
    public bool CanMove;
    public int SkillCombatState;
    [Holds("Asset")] public string Sound = "";
    [Holds("Asset")] public string Sound1 = "";
    public int SkillLastTime;
    public float CalculateTimes;
    [Holds("Shake")] public int ShakeType;
    public float ShakeDelayTime;
    public int q_deblocke;
    public int EquipType;
    [TextId] public int ErrorDesc__;
    [Holds("Effect")] public int Hit_EffectID;
    public int Hit_DelayTime;
    public int Hit_BindPos;
    public int Hit_TargetType;
    public int Hit_LastTime;
    public float Hit_Speed;
    public int Hit_ETYPE;
    public float Hit_MaxDistance;
    public int Hit_bLoop;
    public int q_alert_number;
    [Holds("Asset")] public string Hit_Sound = "";
    public string Roar_Sound1 = "";
    public float Hit_Scale;
    [TextId] public int LevelDesc__;
    public float LevelDescVar1;
    public float LevelDescVar2;
    public int LevelDescTrue;
    public int RangeMin;
    public int RangeMax;
    public int RangeRadius;
    [Holds("Skilleffect,...")] public string SkillEffects = "";
    [Holds("SkillAction,...")] public string SkillActionInfo = "";
    public string ActionHide = "";
    public int autousePRI;
    public bool IsHurtRepeat;
    public string q_Bonus = "";

    /// <summary>
    /// Filled in OnFinished from q_damage_point; empty where that cell counts as none.
    /// </summary>
    public List<int> HurtPointTime = [];
    /// <summary>
    /// Filled in OnAllDataInit, in the order of the ids in SkillEffects; ids below 1 are passed
    /// over.
    /// </summary>
    public List<SkilleffectTemplate> skillEffects = [];
    public List<SkillActionTemplate> skillActions = [];
    /// <summary>
    /// The skill before this one in its chain, or 0 if none was linked. LinkChain sets it on level
    /// 1 rows only, so read it there.
    /// </summary>
    [Derived] public int upSkillID;
    [Derived] public long CDEndTime;

    /// <summary>
    /// Null means that no combo step has been set, which lets the getter fall back to the row
    /// itself.
    /// </summary>
    private SkillTemplate? comboSkill;

    public string GetKey() => q_skillID_q_grade;

    /// <summary>The skill to cast next in this row's combo; the row itself until it is set.</summary>
    [AllowNull]
    public SkillTemplate ComboSkill
    {
        get => comboSkill ??= this;
        // Null is accepted and puts the combo back to its start, which is how ResetPlayState
        // clears it.
        set => comboSkill = value;
    }

    /// <summary>
    /// The cast checks no range, so a number outside 0 to 4 comes through as a value without a
    /// name.
    /// </summary>
    public SkillEffectType SkillEffectType => (SkillEffectType)q_skiitype;

    /// <summary>
    /// Goes by the order of SkillActionInfo, so repeated calls give the same action; null when the
    /// skill has none of that kind.
    /// </summary>
    public SkillActionTemplate? FirstActionOf(int actionType)
    {
        foreach (SkillActionTemplate action in skillActions)
        {
            if (action.Action_type == actionType) return action;
        }

        return null;
    }

    /// <summary>One of the skill's actions of that kind, by chance.</summary>
    public SkillActionTemplate? GetSkillActionInfoM(int actionType)
    {
        SkillActionTemplate? chosen = null;
        // Counts matches, not all actions. The first match draws from 0 alone and is taken for
        // certain. With three matches, the third wins with 1/3, and the first survives with 1/2 ×
        // 2/3 = 1/3.
        int seen = 0;
        foreach (SkillActionTemplate action in skillActions)
        {
            // Each match takes the place of the choice so far with a chance of one in their count, which
            // is fair to all.
            if (action.Action_type == actionType && Chance.Range(0, ++seen) == 0) chosen = action;
        }

        return chosen;
    }
}
