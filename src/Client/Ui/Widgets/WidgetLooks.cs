namespace Kel;

/// <summary>The states and pictures that widgets take in many windows.</summary>
internal static class WidgetLooks
{
    /// <summary>The side of a currency's icon at scale 1. Item icons are drawn larger, for their cells.</summary>
    private const float CoinSide = 34;

    private static readonly string[] Medals = ["yiming", "erming", "sanming"];

    /// <summary>
    /// A picture in its own colours, or grey, as which black is drawn. A button is offered instead:
    /// <see cref="ReadyButtons"/>.
    /// </summary>
    public static void SetLit(this Widget picture, bool isLit) => picture.Color = isLit ? Color.White : Color.Black;

    /// <summary>For a button with its caption in the child "Lb_BtText".</summary>
    public static void SetCaption<T>(this SceneObject button, T caption) where T : struct, Enum =>
        button.Write("Lb_BtText", caption.Format());

    /// <summary>At the size of its picture.</summary>
    public static void ShowFitted(this Sprite sprite, string name)
    {
        sprite.SpriteName = name;
        sprite.FitToPicture();
    }

    /// <summary>The first three places of a ranking have a medal; for any other the icon is hidden.</summary>
    /// <returns>Whether the place has one.</returns>
    public static bool ShowMedal(this Sprite icon, int place)
    {
        string? medal = Medals.ElementAtOrDefault(place - 1);
        icon.ShowFitted(medal ?? "");
        icon.Object.SetActive(medal is not null);
        return medal is not null;
    }

    /// <summary>The ground of a table's row: every other one is darker.</summary>
    public static void ShowStripe(this Sprite ground, int row) =>
        ground.SpriteName = row % 2 == 0 ? "Bar_zongmen1" : "Bar_zongmen2";

    public static void ShowCoin(this Sprite icon, string sprite, float scale = 1)
    {
        icon.SpriteName = sprite;
        icon.Size = new Vector2(CoinSide);
        icon.Object.LocalScale = new Vector3(scale);
    }

    public static void ShowCoin(this Sprite icon, int currency, float scale = 1) =>
        icon.ShowCoin(Helper.GetGoodsIconOrName(currency), scale);

    /// <summary>An amount to pay, in red while the player can't.</summary>
    public static void ShowPrice(this Label amount, int currency, long price, PriceForm? form = null) =>
        amount.Object.GetOrAdd<FollowsHoldings>().Show(currency, price, form ?? Prices.Worded);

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
}
