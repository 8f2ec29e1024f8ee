namespace Kel;

/// <summary>
/// What something costs, and whether the player has got it: in cells (the piece <c>CostRow</c>) or on a line (<c>CostLine</c>). It follows
/// the bag.
/// </summary>
[RunsInPreview]
public sealed class CostRow : Component
{
    public void Show(params IReadOnlyList<Amount> price) => Show(Prices.Worded, price);

    /// <param name="form">The page's own way to word each part.</param>
    internal void Show(PriceForm form, params IReadOnlyList<Amount> price) => Get<TableLayout>()!.ShowRows(price, (part, amount) =>
    {
        if (part.Get<UIGoodsItem>() is { } cell) cell.SetData(amount.ItemId, amount.Count);
        else part.Find<Sprite>("icon").SpriteName = Helper.GetGoodsIconOrName(amount.ItemId);
        part.Find<Label>("num").ShowPrice(amount.ItemId, amount.Count, form);
    });
}
