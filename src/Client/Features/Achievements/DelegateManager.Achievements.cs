/*
 * Carries achievement news from the message handlers to the listening windows.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<int>? UpdateAchieveList;
    public static Action<ServerAchievementInfo>? AchiveReachInform;
}
