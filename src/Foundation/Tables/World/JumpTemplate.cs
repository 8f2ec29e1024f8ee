/*
 * Keeps the jump values of each occupation in one row, with the occupation as its key. The upward
 * speeds and the jump effects are numbered from 1 to 4.
 */
namespace Kel;

/// <summary>How an occupation jumps.</summary>
[ConfigStructAttr]
public sealed class JumpTemplate : ITemplate<int>
{
    public int occupation;
    public int maxnum;
    public float gravity;
    public float upspeed1;
    public float upspeed2;
    public float upspeed3;
    public float upspeed4;
    public float dirspeed;
    public float spurtspeed;
    /// <summary>
    /// Ids of EffectPlay rows, separated by commas, so one jump can name several effects.
    /// </summary>
    [Holds("EffectPlay,...")] public string jump1Effect = "";
    [Holds("EffectPlay,...")] public string jump2Effect = "";
    [Holds("EffectPlay,...")] public string jump3Effect = "";
    [Holds("EffectPlay,...")] public string jump4Effect = "";
    [Holds("EffectPlay,...")] public string jumpDownEffect = "";
    [Holds("EffectPlay,...")] public string jumpEndEffect = "";

    public int GetKey() => occupation;
}

public sealed class JumpTemplateData : TemplateDict<int, JumpTemplate>;
