/*
 * Collects the optional values of one analytics event and turns them into the dictionary that
 * AllSDKManager.SubmitData writes. The keys are the field names, read by reflection, so renaming a
 * field changes the record.
 */
namespace Kel;

/// <summary>What goes with an analytics event. Only the fields that are filled are recorded.</summary>
public sealed class SubmitDataInfo
{
    public int ZoneID;
    public int serverId;
    public string serverName = "";
    public string accountId = "";
    public string accountName = "";
    public Player? myPlayer;
    public long partyID;
    public string partyName = "";
    public long partyMasterId;
    public string partyMasterName = "";
    public string location = "";
    public bool retrunLogin;
    public long serverTime;
    public long playTime;
    public string missionName = "";
    public string missionFailedCause = "";
    public string rechargeOrderId = "";
    public string rechargePname = "";
    public float currencyAmount;
    public string currencyType = "";
    public int virtualCurrencyAmount;
    public string paymentType = "";
    public int goodsId;
    public string goodsName = "";
    public int number;
    public string reson = "";
    public string item = "";

    internal Dictionary<string, object> FilledEntries()
    {
        var entries = new Dictionary<string, object>();
        foreach (var member in typeof(SubmitDataInfo).GetFields())
        {
            // A constant pattern matches only its own type, so int, long and float each need their
            // zero here. With goodsId 5 and number 0, only goodsId is recorded.
            if (member.GetValue(this) is not (null or Player or "" or false or 0 or 0L or 0f) and var value)
                entries[member.Name] = value;
        }

        // The player object is left out above and stands as three plain values, which are written
        // even when zero or empty.
        if (myPlayer is { } role)
        {
            entries["roleId"] = role.ID;
            entries["roleName"] = role.DisName;
            entries["roleLevel"] = role.Level;
        }

        return entries;
    }
}
