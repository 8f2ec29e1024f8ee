namespace Kel;

/// <summary>A wedding ring.</summary>
[ConfigStructAttr]
public sealed class RingTemplate : ITemplate<int>
{
    public int q_ID;
    [TextId] public int q_desc;
    public string q_condition = "";

    public int GetKey() => q_ID;
}

public sealed class RingTemplateData : TemplateDict<int, RingTemplate>;
