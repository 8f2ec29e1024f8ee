using com.proto;

namespace Kel;

// The requests for the lists that a role brings along.
public sealed partial class MsgManager
{
    private const float ListWaitSeconds = 2;
    private const int BagContainer = 0;
    private const int WarehouseContainer = 1;
    private const int WholeContainer = 1;
    private const int FirstRewardList = 60;
    private const int ListRewards = 1;
    private const int AllAchievements = 0;
    private const int FriendList = 1;
    private const int FriendApplicationList = 5;
    private const int RecentContactList = 7;
    private const int LateRoleData = 19;
    private const int EscortData = 21;

    public void LoadPlayerData(int type) => new ReqLoadPlayerDataMessage { type1 = type }.Send();

    public void SendLoadedInstance(long id) => new ReqLoadedInstanceMessage { id = id }.Send();

    private void RequestFirstData()
    {
        SendPackageAsk(BagContainer, WholeContainer);
        SendPackageAsk(WarehouseContainer, WholeContainer);
        ReqIndexRewardMessage(FirstRewardList, ListRewards, index: 0, needMenus: 0, oprateID: 0);
        ReqAchsMessage(AllAchievements);
        GameObjectManager.Instance.mainPlayerFristInscene = true;
        SendQuestNotGet(QuestAskType.QUEST_LIST);
        SendRequestRelationList(FriendList);
        SendRequestRelationList(RecentContactList);
        SendRequestRelationList(FriendApplicationList);
        LoadPlayerData(LateRoleData);
        RequestEscortCount();

        // No window waits for these lists, and the first sight of the world must not be a dimmed one.
        WindowWaitServer.HideWaitUI();
    }
}
