/*
 * Turns the server's menu message into a window chosen by its type, or into the question whether
 * to recharge. A type not named here is only stored.
 */
using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    public ResMenuChoicesMessage? menuChoicesRes;

    [MessageHandler]
    public void OnResMenuChoices(ResMenuChoicesMessage message)
    {
        const int PlainMenu = 0;
        const int DungeonEntry = 17;
        const int LacksIngots = 28;

        // Stored before a window opens, because UIConfirmMenu.Open reads it from here.
        menuChoicesRes = message;
        if (message.type == PlainMenu) UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Confirm_Menu);
        if (message.type == DungeonEntry) UIManager.Instance.OpenWindow(UI_ID_ENUM.UIDungeonEntry);
        if (message.type != LacksIngots) return;

        // It is the refusal of a request that may still be waiting.
        WindowWaitServer.HideWaitUI();
        UIManager.AskToRecharge();
    }
}
