namespace Kel.LocalServer;

/// <summary>
/// An item has come into being and is nowhere yet: the moment to roll its attributes or set its expiry.
/// </summary>
public sealed record ItemMade(Item Item, TableRow Row) : IHappening;

/// <summary>A new record lies in a bag, be it gained or only moved there, and the client knows it.</summary>
public sealed record ItemArrived(Character Character, Item Item) : IHappening;

/// <summary>Raised for each kind of item that a character is given, even if it does not fit.</summary>
public sealed record ItemsGained(Character Character, Amount Amount, Reason Reason) : IDeed
{
    public Deed Deed => new(Character, Goal.Gain, Amount.ItemId, Times: Amount.Count);
}

/// <summary>Raised for each entry of a cost that has been paid.</summary>
public sealed record ItemsSpent(Character Character, Amount Amount) : IDeed
{
    public Deed Deed => new(Character, Goal.Spend, Amount.ItemId, Times: Amount.Count);
}

/// <summary>Anything has come into the bag or left it.</summary>
public sealed record BagChanged(Character Character) : IHappening;

/// <summary>The client has the list of its bag: send what refers to the items in it.</summary>
public sealed record BagListed(Player Player) : IHappening;

/// <summary>
/// The client has been sent whole records of these items of its own, in place of all that it knew of them.
/// </summary>
public sealed record ItemsDescribed(Character Character, IEnumerable<Item> Items) : IHappening;

/// <summary>
/// Items did not fit. A listener removes from the list what it takes over; the rest stays with the character.
/// </summary>
public sealed record Overflowed(Character Character, List<Item> Items) : IHappening;

public enum BagText
{
    NotEnough = 1050031,
    BadCount = 1050032,
    Full = 1050033,
    KeptForLater = 1050034,
}
