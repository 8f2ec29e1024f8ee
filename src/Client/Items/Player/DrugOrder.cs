using com.proto;

namespace Kel;

/// <summary>One entry of the setting "autobuyDrug": the medicine that a range of levels buys, and how much of it.</summary>
/// <param name="Price">In money, for one.</param>
internal sealed record DrugOrder(int LowestLevel, int HighestLevel, int ShopRow, int Goods, int Count, int Price)
{
    public static DrugOrder? Last(Func<DrugOrder, bool> match) =>
        PackedText.Entries(GlobalConfigTemplateData.GetStr("autobuyDrug"), ',', ':', minFields: 5)
            .Select(fields => Array.ConvertAll(fields, PackedText.IntOrZero))
            .Select(numbers => new DrugOrder(numbers[0], numbers[1], numbers[2], numbers[3], numbers[4], numbers.ElementAtOrDefault(5)))
            .LastOrDefault(match);

    public void Send() => new ReqShopBuyMessage { shopType = (int)ShopType.MyShop, shopID = ShopRow, shopCount = Count }.Send();
}
