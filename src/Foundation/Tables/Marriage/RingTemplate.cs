/*
 * Holds the wedding rings by q_ID; q_condition stays a packed goods list that is not parsed here.
 */
namespace Kel;

/// <summary>A wedding ring.</summary>
[ConfigStructAttr]
public sealed class RingTemplate : ITemplate<int>
{
    public int q_ID;
    [TextId] public int q_desc;
    [Holds(CellShapes.GoodsList)] public string q_condition = "";

    public int GetKey() => q_ID;
}

public sealed class RingTemplateData : TemplateDict<int, RingTemplate>;
