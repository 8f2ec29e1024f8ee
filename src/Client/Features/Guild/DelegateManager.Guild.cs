/*
 * Tells the guild's windows of the server's replies. MsgManager's handlers store what came in
 * ClansmanManager and then raise these, so a listener to one without arguments reads the news
 * there. Being static they outlive a window, which has to take its handler off again.
 */
using com.proto;

namespace Kel;

public sealed partial class DelegateManager
{
    public static Action? OnUnionListMessage;
    public static Action<ResUnionBaseMessage>? OnUnionBaseMessage;
    public static Action? OnPlayerUnionInfoMessage;
    public static Action? OnMyUnionMessage;
    public static Action<int>? OnApplyUnionMessage;
    public static Action? OnApplyListMessage;
    /// <summary>
    /// The level comes first, then the fight power; -1 stands for no condition.
    /// </summary>
    public static Action<int, int>? OnAutoJoinConditionMessage;
    public static Action<int>? OnAuditJoinUnionMessage;
    public static Action? OnMemberListMessage;
    /// <summary>
    /// With several listeners a call returns only the last one's answer.
    /// </summary>
    public static Func<ClansmanUIType, bool>? ClansmanSwitchUI;
    public static Action<int>? OnPostUpOrDownMessage;
    public static Action<int>? OnExitUnionMessage;
    public static Action<int>? OnDissolveUnionMessage;
    public static Action<int>? OnUpUnionLevelMessage;
    public static Action<ResUnionPromotionMessage>? OnUnionPromotionMessage;
    public static Action<ResUnionActivityMessage>? OnUnionActivityMessage;
    public static Action<ResUnionClickActivityMessage>? OnResClickActivityMessage;
}
