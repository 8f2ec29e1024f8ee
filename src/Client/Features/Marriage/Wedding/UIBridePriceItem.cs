/*
 * Fills one bride price entry from its MarryTemplate row. SetData comes first: it stores the raw
 * price text, from which Payment builds its readiness on each read, and it resets the selection
 * and the nicknames. SetSelectedState and SetNickName therefore have to be called after it, or
 * their effect is lost.
 */
namespace Kel;

/// <summary>One bride price: what it costs, and all that it brings.</summary>
public sealed class UIBridePriceItem : Component
{
    public const string Unnamed = "???";

    private string _cost = "";

    public int BridePriceId { get; private set; }

    public string PriceName { get; private set; } = "";

    public int Price { get; private set; }

    public Readiness Payment => Readiness.Holding(_cost);

    public void SetData(MarryTemplate infoTemplate)
    {
        BridePriceId = infoTemplate.q_id;
        // Set ahead of ShowPrice, which takes the cost row from this field and not from its
        // argument.
        _cost = infoTemplate.q_price;
        Helper.SetTexture(Find<Picture>("Tex_ItemBg"), infoTemplate.q_gifthead, isMakePixelPerfect: false);
        Object.Write("Lb_Title", infoTemplate.q_name);
        ShowPrice(Helper.GetConfigGoods(infoTemplate.q_price));
        Find<Widget>("Title/Icon").ShowTitle(infoTemplate.q_gifttitle);
        Object.Write("Lb_WeddingTimes", MarriageUiText.Times.Format(infoTemplate.q_number));
        SetSelectedState(false);
        SetAwardsList(Helper.GetConfigGoods(infoTemplate.q_gift));
        SetNickName(Unnamed, Unnamed);
    }

    public void SetSelectedState(bool isSelected) => Find("Selected").SetActive(isSelected);

    public void SetAwardsList(List<ConfigGoodsInfo> gifts) => Find<GridLayout>("Awards").ShowGifts(gifts);

    /// <summary>Each line names the other partner.</summary>
    public void SetNickName(string male, string female)
    {
        Object.Write("Lb_NickNameM", MarriageUiText.HusbandOf.Format(female));
        Object.Write("Lb_NickNameF", MarriageUiText.WifeOf.Format(male));
    }

    private void ShowPrice(List<ConfigGoodsInfo> cost)
    {
        Find<CostRow>("Price").Show(Amount.Of(_cost));
        // The first good alone gives the name and the amount. An empty list resets both, so an
        // entry that is filled again doesn't keep the price of its former row.
        if (cost is not [var first, ..])
        {
            PriceName = "";
            Price = 0;
            Log.Error("彩礼价格配置有误，请检查配置!");
            return;
        }

        PriceName = first.Name;
        Price = first.goodsNum;
    }
}
