/*
 * Lists the ways to get one item and follows the one that is clicked. Open takes the item's id
 * from its arguments, draws the item and fills the grid from the table of ways. The list stays in
 * _ways, where a click finds its way by the row's index. A refused way leaves the window open; a
 * click outside the rows closes it.
 */
using com.proto;

namespace Kel;

/// <summary>The ways to get an item that the player lacks.</summary>
public sealed class UICommonGoto : WindowSingleton<UICommonGoto>
{
    private const float MostRows = 4.5f;

    private List<CommonGotoTemplate> _ways = [];

    /// <param name="args">The server's alert, or null and the item's id.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        // UIMoney passes null, the item's id and 2, so the second pattern takes the id. Arguments
        // of another shape give 0.
        int goodsId = args switch { [ResAlertMessage alert, ..] => alert.key, [_, int id, ..] => id, _ => 0 };
        GoodsTemplate? goods = GoodsTemplateData.FindTemplate(goodsId);
        Find("Box/Item").SetActive(goods is not null);
        if (goods is not null) ItemCellLook.Draw(Find("Box/Item"), goods);
        Find<Label>("Box/Name").Text = goods?.DisplayName ?? "";
        Find<Label>("Box/Description").Text = LanguageTemplateData.GetString(goods?.q_describe ?? 0);

        _ways = CommonGotoTemplateData.GetCommonGotos(goodsId) ?? [];
        GridLayout grid = Find<GridLayout>("Box/Ways/Grid");
        grid.ShowRows(_ways, DrawWay);
        Find("Box/None").SetActive(_ways.Count == 0);
        // No ways still take the room of one row, and five or more are held to 4.5 rows.
        Find<GrowingBox>("Box").FitRows(grid, Math.Clamp(_ways.Count, 1, MostRows));
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (obj?.Get<UICommonItem>() is { } row)
        {
            CommonGotoTemplate way = _ways[row.Index];
            if (way.q_way_id == (int)UI_ID_ENUM.UI_Mall) UIMall.quickGoodsID = way.q_goods_id;
            bool followed = UIManager.Instance.CommonGotoConfig(way.q_way_id, way.q_way_type, way.q_goods_id);
            UIManager.TellIfRefused(followed);
            if (!followed) return;
        }

        Close(showLastWindow: false);
    }

    private static void DrawWay(UICommonItem row, CommonGotoTemplate way)
    {
        row.Object.Name = $"Way{row.Index}";
        row.Find<Label>("Name").Text = LanguageTemplateData.GetString(way.q_way_nameid);
        row.Find<Label>("Hint").Text = LanguageTemplateData.GetString(way.q_language_id);

        // A way without a window, such as a monster's drop, is only told.
        row.Get<HitArea>()!.Enabled = way.q_way_id != 0;
        row.Find("Go").SetActive(way.q_way_id != 0);
    }
}
