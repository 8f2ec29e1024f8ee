using com.proto;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class DataManager
{
    public string loginps = "";
    public string carrierpayvalue = "";
    public Player? showplayerid;
    public bool bLimitFunction = true;
    public bool isShowOtherPlayer, LoadingOver, bShowFunctionUI, IsShowNewFun, IsUpdateFunNotice;
    public int curOrderID;
    public float flyHideTime = 5;
    public int TradeJoinCount;
    public long teamLeaderID, teamID;

    private const int GlowingSlot = 10;

    public TaskValue? TaskValueList;

    /// <inheritdoc cref="AddonInfo.ParsingStr"/>
    public AddonInfo? ParsingStr(string str, int occ = 0) => AddonInfo.ParsingStr(str, occ);

    /// <summary>Reads one recast attribute, "type_value"; zeros when it has no value.</summary>
    public UpAddonRandom ParsingStrToSc(string str) =>
        GetRecastInfoDataList(str).FirstOrDefault() ?? new UpAddonRandom();

    public List<AddonInfo> GetAddonInfoListByOcc(string? str) => TotalsOf(str).ToList();

    /// <summary>Whether a worn item, or the one whose look it has taken, shows a light of its own.</summary>
    public bool bMagcShowLight(Goods equip) => equip.EquipPosition == GlowingSlot
        && GoodsTemplateData.GetTemplate(equip.MagcIndex != 0 ? equip.MagcIndex : equip.goodindex)?.q_bselfshowlight == 1;

    public int WantedTittleID(int money) => 0;

    public bool checkTrade(long id) => id == Player.MainPlayer.myTrade.tradeID;

    internal float Getvaluefromtask(int groupid, int questid) =>
        TaskValueList?.ItemList.Find(item => item.taskid == questid)?.taskvalue ?? 0;

    public void AddTeamPoint(long playerID, Vector3 point) => teamPlayerPoint[playerID] = point;

    public void DelTeamPoint(long playerID)
    {
        if (!teamPlayerPoint.Remove(playerID)) Log.Warning($"找不到当前这个ID：{playerID}");
    }

    public void CleanTeamPoint() => teamPlayerPoint.Clear();

    public void ClearTeamData()
    {
    }

    public void UpdateTeamPlayerInfo(long id, int type, long value)
    {
    }

    public bool FunctionCanUseNoTip(int funtionID) => _FunctionCanUse(funtionID, haveTip: false);

    // The team has a manager of its own, so this one knows nothing.
    public bool TeamHaveMember(long uID) => false;
}
