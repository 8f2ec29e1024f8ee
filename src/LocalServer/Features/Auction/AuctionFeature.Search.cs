using com.proto;

namespace Kel.LocalServer;

// The categories, and one page of the lots that a buyer looks for.
public sealed partial class AuctionFeature
{
    /// <summary>The first category. A keyword that comes with a link is sent with it.</summary>
    private const int Everything = 1000;

    private const int UsualPage = 20;
    private const int LongestPage = 50;
    private const int ByUnitPrice = 3, ByTotalPrice = 5, ByLevel = 6;

    private readonly Dictionary<int, Kind> _kinds = [];

    [Handles(SessionState.Playing)]
    private void OnCategories(Player player, ReqAuctionTypeMessage request)
    {
        Server.Get<AuctionBotFeature>().Restock();
        var answer = new ResAuctionTypeMessage();
        answer.auctionTypes.AddRange(Tables["srv_AuctionType"].Select(row =>
            new AuctionType { id = row.Int("id"), selfId = row.Int("id"), parentId = row.Int("parent"), typeNameId = row.Int("label") }));
        player.Send(answer);
    }

    [Handles(SessionState.Playing)]
    private void OnSearch(Player player, ReqAuctionsMessage request) => player.Send(Search(request));

    /// <summary>The keyword is a part of the item's name, letter for letter. Equal lots stand oldest first.</summary>
    public ResAuctionsMessage Search(ReqAuctionsMessage request)
    {
        string keyword = request.keyword.Trim();
        int category = request.auctionTypeId;
        long now = Server.Now;
        Dictionary<int, bool> matches = [];
        List<Lot> found = Lots.FindAll(lot => now < lot.ExpiresAt && Matches(lot));
        Func<Lot, double> key = request.sortType switch
        {
            ByUnitPrice => static lot => (double)lot.Price / lot.Item.Count,
            ByTotalPrice => static lot => lot.Price,
            ByLevel => lot => KindOf(lot).Level,
            _ => lot => KindOf(lot).Quality,
        };

        int size = request.pageShow is > 0 and <= LongestPage ? request.pageShow : UsualPage;
        int pages = Math.Max(1, (found.Count + size - 1) / size);
        var answer = new ResAuctionsMessage { page = Math.Clamp(request.page, 1, pages), pageTotal = pages, pageShow = size };
        answer.entrys.AddRange((request.orderby ? found.OrderByDescending(key) : found.OrderBy(key))
            .Skip((answer.page - 1) * size)
            .Take(size)
            .Select(Describe));
        return answer;

        // Many lots hold the same kind of item, whose name is compared once.
        bool Matches(Lot lot)
        {
            if (matches.TryGetValue(lot.Item.ModelId, out bool known)) return known;

            Kind kind = KindOf(lot);
            return matches[lot.Item.ModelId] = (category == Everything || category == kind.Category || category == kind.Parent)
                && kind.Name.Contains(keyword, StringComparison.OrdinalIgnoreCase);
        }
    }

    private Kind KindOf(Lot lot)
    {
        int item = lot.Item.ModelId;
        if (_kinds.TryGetValue(item, out Kind? kind)) return kind;

        TableRow? row = Bag.RowOf(item);
        int category = row?.Int("q_auctionType") ?? 0;
        int parent = Tables["srv_AuctionType"].Find("id", category)?.Int("parent") ?? 0;
        return _kinds[item] = new Kind(Bag.NameOf(item), category, parent, row?.Int("s_quality") ?? 0, row?.Int("q_Goodlevel") ?? 0);
    }

    /// <summary>What a search needs of an item's row.</summary>
    private sealed record Kind(string Name, int Category, int Parent, int Quality, int Level);
}
