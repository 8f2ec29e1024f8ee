/*
 * Runs the warehouse and the growth of both containers. Start groups the cell table by container,
 * and from then on a container's Cells says which row comes next and its NextCellAt when that cell
 * opens. Due cells are opened on entering and on every tick; buying opens a run of them at once
 * and restarts the wait. Moving and sorting work on the item lists and leave the number of cells
 * alone.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    public Container Warehouse { get; init; } = new() { Type = BagType.store, Cells = 30 };
}

/// <summary>
/// The warehouse, and what it shares with the bag: sorting, and cells that open with time or for gems.
/// </summary>
public sealed class ContainerFeature : Feature
{
    private const int WithUnlockTime = 1;
    private const int PutIn = 1;
    private const int TakeOut = 2;

    private ILookup<BagType, TableRow> _cells = null!;

    /// <summary>
    /// Rows are found by position, not by a number in them, so their order in the table must be the
    /// order of the cells.
    /// </summary>
    public override void Start() => _cells = Tables["PacketGridsTemplate"].ToLookup(row => (BagType)row.Int("q_type"));

    public override void Tick()
    {
        foreach (Player player in Server.Players)
        {
            if (OpenDueCells(player.Character.Bag)) SendUnlock(player, player.Character.Bag);
            if (OpenDueCells(player.Character.Warehouse)) SendUnlock(player, player.Character.Warehouse);
        }
    }

    /// <summary>
    /// Null means that the player has already been told, so callers just return.
    /// </summary>
    private static Container? Choose(Player player, int bagType)
    {
        if ((BagType)bagType is BagType.bag or BagType.store)
            return bagType == (int)BagType.bag ? player.Character.Bag : player.Character.Warehouse;

        player.Tell(ItemText.NoSuchCell);
        return null;
    }

    private static void SendUnlock(Player player, Container container) =>
        player.Send(
            new ResUnlockBoxMessage { bagType = (int)container.Type, PosIndex = container.Cells - 1, EndTime = container.NextCellAt });

    [On]
    private void OnEntering(Entering entering)
    {
        foreach (Container container in new[] { entering.Player.Character.Bag, entering.Player.Character.Warehouse })
        {
            // 0 stands both for a wait that was never started and for a container with no cell
            // left to open; the latter simply gets 0 again.
            if (container.NextCellAt == 0) StartNextCell(container, Server.Now);
            OpenDueCells(container);
        }
    }

    // A client that has reconnected does not ask again.
    [On]
    private void OnEntered(Entered entered)
    {
        if (entered.Reconnected) Bag.SendList(entered.Player, entered.Player.Character.Warehouse, WithUnlockTime);
    }

    [Handles(SessionState.Playing, Type = BagType.store, By = nameof(ReqBackpackListMessage.bagType))]
    private void OnList(Player player, ReqBackpackListMessage request) =>
        Bag.SendList(player, player.Character.Warehouse, request.type);

    [Handles(SessionState.Playing)]
    private void OnMove(Player player, ReqBackpackInOutStoreMessage request)
    {
        Character character = player.Character;
        (Container from, Container to) = request.type == PutIn
            ? (character.Bag, character.Warehouse)
            : (character.Warehouse, character.Bag);
        // Any type but PutIn was read as taking out above, so unknown ones are stopped here. Items
        // without a cell, such as currencies, can't be moved.
        if (request.type is not (PutIn or TakeOut) || from.Find(request.goodsId) is not { Cell: not Item.NoCell } item)
        {
            player.Tell(ItemText.Gone);
        }
        else if (request.num <= 0 || request.num > item.Count) player.Tell(BagText.BadCount);
        else if (!Bag.Fits(to, [item.Part(0, request.num)]))
            player.Tell(to == character.Bag ? BagText.Full : ItemText.WarehouseFull);
        else Bag.TryPut(character, Bag.Take(character, item.Id, request.num, from)!, to);
    }

    [Handles(SessionState.Playing)]
    private void OnSort(Player player, ReqClearUpBackpackMessage request)
    {
        if (Choose(player, request.bagType) is not { } container) return;

        // Stacks merge only if model, binding and expiry agree, so sorting changes none of these
        // for any unit.
        foreach (IGrouping<(int Model, bool, long), Item> alike in container.Items
            .GroupBy(item => (item.ModelId, item.Bound, item.ExpiresAt)))
        {
            FillUp([.. alike], Bag.RowOf(alike.Key.Model)?.Int("s_overlay") ?? 1);
        }

        // Stacks emptied by the merge go, but a currency at 0 has no cell and must keep its
        // record.
        container.Items.RemoveAll(item => item is { Count: 0, Cell: not Item.NoCell });
        int cell = 0;
        foreach (Item item in container.Items.Where(item => item.Cell != Item.NoCell).OrderBy(Rank).ToArray())
            item.Cell = cell++;
        Bag.SendList(player, container);
    }

    [Handles(SessionState.Playing)]
    private void OnBuyCells(Player player, ReqUnlockBoxMessage request)
    {
        if (Choose(player, request.bagType) is not { } container) return;

        int last = request.ExpandPosIndex;
        // The position counts from 0: with 30 cells open, 30 is the first that can be bought.
        if (last < container.Cells || last >= _cells[container.Type].Count())
        {
            player.Tell(ItemText.NoSuchCell);
            return;
        }

        // Every cell up to the chosen one is paid for: with 30 open, position 32 costs rows 30, 31
        // and 32 together. A sum of 0 needs no payment.
        long price = _cells[container.Type].Take(container.Cells..(last + 1)).Sum(row => row.Int("q_needGem"));
        if (price > 0 && !Bag.TryPay(player, Amount.Gems(price))) return;

        container.Cells = last + 1;
        // The wait for the following cell begins anew, whatever had passed of the old one. Cells
        // must be set first, as it selects the row.
        StartNextCell(container, Server.Now);
        SendUnlock(player, container);
    }

    private static void FillUp(Item[] stacks, long stackSize)
    {
        // Fills from the front with what the back holds, until both ends meet. With a stack size
        // of 10, stacks of 7, 6 and 5 become 10, 6, 2 and then 10, 8, 0; the caller removes the
        // empty one.
        for (int to = 0, from = stacks.Length - 1; to < from;)
        {
            // The lower bound of 0 keeps a stack that is already above the size from giving units
            // back.
            long moved = Math.Clamp(stackSize - stacks[to].Count, 0, stacks[from].Count);
            stacks[to].Count += moved;
            stacks[from].Count -= moved;
            if (stacks[from].Count == 0) from--;
            else to++;
        }
    }

    // By type, the best first.
    private (int, int, int, int, long, long) Rank(Item item) => Bag.RowOf(item.ModelId) is { } row
        ? (row.Int("s_type"), -row.Int("s_steps"), -row.Int("s_quality"), item.ModelId, -item.Count, item.Id)
        : (int.MaxValue, 0, 0, item.ModelId, 0, item.Id);

    /// <summary>The time runs on while the player is away.</summary>
    private bool OpenDueCells(Container container)
    {
        int before = container.Cells;
        while (container.NextCellAt != 0 && Server.Now >= container.NextCellAt)
        {
            container.Cells++;
            // Counted from when the cell was due, not from now, so a long absence can open several
            // cells in one call.
            StartNextCell(container, container.NextCellAt);
        }

        return container.Cells != before;
    }

    /// <summary>
    /// Past the last row there is nothing to select, and the default of 0 ends the waiting for
    /// good.
    /// </summary>
    private void StartNextCell(Container container, long from) => container.NextCellAt =
        _cells[container.Type].Skip(container.Cells).Select(row => from + row.Int("q_needTime") * Calendar.Second).FirstOrDefault();
}
