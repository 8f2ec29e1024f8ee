/*
 * Shows a pool of prizes from a table row and sells one or ten draws from it at a multiple of the
 * single price. Fill stores the row from which Cost is read, so no price exists and no draw goes
 * out before it has found one. Buttons and clicks both end in Draw, which hands PaidStep.Take the
 * price and the Send that makes the claim.
 */
using com.proto;

namespace Kel;

/// <summary>Rockets, one or ten at a time, for prizes from a pool.</summary>
public sealed class UILimitFireworks : LimitedTimePanel
{
    private const int Volley = 10;

    private FireworksTemplate? FireworksTemplateInfo;

    /// <summary>
    /// Null while there is no row or no price in it; Offer and Draw then do nothing.
    /// </summary>
    private ConfigGoodsInfo? Cost => Helper.FirstConfigGoods(FireworksTemplateInfo?.q_consume);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "BuyOneButton") Draw(1);
        else if (name == "BuyTenButton") Draw(Volley);
    }

    protected override void Fill(KaifuKHDatas record, bool listToUp)
    {
        FireworksTemplate? row = FireworksTemplateInfo = FireworksTemplateData.FindTemplate(record.type2);
        SetTopInfo(record, row?.q_time2, row?.q_txt);
        Find("Content").SetActive(row is not null);
        if (row is null) return;

        Find<Picture>("Tex_Person").ShowPicture(row.q_picture1);
        Find<Picture>("Tex_Person/Tex_Ad").ShowPicture(row.q_picture2);
        Find("Content/ItemList/BigGoodsItem").ShowGoods(new ConfigGoodsInfo(row.q_biggood, 1, 0, 0, 0));
        GridLayout pool = Find<GridLayout>("Content/ItemList/ListSV/ListGrid");
        pool.ShowGoods(row.q_award);
        pool.ScrollToStart();
        Offer(Find("Content/BuyOne/BuyOneButton"), Find<CostRow>("Content/BuyOne/LbCost"), 1);
        Offer(Find("Content/BuyTen/BuyTenButton"), Find<CostRow>("Content/BuyTen/LbCost"), Volley);
    }

    /// <summary>
    /// A price of 20 pieces of item 5 gives "5,200" for a volley of ten.
    /// </summary>
    private static string CostOf(ConfigGoodsInfo one, int rate) => $"{one.goodsId},{one.goodsNum * rate}";

    /// <summary>
    /// The number of rockets travels as hid, where the login gift puts the id of a day.
    /// </summary>
    private static void Send(int rate) =>
        UILimitTimeActivity.ReqLingquMessage((int)LimitTimeActivityType.Fireworks, 0, 0, rate, showLoading: false);

    private void Offer(SceneObject button, CostRow price, int rate)
    {
        if (Cost is not { } cost) return;

        price.Show(static (goods, needed) => Helper.SetCostNumInfo(goods, needed, strColor: "[863E08FF]"), Amount.Of(CostOf(cost, rate)));
        PaidStep.Offer(button, CostOf(cost, rate), () => Draw(rate));
    }

    private void Draw(int rate)
    {
        if (Cost is { } cost) PaidStep.Take(this, CostOf(cost, rate), () => Send(rate));
    }
}
