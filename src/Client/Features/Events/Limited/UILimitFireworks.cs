using com.proto;

namespace Kel;

/// <summary>Rockets, one or ten at a time, for prizes from a pool.</summary>
public sealed class UILimitFireworks : LimitedTimePanel
{
    private const string NeedColor = "[863E08FF]";
    private const int Volley = 10;

    private FireworksTemplate? FireworksTemplateInfo;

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
        ShowCosts();
    }

    private static string CostOf(ConfigGoodsInfo one, int rate) => $"{one.goodsId},{one.goodsNum * rate}";

    private static void Send(int rate) =>
        UILimitTimeActivity.ReqLingquMessage((int)LimitTimeActivityType.Fireworks, 0, 0, rate, showLoading: false);

    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void ShowCosts()
    {
        if (Cost is not { } cost) return;

        ShowCost("Content/BuyOne/LbCost", cost.goodsId, cost.goodsNum);
        ShowCost("Content/BuyTen/LbCost", cost.goodsId, cost.goodsNum * Volley);
        PaidStep.Offer(Find("Content/BuyOne/BuyOneButton"), CostOf(cost, 1), () => Draw(1));
        PaidStep.Offer(Find("Content/BuyTen/BuyTenButton"), CostOf(cost, Volley), () => Draw(Volley));
    }

    private void ShowCost(string path, int goods, int count)
    {
        Find<Sprite>($"{path}/CostIcon").SpriteName = Helper.GetGoodsIconOrName(goods);
        Object.Write(path, Helper.SetCostNumInfo(goods, count, null, NeedColor));
    }

    private void Draw(int rate)
    {
        if (Cost is { } cost) PaidStep.Take(this, CostOf(cost, rate), () => Send(rate));
    }
}
