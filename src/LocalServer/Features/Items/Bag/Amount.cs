using System.Globalization;
using com.proto;

namespace Kel.LocalServer;

/// <summary>The items that the rules name.</summary>
public static class ItemIds
{
    public const int BoundGems = 1101001;
    public const int Gems = 1102001;
    public const int Money = 1103001;
    public const int Contribution = 1104001;

    /// <summary>Stands for a guild's funds in costs; it is never held.</summary>
    public const int GuildFunds = 1104002;

    /// <summary>Stands for experience in rewards; it is never held.</summary>
    public const int Exp = 1105001;
    public const int Cultivation = 1106001;
    public const int Exploit = 1109001;
    public const int PeakPoints = 1116001;
}

/// <summary>So many of a row of the item table: one entry of a cost or a reward.</summary>
/// <param name="Bound">Of a reward: it cannot be traded.</param>
public readonly record struct Amount(int ItemId, long Count, bool Bound = false)
{
    private const long Invalid = -1;

    public static Amount Money(long count) => new(ItemIds.Money, count);

    public static Amount Gems(long count) => new(ItemIds.Gems, count);

    public static Amount Exp(long count) => new(ItemIds.Exp, count);

    /// <summary>
    /// Safe with a client's number: a product that is not above 0, or overflows, can be neither paid nor given.
    /// </summary>
    public static Amount operator *(Amount amount, long times) =>
        amount with { Count = amount.Count >= 0 && times > 0 && amount.Count <= long.MaxValue / times ? amount.Count * times : Invalid };

    /// <summary>
    /// Reads "id:count,id:count", or "id,count;id,count". Further fields, entries "0" and counts of 0 are left out.
    /// </summary>
    public static Amount[] Parse(string text)
    {
        (char entries, char fields) = text.Contains(':') ? (',', ':') : (';', ',');
        return [.. text.Split([entries, ';'], StringSplitOptions.RemoveEmptyEntries)
            .Where(entry => entry != "0")
            .Select(entry => entry.Split(fields) is [var id, var count, ..]
                ? new Amount(int.Parse(id, CultureInfo.InvariantCulture), long.Parse(count, CultureInfo.InvariantCulture))
                : throw new FormatException($"'{text}' is no list of items with their counts."))
            .Where(amount => amount.Count != 0)];
    }

    /// <summary>As <see cref="Parse"/>, for rewards that can't be traded.</summary>
    public static Amount[] ParseBound(string text) =>
        Array.ConvertAll(Parse(text), amount => amount with { Bound = true });

    /// <summary>
    /// Reads "id,count,bound,occupation,sex;…". Entries that are for others than the given character are left out.
    /// </summary>
    public static Amount[] ParseGoods(string text, Character? character = null) =>
    [
        .. from entry in text.Split(';')
           let fields = entry.Numbers()
           where fields is [> 0, > 0, ..]
           where character is null
               || (fields.ElementAtOrDefault(3).Allows(character.Job) && fields.ElementAtOrDefault(4).Allows(character.Sex))
           select new Amount(fields[0], fields[1], Bound: fields.ElementAtOrDefault(2) == 1),
    ];

    /// <summary>One entry for each item, in the order of their first coming. None is bound.</summary>
    public static Amount[] Sum(IEnumerable<Amount> amounts) =>
        [.. amounts.GroupBy(amount => amount.ItemId, (item, same) => new Amount(item, same.Sum(amount => amount.Count)))];

    /// <summary>As messages carry it: "id:count,id:count".</summary>
    public static string Join(IEnumerable<Amount> amounts) => string.Join(',', amounts);

    public RewardInfo Describe() => new() { goodsid = ItemId, count = Count, bindStatus = Bound ? 1 : 0 };

    public override string ToString() => $"{ItemId}:{Count}";
}

/// <summary>Where a gain comes from.</summary>
public enum Reason
{
    /// <summary>
    /// No gain at all: it was the character's before, as what is taken off or out of the warehouse.
    /// Nothing is announced.
    /// </summary>
    Moved,
    Console,
    Start,
    Kill,
    Pickup,
    Quest,
    ItemUse,
    Craft,
    Refund,
    Mail,
    Gift,
    Shop,
    Auction,
    Recharge,
    Dungeon,
    Battle,
    Guild,
    Achievement,
    Welfare,
    Event,
    Level,

    /// <summary>The client counts experience of this number on the feast's panel.</summary>
    WeddingFeast = 144,
}

/// <summary>How the client shows a gain.</summary>
public enum Showing
{
    Toast = 0,
    Quiet = 1,
    Window = 2,
}
