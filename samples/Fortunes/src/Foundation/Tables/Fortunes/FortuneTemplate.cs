namespace Kel;

/// <summary>A stick of the fortune teller's.</summary>
[ConfigStructAttr]
public sealed class FortuneTemplate : ITemplate<int>
{
    public int id;
    [TextId] public int text;

    /// <summary>How often it comes, beside the others.</summary>
    public int weight;
    [Holds("Goods,int")] public string gift = "";

    public int GetKey() => id;
}

public sealed class FortuneTemplateData : TemplateDict<int, FortuneTemplate>;
