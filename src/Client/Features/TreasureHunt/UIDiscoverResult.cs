/*
 * Shows the prizes of one draw and remembers which option to repeat. Open takes the server's
 * answer, drops goods that have no template, and fills the grid and the points earned. OfferAgain
 * sets the option beforehand, and the repeat button hands it to UIDiscovering.TryDraw, so a repeat
 * passes through the same payment step as a first draw.
 */
using com.proto;

namespace Kel;

/// <summary>What a draw has brought, cell after cell, with a button that repeats it.</summary>
public sealed partial class UIDiscoverResult : UIController
{
    private const float PopSeconds = 0.1f;

    private GridLayout Grid => field ??= Find<GridLayout>("GoodsList/Grid");

    /// <summary>The option that was drawn last.</summary>
    public int doAgainNum { get; private set; }

    public override void SetActive(bool active) => Object.SetActive(active);

    /// <param name="args">The server's answer.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Opened without an answer, the panel hides the grid, so prizes of an earlier draw don't
        // show.
        Grid.Object.SetActive(args is [ResGradeXunbaoJiluDatasMessage, ..]);
        if (args is not [ResGradeXunbaoJiluDatasMessage msg, ..]) return;

        List<XunbaoJiluData> GradeDatas = msg.GradeDatas.FindAll(static won => GoodsTemplateData.HasTemplate(won.goodsId));
        Grid.ShowRows(GradeDatas, PopIn);

        // However many there are, they stand round the middle.
        int columns = Math.Min(GradeDatas.Count, Grid.PerLine);
        // Rounds up to whole lines. Seven prizes at five a line make 5 columns and 2 rows; with
        // cells of 100 by 100 the grid then starts at (-250, 100).
        int rows = (GradeDatas.Count + Grid.PerLine - 1) / Grid.PerLine;
        Grid.Object.LocalPosition = new Vector3(-columns * Grid.CellWidth, rows * Grid.CellHeight, 0) / 2;

        ConfigGoodsInfo? points = Helper.FirstConfigGoods(msg.integral, ',', ':');
        Object.Write("Integral/Value", $"{points?.goodsNum ?? 0}");
        Find<Sprite>("Integral/Icon").ShowCoin(points is { } earned ? Helper.GetGoodsIconOrName(earned.goodsId) : "");
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_ok") Close();
        else if (name == "Btn_doAgain") UIDiscoveringTreasures.Instance?.discovering.TryDraw(doAgainNum);
    }

    public void OfferAgain(int rowId, string buttonText)
    {
        doAgainNum = rowId;
        Object.Write("Btn_doAgain/Label", buttonText);
    }

    private static void PopIn(UICommonItem cell, XunbaoJiluData won)
    {
        cell.Find<UIGoodsItem>("Cell").SetData(won.goodsId, won.num);
        TweenScale pop = cell.Find<TweenScale>("Cell");
        pop.Duration = PopSeconds;
        // Each cell waits one pop longer than the one before, so the prizes appear in turn, each
        // with its sound.
        pop.Delay = cell.Index * PopSeconds;
        pop.Finished = static () => SoundManager.Instance.Play2DSound("ui_choujiang");
        pop.Restart();
    }
}
