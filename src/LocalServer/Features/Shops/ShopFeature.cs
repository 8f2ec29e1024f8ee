/*
 * Lists and sells the goods of the shops and takes items back for money, working from rows of
 * srv_Shop wrapped as Ware. Requests and NPC calls for a list end in SendList; a purchase goes
 * from OnBuy to Buy, which checks, charges, counts and hands over. What is left of a daily limit
 * is not stored: Left works it out from Purchases and the VIP level. So when the day, the VIP
 * level or a trial changes, the handlers below push rows again through SendNews, which describes
 * them afresh.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed record Bought(Character Character, ShopType Shop, Amount Goods) : IDeed
{
    public Deed Deed => new(Character, Goal.Buy, Goods.ItemId);
}

/// <summary>
/// The values are text ids: Describe casts OtherWares to int for Server.Text, so a member cannot be
/// renumbered freely.
/// </summary>
public enum ShopText
{
    NothingOnSale = 1290101,
    NeedsVip = 1290102,
    BeyondLimit = 1290103,
    NotTaken = 1290104,
    Lapsed = 1290105,
    OtherWares = 1290120,
}

public sealed partial class Character
{
    /// <summary>Of the limited rows of the shops, by their ids.</summary>
    public DailyCounts Purchases { get; init; } = [];
}

/// <summary>All shops. They are open from anywhere; an NPC only leads to one.</summary>
public sealed class ShopFeature : Feature
{
    private const int ShopFunction = 211;
    private const int MostAtOnce = 999;
    /// <summary>
    /// Tab labels are keyed by shop * 100 + tab, so shop 2, tab 3 is row 203. A tab of 100 would
    /// run into the next shop's keys.
    /// </summary>
    private const int TabsPerShop = 100;
    private const int WasSale = 2;

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqShopDataMessage request) => SendList(player, request.shopType);

    [NpcFunction(ShopFunction)]
    private bool OnAskedAtNpc(NpcCall call)
    {
        SendList(call.Player, (ShopType)call.Value);
        return true;
    }

    public void SendList(Player player, ShopType shop)
    {
        // Only the bag's shop can show the level that a row asks for.
        var list = new ResShopDataMessage { shopType = (int)shop };
        list.goodsList.AddRange(Tables["srv_Shop"].Select(row => new Ware(row))
            .Where(ware => ware.Shop == shop && Bag.Suits(player, ware.Item) && (shop == ShopType.MyShop || player.Level >= ware.Level))
            .OrderBy(ware => ware.Id)
            .Select(ware => Describe(player, ware)));
        // An empty list is still sent after the notice.
        if (list.goodsList.Count == 0) player.Tell(ShopText.NothingOnSale);
        player.Send(list);
    }

    [Handles(SessionState.Playing)]
    private void OnBuy(Player player, ReqShopBuyMessage request)
    {
        // The shop is worked out from the row's id and must match the one the client names; a
        // mismatch is answered like an unknown id.
        if (Tables["srv_Shop"].Find("id", request.shopID) is not { } row || (int)new Ware(row).Shop != request.shopType)
        {
            player.Tell(ItemText.NotSold);
        }
        else Buy(player, new Ware(row), request.shopCount);
    }

    private void Buy(Player player, Ware ware, int count)
    {
        Character character = player;
        var goods = new Amount(ware.Item, count, ware.Binds);
        int left = Left(character, ware);
        // The first objection is told and ends the attempt. Payment stands last, after the check
        // for room in the bag, so a refused purchase costs nothing. The callback given to TryPay
        // runs Buy from the top, with the checks and the remaining limit read anew.
        if (count is <= 0 or > MostAtOnce) player.Tell(BagText.BadCount);
        else if (!Bag.Suits(character, ware.Item)) player.Tell(ItemText.WrongOccupation);
        else if (character.Level < Math.Max(ware.Level, OpeningLevel(ware))) player.Tell(ItemText.LevelTooLow);
        else if (ware.Shop == ShopType.GuildShop && character.Guild is null) player.Tell(GuildText.NotInGuild);
        else if (character.VipLevel < ware.Vip) player.Tell(ShopText.NeedsVip, ware.Vip);
        else if (left != Ware.Unlimited && count > left) player.Tell(ShopText.BeyondLimit, left);
        else if (!Bag.Fits(character, goods)) player.Tell(BagText.Full);
        else if (Server.Get<BoundGemFeature>().TryPay(player, ware.Price * count, () => Buy(player, ware, count)))
        {
            // Counted before SendNews, whose description reads the count again and must show what
            // is left after this purchase.
            if (left != Ware.Unlimited) character.Purchases.Raise(Calendar, ware.Id, count);
            Bag.Give(character, [goods], Reason.Shop);
            SendNews(player, ware);
            Server.Raise(new Bought(character, ware.Shop, goods));
        }
    }

    private void SendNews(Player player, Ware ware)
    {
        // A client drops the news of the later types, and would go on showing the old limit. It finds the row by its id.
        ShopType view = ware.Shop > ShopType.Stone ? ShopType.Shop : ware.Shop;
        player.Send(new ResShopBuyDataMessage { shopType = (int)view, goodsList = { Describe(player, ware) } });
    }

    // An open shop must not go on calling sold out what can be had again.
    [On]
    private void OnDayBegan(DayBegan began)
    {
        foreach (Player player in Server.Players)
        {
            foreach ((int id, DailyCount bought) in player.Character.Purchases)
            {
                // Picks the rows bought on the day that has just ended, as their remaining number
                // changes now. Ids that the table no longer holds are passed over.
                if (bought.On(began.Before) > 0 && Tables["srv_Shop"].Find("id", id) is { } row) SendNews(player, new Ware(row));
            }
        }
    }

    [On]
    private void OnVipRaised(VipRaised raised) => SendRaisedLimits(raised.Character);

    [On]
    private void OnVipTrialChanged(VipTrialChanged changed) => SendRaisedLimits(changed.Character);

    // Whoever recharges in front of an open shop may do so to buy more of what is sold out.
    private void SendRaisedLimits(Character character)
    {
        // A character without a player has no client to tell.
        if (character.Player is not { } player) return;

        foreach (TableRow row in Tables["srv_Shop"].Where(row => row.Int("perVip") > 0)) SendNews(player, new Ware(row));
    }

    // All or nothing: the player has agreed to the total of this very list.
    [Handles(SessionState.Playing)]
    private void OnSale(Player player, ReqShopSaleMessage request)
    {
        Character character = player;
        Item[] items = [.. request.goodsList.Distinct().Select(character.Bag.Find).OfType<Item>()];
        // A missing or repeated id makes the two counts differ: ids 5 and 5 find one item for two
        // entries, and the whole sale is refused.
        if (items.Length == 0 || items.Length != request.goodsList.Count) player.Tell(ItemText.Gone);
        else if (!items.All(item => Bag.RowOf(item.ModelId)?.Int("s_sell") > 0)) player.Tell(ShopText.NotTaken);
        else
        {
            // Summed before the stacks are taken, while the items still hold their counts.
            long proceeds = items.Sum(item => item.Count * Bag.RowOf(item.ModelId)!.Value.Int("s_sellPrice"));
            Server.Raise(new GivenAway(character, [.. items.Select(item => Bag.Take(character, item.Id, item.Count)!)]));
            Bag.Give(character, [Amount.Money(proceeds)], Reason.Shop);
            player.Send(new ResShopresMessage { buyOrSale = WasSale });
        }
    }

    /// <summary>
    /// 0 where the table has no row for the shop and tab, so that Buy's Math.Max falls back on the
    /// row's own level.
    /// </summary>
    private int OpeningLevel(Ware ware) => Tables["ShopOpenLimitTemplate"]
        .Where(row => (row.Int("shoptype"), row.Int("shoptag")) == ((int)ware.Shop, ware.Tab))
        .Select(row => row.Int("openlevellimit")).FirstOrDefault();

    /// <summary>
    /// Held at 0 because a limit can shrink below what was bought, as when a VIP trial ends. With a
    /// limit of 5 and 6 bought, the bare difference of -1 would read as Unlimited.
    /// </summary>
    private int Left(Character character, Ware ware) =>
        ware.DailyLimit(character.VipLevel) is not Ware.Unlimited and int limit
            ? (int)Math.Max(0, limit - character.Purchases.Today(Calendar, ware.Id))
            : Ware.Unlimited;

    private ShopGoodsData Describe(Character character, Ware ware)
    {
        int label = Tables["srv_ShopTab"].Find("id", (int)ware.Shop * TabsPerShop + ware.Tab)?.Int("label")
            ?? (int)ShopText.OtherWares;
        return ware.Describe(Left(character, ware), Server.Text(label));
    }
}
