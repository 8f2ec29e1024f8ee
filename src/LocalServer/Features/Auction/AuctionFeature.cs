/*
 * Keeps the lots on the server's shelf and takes each from listing to its end by sale, withdrawal,
 * expiry or the deletion of its seller. Goods are moved, not copied: TryPutUp takes them out of
 * the bag before PutUp lists them. Sell serves players and bots alike and expects the buyer to
 * have been charged; it trims or removes the lot and mails the seller, and its caller then sees to
 * the goods and calls ShowSale. Requests to buy, put up or withdraw are answered whether or not
 * their Try method succeeds.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>The auction house: lots at fixed prices in gems. Proceeds, and what finds no buyer, come by mail.</summary>
public sealed partial class AuctionFeature : Feature
{
    /// <summary>
    /// How long a lot stands unless PutUp is told otherwise; bots draw a life from an hour up to
    /// this.
    /// </summary>
    public const long LotLife = Calendar.Day;

    private const int BasicSlots = 6;
    private const int Succeeded = 1;

    public Shelf<Lot> Lots => Server.Shelf<Lot>();

    /// <summary>
    /// Sends unsold goods home. FindAll gives a list of its own, so lots can leave the shelf inside
    /// the loop. After a partial sale only the rest goes back, since Sell has already lowered the
    /// count.
    /// </summary>
    public override void EverySecond()
    {
        long now = Server.Now;
        foreach (Lot lot in Lots.FindAll(lot => now >= lot.ExpiresAt))
        {
            Lots.Remove(lot);
            Write(
                lot, AuctionText.ExpiredSubject, AuctionText.ExpiredLetter, [lot.Item],
                Reason.Moved, Bag.NameOf(lot.Item.ModelId), lot.Item.Count);
            ShowSale(lot);
        }
    }

    /// <param name="item">One that is nowhere.</param>
    public Lot PutUp(Character seller, Item item, int price, long life = LotLife)
    {
        // The item must be out of any bag by now, as the lot becomes its only holder. The last
        // line relies on Add putting the new lot at the end, and so does Search, whose stable sort
        // leaves equal lots in that order.
        Lots.Add(new Lot
        {
            Id = Server.NextId(),
            Seller = seller.Id,
            Item = item,
            Price = price,
            ListedAt = Server.Now,
            ExpiresAt = Server.Now + life,
        });
        return Lots[^1];
    }

    /// <summary>Takes so many out of a lot whose buyer has paid, and sends the seller the proceeds.</summary>
    internal Item Sell(Lot lot, long count, Character buyer)
    {
        // Worked out before the lot is touched, because PriceOf divides the present price by the
        // present count. Three pieces for 10 gems: the first costs 4, which leaves two for 6.
        int price = lot.PriceOf(count);
        // Only the growth of the fee on the whole takings is charged. Two sales of 30 gems cost 1
        // and then 2, together the 3 that a single sale of 60 would cost.
        long fee = Lot.FeeOn(lot.Takings + price) - Lot.FeeOn(lot.Takings);
        lot.Takings += price;

        Item sold = lot.Item;
        if (count == sold.Count) Lots.Remove(lot);
        else
        {
            // Rounding up must not leave the rest for nothing.
            sold = sold.Part(Server.NextId(), count);
            // One piece out of three for 1 gem costs that whole gem, so the rest is held at 1
            // instead of 0.
            lot.Price = Math.Max(1, lot.Price - price);
            lot.Item.Count -= count;
            Lots.Changed(lot);
        }

        // The values fill the letter in this order, and the parcel holds the price less the fee.
        Write(lot, AuctionText.SoldSubject, AuctionText.SoldLetter, Bag.Make(Amount.Gems(price - fee)), Reason.Auction,
            buyer.Name, Bag.NameOf(sold.ModelId), count, price, fee);
        return sold;
    }

    /// <summary>Brings the seller's window up to date, once the goods are where they belong.</summary>
    internal void ShowSale(Lot lot)
    {
        if (Roster.Find(lot.Seller)?.Player is { } seller) SendOwnLots(seller);
    }

    /// <summary>
    /// A bought count of 0 tells the client that the purchase was refused.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnBuy(Player player, ReqBuyAuctionMessage request)
    {
        long bought = TryBuy(player, request.auctionId, request.buyCount) ? request.buyCount : 0;
        player.Send(new ResBuyAuctionMessage { auctionEntryId = request.auctionId, auctionEntryCount = bought });
    }

    /// <summary>
    /// Payment comes after the other checks, so a refusal costs no gems, and from there on nothing
    /// may fail. Sell works out the same price again, as the lot hasn't changed in between.
    /// </summary>
    private bool TryBuy(Player player, long id, long count)
    {
        // Expired lots are swept once a second, so one may still be on the shelf after its time.
        if (Lots.Find(id) is not { } lot || Server.Now >= lot.ExpiresAt) return player.Refuse(AuctionText.Gone);
        if (lot.Seller == player.Id) return player.Refuse(AuctionText.OwnLot);
        if (count <= 0) return player.Refuse(BagText.BadCount);
        if (count > lot.Item.Count) return player.Refuse(AuctionText.FewerLeft);
        // A part with id 0 only serves to try the bag for room; the lot keeps its goods.
        if (!Bag.Fits(player.Character.Bag, [lot.Item.Part(0, count)])) return player.Refuse(BagText.Full);
        if (!Bag.TryPay(player, Amount.Gems(lot.PriceOf(count)))) return false;

        Item item = Sell(lot, count, player);
        var deed = new Auctioned(player, item.Amount, HasBought: true);
        Bag.Give(player, [item], Reason.Auction);
        Server.Raise(deed);
        ShowSale(lot);
        return true;
    }

    [Handles(SessionState.Playing)]
    private void OnOwnLots(Player player, ReqMyAuctionsMessage request) => SendOwnLots(player);

    private void SendOwnLots(Player player)
    {
        var answer = new ResMyAuctionsMessage { auctionAttr = TermsOf(player) };
        answer.entrys.AddRange(LotsOf(player).Select(Describe));
        player.Send(answer);
    }

    [On]
    private void OnVipRaised(VipRaised raised) => SendSlots(raised.Character);

    [On]
    private void OnVipTrialChanged(VipTrialChanged changed) => SendSlots(changed.Character);

    // The window may stand open behind the recharge or the bag, and would go on refusing what the new level allows.
    private void SendSlots(Character character)
    {
        if (character.Player is { } player) SendOwnLots(player);
    }

    /// <summary>
    /// The initializer runs from top to bottom, so the terms and the list already count the new
    /// lot. Keep TryPutUp first.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnPutUp(Player player, ReqPubAuctionMessage request)
    {
        var answer = new ResPubAuctionMessage { result = TryPutUp(player, request) ? Succeeded : 0, auctionAttr = TermsOf(player) };
        answer.AuctionEntry.AddRange(LotsOf(player).Select(Describe));
        player.Send(answer);
    }

    /// <summary>
    /// Take stands last among the checks because it removes the goods from the bag; a refusal
    /// before it leaves the bag as it was. It also judges the requested count, giving null for a
    /// bad one.
    /// </summary>
    private bool TryPutUp(Player player, ReqPubAuctionMessage request)
    {
        if (player.Character.Bag.Find(request.itemId) is not { } stack) return player.Refuse(ItemText.Gone);
        if (RangeOf(stack) is not { } range) return player.Refuse(AuctionText.NotTradable);
        if (request.totalPrice < range.minPrice || request.totalPrice > range.maxPrice)
            return player.Refuse(AuctionText.PriceOutOfRange);
        if (LotsOf(player).Count >= SlotsOf(player)) return player.Refuse(AuctionText.NoFreeSlot);
        if (Bag.Take(player, stack.Id, request.num) is not { } item) return player.Refuse(BagText.BadCount);

        // The price range is that of the bare piece, and its gems may be bound.
        Server.Raise(new GivenAway(player, [item]));
        PutUp(player, item, request.totalPrice);
        Server.Raise(new Auctioned(player, item.Amount, HasBought: false));
        return true;
    }

    /// <summary>
    /// As in OnPutUp, the attempt must come before the terms, or they would still count the
    /// withdrawn lot.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnWithdraw(Player player, ReqCancelAuctionMessage request)
    {
        var answer = new ResCancelAuctionMessage
        {
            result = TryWithdraw(player, request.auctionEntryId) ? Succeeded : 0,
            auctionAttr = TermsOf(player),
        };
        answer.entrys.AddRange(LotsOf(player).Select(Describe));
        player.Send(answer);
    }

    /// <summary>
    /// Only the player's own lots are searched, so the id of someone else's is refused as gone.
    /// What returns is the unsold rest.
    /// </summary>
    private bool TryWithdraw(Player player, long id)
    {
        if (LotsOf(player).Find(lot => lot.Id == id) is not { } lot) return player.Refuse(AuctionText.Gone);

        Lots.Remove(lot);
        Bag.Give(player, [lot.Item], Reason.Moved);
        return true;
    }

    /// <summary>
    /// No mail is sent for these lots: their goods vanish with the character. LotsOf returns a
    /// separate list, so removing while walking it is sound.
    /// </summary>
    [On]
    private void OnDeleting(Deleting deleting) => LotsOf(deleting.Character).ForEach(Lots.Remove);

    private static int SlotsOf(Character character) => BasicSlots + character.VipLevel;

    private List<Lot> LotsOf(Character seller) => Lots.FindAll(lot => lot.Seller == seller.Id);

    /// <summary>The prices at which any part of a stack may be put up; null when it can't be traded.</summary>
    private GoodsAttr? RangeOf(Item stack)
    {
        // Bound goods, goods that expire, and those without a row or an auction category have no
        // range, which TryPutUp refuses as not tradable.
        if (stack.Bound || stack.ExpiresAt != 0 || Bag.RowOf(stack.ModelId) is not { } row
            || row.Int("q_auctionType") == 0) return null;

        // At least 2 gems, so that the smallest fee of 1 still leaves the seller something.
        long least = Math.Max(Lot.LeastFee + 1, row.Int("q_minPrice"));
        // The upper limit grows with the whole stack, even if only a part is put up: 50 apiece in
        // a stack of 4 allows 200. It never falls below the lower limit, and stays within int
        // because a lot's price is one.
        return new GoodsAttr
        {
            goodsId = stack.Id,
            minPrice = least,
            maxPrice = Math.Clamp(row.Int("q_maxPrice") * stack.Count, least, int.MaxValue),
        };
    }

    /// <summary>
    /// Tells the client its slots, the fee and the price range of each tradable stack in the bag,
    /// in cell order; OfType drops the stacks for which RangeOf gave null.
    /// </summary>
    private AuctionAttr TermsOf(Character seller)
    {
        var terms = new AuctionAttr
        {
            // A client draws no more lots than slots, and those of a VIP trial outlast it.
            auctionNum = Math.Max(SlotsOf(seller), LotsOf(seller).Count),
            chargeRatio = Lot.FeePercent,
            minCharge = Lot.LeastFee,
            moneyType = ItemIds.Gems,
        };
        terms.goods.AddRange(seller.Bag.Items.OrderBy(item => item.Cell).Select(RangeOf).OfType<GoodsAttr>());
        return terms;
    }

    private AuctionEntry Describe(Lot lot) => new()
    {
        id = lot.Id,
        owner = lot.Seller,
        itemCount = (int)lot.Item.Count,
        itemTotalPrice = lot.Price,
        moneyType = ItemIds.Gems,
        expireTime = lot.ExpiresAt,
        itemEntry = Bag.Describe(lot.Item),
        addonData = AddonsOf(lot.Item),
    };

    /// <summary>
    /// An item's record has no room for the qualities of its random attributes, which give them their colours.
    /// </summary>
    private AddonData? AddonsOf(Item item)
    {
        if (item.RandomAttributes == "" || Bag.RowOf(item.ModelId) is not { } row) return null;

        var addons = new AddonData { curAddonData = new UpAddonData() };
        addons.curAddonData.randomvalue.AddRange(item.RandomAttributes.Split(',').Select(entry => ItemRollingFeature.Graded(entry, row)));
        return addons;
    }

    /// <summary>
    /// If the seller is no longer on the roster nothing is sent, and the parcel goes nowhere else.
    /// </summary>
    private void Write(
        Lot lot, AuctionText subject, AuctionText letter, List<Item> parcel, Reason reason, params ReadOnlySpan<object> values)
    {
        if (Roster.Find(lot.Seller) is not { } seller) return;

        Server.Get<MailFeature>().Send(
            seller, Mail.Of(subject, letter, values) with { SenderId = Postmark.Auction, Attachments = parcel, Reason = reason });
    }
}
