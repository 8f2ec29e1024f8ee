/*
 * Shows the player's warehouse by giving the shared grid its items, cell counts and unlock time.
 * Open takes the place and mode from the host and draws; later events either mark it stale or
 * start it over from the top.
 */
namespace Kel;

/// <summary>The warehouse, a page of the character window beside the bag. Items move between the two through their tips.</summary>
public sealed class UIInventory : ContainerWindow<UIInventory>
{
    protected override int BagType => GoodsManager.Warehouse;

    protected override List<Goods> Items => Me.InventoryGoods;

    protected override int OpenCells => Me.MaxInventoryItem;

    protected override int TakenCells => Me.GetInventoryGoodsNum();

    protected override List<PacketGridsTemplate> UnlockRows => PacketGridsTemplateData.warehouseGridData;

    protected override int NextUnlock => Me.nUnlockRemainTimeInv;

    public override void Open(params object?[] args)
    {
        TakePlace(args);
        base.Open(args);
        // Only a fifth argument of false hides the sort button; a shorter list leaves it visible.
        Find("Equip_P/Btn_ClearUp").SetActiveScale(args is not [_, _, _, _, false, ..]);
        InitShow();
    }

    protected override void SortLayer()
    {
    }

    protected override void ClickItem(Goods item, int index)
    {
        // While trading, a click opens the tips but leaves the shared selection alone.
        if (Mode is not (BagMode.Buy or BagMode.Sell)) Global.Instance.selectGoodsID = item.ID;
        if (ShowGoods.Contains(item)) UIManager.Instance.ShowGoodsTips(item, ShowType.Show_Inventory);
    }

    /// <summary>
    /// Hears the bag's event as well as its own.
    /// </summary>
    [Hears(nameof(DelegateManager.StartUnLockInv))]
    [Hears(nameof(DelegateManager.UnlockSucceedInv))]
    [Hears(nameof(DelegateManager.UpdateInventoryEvent))]
    [Hears(nameof(DelegateManager.UpdatePackageEvent))]
    private void OnChanged() => UpDateInfo();

    [Hears(nameof(DelegateManager.ClearUpInventoryEvent))]
    private void OnSorted() => OpenPackage();
}
