/*
 * Holds the currencies of the character's currency bar as plain rows, keyed by their order and not
 * by goodsid.
 */
namespace Kel;

/// <summary>A currency of the character's currency bar.</summary>
[ConfigStructAttr]
public sealed class CurrencyTemplate : ITemplate<int>
{
    public int order;
    [Holds("Goods")] public int goodsid;
    [Holds("UI|text?")] public string interface_ID = "";
    public int show;

    public int GetKey() => order;
}

public sealed class CurrencyTemplateData : TemplateDict<int, CurrencyTemplate>;
