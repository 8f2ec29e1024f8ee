/*
 * Runs the buying page as a loop of request and reply. Show asks for the categories; their reply
 * selects one, which calls ReqAuctionGoods, as do paging, searching, sorting, filtering and a
 * finished purchase. The reply reaches SetItemList, which fills _listings, draws the rows and
 * starts the countdown. Clicking a row opens the confirm panel, where each change of the count
 * runs ShowReady and Btn_buy sends the purchase. Page numbers live in AuctionHouseManager, while
 * category, order and keyword are kept here. Rows are found by index, so the grid must be redrawn
 * whenever _listings changes.
 */
using System.Collections;

namespace Kel;

/// <summary>The page for buying: one page of the server's listings, by category, keyword and order.</summary>
public sealed partial class UIAuctionHouseBuy : UIController
{
    private const string RowPrefix = "AuctionItem_";

    /// <summary>
    /// The headers are also the names that clicks arrive under. Two columns share an arrow name,
    /// which is looked up beneath its own header.
    /// </summary>
    private readonly SortColumn[] _columns =
    [
        new("Quality", "Btn_QualitySort", 1),
        new("Level", "Btn_LevelSort", 6),
        new("Price", "Btn_PriceSort", 3),
        new("TotlePrice", "Btn_PriceSort", 5),
    ];

    /// <summary>What the rows show, in their order.</summary>
    private readonly List<AuctionListing> _listings = [];

    private long CurrentSelectedAuctionId;
    /// <summary>
    /// Starts in the same state as the first column: its sort type, descending.
    /// </summary>
    private int CurrentSortType = 1;
    private bool CurrentOrderby = true;
    private string SearchText = "";

    /// <summary>The listing in the confirm panel, which outlasts its row.</summary>
    private AuctionListing? _wanted;

    private IEnumerator? _countdown;
    private GridLayout Rows => field ??= Find<GridLayout>("ItemInfoList/ScrollView/Grid");
    private TextInput SearchInput => field ??= Find<TextInput>("SearchField");
    /// <summary>
    /// Created at first use; ShowReady then runs on each change of the count.
    /// </summary>
    private CountChooser Chooser => field ??= new CountChooser(
        Find<Slider>("ConfirmPurchase/Slider"),
        Find<Label>("ConfirmPurchase/BuyNumber/Label"),
        Find<UIGoodsItem>("ConfirmPurchase/Item"),
        ShowReady);

    private static AuctionHouseManager House => AuctionHouseManager.Instance;

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        Find<HoldButton>("ConfirmPurchase/Btn_reduce").Act = () => Chooser.Set(Chooser.Count - 1);
        Find<HoldButton>("ConfirmPurchase/Btn_add").Act = () => Chooser.Set(Chooser.Count + 1);
        SearchInput.Submitted += Search;
        SearchInput.Changed += FollowTyping;
        // Draws the grid without listings until the first reply comes.
        DrawRows();
        return base.Init();
    }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        InitFiltrateBtnUI();
        // The manager outlives the page, so what an earlier visit left there is reset before the
        // categories are requested. Their reply, not this method, leads to the first request for
        // listings.
        House.currentPage = 1;
        House.PageShowCount = 0;
        CurrentParentTypeID = 0;
        CurrentSelectedTypeID = 0;
        MsgManager.Instance.ReqAuctionTypeMessage();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_close": HideConfirmPurchase(); break;
            case "Btn_buy": OnBuy(); break;
            case "Btn_Search": Search(); break;
            case "Btn_ReSet": ResetSearch(); break;
            case "Btn_PreviousPage": PreviousPage(); break;
            case "Btn_NextPage": NextPage(); break;
            // Row and column names are worked out, so they are matched by guards after the fixed
            // names. What is left goes to both category and filters, each of which passes over
            // names that aren't its own.
            case var _ when NumberAfter(RowPrefix, name) is { } entry: SetSelectedItem(entry); break;
            case var _ when Array.Find(_columns, column => column.Header == name) is { } column: SortBy(column); break;
            default:
                ClickCategory(name);
                ClickFilter(name);
                break;
        }
    }

    public void HideConfirmPurchase() => Find("ConfirmPurchase").SetActive(false);

    /// <summary>
    /// "AuctionItem_42" gives 42 for the row prefix. Another prefix, or a rest that isn't a number,
    /// gives null. Listing ids need the long.
    /// </summary>
    private static long? NumberAfter(string prefix, string name) =>
        name.StartsWith(prefix, StringComparison.Ordinal) && long.TryParse(name.AsSpan(prefix.Length), out long number)
            ? number
            : null;

    /// <summary>
    /// Also runs when a purchase is answered, so that the page shows what is left.
    /// </summary>
    [Hears(nameof(DelegateManager.OnBuyAuctionMessage))]
    private void ReqAuctionGoods()
    {
        // A keyword left by whoever opened the auction house replaces the current one and is then
        // cleared, so later requests don't bring it back.
        if (House is { UiTypeWhenMainShow: AuctionHouseUIType.BuyUI, searchTextWhenMainShow: not "" and var keyword })
        {
            SearchText = keyword;
            SearchInput.Value = keyword;
            House.searchTextWhenMainShow = "";
        }

        ShowSearchReady();
        // A page below 1 is sent as 1.
        MsgManager.Instance.ReqAuctionsMessage(
            CurrentSelectedTypeID, CurrentSortType, Math.Max(1, House.currentPage), House.PageShowCount, CurrentOrderby, SearchText);
    }

    /// <summary>
    /// On page 1 this sends nothing; the button and the callback share the check.
    /// </summary>
    [Hears(nameof(DelegateManager.OnPreviousPage))]
    private void PreviousPage() => TurnTo(House.currentPage - 1, House.currentPage > 1);

    [Hears(nameof(DelegateManager.OnNextPage))]
    private void NextPage() => TurnTo(House.currentPage + 1, House.currentPage < House.TotalPage);

    /// <summary>
    /// Stores the page before asking, as the request reads it from the manager. The reply then
    /// overwrites it with the server's own number.
    /// </summary>
    private void TurnTo(int page, bool exists)
    {
        if (!exists) return;

        House.currentPage = page;
        ReqAuctionGoods();
    }

    private void Search()
    {
        // The keyword takes effect here, not while typing, and its results start from page 1.
        SearchText = SearchInput.Value;
        if (SearchText == "") AuctionHouseText.NoKeyword.Toast();
        else TurnTo(1, exists: true);
    }

    // The button can't search for nothing, and the last word must not go on narrowing the list unseen.
    private void FollowTyping()
    {
        if (SearchInput.Value == "") SearchText = "";
        ShowSearchReady();
    }

    /// <summary>
    /// Called again whenever the input may have changed, so that the button's state follows it.
    /// </summary>
    private void ShowSearchReady() =>
        Find("Btn_Search").Offer(() => SearchInput.Value == "" ? Readiness.Not(AuctionHouseText.NoKeyword) : Readiness.Ready);

    private void ResetSearch()
    {
        SearchText = SearchInput.Value = "";
        // Choosing Any sends nothing by itself, so one request after the loop covers all the
        // filters.
        foreach (AuctionFilter filter in Filters) filter.Choose(filter.Any);
        ReqAuctionGoods();
        AuctionHouseText.FiltersReset.Toast();
    }

    private void SortBy(SortColumn chosen)
    {
        // Columns start as descending, so the first click on one makes it ascending: the price
        // header first sends sort type 3 with orderby false. Each column keeps its direction while
        // another is in use.
        chosen.IsDown = !chosen.IsDown;
        foreach (SortColumn column in _columns)
        {
            SceneObject arrow = Find($"ItemInfoList/InfoTop/{column.Header}/{column.Arrow}");
            arrow.SetActiveScale(column == chosen);
            Turn(arrow, column.IsDown);
        }

        CurrentSortType = chosen.SortType;
        CurrentOrderby = chosen.IsDown;
        ReqAuctionGoods();
    }

    /// <summary>
    /// Half a turn about the z axis points the arrow the other way.
    /// </summary>
    private static void Turn(SceneObject arrow, bool isTurned) =>
        arrow.LocalRotation = isTurned ? Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI) : Quaternion.Identity;

    [Hears(nameof(DelegateManager.OnAuctionsMessage))]
    private void SetItemList()
    {
        CurrentSelectedAuctionId = 0;
        _listings.Clear();
        // The ! holds because Of has dropped entries whose item has no template.
        _listings.AddRange(AuctionListing.Of(House.CanBuyEntryList).Where(listing => Passes(listing.Item.GoodsBaseInfo!)));
        // Tells of an empty reply. A page whose entries were all filtered out gets NoneOnPage in
        // DrawRows instead.
        Find("ItemInfoList/Lb_NoItemTips").SetActive(House.CanBuyEntryList.Count == 0);
        Find("ItemInfoList/PageBtnList/Btn_PreviousPage").SetActive(House.currentPage > 1);
        Find("ItemInfoList/PageBtnList/Btn_NextPage").SetActive(House.currentPage < House.TotalPage && House.TotalPage > 1);
        Find<Label>("ItemInfoList/PageInfo/Lb_PageInfo").Text = AuctionHouseText.Page.Format(
            House.currentPage, House.TotalPage);
        DrawRows();
        // The old countdown must end first, or two would work on the same rows.
        StopRoutine(_countdown);
        if (Object.ActiveInHierarchy) StartRoutine(_countdown = UpdateTime());
    }

    private void DrawRows()
    {
        Rows.ShowRows(_listings, (row, listing) =>
        {
            row.Object.Name = $"{RowPrefix}{listing.Entry.id}";
            // After a new reply the selected id is 0; when an expired row is removed, the
            // selection is kept.
            row.Find("SelectedBg").SetActive(listing.Entry.id == CurrentSelectedAuctionId);
            row.Find<Label>("Item/level").Text = listing.Item.GoodsBaseInfo!.q_Goodlevel is > 0 and var level
                ? $"{level}"
                : "–";
            row.Find<Label>("Item/price").Text = listing.UnitPrice;
            row.Find<Label>("Item/totlePrice").Text = $"{listing.Entry.itemTotalPrice}";
            row.Find<Sprite>("Item/price/moneyIcon").SpriteName = row.Find<Sprite>("Item/totlePrice/moneyIcon").SpriteName =
                Helper.GetGoodsIconOrName(listing.Entry.moneyType);
            listing.ShowIn(row.Find<UIGoodsItem>("Item"));
        });
        Rows.ScrollToStart();
        // Eight entries that all fail the filters, or have all expired, leave no rows but a
        // non-empty reply, and show this.
        Find("ItemInfoList/NoneOnPage").SetActive(_listings.Count == 0 && House.CanBuyEntryList.Count > 0);
    }

    private IEnumerator UpdateTime()
    {
        while (true)
        {
            // Expired listings go before the times are written. Each removal redraws the grid, so
            // child i belongs to listing i again when the loop below runs.
            while (_listings.Find(static listing => listing.HasExpired) is { } expired)
                RemoveAuctionItem(expired.Entry.id);
            for (int i = 0; i < _listings.Count; i++)
                _listings[i].ShowTimeIn(Rows.Object.Children[i].Part<Label>("Item/timeleft"));
            yield return Wait.Seconds(1);
        }
    }

    private void RemoveAuctionItem(long id)
    {
        _listings.RemoveAll(listing => listing.Entry.id == id);
        DrawRows();
    }

    private void SetSelectedItem(long id)
    {
        // The row may have expired since it was drawn; the click is then dropped.
        if (_listings.Find(listing => listing.Entry.id == id) is not { } chosen) return;

        CurrentSelectedAuctionId = id;
        // Marks the rows in place, as DrawRows would scroll the list back to its start.
        for (int i = 0; i < _listings.Count; i++)
            Rows.Object.Children[i].Find("SelectedBg")!.SetActive(_listings[i] == chosen);
        ReadyBuy(chosen);
    }

    private void ReadyBuy(AuctionListing listing)
    {
        // Set before Chooser.Offer, whose callback ShowReady reads it. The count begins at the
        // whole stack.
        _wanted = listing;
        Find("ConfirmPurchase").SetActive(true);
        Find<Label>("ConfirmPurchase/UnitPrice/Lb_UnitPrice").Text = listing.UnitPrice;
        Find<Sprite>("ConfirmPurchase/UnitPrice/MoneyIcon").ShowCoin(listing.Entry.moneyType);
        Find<Sprite>("ConfirmPurchase/TotalPrice/MoneyIcon").ShowCoin(listing.Entry.moneyType);
        Chooser.Offer(listing.Item, listing.Entry.itemCount, listing.Entry.itemCount);
    }

    private void ShowReady()
    {
        if (_wanted is not { } listing) return;

        // PriceOf rounds up: 1 of 3 pieces sold for 100 costs (100 + 2) / 3 = 34. For a count of 0
        // it is 2 / 3 = 0, which is how the button's second condition recognises an empty choice.
        long price = listing.PriceOf(Chooser.Count);
        Find<Label>("ConfirmPurchase/TotalPrice/Lb_TotalPrice").ShowPrice(listing.Entry.moneyType, price);
        // Offered anew at each change, since the conditions capture this price. They are chained
        // as owner, count, room in the bag, then money.
        Find("ConfirmPurchase/Btn_buy").Offer(
            () => Readiness.When(listing.Entry.owner != Player.MainPlayer.ID, AuctionHouseText.OwnLot)
                .Then(Readiness.When(price > 0, AuctionHouseText.BuyAtLeastOne))
                .Then(Player.MainPlayer.RoomFor(listing.Item.goodindex, listing.Item.bBind))
                .Then(Readiness.Holding(listing.Entry.moneyType, price)));
    }

    private void OnBuy()
    {
        if (_wanted is null) return;

        // Uses _wanted rather than the selected row, which may have gone from the list while the
        // panel was open.
        MsgManager.Instance.ReqBuyAuctionMessage(_wanted.Entry.id, Chooser.Count);
        HideConfirmPurchase();
    }

    private sealed record SortColumn(string Header, string Arrow, int SortType)
    {
        /// <summary>
        /// The one mutable part of a column; SortBy flips it before sending it as the order.
        /// </summary>
        public bool IsDown { get; set; } = true;
    }
}
