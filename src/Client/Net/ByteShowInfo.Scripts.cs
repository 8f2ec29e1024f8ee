/*
 * Adds up message lengths by id in two dictionaries, one for each direction, and turns them into
 * text on request. SaveInfo replaces the report file each time.
 */
namespace Kel;

/// <summary>Totals of the bytes received and sent, by message id.</summary>
public static class ByteShowInfo
{
    private const string ReportName = "traffic.txt";

    private static readonly Dictionary<int, long> GetMsgInfo = [];
    private static readonly Dictionary<int, long> SendMsgInfo = [];

    /// <summary>
    /// The handlers are bound to these two dictionary objects, so a reset empties them in place;
    /// the fields must keep the same objects.
    /// </summary>
    static ByteShowInfo()
    {
        FrameLoop.Resetting += GetMsgInfo.Clear;
        FrameLoop.Resetting += SendMsgInfo.Clear;
    }

    /// <summary>
    /// An id not seen before counts from 0: lengths 10 and 5 add up to 15.
    /// </summary>
    public static void AddGetMsgInfo(int msgid, long length) =>
        GetMsgInfo[msgid] = GetMsgInfo.GetValueOrDefault(msgid) + length;

    public static void AddSendMsgInfo(int msgid, long length) =>
        SendMsgInfo[msgid] = SendMsgInfo.GetValueOrDefault(msgid) + length;

    public static string GetSendInfo() => Report("Send Msg: +\n", SendMsgInfo);

    public static string GetGetInfo() => Report("Get Msg: +\n", GetMsgInfo);

    /// <summary>Writes both reports into the user's data folder.</summary>
    public static void SaveInfo() =>
        File.WriteAllText(Path.Combine(Device.DataFolder, ReportName), GetSendInfo() + GetGetInfo());

    private static string Report(string heading, Dictionary<int, long> totals) =>
        heading + string.Concat(totals.Select(total => $"MsgID: {total.Key}  Length:  {total.Value}\n"));
}
