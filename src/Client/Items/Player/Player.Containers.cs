using com.proto;

namespace Kel;

// The bag and the warehouse. Their lists are the only state; every map of them is made when it is asked for.
public sealed partial class Player
{
    /// <summary>The open cells; 0 until the server has listed the container.</summary>
    public int MaxPackegItem, MaxInventoryItem;

    /// <summary>The second of the server's clock at which the next cell opens by itself; 0 when none will.</summary>
    public int nUnlockRemainTime, nUnlockRemainTimeInv;

    public bool PackegIsFull => MaxPackegItem > 0 && GetPackGoodsNum() >= MaxPackegItem;

    public bool InventoryIsFull => MaxInventoryItem > 0 && GetInventoryGoodsNum() >= MaxInventoryItem;

    /// <summary>Whether all of an item finds a free cell, or room on the stacks that are like it.</summary>
    internal bool HasRoomFor(Goods item, bool inWarehouse)
    {
        if (!(inWarehouse ? InventoryIsFull : PackegIsFull)) return true;

        long room = 0;
        foreach (Goods stack in inWarehouse ? InventoryGoods : PackegGoods)
        {
            bool isLike = stack.goodindex == item.goodindex && (stack.bBind, stack.lasthastime) == (item.bBind, item.lasthastime);
            if (isLike) room += (item.GoodsBaseInfo?.s_overlay ?? 0) - stack.Amount;
        }

        return room >= item.Amount;
    }

    /// <summary>Whether the bag may take one more of a kind: there is a free cell or an unfilled stack, or it needs none.</summary>
    /// <param name="isBound">Null while only the server knows.</param>
    internal Readiness RoomFor(int kind, bool? isBound)
    {
        if (!PackegIsFull || GoodsTemplateData.FindTemplate(kind) is { c_backpack_display: 1 }) return Readiness.Ready;

        foreach (Goods stack in PackegGoods)
        {
            bool isLike = stack.goodindex == kind && (isBound is null || stack.bBind == isBound);
            if (isLike && stack.Amount < stack.GoodsBaseInfo?.s_overlay) return Readiness.Ready;
        }

        return Readiness.Not(TipsText.BagFull);
    }

    public void ProtoBuf_DeserializePackeg(ResBackpackListMessage msg)
    {
        MaxPackegItem = msg.MaxStorageNumber;
        nUnlockRemainTime = NextUnlock(msg, nUnlockRemainTime);
        Relist(PackegGoods, msg);
        PackegGoods.ForEach(ResumeCooldown);
    }

    public void ProtoBuf_DeserializeInventory(ResBackpackListMessage msg)
    {
        MaxInventoryItem = msg.MaxStorageNumber;
        nUnlockRemainTimeInv = NextUnlock(msg, nUnlockRemainTimeInv);
        Relist(InventoryGoods, msg);
    }

    /// <summary>Of an item that is there already, only the count is taken.</summary>
    public void AddPackegGoods(Goods item)
    {
        Add(PackegGoods, item);
        ResumeCooldown(item);
        BagChanged(item, GoodsChange.Changed);
    }

    public void AddInventoryGoods(Goods item)
    {
        Add(InventoryGoods, item);
        WarehouseChanged(item, GoodsChange.Changed);
    }

    public void DeletePackegGoods(long id)
    {
        if (GetGoodsPos(id) is not { } item) return;

        PackegGoods.Remove(item);
        BagChanged(item, GoodsChange.Removed);
        if (!GoodsManager.Instance.quickEquipCache.ContainsKey(id)) return;

        DelegateManager.ClearDeletedEquip?.Invoke(id);
        GoodsManager.Instance.quickEquipCache.Remove(id);
    }

    public void DeleteInventoryGoods(long id)
    {
        if (GetGoodsPosInv(id) is not { } item) return;

        InventoryGoods.Remove(item);
        WarehouseChanged(item, GoodsChange.Removed);
    }

    public void ChangeGoodsNum(long id, long count) => Recount(GetGoodsPos(id), count, BagChanged);

    public void ChangeGoodsNumInv(long id, long count) => Recount(GetGoodsPosInv(id), count, WarehouseChanged);

    /// <summary>How many cells are taken.</summary>
    public int GetPackGoodsNum() => CountCells(PackegGoods, MaxPackegItem);

    public int GetInventoryGoodsNum() => CountCells(InventoryGoods, MaxInventoryItem);

    private static int NextUnlock(ResBackpackListMessage msg, int known)
    {
        int second = msg.type == GoodsManager.WithUnlockTime ? (int)(msg.UnlockRemainTime / 1000) : known;
        return second > GameApp.ServerTime / 1000 ? second : 0;
    }

    private static void Relist(List<Goods> container, ResBackpackListMessage msg)
    {
        container.Clear();
        foreach (ItemAttribute record in msg.GoodList.OrderBy(record => record.gridId))
            Add(container, Goods.From(record));
    }

    private static void Add(List<Goods> container, Goods item)
    {
        if (WithId(container, item.ID) is { } held) held.Amount = item.Amount;
        else container.Add(item);

        if (item.GoodsBaseInfo is null) Log.Error($"{item.GraphicsID}");
    }

    private static void Recount(Goods? item, long count, Action<Goods, GoodsChange> tell)
    {
        if (item is null) return;

        item.Amount = count;
        tell(item, GoodsChange.Changed);
        if (item.GoodsBaseInfo is { c_backpack_display: 1 }) DelegateManager.UpdateMoney?.Invoke();
    }

    private static int CountCells(List<Goods> container, int open)
    {
        Span<bool> taken = stackalloc bool[Math.Clamp(open, 0, 1024)];
        int count = 0;
        foreach (Goods item in container)
        {
            int cell = item.PackegPos;
            if (item.GoodsBaseInfo is null) Log.Error($"找不到物品ID：{item.goodindex}");
            if (!item.IsListed || cell < 0) continue;

            count++;
            if (cell >= taken.Length) Log.Error($"物品ID{item.ID}位置错误，所在位置未解锁，位置{cell}");
            else if (taken[cell]) Log.Error($"物品ID{item.ID}位置重复，重复！喊服务器检查！ ------重复位置{cell}");
            else taken[cell] = true;
        }

        return Math.Min(count, open);
    }

    private void BagChanged(Goods item, GoodsChange change)
    {
        UIPackage.Instance?.ChangeGoods(item, change);
        if (item.goodindex == primerGoodsID || GoodsList.Exists(medicine => medicine.goodindex == item.goodindex))
            FollowQuickUseItem();
    }

    private static void WarehouseChanged(Goods item, GoodsChange change) =>
        UIInventory.Instance?.ChangeGoods(item, change);
}
