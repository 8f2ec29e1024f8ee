/*
 * Holds the callbacks that carry dungeon news to whoever listens. They are plain static fields,
 * null while nobody has subscribed, so raise them with ?.Invoke.
 */
using com.proto;

namespace Kel;

public sealed partial class DelegateManager
{
    public static Action? OnGetInstanceList;
    public static Action<long>? SetBattleStartTime;
    public static Action<long>? SetBattleRemainTime;
    public static Action? DemonTowerData;
    public static Action? LDTRankListUpdate;
    public static Action? DragCardOver;
    public static Action<ResShowCardsMessage>? DragCardEvent;
    public static Action<ResInstanceInfoMessage>? InstanceInfoMessage;
    public static Action<ResInstanceInfoChangeMessage>? InstanceChangeInfoMessage;
}
