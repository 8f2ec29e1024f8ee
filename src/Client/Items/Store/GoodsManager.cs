/*
 * Takes in the server's full lists and unlocks of the bag and warehouse, and holds the state and
 * helpers that the other item handlers share. A list is read into the player, then its unlock
 * countdown starts, the room is noted, records go to the managers that keep their own, and the
 * windows are told. The first list also starts the timer that watches for expiring equipment.
 * Clear undoes all this when the role is left, so that nothing of it reaches the next one.
 */
using System.Collections;
using com.proto;

namespace Kel;

/// <summary>Keeps the player's bag, warehouse and equipment in step with the server, and tells the windows.</summary>
public sealed partial class GoodsManager : MonoSingleton<GoodsManager>
{
    /// <summary>
    /// Bag and Warehouse are the bagType values of the messages; handlers compare against them and
    /// ignore containers they don't know.
    /// </summary>
    public const int Bag = 0;
    public const int Warehouse = 1;

    /// <summary>The <c>type</c> of a list that comes with the time of the next unlock.</summary>
    internal const int WithUnlockTime = 1;

    /// <summary>
    /// The countdown ends this many seconds before the unlock, and doesn't start if no more than
    /// that is left.
    /// </summary>
    private const int UnlockNoticeSeconds = 3;

    /// <summary>The last unlock of the warehouse.</summary>
    public ResUnlockBoxMessage? ResUnlockBoxMessage = new();

    /// <summary>The last list of the bag; null until this role's first.</summary>
    public ResBackpackListMessage? resBackpackListMessage;

    /// <summary>
    /// Read anew at each use, so it follows a change of the main player.
    /// </summary>
    private static Player Me => Player.MainPlayer;

    /// <summary>
    /// False for a message that has crossed the logout request, which must open no window over the login.
    /// </summary>
    internal static bool HasRole => Me.ID != 0;

    public override void Clear()
    {
        // Routines and timers stop before the lists are emptied; a running UpDateProtect would
        // fill goodsList again, and a countdown would announce the former role's unlock.
        StopAllRoutines();
        CancelAllTimers();
        goodsList.Clear();
        quickEquipCache.Clear();
        _turnedDown.Clear();
        reolveList.Clear();
        _returning.Clear();
        _isRoomShort = false;
        ResUnlockBoxMessage = null;
        resBackpackListMessage = null;
        // These two flags live outside this object, so they have to be reset by hand.
        PackageData.showPackageFull = 0;
        InventoryData.showPackageFull = 0;
        base.Clear();
    }

    [MessageHandler]
    public void GetPackegGoods(ResBackpackListMessage msg)
    {
        Log.Error("收到背包数据");
        Log.Error($"当前背包最大格子数{msg.MaxStorageNumber}当前背包最前一个未解锁格子剩余解锁时间:{msg.UnlockRemainTime}"
            + $"物品数量：{msg.GoodList.Count}请求类型：{msg.type}{msg.GoodList.Count}背包类型：{msg.bagType}");
        if (!HasRole) return;

        if (msg.bagType == Warehouse)
        {
            Me.ProtoBuf_DeserializeInventory(msg);
            // Read after the list has been taken in, so that the countdown uses this list's time
            // and not an earlier one.
            StartRoutine(CountToUnlock(Me.nUnlockRemainTimeInv, static () => DelegateManager.UnlockSucceedInv?.Invoke()));
            NoteWarehouseRoom();
            // The records are handed on as no gain, since a list repeats what is already owned;
            // otherwise each magic weapon would raise the compose event.
            msg.GoodList.ForEach(record => HandOn(record, isGain: false));
            DelegateManager.ClearUpInventoryEvent?.Invoke();
        }
        else if (msg.bagType == Bag)
        {
            resBackpackListMessage = msg;
            Me.ProtoBuf_DeserializePackeg(msg);
            StartRoutine(CountToUnlock(Me.nUnlockRemainTime, static () => DelegateManager.UnlockSucceed?.Invoke()));
            NoteBagRoom();
            msg.GoodList.ForEach(record => HandOn(record, isGain: false));
            DelegateManager.ClearUpPackageEvent?.Invoke();

            // After a reconnect the counts may be other than those on the screen.
            DelegateManager.UpdateMoney?.Invoke();
            DelegateManager.UpdateGoodsNum?.Invoke();
        }

        Me.SetXMLData();
        if (Me.PrimerGoods is { } quickUse) DelegateManager.AddRapidGoods?.Invoke(quickUse);
        // From here on all lists are alike, whichever container they describe.
        foreach (Goods worn in Me.Equipment.Values) WatchIfExpiring(worn);
        // Lists come more than once, for example after a reconnect. The check keeps a single timer
        // running until Clear cancels it.
        if (!HasTimer(nameof(UpDateProtect))) StartTimer(nameof(UpDateProtect), UpDateProtect, 0, 1);
    }

    [MessageHandler]
    public void OnUnlockBox(ResUnlockBoxMessage msg)
    {
        if (!HasRole) return;

        // EndTime is in milliseconds and the player's field in whole seconds: 90,500 becomes 90.
        int nextUnlock = (int)(msg.EndTime / 1000);
        if (msg.bagType == Warehouse)
        {
            GameObjectManager.Instance.inventoryUnlockBox = ResUnlockBoxMessage = msg;
            Me.nUnlockRemainTimeInv = nextUnlock;
            // PosIndex counts from 0, so an unlocked cell 24 means 25 usable cells.
            Me.MaxInventoryItem = msg.PosIndex + 1;
            DelegateManager.UnlockSucceedInv?.Invoke();
            DelegateManager.UpdateInventoryEvent?.Invoke();
        }
        else if (msg.bagType == Bag)
        {
            GameObjectManager.Instance.packageUnlockBox = msg;
            Me.nUnlockRemainTime = nextUnlock;
            // The size is capped by the grid table. With 100 rows, index 99 gives 100 cells, and
            // index 100 stays at 100 instead of becoming 101.
            Me.MaxPackegItem = msg.PosIndex < PacketGridsTemplateData.packageGridData.Count
                ? msg.PosIndex + 1
                : msg.PosIndex;
            DelegateManager.UnlockSucceed?.Invoke();
            DelegateManager.UpdatePackageEvent?.Invoke();
            // Must follow the new maximum, or a bag that has just grown would still be noted as
            // full.
            NoteBagRoom();
        }

        NoteWarehouseRoom();
    }

    public void showFullPackage(bool ishow) => DelegateManager.FullPack?.Invoke(ishow);

    public void showFullInventory(bool ishow) => DelegateManager.FullInventory?.Invoke(ishow);

    private static IEnumerator CountToUnlock(int unlockSecond, Action nearlyOpen)
    {
        // Despite its source's name, unlockSecond is a point in server time, not a duration. At
        // 940,000 ms an unlock at second 1000 leaves 60, so nearlyOpen is due after 57.
        long seconds = unlockSecond - GameApp.ServerTime / 1000;
        Log.Error($"解锁剩余时间{seconds}");
        if (seconds <= UnlockNoticeSeconds) yield break;

        yield return Helper.DelayToInvokeDo(nearlyOpen, seconds - UnlockNoticeSeconds);
    }

    private void NoteBagRoom()
    {
        bool full = Me.PackegIsFull;
        // The flag is set before the event, so that a listener reading it finds the new state.
        PackageData.showPackageFull = full ? PackageData.Full : PackageData.NoLongerFull;
        showFullPackage(full);
    }

    private void NoteWarehouseRoom()
    {
        bool full = Me.InventoryIsFull;
        InventoryData.showPackageFull = full ? PackageData.Full : PackageData.NoLongerFull;
        showFullInventory(full);
    }

    /// <summary>Some items have a manager of their own, which keeps their records too.</summary>
    private static void HandOn(ItemAttribute record, bool isGain)
    {
        // A record without a template is logged and goes no further, since the managers below need
        // its row.
        if (!GoodsTemplateData.HasTemplate(record.modelId)) Log.Error($"物品:{record.modelId}不存在,检查配置！");

        if (GoodsTemplateData.FindTemplate(record.modelId) is not { } row) return;

        HeroManager.Instance.NoteItem(record, row);
        if (row.Type != GoodsKind.MagicWeapon) return;

        // Every record with a template reaches the hero manager; from here on only magic weapons
        // do. The compose event is kept for real gains.
        MagicWeaponManager.Instance.AddItem(record.equipWeapon, record, isGain);
        if (isGain) DelegateManager.OnWeaponComposeSuccseed?.Invoke();
    }
}
