using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// One stack, wherever it is: in a bag, worn, in a mail, at auction. A feature adds what it keeps with an
/// item in a part of this class, and tells the client in <see cref="Feature.DescribeItem"/>. Only items
/// that don't stack may carry such state.
/// </summary>
public sealed partial class Item
{
    public const int NoCell = -1;

    public long Id { get; init; }

    /// <summary>The item's row of the item table.</summary>
    public int ModelId { get; init; }

    public long Count { get; internal set; }
    public int Cell { get; set; } = NoCell;
    public bool Bound { get; set; }
    public long CreatedAt { get; init; }

    /// <summary>0 for never.</summary>
    public long ExpiresAt { get; set; }

    public Amount Amount => new(ModelId, Count, Bound);

    public bool IsExpired(long now) => ExpiresAt != 0 && now >= ExpiresAt;

    internal Item Part(long id, long count, int cell = NoCell) =>
        new() { Id = id, ModelId = ModelId, Count = count, Cell = cell, Bound = Bound, CreatedAt = CreatedAt, ExpiresAt = ExpiresAt };
}

/// <summary>A bag or a warehouse. It is changed through <see cref="BagFeature"/>, which tells the client.</summary>
public sealed class Container
{
    public BagType Type { get; init; }

    /// <summary>How many cells are open.</summary>
    public int Cells { get; set; } = 70;

    /// <summary>When the next cell opens by itself; 0 for never.</summary>
    public long NextCellAt { get; set; }

    public List<Item> Items { get; init; } = [];

    public int FreeCells => Cells - Items.Count(item => item.Cell != Item.NoCell);

    public Item? Find(long id) => Items.Find(item => item.Id == id);

    /// <summary>The first free cell, or <see cref="Item.NoCell"/>.</summary>
    public int FreeCell() =>
        Enumerable.Range(0, Cells).Except(Items.Select(item => item.Cell)).FirstOrDefault(Item.NoCell);
}

public sealed partial class Character
{
    /// <summary>With the currencies, which take no cell.</summary>
    public Container Bag { get; init; } = new();

    /// <summary>What was given while the bag was full, and nobody has taken over. It moves in as room comes.</summary>
    public List<Item> Overflow { get; init; } = [];
}

/// <summary>What the item table says about how items of a row are kept.</summary>
internal readonly record struct ItemKind(TableRow Row)
{
    private const int CurrencyType = 1;

    public long StackSize => Math.Max(1, Row.Int("s_overlay"));

    /// <summary>One record that stays, even at 0: the client's counters follow its changes, not its removal.</summary>
    public bool IsCurrency => Row.Int("s_type") == CurrencyType && !NeedsCell;

    public bool NeedsCell => Row.Int("c_backpack_display") == 0;
}
