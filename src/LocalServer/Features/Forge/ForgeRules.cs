namespace Kel.LocalServer;

/// <summary>What the features of the forge read and check alike.</summary>
internal static class ForgeRules
{
    public const int FirstSlot = 301;
    public const int LastSlot = 310;

    private const string PlayersChoice = "-1";

    public static IEnumerable<int> Slots => Enumerable.Range(FirstSlot, LastSlot - FirstSlot + 1);

    public static bool IsForgeable(this TableRow row) => row.Int("q_Equiptype") is >= FirstSlot and <= LastSlot;

    /// <summary>A piece for one of the ten slots that the character wears or has in its bag.</summary>
    public static (Item Item, TableRow Row)? FindEquipment(this BagFeature bag, Character character, long id) =>
        (character.Worn.Values.FirstOrDefault(worn => worn.Id == id) ?? character.Bag.Find(id)) is { } item
        && bag.RowOf(item.ModelId) is { } row && row.IsForgeable() ? (item, row) : null;

    /// <summary>
    /// Of so many made at that cost each, how many are made of bound materials, and so are bound. Paying takes those first.
    /// </summary>
    public static long BoundAmong(this Character character, long times, IEnumerable<Amount> cost) => Math.Min(
        times, Amount.Sum(cost).Select(amount => (BoundHeld(character, amount.ItemId) + amount.Count - 1) / amount.Count).DefaultIfEmpty().Max());

    public static bool IsLeftToChoice(string materials) => materials == PlayersChoice;

    private static long BoundHeld(Character character, int itemId) => character.Bag.Items
        .Where(item => item.ModelId == itemId && item.Bound && item.Cell != Item.NoCell)
        .Sum(item => item.Count);
}
