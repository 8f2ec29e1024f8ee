using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    private const int AllAchievements = 0;

    /// <param name="type">0 for all.</param>
    public void ReqAchsMessage(int type)
    {
        new ReqAchsMessage { type = type }.Send();
        Log.Info($"发送成就列表请求,请求类型：{type}");
        WindowWaitServer.ShowWaitUI(ListWaitSeconds);
    }

    /// <param name="typeList">The chains.</param>
    /// <param name="achType">1 from a chain's own button, 2 for all at once.</param>
    public void ReqAchAwardMessage(IEnumerable<int> typeList, int achType)
    {
        var request = new ReqAchAwardMessage { type = achType };
        request.subType.AddRange(typeList);
        request.Send();
    }

    [On(Order.Early, 2)]
    private void AskForAchievements(WorldEntered _) => ReqAchsMessage(AllAchievements);
}
