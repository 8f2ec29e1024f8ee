/*
 * Keeps what the client knows of families. ClearTrade empties the collections in place, so whoever
 * holds one sees it emptied, but it puts a new record into MyTradeInfo, and a reference taken
 * earlier still shows the old one.
 */
namespace Kel;

public sealed partial class DataManager
{
    // "Trade" is the family, an older form of the guild.
    public readonly Dictionary<long, TradeMemberInfo> MyTradeMenber = [];

    public readonly List<TradeInfo> tradeInfoList = [];
    public readonly Dictionary<long, TradeInfo> tradeListIndex = [];
    public readonly List<AuditTradePlayer> auditTrade = [];
    public readonly List<InviteInformation> waitInviteInfos = [];
    public MytradeInformation MyTradeInfo = new();

    [Clears]
    public void ClearTrade()
    {
        MyTradeMenber.Clear();
        tradeInfoList.Clear();
        tradeListIndex.Clear();
        auditTrade.Clear();
        waitInviteInfos.Clear();
        MyTradeInfo = new MytradeInformation();
    }
}
