namespace Kel;

/// <summary>How a missing item can be bought on the spot.</summary>
[ConfigStructAttr]
public sealed class QuickbuyTemplate : ITemplate<int>
{
    [Holds("Goods")] public int q_goodsid;
    public int q_shopid;
    public int q_cost;
    public int q_costnum;

    public int GetKey() => q_goodsid;
}

public sealed class QuickbuyTemplateData : TemplateDict<int, QuickbuyTemplate>;
