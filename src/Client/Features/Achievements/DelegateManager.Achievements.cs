using com.proto;

namespace Kel;

// Activities, achievements, red points and welfare.
public sealed partial class DelegateManager
{
    public static Action? OnTopRightButListTweenEnd;
    public static Action<ResActivityActiveMessage>? UpdateLivenessAward;
    public static Action? UpdateActivityList;
    public static Action<int>? UpdateAchieveList;
    public static Action? UpdateRedPointUI;
    public static Action<ServerAchievementInfo>? AchiveReachInform;
    public static Action<int>? UpdateFunciotnNotice;
    public static Action<int>? NewFunctionEnd;

    public static Action<int, List<int>>? UpdateUIWelfare;
    public static Action<IndexReward>? UpdateUIWelfareItem;

    public static Action<ServerAchievementInfo>? UpdateAchieveInfo;
    public static Action? UpdateBossList;
}
