/*
 * Holds static callbacks through which item code reaches its listeners without knowing them. A
 * field is null while nobody listens, hence the ?.Invoke at the callers.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action? UpdateMoney;
    public static Action? UnlockSucceed;
    public static Action? UnlockSucceedInv;
    public static Action<string, long>? GoodCDTimeEvent;
    public static Action<string, long, int>? GoodsCDTimeEvent;
    public static Action? UpdatePackageEvent;
    public static Action? UpdateInventoryEvent;
    public static Action? ClearUpPackageEvent;
    public static Action? ClearUpInventoryEvent;
    /// <summary>
    /// Player.DeletePackegGoods raises it before it drops the id from quickEquipCache, so a
    /// listener still finds the entry.
    /// </summary>
    public static Action<long>? ClearDeletedEquip;
    public static Action? ShowHitTipEvent;
    public static Action? UpdateGoodsNum;
    public static Action<EGoodsChangeType, Goods>? UpdatePackageGoods;
    public static Action? RollEndDelegate;
    public static Action<int>? BuyCallBackEvent;
    public static Action<Goods>? CheckTableGoods;
}
