using com.proto;

namespace Kel.LocalServer;

/// <summary>An order has been completed, and its gems are in the bag.</summary>
/// <param name="Entry">The order's row of <c>srv_Billing</c>.</param>
public sealed record Recharged(Character Character, TableRow Entry) : IHappening;

public enum BillingText
{
    Credited = 1290610,
    AwaitsOperator = 1290611,
    NotReached = 1290612,
    Claimed = 1290613,
    AlreadyInvested = 1290614,
}

/// <param name="Entry">The id of its row of <c>srv_Billing</c>.</param>
/// <param name="CompletesItself">False for one that waits for the operator, however the server is started next.</param>
public sealed record BillingOrder(string Id, int Entry, bool CompletesItself);

public sealed partial class Character
{
    public List<BillingOrder> OpenOrders { get; init; } = [];

    /// <summary>The entries of the catalogue that it has bought at least once.</summary>
    public HashSet<int> Recharges { get; init; } = [];
}

/// <summary>
/// The catalogue and its orders. No money is ever taken: the server completes an order by itself, or its operator does.
/// </summary>
public sealed class BillingFeature : Feature
{
    internal const string PriceIcon = "cur_yuan";

    private const int Pack = 0;
    private const int WholeList = 1, Changes = 2;
    private const int FirstPurchaseRate = 2, ForFirstPurchase = 1;
    private const int MostOpenOrders = 20;

    /// <summary>False, with nothing given, when the character has no such order open.</summary>
    public bool Complete(Character character, string orderId)
    {
        if (character.OpenOrders.Find(order => order.Id == orderId) is not { } order) return false;

        character.OpenOrders.Remove(order);
        if (Tables["srv_Billing"].Find("id", order.Entry) is not { } entry) return false;

        int rate = RateOf(character, entry);
        int gems = entry.Int("gems") * rate;
        character.Recharges.Add(order.Entry);
        Bag.Give(character, [Amount.Gems(gems), new Amount(ItemIds.BoundGems, rate == 1 ? entry.Int("bonus") : 0)], Reason.Recharge);
        character.Tell(BillingText.Credited, gems);
        Server.Get<VipFeature>().AddExp(character, entry.Int("gems"));
        character.Send(new ResSuccessOrdersMessage { orderId = orderId, bid = order.Entry, money = entry.Int("money") });
        character.Send(new ResBillingInfosMessage { resType = Changes, infos = { Describe(character, entry) } });
        Server.Log($"Order {orderId} is complete");
        Server.Raise(new Recharged(character, entry));
        return true;
    }

    /// <summary>All that a card brings, in gems of either kind.</summary>
    internal static int WorthOf(TableRow card) => card.Int("gems") + card.Int("days") * card.Int("daily");

    private static int RateOf(Character character, TableRow entry) =>
        entry.Int("kind") == Pack && !character.Recharges.Contains(entry.Int("id")) ? FirstPurchaseRate : 1;

    private static BillingInfo Describe(Character character, TableRow entry)
    {
        bool isPack = entry.Int("kind") == Pack;
        var record = new BillingInfo
        {
            bid = entry.Int("id"),
            qtype = entry.Int("kind"),
            money = entry.Int("money"),
            moneyType = PriceIcon,
            icon = isPack ? entry.Text("picture") : $"{entry.Text("picture")};icon_0001",
            describe = isPack ? "" : $"{entry.Int("daily")};{WorthOf(entry)}",
            rate = RateOf(character, entry),
            rateType = ForFirstPurchase,
            info1 = { Amount.Gems(entry.Int("gems")).Describe() },
        };
        if (entry.Int("bonus") > 0) record.info2.Add(new Amount(ItemIds.BoundGems, entry.Int("bonus")).Describe());
        return record;
    }

    [Handles(SessionState.Playing, Type = DataGroup.Recharge)]
    private void OnCatalogue(Player player, ReqLoadPlayerDataMessage request)
    {
        var catalogue = new ResBillingInfosMessage { resType = WholeList };
        catalogue.infos.AddRange(Tables["srv_Billing"].Select(entry => Describe(player, entry)));
        player.Send(catalogue);
    }

    [Handles(SessionState.Playing)]
    private void OnOrder(Player player, ReqBillingOrderMessage request)
    {
        if (Tables["srv_Billing"].Find("id", request.bid) is null)
        {
            player.Tell(ItemText.NotSold);
            return;
        }

        Character character = player;
        var order = new BillingOrder($"{Server.NextId()}", request.bid, Server.Options.CompletesOrders);
        if (character.OpenOrders.Count >= MostOpenOrders) character.OpenOrders.RemoveAt(0);
        character.OpenOrders.Add(order);
        Server.Log($"Order {order.Id} is open");
        player.Send(new ResBillingOrderMessage { orderId = order.Id, bid = order.Entry });
        if (order.CompletesItself) CompleteSoon(character, order);
        else player.Tell(BillingText.AwaitsOperator, order.Id);
    }

    private void CompleteSoon(Character character, BillingOrder order) =>
        Server.After(Calendar.Second, () => Complete(character, order.Id));

    // The game may have been closed right after an order.
    [On]
    private void OnStarted(Started _)
    {
        foreach (Character character in Roster.All)
        {
            foreach (BillingOrder order in character.OpenOrders.Where(static order => order.CompletesItself)) CompleteSoon(character, order);
        }
    }

    [ConsoleCommand("order", "completes an open order of the recharge window")]
    private void CompleteByHand(string id)
    {
        if (!Roster.All.Any(character => Complete(character, id)))
            throw new ConsoleException($"No order {id} is open.");
    }
}
