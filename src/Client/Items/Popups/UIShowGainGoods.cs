/*
 * Fills a grid with the gained goods and pops the cells in one after another. Open remembers the
 * id of the box to offer again, and UpdateUsefulInfo shows or hides that offer by the number still
 * held, both on opening and when goods numbers change. "Btn_Again" asks the server to use one more
 * box and closes the window.
 */
using com.proto;

namespace Kel;

/// <summary>Shows what a box or a reward has brought, cell after cell, and offers to open another such box.</summary>
public sealed class UIShowGainGoods : Window
{
    private const int OffersAnother = 1;
    private const float PopSeconds = 0.1f;

    private GridLayout GoodsGrid => field ??= Find<GridLayout>("GoodsList/GoodsSV/GoodsGrid");
    private GridLayout BtnsGrid => field ??= Find<GridLayout>("BtnGrid");
    private UIGoodsItem UsefulGoods => field ??= Find<UIGoodsItem>("GoodsItem");
    private Vector3 _gridPlace;
    private int UsefulGoodsId;

    public override bool Init()
    {
        // Kept before SetGoodsList moves the grid, so each shift starts from the same place and
        // shifts don't add up.
        _gridPlace = GoodsGrid.Object.LocalPosition;
        return base.Init();
    }

    /// <param name="args">The message, and the list of its goods.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is not [ResAddBackpackMessage msg, List<ConfigGoodsInfo> goods, ..]) return;

        SetGoodsList(goods);
        UsefulGoodsId = msg.modelType1 == OffersAnother ? (int)msg.modelValue1 : 0;
        UpdateUsefulInfo();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // The box is looked up again at the click; if none is left, nothing is sent and the window
        // just closes.
        if (name == "Btn_Again" && Player.MainPlayer.GetGoods(UsefulGoodsId) is { } another)
        {
            MsgManager.Instance.ReqUseGoodBackpack(another, GoodUseType.Use);
        }

        if (name is "Btn_Ok" or "Btn_Again") Close();
    }

    private static void PlayPop() => SoundManager.Instance.Play2DSound("ui_choujiang");

    private static void PopIn(UICommonItem cell, ConfigGoodsInfo goods)
    {
        cell.Find<UIGoodsItem>("Cell").SetData(goods.goodsId, goods.goodsNum);
        TweenScale pop = cell.Find<TweenScale>("Cell");
        pop.Duration = PopSeconds;
        // Each cell starts as the one before it ends: the first at once, the fourth after 0.3
        // seconds.
        pop.Delay = cell.Index * PopSeconds;
        pop.Finished = PlayPop;
        pop.Restart();
    }

    private void SetGoodsList(List<ConfigGoodsInfo> goods)
    {
        // Goods without a template get no cell and don't count towards the centring below.
        List<ConfigGoodsInfo> known = goods.FindAll(entry => GoodsTemplateData.HasTemplate(entry.goodsId));
        GoodsGrid.ShowRows(known, PopIn);

        // A single row stands in the middle.
        int free = GoodsGrid.PerLine - known.Count;
        // With 5 per line, 3 goods and cells of 100 by 100, free is 2 and the grid moves by (100,
        // -50). Exactly 5 goods move it down only; from 6 on it stays at its own place.
        GoodsGrid.Object.LocalPosition =
            _gridPlace + (free < 0 ? default : new Vector3(free * GoodsGrid.CellWidth, -GoodsGrid.CellHeight, 0) / 2);
        Find<ScrollArea>("GoodsList/GoodsSV").ResetToStart();
    }

    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void UpdateUsefulInfo()
    {
        long held = Player.MainPlayer.GetGoodsNum(UsefulGoodsId);
        // SetData runs only while some are held, and its result decides as well whether the offer
        // shows.
        bool hasAnother = held > 0 && UsefulGoods.SetData(UsefulGoodsId, held);
        UsefulGoods.SetActiveScale(hasAnother);
        Find("BtnGrid/Btn_Again").SetActiveScale(hasAnother);
        // Two buttons start a whole cell width left of the middle, a single one half a width.
        BtnsGrid.Object.LocalPosition = new Vector3(-BtnsGrid.CellWidth / (hasAnother ? 1 : 2), hasAnother ? -164 : -140, 0);
        BtnsGrid.Arrange();
    }
}
