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
        Find("Equip_P/Btn_ClearUp").SetActiveScale(args is not [_, _, _, _, false, ..]);
        InitShow();
    }

    public override void OnEnable()
    {
        DelegateManager.StartUnLockInv += UpDateInfo;
        DelegateManager.UnlockSucceedInv += UpDateInfo;
        DelegateManager.UpdateInventoryEvent += UpDateInfo;
        DelegateManager.ClearUpInventoryEvent += OpenPackage;
    }

    public override void OnDisable()
    {
        DelegateManager.StartUnLockInv -= UpDateInfo;
        DelegateManager.UnlockSucceedInv -= UpDateInfo;
        DelegateManager.UpdateInventoryEvent -= UpDateInfo;
        DelegateManager.ClearUpInventoryEvent -= OpenPackage;
    }

    protected override void SortLayer()
    {
    }

    protected override void ClickItem(Goods item, int index)
    {
        if (Mode is not (BagMode.Buy or BagMode.Sell)) Global.Instance.selectGoodsID = item.ID;
        if (ShowGoods.Contains(item)) UIManager.Instance.ShowGoodsTips(item, ShowType.Show_Inventory);
    }
}
