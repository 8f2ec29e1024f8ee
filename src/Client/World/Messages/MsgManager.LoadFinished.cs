using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    private static UITopRight? TopRight => WindowMain.Instance?.uiTopRight;

    /// <summary>
    /// Tells the server that the map stands, which answers with its objects, and fits the screen to the map.
    /// </summary>
    public void SendLoadFinished()
    {
        _awaitsGround = false;
        WindowWaitServer.HideWaitUI();
        Raise(new MapEntering());
        new ReqLoadFinishMessage { mapModelID = Player.MainPlayer.MapModelID }.Send();
        DelegateManager.ChageUIShow?.Invoke(true);
        TopRight?.ShowMiniMap();

        // The scene loader has further steps to take, whatever goes wrong here.
        Faults.Guard("Finishing the map entry", FinishEntry);
    }

    private void FinishEntry()
    {
        if (!Registry.mainPlayerFristInscene)
        {
            Registry.mainPlayerFristInscene = true;
            Raise(new WorldEntered());

            // No window waits for the lists that were asked for, and the first sight of the world must
            // not be a dimmed one.
            WindowWaitServer.HideWaitUI();
        }

        Raise(new MapEntered(SceneManager.Instance.msgScene.instanceID));
        SceneManager.Instance.InitCofigModel(Player.MainPlayer.MapModelID);
    }
}
