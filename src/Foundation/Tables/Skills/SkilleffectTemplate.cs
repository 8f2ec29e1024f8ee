/*
 * Describes one effect that a skill shows: what to play, when, where, how fast and with which
 * sound. SkillTemplateData looks these rows up and puts them in the skill's list.
 */
namespace Kel;

/// <summary>An effect that a skill shows.</summary>
[ConfigStructAttr]
public sealed class SkilleffectTemplate : ITemplate<int>
{
    /// <summary>
    /// The id that a skill's SkillEffects column names; EffectID is a separate number and does not
    /// find this row.
    /// </summary>
    public int SkillEffects_ID;
    [Holds("Effect")] public int EffectID;
    public int Effect_type;
    public float DelayTime;
    public int BindPos;
    public int TargetType;
    public int LastTime;
    public float Speed;
    public EffectPointType ETYPE;
    public int MaxDistance;
    public int bLoop;
    public string Sound = "";
    public string Sound1 = "";
    public float Scale;
    public int exiteffect;
    public int q_BallisticNumber;
    public float q_BallisticAngle;

    public int GetKey() => SkillEffects_ID;
}

public sealed class SkilleffectTemplateData : TemplateDict<int, SkilleffectTemplate>;
