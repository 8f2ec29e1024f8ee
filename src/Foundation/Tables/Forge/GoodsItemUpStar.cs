/*
 * Holds the star costs, keyed by the star number. OnFinished splits the two cost texts of a row
 * into ids and counts, then offers the same numbers again as the Price array, so that callers need
 * not parse text.
 */
namespace Kel;

/// <summary>The cost and chance of one star on a piece of equipment.</summary>
[ConfigStructAttr]
public sealed class GoodsItemUpStar : ITemplate<int>
{
    public int q_upstar;
    public float q_percent;
    [Holds("Goods:int")] public string q_costgold = "";
    [Holds("Goods:int")] public string q_costgoodsid = "";
    public int q_costgoodsnumber;

    [Derived] public int costGoldNum;
    [Derived] public int costGoldId;
    [Derived] public int costGoodsNum;
    [Derived] public int costGoodsId;

    /// <summary>Money, and the material.</summary>
    [Derived] public Amount[] Price = [];

    public int GetKey() => q_upstar;
}

public sealed class GoodsItemUpStarData : TemplateDict<int, GoodsItemUpStar>
{
    public override void OnFinished() => PrepareRows(row =>
    {
        (row.costGoodsId, row.costGoodsNum) = Cost(row.q_costgoodsid);
        (row.costGoldId, row.costGoldNum) = Cost(row.q_costgold);
        // Has to follow the two assignments above, since it copies the numbers they set.
        row.Price = [new(row.costGoldId, row.costGoldNum), new(row.costGoodsId, row.costGoodsNum)];
    });

    /// <summary>
    /// Takes exactly two parts: "7:2" gives (7, 2), while "7:2:1" gives (0, 0), as does text
    /// without a colon.
    /// </summary>
    private static (int Id, int Count) Cost(string text) =>
        text.Split(':') is [var id, var count] ? (int.Parse(id), int.Parse(count)) : (0, 0);
}
