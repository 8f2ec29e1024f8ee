namespace Kel;

/// <summary>
/// What the bag window is being used for: the values of <see cref="GameObjectManager.packagecurtype"/>.
/// </summary>
public static class BagMode
{
    public const int Bag = 1;
    public const int Chat = 2;
    public const int Compound = 3;
    public const int Resolve = 4;
    public const int QuickMedicine = 5;
    public const int Unequipped = 7;
    public const int Buy = 9;
    public const int Sell = 10;
    public const int Warehouse = 11;
    public const int Auction = 25;
}
