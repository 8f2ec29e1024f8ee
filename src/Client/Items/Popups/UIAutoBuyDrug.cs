namespace Kel;

/// <summary>Says that the role's medicine has run out, and offers to buy more. It waits, switched off, in the main window.</summary>
public sealed class UIAutoBuyDrug : WindowSingleton<UIAutoBuyDrug>
{
    /// <summary>The kind of medicine.</summary>
    public int goodsID
    {
        get;
        set
        {
            field = value;
            if (GoodsTemplateData.FindTemplate(value) is not { } row) return;

            OfferCard.Draw(Find("bg_buttom/medgoods"), row);
            var name = Find<Label>("bg_buttom/name");
            name.ShowNameOf(row);
            int price = 0;
            if (Order is { } order)
            {
                price = order.Count * order.Price;
                name.Text += $"×{order.Count}";
                Find<Label>("bg_buttom/buy_Btn/Label").Text = GoodsText.PriceInMoney.With(price);
            }

            // The offer comes only once, so it waits for room and money.
            Find("bg_buttom/buy_Btn").Offer(() => Readiness
                .When(!Player.MainPlayer.PackegIsFull, TipsText.BagFull).Then(Readiness.Holding(GoodsId.Money, price)));
        }
    }

    private DrugOrder? Order => DrugOrder.Last(order => order.Goods == goodsID);

    public override void Clear() => SetActive(false);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "buy_Btn") BuyDrug();
        if (name is "buy_Btn" or "close_Btn") Close();
    }

    private void BuyDrug()
    {
        if (goodsID == 0) Log.Error("000000000000000000000000000000");
        else Order?.Send();
    }
}
