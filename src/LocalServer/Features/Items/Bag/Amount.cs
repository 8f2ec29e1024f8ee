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

/// <summary>What only the server makes of amounts.</summary>
public static class Amounts
{
    extension(Amount amount)
    {
        public static Amount Money(long count) => new(ItemIds.Money, count);

        public static Amount Gems(long count) => new(ItemIds.Gems, count);

        public static Amount Exp(long count) => new(ItemIds.Exp, count);

        /// <summary>As <see cref="Amount.Parse"/>, for rewards that can't be traded.</summary>
        public static Amount[] ParseBound(string text) =>
            Array.ConvertAll(Amount.Parse(text), amount => amount with { Bound = true });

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

        public RewardInfo Describe() => new() { goodsid = amount.ItemId, count = amount.Count, bindStatus = amount.Bound ? 1 : 0 };
    }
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
