/*
 * Opens the tips window for an item or a template; SetOutSideData matches these arguments by
 * position, and opentype must be 1 for an item and 2 for a template.
 */
namespace Kel;

public sealed partial class UIManager
{
    public bool ShowGoodsTips(Goods obj, ShowType stype, int opentype = 1, SceneObject? selectGsood = null, long longId = 0) =>
        OpenWindow(UI_ID_ENUM.UIGoodsTipNew, obj, stype, opentype, selectGsood, longId);

    public bool ShowGoodsTips(GoodsTemplate obj, ShowType stype, int opentype = 2, SceneObject? selectGsood = null, long longId = 0) =>
        OpenWindow(UI_ID_ENUM.UIGoodsTipNew, obj, stype, opentype, selectGsood, longId);
}
