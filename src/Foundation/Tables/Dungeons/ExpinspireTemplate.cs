namespace Kel;

/// <summary>The two prices of inspiration in the experience dungeon.</summary>
[ConfigStructAttr]
public sealed class ExpinspireTemplate : ITemplate<int>
{
    public int q_id;
    [Holds(CellShapes.GoodsList)] public string q_cost1 = "";
    [Holds(CellShapes.GoodsList)] public string q_cost2 = "";

    public int GetKey() => q_id;
}

public sealed class ExpinspireTemplateData : TemplateDict<int, ExpinspireTemplate>;
