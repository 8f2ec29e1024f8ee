/*
 * Turns the server's records for signed days into a row of cells. GrandItem.Show flattens each
 * record into a GrandObj and hands it to the GrandRewards of its cell, which draws it. AllGrandObj
 * keeps the order of the rows, so that a clicked row's number finds its reward there.
 */
using com.proto;

namespace Kel;

/// <summary>What a number of signed days brings. An item that it lacks has the id 0.</summary>
public readonly record struct GrandObj(int goodID00, int good00Num, int goodID01, int good01Num, int GrandIndex, int needDays, int status)
{
    public static GrandObj Of(IndexReward record)
    {
        // ElementAtOrDefault gives null past the end, so a record with one item yields 0 for
        // goodID01 and good01Num. Items from the third on are left out.
        List<PayGood> goods = record.Goods();
        PayGood? first = goods.ElementAtOrDefault(0);
        PayGood? second = goods.ElementAtOrDefault(1);
        return new GrandObj(
            first?.index ?? 0, first?.nNumber ?? 0, second?.index ?? 0,
            second?.nNumber ?? 0, record.index, (int)record.value, (int)record.status);
    }
}

/// <summary>The row of rewards for signed days.</summary>
public sealed class GrandItem : RowController
{
    public List<GrandObj> AllGrandObj { get; private set; } = [];

    public void Show(List<IndexReward> resRewards)
    {
        AllGrandObj = resRewards.ConvertAll(GrandObj.Of);
        Get<GridLayout>()!.ShowRows(AllGrandObj, static (row, reward) => row.Get<GrandRewards>()!.InitData(reward));
    }
}

public sealed partial class GrandRewards : Component
{
    public void InitData(GrandObj grandObj)
    {
        Object.Name = $"Rewards{grandObj.GrandIndex:00}";
        Find("Goods00").ShowSlot(grandObj.goodID00, "numLabel", $"{grandObj.good00Num}");
        Find("Goods01").ShowSlot(grandObj.goodID01, "numLabel", $"{grandObj.good01Num}");
        Object.Write("Label", WelfareText.DaysNeeded.Format(grandObj.needDays));
        Find<RewardButton>("Claim").Show(((RewardState)grandObj.status).ForClaim());
    }
}
