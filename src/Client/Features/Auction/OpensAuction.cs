namespace Kel;

/// <summary>Opens the auction house to buy, with no search.</summary>
public sealed class OpensAuction : FeatureButton
{
    public OpensAuction() => Window = UI_ID_ENUM.UIAuctionHouse;

    public override void Open() => UIManager.Instance.OpenAuctionHouseUI(AuctionHouseUIType.BuyUI);
}
