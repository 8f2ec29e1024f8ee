using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>When each cooldown began: by its group, or by the item that has one of its own.</summary>
    public Dictionary<int, long> ItemCooldowns { get; init; } = [];

    /// <summary>The kind of item on the main screen's quick-use button.</summary>
    public int QuickUseItem { get; set; }
}

/// <summary>
/// What a player does with a stack of the bag. What using it brings about is up to the
/// <see cref="UsesItemAttribute"/> of its sub-type.
/// </summary>
public sealed class ItemUseFeature : Feature
{
    // The client counts what is left in whole seconds, and so offers the next dose up to one too early.
    private const int CooldownLeeway = 1000;

    private enum UseType { Discard = 0, Use = 1, Wear = 2, EmptyWornBead = 4 }

    public override void Describe(Player player, PlayerAttribute record) =>
        record.iquid = player.Character.QuickUseItem;

    private static int CooldownKey(TableRow row) =>
        row.Int("q_leixingshijian") is not 0 and int group ? group : row.Int("q_id");

    // Only the id counts: the cell and the kind that a client names can be stale.
    [Handles(SessionState.Playing)]
    private void OnRequest(Player player, ReqUseGoodBackpackMessage request)
    {
        var type = (UseType)request.useType;
        if (type == UseType.EmptyWornBead) Server.Get<ExpBeadFeature>().EmptyWorn(player);
        else if (player.Character.Bag.Find(request.gID) is not { } item || Bag.RowOf(item.ModelId) is not { } row)
        {
            player.Tell(ItemText.Gone);
        }
        else if (type == UseType.Wear) Server.Get<EquipmentFeature>().PutOn(player, item, row);
        else if (request.count <= 0 || request.count > item.Count) player.Tell(BagText.BadCount);
        else if (type == UseType.Discard) Discard(player, item, row, request.count);
        else if (type == UseType.Use) Use(new ItemUse(player, item, request.count, request.targetID), row);
        else player.Tell(ItemText.NotUsable);
    }

    [Handles(SessionState.Playing)]
    private void OnQuickUseChosen(Player player, ReqAddLiquidMessage request)
    {
        if (request.itemid is > 0 and <= int.MaxValue && Bag.RowOf((int)request.itemid)?.Int("q_use") == 1)
        {
            player.Character.QuickUseItem = (int)request.itemid;
        }
        else player.Tell(ItemText.NotUsable);
    }

    // A client that comes back knows of no cooldown.
    [On]
    private void OnBagListed(BagListed listed)
    {
        var running = new ResUpdateGoodsMessage();
        foreach (Item item in listed.Player.Character.Bag.Items.DistinctBy(item => item.ModelId))
        {
            if (Bag.RowOf(item.ModelId) is { } row && CooldownLeft(listed.Player, row) > 0)
            {
                running.equip.Add(WithCooldown(listed.Player, item, row));
            }
        }

        if (running.equip.Count > 0) listed.Player.Send(running);
    }

    private void Discard(Player player, Item item, TableRow row, long count)
    {
        if (item.Cell != Item.NoCell && (row.Int("s_discard") == 0 || item.IsExpired(Server.Now)))
            Server.Raise(new GivenAway(player, [Bag.Take(player, item.Id, count)!]));
        else player.Tell(ItemText.NotDiscardable);
    }

    private bool Use(ItemUse use, TableRow row)
    {
        (Player player, Item item, long count, _) = use;
        bool coolsDown = row.Int("q_goodusecd") > 0;
        if (row.Int("q_use") != 1 || Server.HandlerOf<ItemUse>(row.Int("s_subType")) is not { } effect)
            return player.Refuse(ItemText.NotUsable);
        if (player.IsDead) return player.Refuse(ItemText.NotWhileDead);
        if (count > 1 && (coolsDown || row.Int("s_batchUse") != 1)) return player.Refuse(BagText.BadCount);
        if (CooldownLeft(player, row) > CooldownLeeway) return player.Refuse(ItemText.CoolingDown);
        if (!player.IsFitFor(item, row, Server.Now) || !effect(use)) return false;

        if (coolsDown) player.Character.ItemCooldowns[CooldownKey(row)] = Server.Now;
        ItemAttribute record = WithCooldown(player, item, row);
        record.count -= count;

        // Medicine is taken all through a fight, and its cooldown says enough. So does the window of a box.
        player.Send(
            new ResUpdateGoodsMessage { equip = { record }, success = !coolsDown && row.Int("s_subType") != ConsumablesFeature.Box });
        Bag.Take(player, item.Id, count);
        Server.Raise(new ItemsSpent(player, item.Amount with { Count = count }));
        return true;
    }

    // A clock that was put back holds no item for longer than its cooldown lasts.
    private long CooldownLeft(Character character, TableRow row) =>
        character.ItemCooldowns.TryGetValue(CooldownKey(row), out long start) && start <= Server.Now
            ? start + row.Int("q_goodusecd") - Server.Now
            : 0;

    private ItemAttribute WithCooldown(Character character, Item item, TableRow row)
    {
        ItemAttribute record = Bag.Describe(item);
        record.cooldown = new ItemCooldown { start = character.ItemCooldowns.GetValueOrDefault(CooldownKey(row)) };
        return record;
    }
}
