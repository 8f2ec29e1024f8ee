namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Shop_Item
{
    public void ShowAbleToBuyGoodsNumber()
    {
        if (goodsdata is null || ShowGoods is not { CostNum: >= 0 and var remaining }) return;

        Number.Text = $"{remaining}";
        ShowTopIcon(remaining);
    }

    public void ShowGoodsIconColor(bool grey) => Icon.Grey = grey;
}
