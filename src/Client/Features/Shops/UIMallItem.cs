/*
 * Draws one goods record into a cell of the mall list. UIMall calls SetItemInfo when it builds a
 * tab and again when a newer record arrives, finds the cell by its ShopId and marks it through
 * IsSelected. The cell keeps only the two ids, so a changed record shows only after another
 * SetItemInfo.
 */
using com.proto;

namespace Kel;

/// <summary>A cell of the mall.</summary>
public sealed class UIMallItem : UIController
{
    private const int FullPrice = 10;
    private const float CoinScale = 0.6f;

    private static readonly string[] Marks = ["icon_hot", "icon_tuijian", "icon_xin"];

    public int ShopId { get; private set; }

    public int GoodsId { get; private set; }

    public bool IsSelected
    {
        set => Find("Sp_Selected").SetActive(value);
    }

    public void SetItemInfo(ShopGoodsData record)
    {
        ShopId = record.shopID;
        GoodsId = record.goodsId;
        // A reused cell may still carry the mark of its former row. Callers that want it marked
        // set it after this call.
        IsSelected = false;
        Find<UIGoodsItem>("Item").SetData(GoodsTemplateData.GetTemplate(GoodsId), 1);

        // A discount of 10 means the full price; with any other value the rate and the old price
        // are shown.
        bool isCheaper = record.discount != FullPrice;
        Find("DiscountIcon").SetActive(isCheaper);
        Find<Label>("DiscountIcon/Lb_Rate").Text = MallText.Discount.Format(record.discount);
        Find("Lb_LimitNum").SetActive(record.limitType != 0);
        Find<Label>("Lb_LimitNum").Text = MallText.LeftInMall.Format(record.playerCostNumber);

        Sprite mark = Find<Sprite>("Sp_StatusIcon");
        mark.Object.SetActive(record.hotflag != 0);
        // Flag 1 picks the first mark and 3 the last. For 0 or a flag beyond the list the lookup
        // gives null, and the sprite keeps its present name.
        mark.ShowFitted(Marks.ElementAtOrDefault(record.hotflag - 1) ?? mark.SpriteName);

        ShopPayment? price = record.payment.FirstOrDefault();
        SceneObject oldPrice = Find("OldPrice");
        SceneObject nowPrice = Find("NowPrice");
        oldPrice.SetActive(isCheaper && price is not null);
        nowPrice.SetActive(price is not null);
        // Measured from the old price and not from its own place, so repeated calls do not push it
        // further down. It sits 30 below when the old price is visible, otherwise 15.
        nowPrice.LocalPosition = oldPrice.LocalPosition - Vector3.UnitY * (isCheaper ? 30 : 15);
        if (price is null) return;

        Find<Sprite>("OldPrice/Sp_OldMoneyIcon").ShowCoin(price.cost, CoinScale);
        Find<Label>("OldPrice/Lb_OldPrice").Text = $"{price.oldCostValue}";
        Find<Sprite>("NowPrice/Sp_NowMoneyIcon").ShowCoin(price.cost, CoinScale);
        Find<Label>("NowPrice/Lb_NowPrice").Text = $"{price.costValue}";
    }
}
