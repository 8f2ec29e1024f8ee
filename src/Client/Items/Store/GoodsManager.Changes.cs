/*
 * Applies the server's messages about items the player already holds: use, putting on and taking
 * off, removal and new counts. The handlers change the player's data first and raise the
 * DelegateManager events afterwards, so that listeners find the new state. Removals run through
 * Remove to the bag's or the warehouse's own method; new counts run through Recount, which the
 * handling of gains shares. Ids that leave a slot or the warehouse wait in _returning until a bag
 * message brings them back, so that the same piece isn't offered or taken apart as if it were new.
 */
using com.proto;

namespace Kel;

// Items that are used, put on, taken off, counted anew or gone.
public sealed partial class GoodsManager
{
    /// <summary>
    /// As the bagType of a removal it takes nothing out; it has the bag's full state read again.
    /// </summary>
    private const int OnlyRoom = 2;
    private const int Worn = 4;
    private const int TellInChat = 1;
    private const int TakenOff = 3;

    /// <summary>
    /// What has just left a slot, the warehouse or the auction house. Back in the bag it is no gain, to
    /// be offered or taken apart.
    /// </summary>
    private readonly HashSet<long> _returning = [];

    /// <summary>The player takes back what nobody has bought. Put on by itself, it could never be sold again.</summary>
    public void ExpectBack(IEnumerable<long> items) => _returning.UnionWith(items);

    [MessageHandler]
    public void OnShowGoods(ResUpdateGoodsMessage msg)
    {
        // Without a role there is no bag to update, so the whole message is dropped.
        if (!HasRole) return;

        bool bagChanged = false;
        foreach (ItemAttribute record in msg.equip)
        {
            // The cooldown goes by model, not by stack, so it is set before the lookup and holds
            // even if the stack has gone.
            if (record.cooldown is { } cooldown) Me.AddNewGoodCD(record.modelId, cooldown.start);
            if (Me.GetGoods(record.id) is not { GoodsBaseInfo: { } row } item) continue;

            // The old amount has to be compared before SetBaseInfo takes the new record in.
            if (item.Amount > record.count && row.s_overlay > 1) TellChat(row, 1, isGain: false);
            item.SetBaseInfo(record);
            // Gathered over all records, so that the bag's windows are told once per message.
            bagChanged |= item.IsListed;
        }

        if (msg.success) GoodsText.Used.Toast();
        if (bagChanged) DelegateManager.UpdatePackageEvent?.Invoke();
        Log.Warning("收到服务器使用物品消息");
        DelegateManager.UpdateGoodsNum?.Invoke();
        UIBloodStone.Instance?.ResUpdateGoodsMessage(msg);
    }

    [MessageHandler]
    public void OnPlayerEquip(ResEquipmentGoodMessage msg)
    {
        if (msg.Status is Player.PutOn or Player.PutOnInstead)
        {
            // A magic weapon takes no slot of the equipment, and leaves the bag with a message of its own.
            if (!MagicWeaponManager.Instance.OnEquipped(msg, isPutOn: true)) Me.ChangeEquipment(msg);
            SoundManager.Instance.Play2DSound("wuqi_zhuangbei");
            NoteBagRoom();
        }
        else if (msg.Status == TakenOff)
        {
            // A true result means that the magic weapon manager has dealt with it. Anything else
            // is noted here, before the bag message arrives, or AddToBag would offer the piece
            // that was just taken off.
            if (!MagicWeaponManager.Instance.OnEquipped(msg, isPutOn: false)) _returning.Add(msg.EquipID);
            Me.UnEquip(msg);
            SoundManager.Instance.Play2DSound("wuqi_quxia");
        }

        // Raised whatever the status, after the equipment has changed.
        DelegateManager.UpdatePackageEvent?.Invoke();
    }

    [MessageHandler]
    public void OnDeletePackageGoods(ResRemoveBackpackMessage msg)
    {
        Log.Error("删除背包物品");
        foreach (long id in msg.GoodID)
        {
            if (msg.bagType is Bag or Warehouse) Remove(id, msg);
            else if (msg.bagType == OnlyRoom) NoteBagRoom();
            else if (msg.bagType == Worn && Me.GetEquip(id) is { } worn) Me.LoseEquip((EquipPos)worn.EquipPosition);
        }

        DelegateManager.UpdateGoodsNum?.Invoke();
    }

    [MessageHandler]
    public void OnPackageNumChange(ResAmountChangedMessage msg)
    {
        Log.Error("背包物品数量改变");
        // Another container gives an empty list: no count changes, yet UpdateGoodsNum is still
        // raised below.
        foreach (AmountChanged change in msg.bagType is Bag or Warehouse ? msg.countChange : [])
        {
            if (Recount(msg.bagType, change) is not var (item, gain)) continue;

            if (msg.bagType == Bag) UnlockRidingBy(item);
            (msg.bagType == Bag ? DelegateManager.UpdatePackageGoods : DelegateManager.UpdateInventoryGoods)?.Invoke(
                EGoodsChangeType.EGC_NUMCHANGE, item);
            // A stack that shrinks has a negative gain and stays silent. ShowOwnTip shows its tip
            // while it answers, so it must be asked once per gain.
            if (gain > 0 && item.GoodsBaseInfo is { } row && !ShowOwnTip(row, gain)) QueueLine(row, gain);
            DelegateManager.UpdatePackageEvent?.Invoke();
        }

        if (msg.bagType == Bag) ShowLines();
        DelegateManager.UpdateGoodsNum?.Invoke();
    }

    /// <summary>
    /// Stores a new count, and gives the item with what it has gained; null for one that isn't there.
    /// </summary>
    private static (Goods Item, long Gain)? Recount(int bagType, AmountChanged change)
    {
        // The hero manager hears of the new total before the lookup, so it is told even when the
        // container doesn't hold the item.
        HeroManager.Instance.DeleteHeroItem(change.GoodID, change.Amount);
        HeroManager.Instance.DeleteHeroFragment(change.GoodID, change.Amount);
        if ((bagType == Bag ? Me.GetGoodsPos(change.GoodID) : Me.GetGoodsPosInv(change.GoodID)) is not { } item)
        {
            Log.Warning($"A new count for item {change.GoodID}, which container {bagType} does not hold");
            return null;
        }

        // Amount is the new total, not a difference, so the old count must be read before it is
        // overwritten: from 5 to 8 gives 3, from 8 to 5 gives -3.
        long gain = change.Amount - item.Amount;
        if (bagType == Bag) Me.ChangeGoodsNum(item.ID, change.Amount);
        else Me.ChangeGoodsNumInv(item.ID, change.Amount);
        return (item, gain);
    }

    private void Remove(long id, ResRemoveBackpackMessage msg)
    {
        // An amount of 0 stands for removal here, through the same calls that Recount makes with a
        // new total.
        HeroManager.Instance.DeleteHeroItem(id, 0);
        HeroManager.Instance.DeleteHeroFragment(id, 0);
        MagicWeaponManager.Instance.DeleteItem(MagicWeaponManager.InBag, id);
        if ((msg.bagType == Bag ? Me.GetGoodsPos(id) : Me.GetGoodsInv(id)) is not { } item)
        {
            Log.Warning($"删除物品出错 {string.Join(',', msg.GoodID)}");
            return;
        }

        // Chat needs the amount the stack still has, so this comes before the removal.
        if (msg.type == TellInChat && item.GoodsBaseInfo is { } row) TellChat(row, item.Amount, isGain: false);
        if (msg.bagType == Bag) RemoveFromBag(item);
        else RemoveFromWarehouse(item);
    }

    /// <summary>
    /// The item leaves the player's data before the room is noted, so the freed cell counts. A
    /// listed item refreshes the bag's windows; one that isn't listed refreshes the money display
    /// instead.
    /// </summary>
    private void RemoveFromBag(Goods item)
    {
        UnlockRidingBy(item);
        Me.DeletePackegGoods(item.ID);
        if (!item.IsListed) DelegateManager.UpdateMoney?.Invoke();
        NoteBagRoom();
        DelegateManager.UpdatePackageGoods?.Invoke(EGoodsChangeType.EGC_REMOVE, item);
        if (item.IsListed) DelegateManager.UpdatePackageEvent?.Invoke();
    }

    private void RemoveFromWarehouse(Goods item)
    {
        // Moving to the bag arrives as a removal here and an addition there; the noted id ties the
        // two together.
        _returning.Add(item.ID);
        Me.DeleteInventoryGoods(item.ID);
        NoteWarehouseRoom();
        DelegateManager.UpdateInventoryGoods?.Invoke(EGoodsChangeType.EGC_REMOVE, item);
        if (item.IsListed) DelegateManager.UpdateInventoryEvent?.Invoke();
    }

    private static void UnlockRidingBy(Goods spent)
    {
        // Runs on a removal from the bag and on a changed count there. The value is sent only
        // while the account lacks it, so a second egg sends nothing once it is listed.
        if (spent.goodindex == GoodsId.MountEgg && !HasFunctionValue(Player.RidingFunction))
        {
            DataManager.Instance.SendFunctionValues(Player.RidingFunction);
        }
    }

    /// <summary>
    /// Without a selected player the answer is false, as if the value were not set.
    /// </summary>
    private static bool HasFunctionValue(int id) => GameApp.Account.SelectPlayer?.functionValue.Contains(id) ?? false;

    private static void TellChat(GoodsTemplate row, long count, bool isGain, int holes = 0) =>
        ChatManagerNew.Instance.SetNewsForGoods(row, count, isGain ? 1 : 0, holes);
}
