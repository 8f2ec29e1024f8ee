namespace Kel;

/// <summary>Opens the auction house to buy, with no search.</summary>
public sealed class OpensAuction : FeatureButton
{
    public override void Open() => UIManager.Instance.OpenAuctionHouseUI(AuctionHouseUIType.BuyUI);
}
