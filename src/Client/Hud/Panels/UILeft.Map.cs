namespace Kel;

// What the kind of map puts on the left edge.
public sealed partial class UILeft
{
    public MainBossUI mainBossUI => field ??= Find<MainBossUI>("Boss");

    private LeaveMapUI leaveMap => field ??= Find<LeaveMapUI>("LeveUI");

    [Hears(nameof(DelegateManager.SetLeftTaskPanelEnable))]
    public void SetTaskPanelEnable(bool enable) => uiQuestTrack?.Object.SetActive(enable);

    /// <param name="update">The map has just loaded.</param>
    [Hears(nameof(DelegateManager.ChageUIShow))]
    public void ChageUIShowUI(bool update)
    {
        leaveMap.SetActive(false);
        if (update) uiQuestTrack?.ReturnOnNewMap();
        if ((MapType)SceneManager.Instance.CurMapType is not (MapType.Boss or MapType.PersonBoss or MapType.AngryBoss))
            mainBossUI.Close();
        else if (update || !mainBossUI.IsOpen) mainBossUI.Open();
    }
}
