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
            if (Order is { } order)
            {
                name.Text += $"×{order.Count}";
                Find<Label>("bg_buttom/buy_Btn/Label").Text = GoodsText.PriceInMoney.With(order.Count * order.Price);
            }

            // The offer comes only once, so it waits for room.
            Find("bg_buttom/buy_Btn").Offer(static () => Readiness.When(!Player.MainPlayer.PackegIsFull, TipsText.BagFull));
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
