namespace Kel;

public sealed partial class GameObjectManager
{
    /// <summary>The player may take part in the activity, and it runs or is about to.</summary>
    public bool GetActiveIsOpen(int activeDataId, int type) =>
        activeList.GetValueOrDefault(type)?.GetValueOrDefault(activeDataId) is { } activity
        && Player.MainPlayer.Level >= activity.level
        && (Helper.IsMeetLimitTimeNow(activity.timeLimit, out _, out _) || Helper.IsMeetLimitTimeNow(activity.timeLimit, out _, out _, true));
}
