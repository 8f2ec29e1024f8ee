/*
 * Draws the listing in Goods.goodAuction in two forms: a row with its prices, and a slot that
 * shows either a listing or a label for an empty place. Both take their ids from the goods first
 * and fill in the details only if the goods have a listing and a table row. The listing's price is
 * for one piece, so totals are multiplied here.
 */
namespace Kel;

/// <summary>A listing as a row.</summary>
public sealed class UIAuctionGoodItem : UIController
{
    public Goods? auctiongood { get; private set; }

    public long aid { get; private set; }

    public void SetData(Goods goods)
    {
        auctiongood = goods;
        // Goods without a listing give 0.
        aid = goods.goodAuction?.id ?? 0;
        if (goods is not { goodAuction: { } listing, GoodsBaseInfo: { } row }) return;

        Find<Sprite>("good/Icon").SpriteName = row.c_icon;
        Find<Sprite>("good/level").SpriteName = GoodsManager.GetLevelIconName(row.s_quality);
        // The closing [-] ends the colour that GetNameColor begins, so that it covers just the
        // name.
        Find<Label>("name/Label_Name").Text = $"{DataManager.Instance.GetNameColor(row.s_quality)}{row.DisplayName}[-]";
        Find<Label>("good/NumLabel").Text = $"{listing.itemCount}";
        Find<Label>("strength/Label_Name").Text = $"{row.s_level}";
        Find<Label>("Price/Label_Name").Text = $"{listing.itemPrice}";
        // Widened to long before multiplying, so that a large stack at a high price doesn't
        // overflow. A price of 250 for 4 pieces shows 1000.
        Find<Label>("TotalPrice/Label_Name").Text = $"{(long)listing.itemPrice * listing.itemCount}";
    }
}

/// <summary>A slot for one of the player's own listings.</summary>
public sealed class UIAuctionSellItem : UIController
{
    /// <summary>Of the listing, and of its item.</summary>
    public long aid, id;

    public override bool Init()
    {
        Find<Label>("EmptyLabel").Text = AuctionHouseText.EmptySlot.Format();
        return base.Init();
    }

    public void ShowData(Goods goods)
    {
        // A slot may be filled before its own Init has run, so both entry points make sure of it.
        TryInit();
        id = goods.ID;
        aid = goods.goodAuction?.id ?? 0;
        ShowListing(true);
        if (goods is not { goodAuction: { } listing, GoodsBaseInfo: { } row }) return;

        Find<Sprite>("OnSell/good/Icon").SpriteName = row.c_icon;
        Find<Sprite>("OnSell/good/level").SpriteName = GoodsManager.GetLevelIconName(row.s_quality);
        Find<Label>("OnSell/desc/Label_Name").Text = row.DisplayName;
        Find<Label>("OnSell/good/NumLabel").Text = $"{listing.itemCount}";
        ShowPrice("Label_PriceSingle", "stone1", AuctionHouseText.UnitPrice, listing.itemPrice);
        ShowPrice(
            "Label_PriceTotal", "stone2", AuctionHouseText.TotalPrice, (long)listing.itemPrice * listing.itemCount);
    }

    public void DownGood()
    {
        TryInit();
        // An id of 0 marks the slot as holding no item.
        id = 0;
        ShowListing(false);
    }

    /// <summary>
    /// The listing and the empty label exclude each other, so both are switched here together.
    /// </summary>
    private void ShowListing(bool isShown)
    {
        Find("OnSell").SetActiveScale(isShown);
        Find("EmptyLabel").SetActiveScale(!isShown);
    }

    /// <summary>
    /// Takes a long because the total may exceed an int; the icon is set from the label and a
    /// sibling object under the same desc.
    /// </summary>
    private void ShowPrice(string name, string icon, AuctionHouseText caption, long price)
    {
        Label label = Find<Label>($"OnSell/desc/{name}");
        label.Text = $"{caption.Format()}  {price}";
        Helper.Instance.DicSetIconByUIlabel(label, Find($"OnSell/desc/{icon}"));
    }
}
