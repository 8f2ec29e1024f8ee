/*
 * Opens the auction house on a given page, either directly or from a link that carries a text id
 * to search for.
 */
namespace Kel;

public sealed partial class UIManager
{
    private const int AuctionFunction = 43;

    public bool OpenAuctionHouseUI(AuctionHouseUIType uitype, string searchText = "")
    {
        AuctionHouseManager auctions = AuctionHouseManager.Instance;
        // Stored before the window opens, because its Open reads the page from the manager.
        auctions.UiTypeWhenMainShow = uitype;
        auctions.searchTextWhenMainShow = searchText;
        return OpenWindow(UI_ID_ENUM.UIAuctionHouse);
    }

    /// <summary>
    /// The function check comes first, so a locked auction house leaves the manager's stored page
    /// and search text unchanged.
    /// </summary>
    [OpensLink(UI_ID_ENUM.UIAuctionHouse)]
    private bool OpenAuctionLink(Link link) => DataManager.Instance.FunctionCanUse(AuctionFunction)
        && OpenAuctionHouseUI(AuctionHouseUIType.BuyUI, LanguageTemplateData.GetString(link[0] ?? 0));
}
