/*
 * Holds the family of one role with its members. ClearTrade empties the member list in place and
 * leaves citywartradeid, mytradevalue, tradewartype and CityJob as they were.
 */
namespace Kel;

/// <summary>The family that a role belongs to.</summary>
public sealed class MyTradeInfo
{
    public long tradeID, citywartradeid, mytradevalue;
    public int familylevel, tradewartype;
    public string szFamilyName = "", szFamilyAlias = "";
    public byte szFamilyJob, CityJob;
    public List<TradeMemberInfo> MemberInfolist = [];

    public bool isattack() => tradeID == citywartradeid;

    public void ClearTrade()
    {
        szFamilyAlias = "";
        szFamilyName = "";
        szFamilyJob = 0;
        familylevel = 0;
        tradeID = 0;
        MemberInfolist.Clear();
    }
}
