/*
 * Adds notification slots to DelegateManager, sorted by which half the game has: the raise, the
 * listener or neither. A slot is null until a handler is added, and a plain assignment drops the
 * handlers already there. EmptySlots finds the slots by reflection and sets them to null on
 * FrameLoop.Resetting. It sees public static fields only, so a slot turned into a property or an
 * event would keep its handlers.
 */
using com.proto;

namespace Kel;

// Scripts that are loaded at run time may use these events. In the game each lacks its other half.
public sealed partial class DelegateManager
{
    // Raised, and heard by nobody.
    public static Action<ServerAchievementInfo>? UpdateAchieveInfo;
    public static Action<ResBattleGroundMappingMessage>? OnResBattleGroundMappingMessage;
    public static Action<ResTianTiRankRewardMessage>? OnResTianTiRankRewardMessage;
    public static Action<ResTianTiPlayerInfoMessage>? OnResTianTiPlayerInfoMessage;
    public static Action? UpdateBossList;
    public static Action? OnResHoldSuccessMessage;
    public static Action<bool>? OnHaveNewMail;
    public static Action? OnMainPlayerUpMount;
    public static Action<Goods>? BuyGoods;
    public static Action? OnHavePlayerApplyFor;
    public static Action? OnTopRightButListTweenEnd;
    public static Action<bool>? FullInventory;
    public static Action<EGoodsChangeType, Goods>? UpdateInventoryGoods;
    public static Action<EGoodsType>? OnClassifyPackge;
    public static Action? OnNoviceGuideOver;
    public static Action? OnMainPlayerJumpStart;
    public static Action? UpdateInstanceInfo;

    // Heard, and raised by nobody.
    public static Action<List<RelationObject>>? UpdateSearchList;
    /// <summary>
    /// Whoever raises one of this group needs a null check, as the slot is empty while nobody
    /// listens.
    /// </summary>
    public static Action<bool>? SetLeftTaskPanelEnable;
    public static Action? StartUnLock;
    public static Action? StartUnLockInv;
    public static Action? UpdateLevelUp;
    public static Action<bool>? SetMountButton;
    public static Action<bool>? SetFlyButton;
    public static Action<long>? RemoveResolveGoods;
    public static Action? ClearResolveData;
    public static Action? AddResolvePackageGoods;

    // Neither.
    public static Action? UpdateBroadcastTipsCount;
    public static Action? OnGetInstanceInfo;
    public static Action? OnInstanceChange;
    public static Action? OnInstanceFinish;
}
