/*
 * Shows the menu that GameObjectManager has stored, with one row for each choice, and sends the
 * clicked choice back together with the menu's server. Open keeps the message in _menu, so a row's
 * index still fits the choices drawn after a message of another type has replaced the stored one.
 * A click that hits no row closes the window without an answer.
 */
using com.proto;

namespace Kel;

/// <summary>A question of the server with one button for each answer.</summary>
public sealed class UIConfirmMenu : WindowSingleton<UIConfirmMenu>
{
    private const float MostRows = 5.5f;

    private ResMenuChoicesMessage _menu = new();

    public override void Open(params object?[] args)
    {
        base.Open(args);
        _menu = GameObjectManager.Instance.menuChoicesRes ?? new();
        Find<Label>("Box/Content").Text = Prompt(_menu);

        GridLayout grid = Find<GridLayout>("Box/Choices/Grid");
        grid.ShowRows(_menu.menuChoices, DrawChoice);
        Find<GrowingBox>("Box").FitRows(grid, Math.Clamp(_menu.menuChoices.Count, 1, MostRows));
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (obj?.Get<UICommonItem>() is { } row)
            MsgManager.Instance.SendReqMenuChoice(_menu.menuChoices[row.Index], _menu.server);
        Close(showLastWindow: false);
    }

    /// <summary>
    /// The server's own text goes before the language id. Only the first parameter is filled in,
    /// escaped so that it can't act as markup, and empty if there is none.
    /// </summary>
    private static string Prompt(ResMenuChoicesMessage menu) =>
        menu.content != ""
            ? menu.content
            : LanguageTemplateData.GetString(menu.contentID, Markup.Escape(menu.@params.FirstOrDefault() ?? ""));

    private static void DrawChoice(UICommonItem row, MenuChoice choice)
    {
        row.Name = row.Object.Name = $"Choice{row.Index}";
        row.Offer(() => Readiness.When(!choice.gray, NotReadyText.Locked));
        row.Get<Sprite>()!.SpriteName = row.Index == 0 ? "btn_jade" : "btn_bronze";
        row.Find<Label>("Label").Text = choice.label != ""
            ? choice.label
            : LanguageTemplateData.GetString(choice.labelID);
        row.Find<Sprite>("Icon").SpriteName = choice.icon;

        // Only the first cost is shown. Without one, the goods id is 0, which hides the cost.
        ConfigGoodsInfo cost = Helper.GetConfigGoods(choice.cost).FirstOrDefault();
        row.Find("Cost").SetActive(cost.goodsId != 0);
        row.Find<Sprite>("Cost/Icon").SpriteName = GoodsTemplateData.FindTemplate(cost.goodsId)?.c_icon ?? "";
        row.Find<Label>("Cost/Label").ShowPrice(cost.goodsId, cost.goodsNum);
    }
}
