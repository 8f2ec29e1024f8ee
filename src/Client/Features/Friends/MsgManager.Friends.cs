/*
 * Sends the requests about searches, applications and relation lists. Lists come back to
 * GameObjectManager.OnResRelationList, which refills the matching table, so nothing is returned
 * here.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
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

    /// <summary>
    /// Takes a number that has to be a value of RelationType; the cast does not check it.
    /// </summary>
    public void SendRequestRelationList(int eType)
    {
        var type = (RelationType)eType;
        new ReqRelationListMessage { type = type }.Send();
        Log.Info($"请求{type switch { RelationType.Friend => "好友", RelationType.Apply => "好友申请", _ => "仇人" }}列表消息");
    }

    /// <summary>
    /// Enemies and the black list are left out here, since UISocial asks for them when their tab is
    /// opened.
    /// </summary>
    [On(Order.Normal, 2)]
    private void AskForRelations(WorldEntered _)
    {
        SendRequestRelationList((int)RelationType.Friend);
        SendRequestRelationList((int)RelationType.RecentContacts);
        SendRequestRelationList((int)RelationType.Apply);
    }
}
