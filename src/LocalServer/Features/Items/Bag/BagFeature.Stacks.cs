using com.proto;

namespace Kel.LocalServer;

// Single stacks, in the bag or in another container.
public sealed partial class BagFeature
{
    public override void EverySecond()
    {
        foreach (Player player in Server.Players)
        {
            if (player is not { HasLoadedMap: true, Character: { Overflow.Count: > 0 } character }) continue;

            Item[] waiting = [.. character.Overflow];
            character.Overflow.Clear();
            Stow(character, character.Bag, waiting, new ResAddBackpackMessage());
        }
    }

    /// <summary>
    /// Takes so many of one stack out of the bag, or out of another container, and returns them as an item that is nowhere: drop it,
    /// or keep it somewhere saved. Null, with nothing changed, when the stack is not there or has not that many.
    /// </summary>
    public Item? Take(Character character, long id, long count, Container? from = null)
    {
        from ??= character.Bag;
        if (from.Find(id) is not { } stack || count <= 0 || count > stack.Count) return null;

        character.Wake();
        if (count == stack.Count && !IsCurrency(stack))
        {
            from.Items.Remove(stack);
            stack.Cell = Item.NoCell;
            character.Send(new ResRemoveBackpackMessage { bagType = (int)from.Type, GoodID = { id } });
            if (from == character.Bag) Server.Raise(new BagChanged(character));
            return stack;
        }

        stack.Count -= count;
        Settle(character, from, [stack]);
        return stack.Part(Server.NextId(), count);
    }

    /// <summary>Removes whole stacks of the bag for good, with one message for all.</summary>
    public void TakeAll(Character character, IReadOnlyList<Item> stacks)
    {
        foreach (Item stack in stacks) stack.Count = 0;
        Settle(character, character.Bag, [.. stacks]);
    }

    /// <summary>Puts an item that is nowhere into a container, quietly. False, with nothing changed, when not all of it fits.</summary>
    public bool TryPut(Character character, Item item, Container into)
    {
        if (!Fits(into, [item])) return false;

        Stow(character, into, [item], new ResAddBackpackMessage { notShow = (int)Showing.Quiet });
        return true;
    }

    public bool Fits(Container container, IEnumerable<Item> items)
    {
        var trial = new Container
        {
            Cells = container.Cells,
            Items = [.. container.Items.Select(item => item.Part(0, item.Count, item.Cell))],
        };
        return items.All(item => item.ModelId == ItemIds.Exp || Place(trial, item.Part(0, item.Count), [], []));
    }

    /// <summary>What finds no room joins the overflow, before any other feature's code runs. False when there was such.</summary>
    private bool Stow(Character character, Container container, IEnumerable<Item> items, ResAddBackpackMessage message)
    {
        character.Wake();
        List<Item> added = [], grown = [];
        List<Item> left = [.. items.Where(item => !Place(container, item, added, grown))];
        character.Overflow.AddRange(left);

        message.playerid = character.Id;
        message.bagType = (int)container.Type;
        message.GoodList.AddRange(added.Select(Describe));
        message.countChange.AddRange(grown.Except(added).Select(NewCount));
        if (added.Count + grown.Count + message.showGoods.Count > 0) character.Send(message);
        Server.Raise(new ItemsDescribed(character, added));
        if (container != character.Bag || added.Count + grown.Count == 0) return left.Count == 0;

        foreach (Item item in added) Server.Raise(new ItemArrived(character, item));
        Server.Raise(new BagChanged(character));
        return left.Count == 0;
    }

    /// <summary>Fills up the stacks of its kind, then takes a place of its own. False when some of it is left over.</summary>
    private bool Place(Container container, Item item, List<Item> added, List<Item> grown)
    {
        // A saved item may have lost its row; it is kept all the same.
        if (RowOf(item.ModelId) is not { } row) return false;

        var kind = new ItemKind(row);
        bool hasRecord = FillUp(container.Items, item, grown);
        if (item.Count == 0) return true;
        if (kind.IsCurrency && hasRecord) return false;

        item.Cell = kind.NeedsCell ? container.FreeCell() : Item.NoCell;
        if (kind.NeedsCell && item.Cell == Item.NoCell) return false;

        container.Items.Add(item);
        added.Add(item);
        return true;
    }

    /// <summary>Moves as much of an item as it can to the stacks of its kind. False when there are none.</summary>
    internal bool FillUp(IEnumerable<Item> stacks, Item item, List<Item> grown)
    {
        ItemKind kind = KindOf(item.ModelId);
        bool hasAlike = false;
        foreach (Item stack in stacks)
        {
            bool areAlike = kind.IsCurrency || (stack.Bound, stack.ExpiresAt) == (item.Bound, item.ExpiresAt);
            if (stack.ModelId != item.ModelId || !areAlike) continue;

            hasAlike = true;
            long moved = Math.Min(item.Count, kind.StackSize - stack.Count);
            if (moved <= 0) continue;

            stack.Count += moved;
            item.Count -= moved;
            grown.Add(stack);
        }

        return hasAlike;
    }

    /// <summary>Tells the client of stacks that have shrunk, and drops the empty ones.</summary>
    private void Settle(Character character, Container container, List<Item> shrunk)
    {
        character.Wake();
        var changes = new ResAmountChangedMessage { bagType = (int)container.Type };
        var removals = new ResRemoveBackpackMessage { bagType = (int)container.Type };
        foreach (Item item in shrunk)
        {
            if (item.Count > 0 || IsCurrency(item)) changes.countChange.Add(NewCount(item));
            else if (container.Items.Remove(item)) removals.GoodID.Add(item.Id);
        }

        if (removals.GoodID.Count > 0) character.Send(removals);
        if (changes.countChange.Count > 0) character.Send(changes);
        if (container == character.Bag && shrunk.Count > 0) Server.Raise(new BagChanged(character));
    }

    private void OfferOverflow(Character character)
    {
        Server.Raise(new Overflowed(character, character.Overflow));
        if (character.Overflow.Count > 0) character.Tell(BagText.KeptForLater);
    }

    private bool IsCurrency(Item item) => RowOf(item.ModelId) is { } row && new ItemKind(row).IsCurrency;

    private static AmountChanged NewCount(Item item) => new() { GoodID = item.Id, Amount = item.Count };
}
