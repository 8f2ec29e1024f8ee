namespace Kel;

/// <summary>How a window asks for the currency bar.</summary>
internal static class WindowCurrencies
{
    /// <summary>Shows the currencies that the table gives for that window, if it gives any.</summary>
    public static void ShowCurrencies(this Window window, UI_ID_ENUM id, Vector3 barPlace)
    {
        if (HuoBiTemplateData.GetDataByType((int)id, 0) is { } row)
        {
            UIManager.Instance.SetCurrencyUI(window.Object, barPlace, row.currencyList);
        }
    }

    /// <summary>Also moves the window, to make room; without a row the bar is closed.</summary>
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
