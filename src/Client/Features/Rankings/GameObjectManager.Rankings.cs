/*
 * Takes in the server's ranking answers and keeps the rows of the latest one. The handler stores
 * the rows and the player's own place before it invokes UpdateRankInfo, so listeners can read
 * both.
 */
using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    private const int LeastRankFields = 6;

    /// <summary>By type. It holds only the list that came last.</summary>
    public readonly Dictionary<int, List<RankInfo>> RankInfoDic = [];

    [MessageHandler]
    public void ResRankInfoMessage(ResRankInfoMessage msg)
    {
        RankInfoDic.Clear();
        foreach (string row in msg.RankInfos)
        {
            // Shorter rows are dropped, because RankInfo reads its fields by index, up to 4,
            // without checking the length.
            if (Helper.Instance.DealLanguage(row).Split(',') is { Length: >= LeastRankFields } fields)
            {
                AddRankTypeInfo(new RankInfo(msg.RankType, fields));
            }
        }

        Player.MainPlayer.mainPlayerRankDic[msg.RankType] = msg.myRank;
        DelegateManager.UpdateRankInfo?.Invoke(msg.RankType);
        WindowWaitServer.HideWaitUI();
        Log.Error($"收到排行榜消息类型！{msg.RankType}");
    }

    public void AddRankTypeInfo(RankInfo row) => RankInfoDic.GetOrCreate(row.ranktype).Add(row);

    public List<RankInfo>? GetTypeRankInfo(int type)
    {
        // Null means that the latest answer had no usable row of this type.
        if (!RankInfoDic.TryGetValue(type, out List<RankInfo>? rows)) Log.Error("暂时无该类型排行信息，向服务器请求该类排行信息！");
        return rows;
    }

    [Clears]
    private void ForgetRankings() => RankInfoDic.Clear();
}
