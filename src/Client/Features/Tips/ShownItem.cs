namespace Kel;

/// <summary>
/// An item that tips or a question are about. If it was the player's, it is looked up anew in the place where it was: a
/// new list from the server replaces every record, and the item may have gone.
/// </summary>
internal sealed class ShownItem(Goods shown)
{
    private readonly Place _place = PlaceOf(shown);

    private enum Place { Elsewhere, Bag, Warehouse, Worn }

    /// <summary>Null once it has left its place.</summary>
    public Goods? Current => _place switch
    {
        Place.Bag => Among(Player.MainPlayer.PackegGoods, shown),
        Place.Warehouse => Among(Player.MainPlayer.InventoryGoods, shown),
        Place.Worn => WornAs(shown),
        _ => shown,
    };

    /// <summary>Acts on the item, or says that it has gone.</summary>
    public void IfStillThere(Action<Goods> act)
    {
        if (Current is { } item) act(item);
        else TipsText.Gone.Toast();
    }

    private static Place PlaceOf(Goods item) =>
        Among(Player.MainPlayer.PackegGoods, item) is not null ? Place.Bag
        : Among(Player.MainPlayer.InventoryGoods, item) is not null ? Place.Warehouse
        : WornAs(item) is not null ? Place.Worn : Place.Elsewhere;

    private static Goods? WornAs(Goods item) =>
        Player.MainPlayer.GetEquip((EquipPos)(item.GoodsBaseInfo?.q_Equiptype ?? 0)) is { } worn && IsSame(worn, item)
            ? worn
            : null;

    // PERF: open tips ask in every frame.
    private static Goods? Among(List<Goods> items, Goods item)
    {
        foreach (Goods other in items)
        {
            if (IsSame(other, item)) return other;
        }

        return null;
    }

    private static bool IsSame(Goods one, Goods other) => one.ID == other.ID && one.goodindex == other.goodindex;
}
