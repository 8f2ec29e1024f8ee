/*
 * Runs the selling page from the data in AuctionHouseManager. Show only asks the server for the
 * player's auctions; the answer raises OnMyAuctionsMessage, which redraws the free count, the
 * items that can be sold and the slots, then restarts the countdown. An item announced through
 * PutAwayGoods goes to ReadyOnSale, which fills _offered and opens the confirm panel, whose button
 * is governed by Sale. OnSale and UnSale send requests, and their answers end in the same refresh.
 * Row i of the grid must show _slots[i], so each change to _slots is followed by DrawSlots.
 */
using System.Collections;
using com.proto;

namespace Kel;

/// <summary>
/// The page for selling: the player's slots, what the bag holds that may go into them, and the panel that sets a price.
/// </summary>
public sealed class UIAuctionHouseSale : UIController
{
    private const int LeastCells = 200;
    private const int Succeeded = 1;

    /// <summary>
    /// Backs PuttableGrid, whose cells look items up here by index when they are drawn, so it is
    /// refilled before the grid is shown.
    /// </summary>
    private readonly List<Goods> _puttable = [];

    /// <summary>Null for a slot that is free.</summary>
    private readonly List<AuctionListing?> _slots = [];

    /// <summary>The item of the confirm panel, and its range of prices.</summary>
    private (int GoodsIndex, GoodsAttr Range)? _offered;

    /// <summary>
    /// The running UpdateTime, kept so that a refresh can stop it before starting the next;
    /// otherwise two loops would tick side by side.
    /// </summary>
    private IEnumerator? _countdown;
    private RecyclingList PuttableGrid => field ??= Find<RecyclingList>("ItemList/ScrollView/Grid");
    private GridLayout OnSaleGrid => field ??= Find<GridLayout>("OnSaleList/ScrollView/Grid");
    private TextInput Price => field ??= Find<TextInput>("ConfirmSale/UnitPrice/InputField");
    private CountChooser Chooser => field ??= new CountChooser(
        Find<Slider>("ConfirmSale/Slider"), Find<Label>("ConfirmSale/SaleNumber/Label"), Find<UIGoodsItem>("ConfirmSale/Item"));

    private static AuctionHouseManager House => AuctionHouseManager.Instance;

    /// <summary>
    /// Empty text, text that is no number and numbers beyond int all give 0. For example,
    /// "3000000000" exceeds 2147483647 and counts as 0, so it is judged against the lowest price
    /// and not the highest.
    /// </summary>
    private int TypedPrice => int.TryParse(Price.Value, out int typed) ? typed : 0;

    /// <summary>
    /// The first failing check gives the reason: item, lowest price, highest price, count, free
    /// slot. Both price limits are themselves allowed. With an auctionNum of 10, nine entries pass
    /// and ten do not. Without auctionAttr the comparison with null is false, which also reads as
    /// no free slot.
    /// </summary>
    private Readiness Sale => _offered is not var (_, range) ? Readiness.Not(NotReadyText.NothingChosen)
        : TypedPrice < range.minPrice ? Readiness.Not(AuctionHouseText.PriceTooLow, int.CreateSaturating(range.minPrice))
        : TypedPrice > range.maxPrice ? Readiness.Not(AuctionHouseText.PriceTooHigh, int.CreateSaturating(range.maxPrice))
        : Readiness.When(Chooser.Count >= 1, AuctionHouseText.SellAtLeastOne)
            .Then(Readiness.When(House.auctionEntry.Count < House.auctionAttr?.auctionNum, AuctionHouseText.NoFreeSlot));

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        Find("ConfirmSale/Btn_sale").Offer(() => Sale);
        Price.SubmitBy(Find("ConfirmSale/Btn_sale"));
        // The hint under the price depends on what is typed, so ShowLimit is hooked to the input
        // as well as called by ReadyOnSale.
        Price.Written = ShowLimit;
        Find<HoldButton>("ConfirmSale/Btn_reduce").Act = () => Chooser.Set(Chooser.Count - 1);
        Find<HoldButton>("ConfirmSale/Btn_add").Act = () => Chooser.Set(Chooser.Count + 1);
        DrawSlots();
        return base.Init();
    }

    /// <summary>
    /// Nothing is redrawn here. The lists keep their content until the answer arrives and
    /// OnMyAuctionsMessage runs.
    /// </summary>
    public override void Show(params object?[] args)
    {
        base.Show(args);
        MsgManager.Instance.ReqMyAuctionsMessage();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_close": HideConfirmSaleUI(); break;
            case "Btn_sale": OnSale(); break;
            // The button carries the id of its listing, which DrawSlots put on it; without that
            // component the click is ignored.
            case "Btn_UnSale" when obj?.Get<UICommonItem>() is { } button: UnSale(button.ID); break;
        }
    }

    /// <summary>
    /// Only hides the panel. _offered and the typed price remain until ReadyOnSale replaces them.
    /// </summary>
    public void HideConfirmSaleUI() => Find("ConfirmSale").SetActive(false);

    [Hears(nameof(DelegateManager.PutAwayGoods))]
    public void ReadyOnSale(Goods? item)
    {
        if (item is null || House.auctionAttr is not { } terms) return;
        // The terms list the goods that can be traded, each with its price range, so an item
        // without an entry is refused with a message.
        if (terms.goods.Find(range => range.goodsId == item.ID) is not { } range)
        {
            AuctionHouseText.NotTradable.Toast();
            return;
        }

        // Set before the price is emptied and ShowLimit is called, since ShowLimit reads the range
        // from here and would otherwise show the limit of the item offered before.
        _offered = (item.goodindex, range);
        Price.Value = "";
        Find<Sprite>("ConfirmSale/UnitPrice/MoneyIcon").SpriteName = Find<Sprite>("ConfirmSale/SaleTips/MoneyIcon/Icon").SpriteName =
            Helper.GetGoodsIconOrName(terms.moneyType);
        ShowLimit();
        Find<Label>("ConfirmSale/SaleTips").Text = AuctionHouseText.Fee.Format(terms.chargeRatio, terms.minCharge);
        Find("ConfirmSale").SetActive(true);
        // The amount is capped before the cast, because narrowing a larger number would wrap:
        // 3000000000 would turn into a negative count.
        Chooser.Offer(item, (int)Math.Min(item.Amount, int.MaxValue), 1);
    }

    /// <summary>
    /// Shows the highest price only once it is exceeded, and the lowest otherwise. With a range of
    /// 10 to 500, typing 600 shows 500, while 50 or an empty field shows 10.
    /// </summary>
    private void ShowLimit()
    {
        if (_offered is not var (_, range)) return;

        Find<Label>("ConfirmSale/UnitPrice/PriceTips").Text = TypedPrice > range.maxPrice
            ? AuctionHouseText.PriceTooHigh.Format(range.maxPrice)
            : AuctionHouseText.LeastPrice.Format(range.minPrice);
    }

    /// <summary>
    /// The lists are refreshed whatever the result, so House must hold the result and the entries
    /// before this delegate is raised.
    /// </summary>
    [Hears(nameof(DelegateManager.OnPubAuctionMessage))]
    private void OnPubAuctionMessage()
    {
        if (House.pubAuctionResult == Succeeded) AuctionHouseText.PutUp.Toast();
        OnMyAuctionsMessage();
    }

    [Hears(nameof(DelegateManager.OnCancelAuctionMessage))]
    private void OnCancelAuctionMessage()
    {
        if (House.cancelAuctionResult == Succeeded) AuctionHouseText.Withdrawn.Toast();
        OnMyAuctionsMessage();
    }

    /// <summary>
    /// Common end of all three answers. Without terms neither the number of slots nor the tradable
    /// goods are known, so everything stays as it was.
    /// </summary>
    [Hears(nameof(DelegateManager.OnMyAuctionsMessage))]
    private void OnMyAuctionsMessage()
    {
        if (House.auctionAttr is not { } terms) return;

        SetSaleNumTips(terms.auctionNum - House.auctionEntry.Count);
        SetPuttableList(terms);
        SetOnSaleList(terms.auctionNum);
        // Raised last, so that listeners find both lists already redrawn.
        DelegateManager.OnAuctionSaleMessageBack?.Invoke();
    }

    private void SetSaleNumTips(int free) =>
        Find<Label>("OnSaleList/Lb_SaleTips").Text = AuctionHouseText.FreeSlots.Format(free);

    private void SetPuttableList(AuctionAttr terms)
    {
        _puttable.Clear();
        // Starts from the tradable goods and looks each up in the player's possession, so one
        // goods id yields at most one cell. OfType drops the ids for which nothing was found.
        _puttable.AddRange(terms.goods
            .Select(range => Player.MainPlayer.GetGoodsPos(range.goodsId)).OfType<Goods>()
            .Where(item => item.GoodsBaseInfo is not null));
        // Thirty items give 200 cells, 170 of them empty; 250 items give 250 cells. A cell can be
        // reused for another index, so every property is set for both the filled and the empty
        // case.
        PuttableGrid.Show(Math.Max(LeastCells, _puttable.Count), (cell, index) =>
        {
            Goods? item = _puttable.ElementAtOrDefault(index);
            cell.Name = item is null ? "PuttableItemEmpty" : "PuttableItem";
            cell.Find("Empty")!.SetActive(item is null);
            UIGoodsItem icon = cell.Part<UIGoodsItem>("Item");
            icon.Object.SetActive(item is not null);
            icon.SetData(item, item?.Amount ?? 0, showBindIcon: true);
            icon.SetTipsShowType = ShowType.SHOW_AUCTION_PUTAWAY;
        });
        PuttableGrid.ScrollToStart();
    }

    private void SetOnSaleList(int slots)
    {
        _slots.Clear();
        _slots.AddRange(AuctionListing.Of(House.auctionEntry.Take(slots)));
        // Pads with nulls up to the number of slots: 10 slots and 7 entries add 3. With as many
        // entries as slots, or more, the loop adds none.
        for (int free = slots - House.auctionEntry.Count; free > 0; free--) _slots.Add(null);
        DrawSlots();
        StopRoutine(_countdown);
        // The rows have to be drawn first, since the routine reads them by index at once. A hidden
        // page starts no routine; the answer to the request in Show brings the next chance.
        if (Object.ActiveInHierarchy) StartRoutine(_countdown = UpdateTime());
    }

    private void DrawSlots()
    {
        OnSaleGrid.ShowRows(_slots, static (cell, listing) =>
        {
            cell.Object.Name = listing is null ? "OnSaleItem_Empty" : $"OnSaleItem_{listing.Entry.id}";
            cell.Find("Empty").SetActive(listing is null);
            cell.Find("ItemInfo").SetActive(listing is not null);
            if (listing is null) return;

            cell.Find<Label>("ItemInfo/Item/price").Text = $"{listing.Entry.itemTotalPrice}";
            cell.Find<Sprite>("ItemInfo/Item/price/moneyIcon").SpriteName = Helper.GetGoodsIconOrName(listing.Entry.moneyType);
            // _OnClick reads this id back to know which listing to withdraw.
            cell.Find("ItemInfo/UnSale/Btn_UnSale").GetOrAdd<UICommonItem>().SetID(listing.Entry.id);
            listing.ShowIn(cell.Find<UIGoodsItem>("ItemInfo/Item"));
        });
        OnSaleGrid.ScrollToStart();
    }

    private IEnumerator UpdateTime()
    {
        while (true)
        {
            // Expired listings go before the times are written, so none of them gets a time. Each
            // removal takes the found listing out of _slots, which is what ends this loop; free
            // slots are null and never match.
            while (_slots.Find(static listing => listing is { HasExpired: true }) is { } expired)
                RemoveSaleItem(expired.Entry.id);
            for (int i = 0; i < _slots.Count; i++)
            {
                _slots[i]?.ShowTimeIn(OnSaleGrid.Object.Children[i].Part<Label>("ItemInfo/Item/timeleft"));
            }

            yield return Wait.Seconds(1);
        }
    }

    private void RemoveSaleItem(long id)
    {
        _slots.RemoveAll(listing => listing?.Entry.id == id);
        // Sale counts auctionEntry to find a free slot, so the entry must go from there too and
        // not only from the page.
        House.auctionEntry.RemoveAll(entry => entry.id == id);
        DrawSlots();
    }

    private void OnSale()
    {
        if (_offered is not var (goodsIndex, range)) return;

        MsgManager.Instance.ReqPubAuctionMessage(range.goodsId, TypedPrice, Chooser.Count, goodsIndex);
        // The panel closes without waiting; OnPubAuctionMessage later reports success and
        // refreshes the lists.
        HideConfirmSaleUI();
    }

    private void UnSale(long id)
    {
        // Does nothing if the listing has gone meanwhile, or if its item or the item's base row is
        // missing, as the question needs the name and quality.
        if (_slots.Find(listing => listing?.Entry.id == id)?.Item is not { GoodsBaseInfo: { } row } item) return;

        WindowMessageTips.Confirm(
            AuctionHouseText.ConfirmWithdrawal.Format(Helper.ColorTextByQuality(row.s_quality, row.DisplayName)), () =>
            {
                // Announced before the request goes out, so that the expectation is in place by
                // the time the answer comes.
                GoodsManager.Instance.ExpectBack([item.ID]);
                MsgManager.Instance.ReqCancelAuctionMessage(id);
            });
    }
}
