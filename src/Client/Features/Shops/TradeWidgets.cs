namespace Kel;

/// <summary>What shops, auction house and recharge draw and ask alike.</summary>
internal static class TradeWidgets
{
    /// <summary>Hangs the window's currencies into its header, and moves it to make room; without a row the bar is closed.</summary>
    public static void ShowCurrencies(this Window window, HuoBiTemplate? row, Vector3 barPlace, Vector3 windowPlace)
    {
        if (row is null) UIManager.Instance.HideCurrencyUI();
        else
        {
            UIManager.Instance.SetCurrencyUI(window.Object, barPlace, row.currencyList);
            window.Object.LocalPosition = windowPlace;
        }
    }
}
