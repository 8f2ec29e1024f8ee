namespace Kel;

public sealed class AuctionHouseManager : Singleton<AuctionHouseManager>
{
    public AuctionHouseUIType UiTypeWhenMainShow;
    public string searchTextWhenMainShow = "";
}
