namespace Kel;

/// <summary>The two prices of inspiration in the experience dungeon.</summary>
[ConfigStructAttr]
public sealed class ExpinspireTemplate : ITemplate<int>
{
    public int q_id;
    public string q_cost1 = "";
    public string q_cost2 = "";

    public int GetKey() => q_id;
}

public sealed class ExpinspireTemplateData : TemplateDict<int, ExpinspireTemplate>;
