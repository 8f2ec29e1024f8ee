/*
 * Holds the settings with which an effect is played, such as delay, scale and speed, under
 * effectPlayId. The effect itself is only referred to by EffectID, so several rows can play the
 * same one differently.
 */
namespace Kel;

/// <summary>How an effect is played on something in the world.</summary>
[ConfigStructAttr]
public sealed class EffectPlayTemplate : ITemplate<int>
{
    public int effectPlayId;
    public string CH_Dis = "";
    public int Effect_type;
    [Holds("Effect")] public int EffectID;
    public bool dimianmofa;
    public float DelayTime;
    public int BindPos;
    public int TargetType;
    public int LastTime;
    public float Scale;
    public float Speed;
    public int ETYPE;
    public float MaxDistance;
    public int bLoop;

    public int GetKey() => effectPlayId;
}

public sealed class EffectPlayTemplateData : TemplateDict<int, EffectPlayTemplate>;
