using com.proto;

namespace Kel.LocalServer;

/// <summary>What comes with a recharge beside its gems. None of it can be traded.</summary>
internal static class Rewards
{
    public static Amount[] Bound(string items) => [.. Amount.Parse(items).Select(amount => amount with { Bound = true })];

    public static RewardInfo Describe(Amount amount) => new() { goodsid = amount.ItemId, count = amount.Count, bindStatus = amount.Bound ? 1 : 0 };
}
