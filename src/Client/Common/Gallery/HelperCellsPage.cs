/*
 * Fills a gallery page with sample cells, marks and window effects by calling the real helpers.
 * The base class starts Fill once the client has reached Inited. Fill sets up the bag, draws cells
 * and marks once, then stays in a loop that replays the effects, so nothing placed behind that
 * loop would run.
 */
using System.Collections;

namespace Kel;

/// <summary>Cost and reward cells, marks, and the effects of windows.</summary>
internal sealed class HelperCellsPage : LiveGalleryPage
{
    private const int Salve = 1211027;
    private const int Powder = 1211028;
    private const int Dew = 1210001;
    private const int Spirit = 21102001;

    protected override IEnumerator Fill()
    {
        // Emptied first, so that the amounts held are known whatever the bag had before.
        Player.MainPlayer.PackegGoods.Clear();
        Player.MainPlayer.PackegGoods.AddRange(
            [new Goods { goodindex = Salve, Amount = 3 }, new Goods { goodindex = Dew, Amount = 123_456 }]);
        ShowCells();
        ShowMarks();
        while (true)
        {
            // Each sample is named like its effect.
            foreach (SceneObject sample in Find("Effects").Children) sample.Get<Widget>().PlayerUIEffect(sample.Name);
            foreach (SceneObject sample in Find("Clipped/Grid").Children)
                sample.Get<Widget>().PlayerUIEffect("UI_xunbao_zise");
            yield return Yielders.WaitForSeconds(3.2f);
        }
    }

    /// <summary>
    /// The two Salve costs lie on either side of the 3 held: 2 is covered, 5 lacks 2.
    /// </summary>
    private void ShowCells()
    {
        Helper helper = Helper.Instance;
        (int Id, int Needed)[] costs = [(Salve, 2), (Salve, 5), (Dew, 99_999), (GoodsId.Money, 12_000), (Spirit, 1), (0, 0)];
        for (int i = 0; i < costs.Length; i++)
        {
            helper.SetConsumeItemUI(Find("Costs"), i, costs[i].Id, showName: true, showNum: true, needNum: costs[i].Needed, isBind: i == 0,
                islock: true);
        }

        helper.ShowRewadGoodsUI(Find("Rewards"),
            PayGood.GetPayGoodNew($"{GoodsId.Gem}:1,{Powder}:999,{Dew}:12345,{GoodsId.Money}:2000000000,{Spirit}", ',', ':'));
    }

    private void ShowMarks()
    {
        Helper helper = Helper.Instance;
        helper.SetRedPointShow(Find("Marked"), new Vector3(18, 18, 0));
        helper.SetRedPointShow(Find("Button"), new Vector3(64, 18, 0));
        foreach ((string badge, int level) in new[] { ("Level", 42), ("Peak", 75) })
        {
            // The badge's name leads to both objects: "Peak" is the sprite, "Peak/Label" its text.
            Helper.SetLevelAndBg(level, Find<Label>($"{badge}/Label"), Find<Sprite>(badge));
        }

        // The level is part of the object's name, so another level here needs a matching object,
        // as 17 needs "Stars17".
        foreach (int level in new[] { 3, 17, 30 }) helper.SetStarLv(level, Find($"Stars{level}").GetAllBelow<Sprite>());
    }
}
