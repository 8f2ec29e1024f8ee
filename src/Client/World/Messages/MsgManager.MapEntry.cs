using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    /// <summary>Tells the server that the map stands, which answers with its objects.</summary>
    public void SendLoadFinished()
    {
        new ReqLoadFinishMessage { mapModelID = PoolManager.MapModelID }.Send();
        DelegateManager.ChageUIShow?.Invoke(true);
        if (!GameObjectManager.Instance.mainPlayerFristInscene) RequestFirstData();
    }

    private static void ClearBuildQueue()
    {
    }

    private static void BuildWaitingObjects()
    {
    }
}
