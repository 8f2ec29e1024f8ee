/*
 * Holds the message codes with which item features answer a player, and the check they share
 * before an item is worn or used. IsFitFor changes nothing on the item or the character, so
 * callers can run it before they move anything.
 */
namespace Kel.LocalServer;

public enum ItemText
{
    Gone = 1140101,
    NotUsable = 1140102,
    WrongOccupation = 1140103,
    LevelTooLow = 1140104,
    RealmTooLow = 1140105,
    Expired = 1140106,
    CoolingDown = 1140107,
    NotWhileDead = 1140108,
    Unhurt = 1140109,
    NotWearable = 1140110,
    NotDiscardable = 1140111,
    WarehouseFull = 1140112,
    NoSuchCell = 1140113,
    NotResolvable = 1140114,
    NotSold = 1140115,
    BeadEmpty = 1140116,
    EnoughForToday = 1140117,
    NotYours = 1140118,
    TooFar = 1140119,
    WrongSex = 1140120,
    HighestLevel = 1140121,
}

/// <summary>What the features of items check alike.</summary>
internal static class ItemChecks
{
    /// <summary>Whether the player may wear or use the item. If not, it is told why.</summary>
    public static bool IsFitFor(this Player player, Item item, TableRow row, long now)
    {
        Character character = player.Character;
        // The first rule that fails is the only one told, so the order decides the message: an
        // expired item of another occupation is reported as expired.
        if (item.IsExpired(now)) return player.Refuse(ItemText.Expired);
        if (!row.Int("s_job").Allows(character.Job)) return player.Refuse(ItemText.WrongOccupation);
        if (!row.Int("c_sex").Allows(character.Sex)) return player.Refuse(ItemText.WrongSex);
        if (character.Realm < row.Int("q_realmLevel")) return player.Refuse(ItemText.RealmTooLow);

        return character.Level >= row.Int("s_level") || player.Refuse(ItemText.LevelTooLow);
    }
}
