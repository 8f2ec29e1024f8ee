namespace Kel;

// What the kind of map puts on the left edge.
public sealed partial class UILeft
{
    public MainBossUI mainBossUI => field ??= Find<MainBossUI>("Boss");

    private LeaveMapUI leaveMap => field ??= Find<LeaveMapUI>("LeveUI");

    public void SetTaskPanelEnable(bool enable) => uiQuestTrack?.Object.SetActive(enable);

    /// <param name="update">The map has just loaded.</param>
    public void ChageUIShowUI(bool update)
    {
        DungeonManager dungeon = DungeonManager.Instance;
        var map = (MapType)SceneManager.Instance.CurMapType;
        bool isBossMap = map is MapType.Boss or MapType.PersonBoss or MapType.AngryBoss;
        bool isBattle = dungeon.CurrentModelId != 0 && dungeon.CurrentType is DungeonType.BATTLE or DungeonType.TianTiJJC or DungeonType.DFZC;
        uiQuestTrack?.SetActive(!isBossMap && !isBattle && map != MapType.ACTIVITY);
        leaveMap.SetActive(false);
        if (!isBossMap) mainBossUI.Close();
        else if (update || !mainBossUI.IsOpen) mainBossUI.Open();
        else uiQuestTrack?.ShowBossUI(showTeam: false);
    }

    private void BindMap()
    {
        DelegateManager.SetLeftTaskPanelEnable = SetTaskPanelEnable;
    }

    private void FollowMap(bool follow)
    {
        if (follow) DelegateManager.ChageUIShow ??= ChageUIShowUI;
        else DelegateManager.ChageUIShow -= ChageUIShowUI;
    }
}
