/*
 * Answers which level opens a given tab of a given shop.
 */
namespace Kel;

/// <summary>The level at which a shop's tab opens.</summary>
[ConfigStructAttr]
public sealed class ShopOpenLimitTemplate : ITemplate<int>
{
    public int id;
    public int shoptype;
    public int shoptag;
    public int openlevellimit;

    public int GetKey() => id;
}

public sealed class ShopOpenLimitTemplateData : TemplateDict<int, ShopOpenLimitTemplate>
{
    /// <summary>
    /// Scans the rows in order, so the first match wins. A pair without a row gives 0, just like a
    /// row whose limit is 0.
    /// </summary>
    public static int GetLevelByTypeAndTag(int shopType, int tag) =>
        Array.Find(Rows, row => row.shoptype == shopType && row.shoptag == tag)?.openlevellimit ?? 0;
}
