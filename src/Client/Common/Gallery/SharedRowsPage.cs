/*
 * Shows growth rows, costs and reward buttons with fixed sample data, once the base class has the
 * client running. Fill puts an item in the bag first, draws the rows in one pass and ends.
 */
using System.Collections;

namespace Kel;

/// <summary>The rows of growth, prices and rewards, each in all its states.</summary>
internal sealed class SharedRowsPage : LiveGalleryPage
{
    private const int Salve = 1211027;
    private const int Powder = 1211028;

    protected override IEnumerator Fill()
    {
        Player.MainPlayer.PackegGoods.Add(new Goods { goodindex = Salve, Amount = 12_345_678 });
        // Compared with the next list, 400 grows by 300,000, 401 changes both numbers, 440 stays
        // equal, and 404 is found in the next one alone.
        List<AddonInfo> now = DataManager.Instance.GetAddonInfoList("400_1234567,401_1280_1350,440_1250");
        List<AddonInfo> next = DataManager.Instance.GetAddonInfoList("400_1534567,401_1395_2180,440_1250,404_12");
        Find<GridLayout>("Learnt").ShowUpgrade(now, next);
        // With an empty list before, all four entries count as new.
        Find<GridLayout>("New").ShowUpgrade([], next);
        Find<UpgradeRow>("Level").Show("等级", "9级", "10级");

        Amount[] price = Amount.Of($"{Salve}:1200,{Powder}:12,{GoodsId.Money}:1234567");
        foreach (string costs in new[] { "Cells", "OnInk", "OnPaper" }) Find<CostRow>(costs).Show(price);
        Find<CostRow>("InFull").Show(Prices.InFull, price);
        Find<CostRow>("Shortened").Show(Prices.Shortened, price);

        Find<RewardButton>("Rewards/Due").Show(RewardState.Due);
        Find<RewardButton>("Rewards/Ahead").Show(RewardState.Ahead, static () => Readiness.Not(NotReadyText.Level, "25级"));
        Find<RewardButton>("Rewards/Missed").Show(RewardState.Missed);
        Find<RewardButton>("Rewards/Taken").Show(RewardState.Taken);
        // Ahead again, but without the delegate that gives a reason.
        Find<RewardButton>("Rewards/LaterHere").Show(RewardState.Ahead);
        Find<RewardButton>("Rewards/TakenHere").Show(RewardState.Taken);
        // The method needs a yield to be an iterator, though it has nothing to wait for.
        yield break;
    }
}
