using com.proto;

namespace Kel.Benchmarks;

/// <summary>
/// The tips of all goods, each beside a worn item of its own kind, from the call to the end of the first frame.
/// </summary>
public static class TipsBenchmark
{
    private const double Limit = 10;
    private const int SettlingFrames = 10;
    private const int Slowest = 3;

    [Benchmark("tips")]
    public static void Run() => WindowsBenchmark.InClient(() =>
    {
        GoodsTemplate[] goods = GoodsTemplateData.Rows;

        // As in the game, the main screen comes first, and the tips are prepared behind the loading screen.
        UIManager.Instance.ShowMainWindow();
        UIManager.Instance.StartRoutine(UIGoodsTipsNew.Prepare());
        for (int frame = 0; frame < SettlingFrames || UIManager.Instance.IsLoadingWindows; frame++) FrameLoop.Step();

        Figures.Print("the first", OpenAndClose(goods[0]), "ms", atMost: Limit);

        (GoodsTemplate Goods, double Time)[] shown = [.. goods.Select(row => (row, OpenAndClose(row))).OrderBy(entry => entry.Item2)];
        Figures.Print($"median of {shown.Length}", shown[shown.Length / 2].Time, "ms", atMost: Limit);
        Figures.Print("99th percentile", shown[shown.Length * 99 / 100].Time, "ms", atMost: Limit);
        foreach ((GoodsTemplate row, double time) in shown.TakeLast(Slowest).Reverse())
        {
            Figures.Print($"among the slowest, {row.q_name}", time, "ms");
        }
    });

    private static double OpenAndClose(GoodsTemplate row)
    {
        Goods item = Goods.From(new ItemAttribute { modelId = row.q_id, count = 1, equipAttr = row.s_attributeindex });
        Player.MainPlayer.Equipment[(EquipPos)row.q_Equiptype] = item;
        return Figures.Once(() =>
        {
            UIManager.Instance.ShowGoodsTips(item, ShowType.SHOW_PACKAGE);
            do
            {
                FrameLoop.Step();
            }
            while (UIManager.Instance.IsLoadingWindows);

            UIManager.Instance.CloseWindow(UI_ID_ENUM.UIGoodsTipNew, showLastWindow: false);
        });
    }
}
