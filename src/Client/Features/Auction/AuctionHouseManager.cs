namespace Kel;

// LATER(auction): MsgManager gets ReqMyAuctionHistorys and CheckOrderInfo, both empty, and BCheckOrderInfo
public sealed class AuctionHouseManager : Singleton<AuctionHouseManager>
{
    public AuctionHouseUIType UiTypeWhenMainShow;
    public string searchTextWhenMainShow = "";
}
