/*
 * Opens the currency bar as a window, whose arguments UIMoney.Open matches by type and order.
 */
namespace Kel;

public sealed partial class UIManager
{
    public bool SetCurrencyUI(SceneObject parent, Vector3 moneyPos, IReadOnlyList<int> currencyPara) =>
        OpenWindow(UI_ID_ENUM.UI_Money, parent, moneyPos, currencyPara);

    public void HideCurrencyUI() => CloseWindow(UI_ID_ENUM.UI_Money, showLastWindow: false);
}
