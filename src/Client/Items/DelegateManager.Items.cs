using com.proto;

namespace Kel;

// Items, the bag, the warehouse and the forge.
public sealed partial class DelegateManager
{
    public static Action? UpdateMoney;
    public static Action? StartUnLock;
    public static Action? StartUnLockInv;
    public static Action? UnlockSucceed;
    public static Action? UnlockSucceedInv;
    public static Action<string, long>? GoodCDTimeEvent;
    public static Action<string, long, int>? GoodsCDTimeEvent;
    public static Action? UpdatePackageEvent;
    public static Action? UpdateInventoryEvent;
    public static Action? ClearUpPackageEvent;
    public static Action? ClearUpInventoryEvent;
    public static Action<long>? RemoveResolveGoods;
    public static Action? ClearResolveData;
    public static Action<long>? ClearDeletedEquip;
    public static Action? AddResolvePackageGoods;
    public static Action? ShowHitTipEvent;
    public static Action<int>? AddSellGoods;
    public static Action? UpdateGoodsNum;
    public static Action<ResShowItemMessage>? UpdateFinishFindTreasureMessage;
    public static Action? OnAuctionSaleMessageBack;

    public static Action<bool, int>? StrengthUp;
    public static Action<bool>? StrengthUpItem;
    public static Action? UpdateRecastInfo;
    public static Action<int>? UpdateUpStarInfo;
    public static Action<int, long>? UpdateInlayInfo;
    public static Action<EGoodsChangeType, Goods>? UpdatePackageGoods;
    public static Action<Goods>? AddCompoundMat;
    public static Action<SceneObject>? RemoveCompoundMat;
    public static Action<Goods>? AddResolveGoods;
    public static Action<bool>? StrenthResult;

    public static Action<bool>? FullInventory;
    public static Action<EGoodsChangeType, Goods>? UpdateInventoryGoods;
    public static Action<EGoodsType>? OnClassifyPackge;
}
