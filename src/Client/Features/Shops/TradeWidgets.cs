namespace Kel;

/// <summary>What shops, auction house and recharge draw and ask alike.</summary>
internal static class TradeWidgets
{
    /// <summary>The side of a currency's icon at scale 1. Item icons are drawn larger, for their cells.</summary>
    private const float CoinSide = 34;

    public static void ShowCoin(this Sprite icon, string sprite, float scale = 1) =>
        (icon.SpriteName, icon.Size, icon.Object.LocalScale) = (sprite, new Vector2(CoinSide), new Vector3(scale));

    public static void ShowCoin(this Sprite icon, int currency, float scale = 1) => icon.ShowCoin(Helper.GetGoodsIconOrName(currency), scale);

    /// <summary>At its own size. Without a name the widget is hidden.</summary>
    public static void ShowPicture(this Picture picture, string name)
    {
        picture.Object.SetActive(name != "");
        if (name != "") Helper.SetTexture(picture, name);
    }

    /// <summary>Without a model the view is hidden.</summary>
    public static void ShowModel(this ModelView view, int? modelId, EModelUIType place)
    {
        view.Object.SetActive(modelId is not null);
        if (modelId is { } id) view.Show(ModelTemplateData.GetModelName(id), place);
    }

    /// <summary>Black is drawn as grey.</summary>
    public static void SetUsable(this SceneObject button, bool isUsable)
    {
        button.Get<Widget>()!.Color = isUsable ? Color.White : Color.Black;
        button.Get<HitArea>()!.Enabled = isUsable;
    }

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
