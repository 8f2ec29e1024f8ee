namespace Kel;

/// <summary>An animation that a skill plays; kind 0 is the cast.</summary>
[ConfigStructAttr]
public sealed class SkillActionTemplate : ITemplate<int>
{
    public int SkillActionInfo_id;
    public int ActionID;
    public int SkillAction_bLoop;
    public int Action_type;

    public int GetKey() => SkillActionInfo_id;
}

public sealed class SkillActionTemplateData : TemplateDict<int, SkillActionTemplate>;
