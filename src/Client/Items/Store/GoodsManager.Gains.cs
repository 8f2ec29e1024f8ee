/*
 * Takes in what the server adds to the bag or warehouse, and announces it. OnAddPackegGoods hands
 * the message to GainInBag or GainInWarehouse; there new records go through Receive and grown
 * stacks through Recount. Toast lines are queued on the way, and for the bag ShowLines opens their
 * window once the whole message has been read. CheckEquip may offer a new bag item, while loot
 * that isn't worth keeping can gather in reolveList and go out as one request. _returning has to
 * be filled before the message arrives; it is read item by item and cleared afterwards.
 */
using com.proto;

namespace Kel;

// What the player gains, and how it is announced.
public sealed partial class GoodsManager
{
    /// <summary>
    /// With this notShow value, new items are marked as new and get their lines; with others they
    /// arrive quietly.
    /// </summary>
    private const int Announced = 0;
    /// <summary>
    /// With this notShow value, the goods in showGoods appear in a window of their own.
    /// </summary>
    private const int ShownInWindow = 2;

    /// <summary>Free cells of the bag at which the player is told, and from which on the next shortage is worth telling again.</summary>
    private const int LittleRoom = 5, EnoughRoom = 10;

    /// <summary>
    /// True from the warning until EnoughRoom cells are free again, so that a bag hovering around
    /// the limit doesn't warn repeatedly.
    /// </summary>
    private bool _isRoomShort;

    /// <summary>The equipment of the last gain that is taken apart at once.</summary>
    public readonly List<ItemAttribute> reolveList = [];

    [MessageHandler]
    public void OnAddPackegGoods(ResAddBackpackMessage msg)
    {
        Log.Warning("添加物品消息");
        SoundManager.Instance.Play2DSound("ui_tishi");
        if (!HasRole) return;

        if (msg.bagType is Bag or Warehouse) SoundManager.Instance.Play2DSound("shiqu_baoshi");
        if (msg.bagType == Bag) GainInBag(msg);
        else if (msg.bagType == Warehouse) GainInWarehouse(msg);

        if (msg is { notShow: ShownInWindow, showGoods.Count: > 0 }) ShowNewGoods(msg);
        // Checked for either container. The full state is set here and lifted by a later
        // NoteBagRoom, such as the one after a removal.
        if (Me.PackegIsFull)
        {
            NoteBagRoom();
            if (AllSDKManager.Instance.Exists())
                AllSDKManager.Instance.SubmitData(
                    SubmitType.PackFullNum, new Dictionary<string, object> { ["EventCount"] = 1 });
        }

        if (Me.InventoryIsFull) NoteWarehouseRoom();
        DelegateManager.UpdateGoodsNum?.Invoke();
    }

    private void GainInBag(ResAddBackpackMessage msg)
    {
        bool bagChanged = false;
        // Fixed before the loops. Quiet arrivals while ids are expected count as a return; an
        // announced message leaves the ids waiting.
        bool isReturn = msg.notShow != Announced && _returning.Count > 0;
        // The list holds one message's pieces; leftovers would be sent for resolving a second
        // time.
        reolveList.Clear();
        foreach (ItemAttribute record in msg.GoodList)
            bagChanged |= AddToBag(record, msg) is { isShowNewIcon: true, IsListed: true };
        if (reolveList.Count > 0) MsgManager.Instance.ReqDeComposeMessage(reolveList);
        // Opens the offer window if anything waits in it, including offers from earlier messages.
        OfferWaiting();

        foreach (AmountChanged change in msg.countChange)
        {
            // Recount has stored the new count by the time the pattern is tested. A stack without
            // a template, or one that hasn't grown, is merely not announced.
            if (Recount(Bag, change) is not ({ GoodsBaseInfo: { } row } item, > 0 and var gain)) continue;

            AnnounceMore(row, gain, msg);
            bagChanged |= item.IsListed;
            if (!isReturn) CheckEquip(item, isSpecial: false);
        }

        // Comes after the loops because AddToBag looks up each new id in the set. The set is
        // emptied as a whole.
        if (isReturn) _returning.Clear();
        TellOfLittleRoom();
        ShowLines();
        if (bagChanged) DelegateManager.UpdatePackageEvent?.Invoke();
    }

    /// <summary>Once full, the bag takes no more loot, so the player hears of it while there is time.</summary>
    private void TellOfLittleRoom()
    {
        // With 50 cells and 45 items the room is 5 and the player is told. At 4 or 8 nothing more
        // is said; at 10 the flag falls, and the next drop to 5 tells again.
        int room = Me.MaxPackegItem - Me.GetPackGoodsNum();
        if (room >= EnoughRoom) _isRoomShort = false;
        // A maximum of 0 means that no size is known yet, which must not pass for a full bag.
        if (room > LittleRoom || _isRoomShort || Me.MaxPackegItem == 0) return;

        _isRoomShort = true;
        if (room > 0) GoodsText.LittleRoom.ToastWith(room);
        else TipsText.BagFull.Toast();
    }

    private Goods AddToBag(ItemAttribute record, ResAddBackpackMessage msg)
    {
        Goods item = Receive(record, msg);
        GoodsTemplate? row = item.GoodsBaseInfo;
        // Receive sets isShowNewIcon for announced items with a template, so quiet arrivals stay
        // out of the chat and the dungeon's gold.
        if (item.isShowNewIcon && row is not null)
        {
            if (row.q_id == GoodsId.Money) CountDungeonGold(item.Amount, msg);
            TellChat(row, item.Amount, isGain: true, record.inlays.Count);
        }

        Me.AddPackegGoods(item);
        bool isGain = !_returning.Contains(item.ID);
        // The order matters, since CheckEquip can offer the item as a side effect. A returning
        // item stops at the first test: it is neither offered nor taken apart.
        bool isKept = !isGain || row is null || CheckEquip(item, isSpecial: false);
        // What is bought or mailed is spared by IsLoot; IsResolvedAtOnce then asks for automatic
        // play and the player's setting.
        if (!isKept && IsLoot(msg) && IsResolvedAtOnce(item))
            reolveList.Add(new ItemAttribute { id = item.ID, count = 1 });

        if (row is { c_backpack_display: 1 }) DelegateManager.UpdateMoney?.Invoke();
        DelegateManager.UpdatePackageGoods?.Invoke(EGoodsChangeType.EGC_ADD, item);
        if (row is not null) DelegateManager.BuyCallBackEvent?.Invoke(row.q_id);
        HandOn(record, isGain: true);
        return item;
    }

    /// <summary>
    /// Stored items are announced but not offered, taken apart or told in chat.
    /// </summary>
    private static void GainInWarehouse(ResAddBackpackMessage msg)
    {
        bool changed = false;
        foreach (ItemAttribute record in msg.GoodList)
        {
            Goods item = Receive(record, msg);
            changed |= item is { isShowNewIcon: true, IsListed: true };
            Me.AddInventoryGoods(item);
            DelegateManager.UpdateInventoryGoods?.Invoke(EGoodsChangeType.EGC_ADD, item);
            HandOn(record, isGain: true);
        }

        foreach (AmountChanged change in msg.countChange)
        {
            if (Recount(Warehouse, change) is not ({ GoodsBaseInfo: { } row } item, > 0 and var gain)) continue;

            // ShowOwnTip comes first, so cultivation and guild contribution are handled even when
            // the message isn't announced.
            if (!ShowOwnTip(row, gain) && msg.notShow == Announced) QueueLine(row, gain);
            changed |= item.IsListed;
        }

        if (changed) DelegateManager.UpdateInventoryEvent?.Invoke();
    }

    /// <summary>Builds a new item. One that is announced gets its toasts and is marked as new.</summary>
    private static Goods Receive(ItemAttribute record, ResAddBackpackMessage msg)
    {
        Log.Warning($"添加物品,拾取物品，新加物品{record.id}数量{msg.countChange.Count}物品背包位置：{record.gridId}");
        Goods item = Goods.From(record);
        // A quiet item, or one without a template, goes back without the mark, and the callers
        // then don't count it as a visible change.
        if (msg.notShow != Announced || item.GoodsBaseInfo is not { } row) return item;

        // Set before the tip is tried, so that items with a tip of their own are marked too.
        item.isShowNewIcon = true;
        if (ShowOwnTip(row, item.Amount)) return item;

        QueueLine(row, item.Amount);
        QueueFlight(row, item.Amount);
        return item;
    }

    /// <summary>A stack of the bag has grown.</summary>
    private static void AnnounceMore(GoodsTemplate row, long gain, ResAddBackpackMessage msg)
    {
        // Money gets no line and no flight; it is added to the dungeon's gold if it is loot, and
        // told in chat.
        if (row.q_id == GoodsId.Money) CountDungeonGold(gain, msg);
        else if (!ShowOwnTip(row, gain) && msg.notShow == Announced) QueueLine(row, gain);

        TellChat(row, gain, isGain: true);
        DelegateManager.BuyCallBackEvent?.Invoke(row.q_id);
        if (row.q_id != GoodsId.Money) QueueFlight(row, gain);
    }

    /// <summary>Whether the item has a tip of its own, in place of the toasts.</summary>
    private static bool ShowOwnTip(GoodsTemplate row, long gain)
    {
        // More than a test: it sets the cultivation or queues the contribution tip, so a second
        // call for the same gain would show it twice.
        if (row.q_id == GoodsId.Cultivation) Me.SetCultivation(gain);
        else if (row.q_id == GoodsId.GuildContribution)
        {
            UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_UIProceed);
            DataManager.Instance.bottomTipStrQueue.Enqueue($"{GoodsText.ContributionGained.Format()}{gain}");
        }

        return row.q_id is GoodsId.Cultivation or GoodsId.GuildContribution;
    }

    /// <summary>
    /// Only what a kill, the ground or a dungeon has given names its reason; what was bought, mailed or
    /// taken back doesn't.
    /// </summary>
    private static bool IsLoot(ResAddBackpackMessage msg) => msg.addReasons >= 1;

    private static void CountDungeonGold(long gain, ResAddBackpackMessage msg)
    {
        // Without an open main window there is no counter, and the gain is not counted.
        if (IsLoot(msg)) WindowMain.Instance?.UpdateDungeonGold(gain);
    }

    private static void QueueLine(GoodsTemplate row, long gain) =>
        Global.Instance.ShowHitGoodsTipQueue.Enqueue(new GoodsTipShow(row, gain));

    private static void QueueFlight(GoodsTemplate row, long gain) =>
        Global.Instance.ShowGoodsToPackQueue.Enqueue(new GoodsToPack(row, gain));

    private static void ShowLines()
    {
        // An empty queue must not open an empty window.
        if (Global.Instance.ShowHitGoodsTipQueue.Count == 0) return;

        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIShowHitTip);
        DelegateManager.ShowHitTipEvent?.Invoke();
    }

    private static void ShowNewGoods(ResAddBackpackMessage msg)
    {
        UIManager windows = UIManager.Instance;
        // A window still showing earlier goods is closed first, so that it opens anew with this
        // message's goods.
        if (windows.isActiveWindow(UI_ID_ENUM.UIShowGainGoods))
        {
            windows.CloseWindow(UI_ID_ENUM.UIShowGainGoods, showLastWindow: true, hideBySelf: false);
        }

        windows.OpenWindow(
            UI_ID_ENUM.UIShowGainGoods,
            msg,
            msg.showGoods.ConvertAll(shown => new ConfigGoodsInfo((int)shown.GoodID, (int)shown.Amount, 0, 0, 0)));
    }
}
