using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    private const int FriendList = 1;
    private const int FriendApplicationList = 5;
    private const int RecentContactList = 7;

    public void SendRequestResearchMessage(string name) => new ReqSearchPlayerMessage { searchName = name }.Send();

    /// <summary>
    /// Answers applications. <paramref name="userId"/> and <paramref name="plyerid"/> are 0 when it answers all.
    /// </summary>
    public void SendRequestRespondMessage(IEnumerable<long> playerList, bool respond, RelationType type, long userId, long plyerid)
    {
        var request = new ReqRespondApplyMessage { type = type, respond = respond, playerId = plyerid, userId = userId };
        request.appList.AddRange(playerList);
        request.Send();
        Log.Info($"发送接受{plyerid}请求");
    }

    public void SendRequestRelationList(int eType)
    {
        new ReqRelationListMessage { type = (RelationType)eType }.Send();
        Log.Info($"请求{eType switch { FriendList => "好友", FriendApplicationList => "好友申请", _ => "仇人" }}列表消息");
    }

    [On(Order.Normal, 2)]
    private void AskForRelations(WorldEntered _)
    {
        SendRequestRelationList(FriendList);
        SendRequestRelationList(RecentContactList);
        SendRequestRelationList(FriendApplicationList);
    }
}
