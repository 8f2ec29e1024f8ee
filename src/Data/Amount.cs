using System.Globalization;

namespace Kel.Data;

/// <summary>So many of a row of the item table: one entry of a cost or a reward.</summary>
/// <param name="Bound">Of a reward: it cannot be traded.</param>
public readonly record struct Amount(int ItemId, long Count, bool Bound = false)
{
    private const long Invalid = -1;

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

    /// <summary>One entry for each item, in the order of their first coming. None is bound.</summary>
    public static Amount[] Sum(IEnumerable<Amount> amounts) =>
        [.. amounts.GroupBy(amount => amount.ItemId, (item, same) => new Amount(item, same.Sum(amount => amount.Count)))];

    /// <summary>As messages carry it: "id:count,id:count".</summary>
    public static string Join(IEnumerable<Amount> amounts) => string.Join(',', amounts);

    public override string ToString() => $"{ItemId}:{Count}";
}
