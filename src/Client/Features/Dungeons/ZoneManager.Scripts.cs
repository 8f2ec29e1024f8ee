/*
 * Holds team dungeon state in public fields of a single instance, which the first use of Instance
 * creates. Its methods do little themselves: zoneInfoItemTable is null until Init has run, and the
 * roll window is left to UIManager.
 */
using System.Collections;

namespace Kel;

/// <summary>A second holder of a team dungeon's state. It outlasts the return to the login.</summary>
public sealed class ZoneManager
{
    public Hashtable? zoneInfoItemTable;
    public int rewardZoneModelID, RewardNeedTicket;
    public long myZoneApplyID;
    public int myZoneModelID, MyChooseZoneModelID;
    public bool IsFinishEffect, IsOpenSweep, IsUpdateBuyEnterCount, UpdateZoneQueueTeamInfo, UpdateZoneQueueTeamButton;
    public bool UpdateZoneTeamRollGoods, UpdataLeaderAllot, UpdateTeamZoneList;
    public long Rollgoodid = -1;
    public long LeaderAllotPlayerID, LeaderAllotGoodID, RollID;
    public bool LeaderAllotBegin;
    public Action? LeaderAllotBeginCallBack;
    public long ZoneLifeTime;
    public int ZoneMonsterNum;
    public SceneObject? uiZoneQueuing;
    public Action? LeaderEnterCallBack, PlayerCloseCallBack;
    public SceneObject? FourTeamRoot, TenTeamRoot, btn_teamleader;

    public static ZoneManager Instance => field ??= new ZoneManager();

    /// <summary>
    /// Each call makes a new empty table and so drops the entries of the one before.
    /// </summary>
    public void Init() => zoneInfoItemTable = [];

    /// <summary>
    /// Gives up the reference only; the scene object itself is not touched.
    /// </summary>
    public void HideZoneQueuePanel() => uiZoneQueuing = null;

    public void ShowRollUI() => UIManager.Instance.ShowRollUI();
}
