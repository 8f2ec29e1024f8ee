namespace Kel;

public sealed partial class UIManager
{
    public bool OpenAuctionHouseUI(AuctionHouseUIType uitype, string searchText = "")
    {
        AuctionHouseManager auctions = AuctionHouseManager.Instance;
        (auctions.UiTypeWhenMainShow, auctions.searchTextWhenMainShow) = (uitype, searchText);
        return OpenWindow(UI_ID_ENUM.UIAuctionHouse);
    }
}
