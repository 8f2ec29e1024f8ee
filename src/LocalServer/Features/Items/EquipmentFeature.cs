using com.proto;

namespace Kel.LocalServer;

/// <summary>What a character wears in that slot has changed, and its attributes have followed.</summary>
public sealed record SlotChanged(Character Character, int Slot) : IHappening;

/// <summary>One piece has taken the slot of another. The records of both are sent afterwards.</summary>
public sealed record EquipmentReplaced(Character Character, Item Old, Item New) : IHappening;

public sealed partial class Character
{
    /// <summary>By slot.</summary>
    public Dictionary<int, Item> Worn { get; init; } = [];
}

/// <summary>Putting equipment on and taking it off, what it adds, and its end when it was only lent.</summary>
public sealed class EquipmentFeature : Feature
{
    public const int WeaponSlot = 301;

    private const int WornItems = 4;

    private enum Move { PutOn = 1, Replaced = 2, TakenOff = 3 }

    /// <summary>What the character wears, as everybody may see it.</summary>
    public IEnumerable<Equipment> DescribeWorn(Character character) =>
        from worn in character.Worn
        let record = Bag.Describe(worn.Value)
        select Describe(worn.Key, record);

    /// <summary>Has the character wear a new item in an empty slot, without a word to its client.</summary>
    public void Outfit(Character character, int itemId)
    {
        Item item = Bag.Make(new Amount(itemId, 1, Bound: true))[0];
        character.Worn.TryAdd(Bag.RowOf(itemId)!.Value.Int("q_Equiptype"), item);
    }

    public override void AddLooks(Role role, PlayerAttribute record) => record.equipment.AddRange(DescribeWorn(role));

    public override void AddToSnap(Character character, PlayerSnap snap)
    {
        if (character.Worn.GetValueOrDefault(WeaponSlot) is { } weapon) snap.weaponId = weapon.ModelId;
    }

    public override void AddAttributes(Character character, Sheet sheet)
    {
        // A bot is given the strength of its level whatever it wears.
        if (character.IsBot) return;

        foreach (Item item in character.Worn.Values.Where(item => !item.IsExpired(Server.Now)))
        {
            sheet.Add(item.Attributes);
            sheet.Add(item.RandomAttributes);
            sheet.Add(Bag.RowOf(item.ModelId)?.Text("s_starsattribute") ?? "");
        }
    }

    public override void EverySecond()
    {
        // The client offers a renewal for what it has seen expire, so it must have its lists first.
        foreach (Player player in Server.Players.Where(player => player is { HasLoadedMap: true, KnowsItsItems: true }))
        {
            foreach ((int slot, Item item) in player.Character.Worn.Where(worn => worn.Value.IsExpired(Server.Now)).ToArray())
            {
                player.Character.Worn.Remove(slot);
                player.Send(new ResRemoveBackpackMessage { bagType = WornItems, GoodID = { item.Id } });
                Changed(player, slot);
            }
        }
    }

    internal bool PutOn(Player player, Item item, TableRow row)
    {
        if (item.Weapon is not null) return Server.Get<MagicWeaponFeature>().PutIntoSlot(player, item, row);

        int slot = row.Int("q_Equiptype");
        if (row.Int("q_equip") != 1 || slot == 0) return player.Refuse(ItemText.NotWearable);
        if (!player.IsFitFor(item, row, Server.Now)) return false;

        // The two change places, so that this works with a full bag too.
        Character character = player.Character;
        int cell = item.Cell;
        character.Bag.Items.Remove(item);
        if (character.Worn.Remove(slot, out Item? replaced))
        {
            replaced.Cell = cell;
            character.Bag.Items.Add(replaced);
        }

        character.Worn[slot] = item;
        item.Cell = Item.NoCell;
        item.Bound = true;
        player.Send(new ResEquipmentGoodMessage
        {
            Status = (int)(replaced is null ? Move.PutOn : Move.Replaced),
            EquipID = item.Id,
            EquipPosType = slot,
            RemoveBackPackPos = cell,
            UnequipID = replaced?.Id ?? 0,
            AddBackPackPos = cell,
            suitType = Bag.Describe(item).suitType,
        });
        if (replaced is not null) Server.Raise(new EquipmentReplaced(character, replaced, item));
        SendRecords(player, replaced is null ? [item] : [item, replaced]);
        Changed(player, slot);
        Server.Raise(new BagChanged(character));
        return true;
    }

    /// <summary>
    /// Has the player wear an item that can't be put on or taken off by hand, in place of the last such.
    /// It needs no room in the bag.
    /// </summary>
    internal void Bestow(Player player, Item item)
    {
        int slot = Bag.RowOf(item.ModelId)!.Value.Int("q_Equiptype");
        if (player.Character.Worn.Remove(slot, out Item? last))
        {
            player.Send(new ResRemoveBackpackMessage { bagType = WornItems, GoodID = { last.Id } });
        }

        player.Character.Worn[slot] = item;

        // A client puts on only what is in its bag.
        player.Send(new ResAddBackpackMessage
        {
            playerid = player.Id,
            bagType = (int)player.Character.Bag.Type,
            notShow = (int)Showing.Quiet,
            GoodList = { Bag.Describe(item) },
        });
        player.Send(new ResEquipmentGoodMessage { Status = (int)Move.PutOn, EquipID = item.Id, EquipPosType = slot });
        Changed(player, slot);
    }

    private static Equipment Describe(int slot, ItemAttribute record)
    {
        var worn = new Equipment
        {
            EuipPOS = slot,
            CharEuipID = record.modelId,
            id = record.id,
            exp = record.exp,
            equipAttr = record.equipAttr,
            losttime = record.losttime,
            suitType = record.suitType,
        };
        worn.inlays.AddRange(record.inlays);
        return worn;
    }

    [Handles(SessionState.Playing)]
    private void OnTakeOff(Player player, ReqPlayerRemoveEquipMessage request)
    {
        if (Server.Get<MagicWeaponFeature>().TakeFromSlot(player, request.GoodID)) return;

        Character character = player.Character;
        (int slot, Item? item) = character.Worn.FirstOrDefault(worn => worn.Value.Id == request.GoodID);
        if (item is null) player.Tell(ItemText.Gone);
        else if (slot == RingFeature.Slot) player.Tell(MarriageText.RingStaysOn);
        else if (!Bag.Fits(character.Bag, [item])) player.Tell(BagText.Full);
        else
        {
            character.Worn.Remove(slot);
            player.Send(new ResEquipmentGoodMessage
            {
                Status = (int)Move.TakenOff,
                EquipID = item.Id,
                EquipPosType = slot,
                RemoveBackPackPos = character.Bag.FreeCell(),
            });
            Bag.TryPut(character, item, character.Bag);
            Changed(player, slot);
        }
    }

    [ConsoleCommand("wear", "gives a player a piece of equipment and puts it on")]
    private void WearByHand(Player player, int itemId)
    {
        bool isWorn = Bag.RowOf(itemId) is { } row
            && Bag.Make(new Amount(itemId, 1)) is [var item]
            && Bag.TryPut(player, item, player.Character.Bag)
            && PutOn(player, item, row);
        if (!isWorn) throw new ConsoleException($"{itemId} cannot be worn.");
    }

    // A snapshot says nothing of binding and random attributes.
    [On]
    private void OnBagListed(BagListed listed)
    {
        listed.Player.KnowsItsItems = true;
        if (listed.Player.Character.Worn.Count > 0) SendRecords(listed.Player, listed.Player.Character.Worn.Values);
    }

    private void SendRecords(Player player, IEnumerable<Item> items)
    {
        var update = new ResUpdateGoodsMessage();
        update.equip.AddRange(items.Select(Bag.Describe));
        player.Send(update);
        Server.Raise(new ItemsDescribed(player, items));
    }

    private void Changed(Player player, int slot)
    {
        Attributes.Recalculate(player, SheetReason.Equipment);
        if (slot == WeaponSlot && player.Line is { } line)
            line.SendToWatchers(
                player, new ResMapObjectEnterMapMessage { mapID = line.Id, mapType = line.MapType, mapObjects = { player.Snapshot() } });

        Server.Raise(new SlotChanged(player, slot));
    }
}

public sealed partial class Player
{
    /// <summary>The player's client has been sent the list of the bag.</summary>
    internal bool KnowsItsItems { get; set; }
}
