/*
 * Forwards the bag and roll windows to the general OpenWindow and CloseWindow calls, so that
 * callers need not know their window ids.
 */
namespace Kel;

public sealed partial class UIManager
{
    public bool OpenPakageUI(
        Vector3 position, SceneObject? parent, bool showBg, int mode, bool showButtons, int goodsType = 0, int goodsId = 0) =>
        OpenWindow(UI_ID_ENUM.UIPackage, position, parent, showBg, mode, showButtons, goodsType, goodsId);

    public void HidePakageUI() => CloseWindow(UI_ID_ENUM.UIPackage);

    public bool ShowRollUI() => OpenWindow(UI_ID_ENUM.UI_Roll);
}
