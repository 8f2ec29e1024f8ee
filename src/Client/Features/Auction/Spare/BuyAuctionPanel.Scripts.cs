/*
 * Shows one listing and lets the player set a count by button or by typing. Open(Goods) stores the
 * listing's limit, price and id, and SetNumber then keeps the count, the input and the total in
 * step. Btn_Ok asks for confirmation, and Btn_Buy closes the window with the choice left in aid
 * and curnumber.
 */
namespace Kel;

/// <summary>Asks how many of a listing. It sends nothing.</summary>
public sealed class BuyAuctionPanel : Window
{
    private int maxnumber = 1;
    private int curprice;

    private TextInput goodnumber => field ??= Find<TextInput>("Input");
    private Label totalprice => field ??= Find<Label>("totalprice/pricelabel");
    private SceneObject BuyAuctionSure => field ??= Find("BuyAuctionSure");
    private Label Desc => field ??= Find<Label>("BuyAuctionSure/desc");

    public long aid { get; private set; }

    public int curnumber { get; private set; } = 1;

    public override bool Init()
    {
        goodnumber.FocusLost += finishchange;
        BuyAuctionSure.SetActive(false);
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        BuyAuctionSure.SetActive(false);
        Desc.Text = "";
    }

    public void Open(Goods goods)
    {
        // Without arguments this is the params overload, so it doesn't call itself.
        Open();
        if (goods is not { goodAuction: { } listing, GoodsBaseInfo: { } row }) return;

        Find<Sprite>("good/GoodsIcon").SpriteName = row.c_icon;
        Find<Sprite>("good/level").SpriteName = GoodsManager.GetLevelIconName(row.s_quality);
        Find<Label>("good/name").Text = row.DisplayName;
        Find<Label>("price/pricelabel").Text = $"{listing.itemPrice}";
        maxnumber = listing.itemCount;
        curprice = listing.itemPrice;
        aid = goods.ID;
        // Comes last, since the total is worked out from curprice.
        SetNumber(1);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            // At a limit the guard fails, no other case matches and the click does nothing.
            case "Btn_cut" when curnumber >= 2: SetNumber(curnumber - 1); break;
            case "Btn_add" when curnumber < maxnumber: SetNumber(curnumber + 1); break;
            case "Btn_Max": SetNumber(maxnumber); break;
            case "Btn_BuyCanel": BuyAuctionSure.SetActive(false); break;
            case "Btn_Cancel": Close(); break;
            case "Btn_Ok":
                Desc.Text = AuctionHouseText.ConfirmPurchase.Format(totalprice.Text);
                BuyAuctionSure.SetActive(true);
                break;
            case "Btn_Buy":
                // With a maxnumber of 0 this still gives 1, where Math.Clamp would throw for a
                // minimum above its maximum.
                curnumber = Math.Max(1, Math.Min(curnumber, maxnumber));
                Close();
                break;
        }
    }

    /// <summary>
    /// Runs when the input loses focus. With 20 pieces, 50 becomes 20, and text that isn't a number
    /// becomes 1.
    /// </summary>
    public void finishchange() =>
        SetNumber(int.TryParse(goodnumber.Value, out int typed) ? Math.Min(typed, maxnumber) : 1);

    private void SetNumber(int count)
    {
        curnumber = count;
        goodnumber.Value = $"{count}";
        // Widened before multiplying: 1000 pieces at 3000000 exceed an int.
        totalprice.Text = $"{(long)count * curprice}";
    }
}
