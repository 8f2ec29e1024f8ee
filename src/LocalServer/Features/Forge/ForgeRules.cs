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
    /// What is made of bound materials is bound. Paying takes those first, so holding one is using one.
    /// </summary>
    public static bool WouldPayBound(this Character character, IEnumerable<Amount> cost) => cost.Any(amount =>
        character.Bag.Items.Exists(item => item.ModelId == amount.ItemId && item.Bound && item.Cell != Item.NoCell));

    public static bool IsLeftToChoice(string materials) => materials == PlayersChoice;
}
