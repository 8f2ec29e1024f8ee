using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Costs and rewards, for anybody in the roster. The client hears of each change at once, so a handler that checks,
/// pays, changes and then answers has the bag's messages before its reply.
/// </summary>
public sealed partial class BagFeature : Feature
{
    private const int MostStacksAtOnce = 1000;
    private const int FirstList = 1;

    public TableRow? RowOf(int itemId) => Tables["GoodsTemplate"].Find("q_id", itemId);

    public string NameOf(int itemId) => Server.Text(RowOf(itemId)?.Int("c_displayname") ?? 0);

    /// <summary>Whether there is such an item, and it is for the character's occupation.</summary>
    public bool Suits(Character character, int itemId) =>
        RowOf(itemId) is { } row && row.Int("s_job").Allows(character.Job);

    /// <summary>How many the character can pay with.</summary>
    public long Count(Character character, int itemId) => Spendable(character, itemId).Sum(item => item.Count);

    public bool CanPay(Character character, params IReadOnlyList<Amount> cost) =>
        cost.All(IsPositive) && Lacking(character, cost) is null;

    /// <summary>How often the character could pay that.</summary>
    public long TimesPayable(Character character, params IReadOnlyList<Amount> cost) =>
        cost.Count > 0 && cost.All(IsPositive) ? cost.Min(amount => Count(character, amount.ItemId) / amount.Count) : 0;

    /// <summary>
    /// Takes all of the cost, or nothing and tells the player why. A count below 1 is refused; what is
    /// free has an empty cost.
    /// </summary>
    public bool TryPay(Character character, params IReadOnlyList<Amount> cost)
    {
        if (!cost.All(IsPositive)) return character.Refuse(BagText.BadCount);
        if (Lacking(character, cost) is { } itemId)
        {
            if (itemId != ItemIds.Gems) return character.Refuse(BagText.NotEnough, NameOf(itemId));

            character.Player?.AskToRecharge();
            return false;
        }

        List<Item> touched = [];
        foreach (Amount amount in cost)
        {
            long owed = amount.Count;
            foreach (Item item in Spendable(character, amount.ItemId)
                .OrderByDescending(item => item.Bound)
                .ThenBy(LastsUntil)
                .ThenBy(item => item.Count))
            {
                long taken = Math.Min(owed, item.Count);
                item.Count -= taken;
                owed -= taken;
                if (taken > 0 && !touched.Contains(item)) touched.Add(item);
            }
        }

        Settle(character, character.Bag, touched);
        foreach (Amount amount in cost) Server.Raise(new ItemsSpent(character, amount));
        return true;
    }

    /// <summary>
    /// Gives items, currencies and experience; what does not fit is never lost (<see cref="Overflowed"/>). Counts of 0
    /// are passed over. False, with nothing given, when an item is unknown or a count negative or absurd.
    /// </summary>
    /// <param name="useAgain">With <see cref="Showing.Window"/>: the item that the window offers to use
    /// once more.</param>
    public bool Give(Character character, IReadOnlyList<Amount> reward, Reason reason, Showing showing = Showing.Toast, int useAgain = 0)
    {
        if (!reward.All(CanBeMade)) return false;

        Give(character, [.. reward.Where(amount => amount.ItemId != ItemIds.Exp).SelectMany(Make)], reason, showing, useAgain);
        long exp = reward.Where(amount => amount.ItemId == ItemIds.Exp).Sum(amount => amount.Count);
        if (exp > 0) Server.Get<LevelFeature>().AddExp(character, exp, reason);
        return true;
    }

    /// <summary>
    /// Gives items that exist and are nowhere else: made by <see cref="Make"/>, or from <see cref="Take"/>.
    /// </summary>
    public void Give(Character character, IReadOnlyList<Item> items, Reason reason, Showing showing = Showing.Toast, int useAgain = 0)
    {
        Amount[] gains = Amount.Sum(items.Select(item => item.Amount));
        var message = new ResAddBackpackMessage
        {
            notShow = (int)(reason == Reason.Moved ? Showing.Quiet : showing),
            addReasons = reason is Reason.Kill or Reason.Pickup or Reason.Dungeon ? (int)reason : 0,
            modelType1 = useAgain == 0 ? 0 : 1,
            modelValue1 = useAgain,
        };
        if (showing == Showing.Window)
        {
            message.showGoods.AddRange(gains.Select(gain => new AmountChanged { GoodID = gain.ItemId, Amount = gain.Count }));
        }

        if (!Stow(character, character.Bag, items.Where(item => item.ModelId != ItemIds.Exp), message))
            OfferOverflow(character);

        foreach (Amount gain in gains)
        {
            if (gain.ItemId == ItemIds.Exp) Server.Get<LevelFeature>().AddExp(character, gain.Count, reason);
            else if (reason != Reason.Moved) Server.Raise(new ItemsGained(character, gain, reason));
        }
    }

    /// <summary>
    /// Whether all would go into the bag now: for what is refused rather than sent after, as a purchase or a pick-up.
    /// </summary>
    public bool Fits(Character character, params IReadOnlyList<Amount> reward) =>
        reward.All(CanBeMade) && Fits(character.Bag, reward.SelectMany(Stacks).Select(Sample));

    /// <summary>New stacks that are nowhere yet, as for a mail or a roll.</summary>
    public List<Item> Make(Amount amount)
    {
        if (!CanBeMade(amount)) throw new ArgumentException($"{amount} cannot be made.", nameof(amount));

        List<Item> items = [.. Stacks(amount).Select(stack =>
            new Item { Id = Server.NextId(), ModelId = stack.ItemId, Count = stack.Count, Bound = stack.Bound, CreatedAt = Server.Now })];
        foreach (Item item in items) Server.Raise(new ItemMade(item, KindOf(item.ModelId).Row));
        return items;
    }

    /// <summary>The complete record, as every message wants it.</summary>
    public ItemAttribute Describe(Item item)
    {
        var record = new ItemAttribute
        {
            id = item.Id,
            modelId = item.ModelId,
            count = item.Count,
            gridId = item.Cell,
            bind = item.Bound,
            createTime = item.CreatedAt,
            losttime = item.ExpiresAt,
        };
        foreach (Feature feature in Server.Features) feature.DescribeItem(item, record);
        return record;
    }

    /// <param name="type">The type of the request; 0 for a list that was not asked for.</param>
    public void SendList(Character character, Container container, int type = 0)
    {
        var list = new ResBackpackListMessage
        {
            playerid = character.Id,
            bagType = (int)container.Type,
            type = type,
            MaxStorageNumber = container.Cells,
            UnlockRemainTime = container.NextCellAt,
        };
        list.GoodList.AddRange(container.Items.Select(Describe));
        character.Send(list);
        Server.Raise(new ItemsDescribed(character, container.Items));
    }

    [Handles(SessionState.Playing, Type = BagType.bag, By = nameof(ReqBackpackListMessage.bagType))]
    private void OnList(Player player, ReqBackpackListMessage request)
    {
        SendList(player, player.Character.Bag, request.type);
        if (request.type == FirstList) Server.Raise(new BagListed(player));
    }

    // A client that has reconnected does not ask again, and has missed what changed meanwhile.
    [On(Order.First)]
    private void OnEntered(Entered entered)
    {
        if (!entered.Reconnected) return;

        SendList(entered.Player, entered.Player.Character.Bag, FirstList);
        Server.Raise(new BagListed(entered.Player));
    }

    [ConsoleCommand("give", "gives a player items or a currency")]
    private void GiveByHand(Player player, int item, long count = 1)
    {
        if (count == 0 || !Give(player, [new Amount(item, count)], Reason.Console))
            throw new ConsoleException($"{count} of {item} cannot be given.");
    }

    private static bool IsPositive(Amount amount) => amount.Count > 0;

    private static long LastsUntil(Item item) => item.ExpiresAt == 0 ? long.MaxValue : item.ExpiresAt;

    private ItemKind KindOf(int itemId) =>
        new(RowOf(itemId) ?? throw new InvalidDataException($"There is no item {itemId}."));

    // A timed item gets its own expiry when it is made, and so joins none of the stacks that are held.
    private Item Sample(Amount stack) => new()
    {
        ModelId = stack.ItemId,
        Count = stack.Count,
        Bound = stack.Bound,
        ExpiresAt = KindOf(stack.ItemId).Row.Long("q_existtime") > 0 ? long.MaxValue : 0,
    };

    private bool CanBeMade(Amount amount) =>
        RowOf(amount.ItemId) is { } row && amount.Count >= 0
            && amount.Count <= new ItemKind(row).StackSize * MostStacksAtOnce;

    private IEnumerable<Amount> Stacks(Amount amount)
    {
        long size = KindOf(amount.ItemId).StackSize;
        for (long left = amount.Count; left > 0; left -= size)
            yield return amount with { Count = Math.Min(left, size) };
    }

    private IEnumerable<Item> Spendable(Character character, int itemId) =>
        character.Bag.Items.Where(item => item.ModelId == itemId && !item.IsExpired(Server.Now));

    // An item may stand in a cost twice, and the two may overflow together.
    private int? Lacking(Character character, IReadOnlyList<Amount> cost) => cost
        .GroupBy(amount => amount.ItemId)
        .FirstOrDefault(same => same.Sum(amount => (decimal)amount.Count) > Count(character, same.Key))?.Key;
}
