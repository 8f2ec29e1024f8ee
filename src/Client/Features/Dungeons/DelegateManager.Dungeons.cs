using com.proto;

namespace Kel;

// Dungeons and towers.
public sealed partial class DelegateManager
{
    public static Action? OnGetInstanceList;
    public static Action<bool>? SetLeftTaskPanelEnable;
    public static Action<long>? SetBattleStartTime;
    public static Action<long>? SetBattleRemainTime;
    public static Action? DemonTowerData;
    public static Action? LDTRankListUpdate;
    public static Action? RollEndDelegate;
    public static Action<int>? BuyCallBackEvent;
    public static Action? DragCardOver;
    public static Action<ResShowCardsMessage>? DragCardEvent;

    public static Action? OnGetInstanceInfo;
    public static Action? OnInstanceChange;
    public static Action? OnInstanceFinish;
    public static Action? UpdateInstanceInfo;
}
