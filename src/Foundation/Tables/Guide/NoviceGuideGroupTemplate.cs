/*
 * Holds the steps of the guides, keyed by group and step number together, since different guides
 * can use the same step number. The rows only carry settings for a step; NoviceGuideTemplateData
 * gathers them by GroupId into the groups list of their guide.
 */
namespace Kel;

/// <summary>One step of a guide. Steps are played in the order of the table.</summary>
[ConfigStructAttr]
public sealed class NoviceGuideGroupTemplate : ITemplate<int>
{
    private const int StepsPerGroup = 10_000;

    [Holds("NoviceGuide")] public int GroupId;
    public int Step;
    public string OperatingTarget = "";
    public int OperatingType;
    public int ArrowId;
    public string ArrowOffset = "";
    public string ArrowRotation = "";
    public string EffectRotation = "";
    public int EffectId;
    public string EffectOffset = "";
    public string EffectScale = "";
    public int EffecttwoId;
    public bool NeedGuider;
    public bool ReverseGuider;
    public string GuiderName = "";
    public string GuiderPos = "";
    [TextId] public int Dialogue;
    public string Voice = "";
    public bool IsShowArrowUI;
    public string ArrowUIPosition = "";
    public string ArrowUIRotation = "";
    public bool NeedBlock;
    public string BlockOffset = "";
    public float ClickAbleScaleRate;
    public bool NeedMoveTarget;
    public string MoveTargetPos = "";
    public int MoveTargetEffect;
    public string MoveTargetEffectScale = "";
    public string MoveTargetColliderScale = "";

    /// <summary>
    /// Group 12, step 3 gives 120003. Step must stay below 10,000, or the key falls among those of
    /// the next group, and a GroupId above 214,748 overflows the int.
    /// </summary>
    public int GetKey() => GroupId * StepsPerGroup + Step;
}

public sealed class NoviceGuideGroupTemplateData : TemplateDict<int, NoviceGuideGroupTemplate>;
