using com.proto;

namespace Kel;

/// <summary>A listing with the item record that its cell and its tips need.</summary>
internal sealed record AuctionListing(AuctionEntry Entry, Goods Item)
{
    public bool HasExpired => GameApp.ServerTime >= Entry.expireTime;

    public string UnitPrice => Entry.itemTotalPrice / Entry.itemCount is >= 1 and int price ? $"{price}" : "<1";

    /// <summary>
    /// Leaves out what can't be shown: an entry without pieces, or with an item that the table lacks.
    /// </summary>
    public static IEnumerable<AuctionListing> Of(IEnumerable<AuctionEntry> entries)
    {
        foreach (AuctionEntry entry in entries)
        {
            if (entry is not { itemCount: > 0, itemEntry: { } record }
                || !GoodsTemplateData.HasTemplate(record.modelId)) continue;

            var item = Goods.From(record);
            if (entry.addonData?.curAddonData is { } current) item.SetRecastInfo(current);
            item.SetRecastBaseInfo(entry.addonData?.newAddonData);
            yield return new AuctionListing(entry, item);
        }
    }

    /// <summary>Rounded up, as the server charges it.</summary>
    public long PriceOf(int count) => ((long)Entry.itemTotalPrice * count + Entry.itemCount - 1) / Entry.itemCount;

    public void ShowIn(UIGoodsItem cell) => cell.SetData(Item, Entry.itemCount, showBindIcon: true);

    public void ShowTimeIn(Label label) => label.Text = Helper.Instance.ShowCoolTime(Entry.expireTime);
}
