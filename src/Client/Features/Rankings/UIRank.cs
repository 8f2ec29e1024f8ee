/*
 * Shows one ranking list at a time under a menu of pages and categories. SendRequestData asks the
 * server for a list; UpdateUIBySer hears that it has come, and SetRankListInfo reads the rows back
 * from GameObjectManager and redraws the panel. The columns it parses into _columns steer the
 * titles and the rows alike, so they must be set before either is drawn. SetItemData then fills
 * the rows by their index in rankInfoDic. The same index, put into the item's name, leads
 * ClickItem back to the row.
 */
namespace Kel;

/// <summary>
/// The rankings. The table decides everything: the pages, the menu of categories and lists, and each list's columns.
/// </summary>
public sealed partial class UIRank : Window
{
    /// <summary>
    /// Stands in the player's own place for not being on the list at all; ShowOwnPlace treats it
    /// like a place past the limit.
    /// </summary>
    private const int Unranked = -1;
    private const int DescriptionMargin = 30;
    private const string RowName = "rankItem";

    /// <summary>From the middle of the first column to that of the last.</summary>
    private const float itemWidth = 530;
    /// <summary>
    /// Middle of the first column. With itemWidth added, the last column's middle is at -272 + 530
    /// = 258, however many columns lie between.
    /// </summary>
    private const float FirstColumnX = -272;

    private static readonly Color TextColor = Color.FromBytes(59, 29, 12);
    private static readonly Color ValueColor = Color.FromBytes(176, 67, 67);

    /// <summary>The templates of the cells, by <see cref="RankCellKind"/>.</summary>
    public SceneObject[] showItems = [];

    /// <summary>
    /// Keys into rankSortList: the category, then the list inside it. The second is also the type
    /// by which the rows and the player's own place are looked up.
    /// </summary>
    private int CurFirstType = 1;
    private int CurSecondType = 1;
    /// <summary>
    /// A list in spite of its name, ordered by place. Positions in it must match the item indexes
    /// of Rows, since drawing and clicking both go by them.
    /// </summary>
    private List<RankInfo> rankInfoDic = [];
    private RankingTemplate? rankdata;
    private RankColumn[] _columns = [];
    private RecyclingList Rows => field ??= Find<RecyclingList>("RankContent/RankContentPanel/Grid");
    private Label myRankLabel => field ??= Find<Label>("RankContent/myRankLabel");
    private SceneObject descBtn => field ??= Find("RankContent/descBtn");
    private SceneObject descPanel => field ??= Find("RankContent/descPanel");

    /// <summary>
    /// Distance between the middles of neighbouring columns: five columns have four gaps, so 530 /
    /// 4 = 132.5. The lower bound of 1 keeps a list of one column or none from dividing by zero or
    /// by a negative number.
    /// </summary>
    private float ColumnWidth => itemWidth / Math.Max(1, _columns.Length - 1);

    protected override bool HearsWhileOpen => true;

    /// <param name="args">The page and the list; without them, those of the last opening.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is [int page, int list, ..])
        {
            pageType = page;
            sortType = list;
        }

        InitUIByPageType();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        // A request still waiting on this timer would otherwise go out for a closed window.
        CancelTimer(nameof(DelaySendRequest));
        WindowWaitServer.HideWaitUI();
    }

    /// <summary>
    /// Back to the first page with no rows. The list is replaced, not emptied, because the old one
    /// was handed over by GameObjectManager and emptying it would alter that object.
    /// </summary>
    public override void Clear()
    {
        pageType = ThisServer;
        sortType = 0;
        rankInfoDic = [];
        myRankLabel.Text = "";
        Rows.Show(0, SetItemData);
    }

    /// <summary>
    /// The type in the message isn't used: what gets drawn is the list selected now, by
    /// CurFirstType and CurSecondType.
    /// </summary>
    [Hears(nameof(DelegateManager.UpdateRankInfo))]
    public void UpdateUIBySer(int rankType) => SetRankListInfo();

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name is "Btn_Close" or "Btn_Back") Close();
        if (name == "Btn_Back") WindowMain.Instance?.SetSubPanelActive(true, MainSubPanel.UIFountionBtnList);
        else if (name.StartsWith(RowName, StringComparison.Ordinal)) ClickItem(name);
        else OnMenuClick(name, obj);
    }

    public override void OnUIEvent(string name, EUIEvent uiEvent)
    {
        base.OnUIEvent(name, uiEvent);
        // The description is held open: a press shows it and other events hide it. The click is
        // left out so that it has no say in either.
        if (name == "descBtn" && uiEvent != EUIEvent.OnClick) SetDescUI(uiEvent == EUIEvent.OnPress);
    }

    private static void SetPlace(SceneObject cell, RankInfo row)
    {
        // A place that has a medal shows no number beside it. The index is in range because
        // SetItemData has checked the column's field against this row, and only a column of
        // PlaceField leads here.
        cell.Write("label", cell.Part<Sprite>("bg").ShowMedal(row.Place) ? "" : row.rankinfos[RankColumn.PlaceField]);
        cell.Part<Sprite>("flag").SetActiveScale(row.PlayerId == Player.MainPlayer.ID);
    }

    private static void SetItemContentByShowType(RankColumn column, RankInfo row, SceneObject cell)
    {
        switch (column.Kind)
        {
            case RankCellKind.Text: Write(cell.Get<Label>()!); break;
            case RankCellKind.TextBesideSprite: Write(cell.Part<Label>("rightLabel")); break;
            case RankCellKind.Sprite: cell.Get<Sprite>()!.SpriteName = row.rankinfos[column.Field]; break;
            case RankCellKind.Place when column.Field == RankColumn.PlaceField: SetPlace(cell, row); break;
        }

        void Write(Label label)
        {
            label.Text = column.TextOf(row);
            label.Color = column.Field == RankColumn.ValueField ? ValueColor : TextColor;
        }
    }

    /// <summary>
    /// The template must be found first: it decides whether there is a description button, and
    /// SetDescUI takes its text from it. The panel is closed so that the previous list's
    /// description doesn't stay up.
    /// </summary>
    private void SendRequestData(int list)
    {
        rankdata = RankingTemplateData.FindTemplate(list);
        descBtn.SetActiveScale(rankdata is { q_tips: not 0 });
        SetDescUI(false);
        MsgManager.Instance.ReqRankMessage(list);
    }

    private void SetDescUI(bool show)
    {
        descPanel.SetActiveScale(show);
        if (!show || rankdata is null) return;

        var text = descPanel.Part<Label>("descLabel");
        text.Text = LanguageTemplateData.GetString(rankdata.q_tips);
        // Read only after the new text is set, so that the background fits this description: a
        // text 90 high gets a background of 120.
        descPanel.Part<Sprite>("sprite_bg").Height = text.Height + DescriptionMargin;
    }

    private void SetRankListInfo()
    {
        Find<ScrollArea>("RankContent/RankContentPanel").ResetToStart();
        if (!rankSortList.TryGetValue(CurFirstType, out RankFirstSort category)
            || !category.secondList.TryGetValue(CurSecondType, out RankSecondSort list))
        {
            Log.Error("无该类型数据！");
            return;
        }

        // Everything below depends on these columns, the width of a column included.
        _columns = RankColumn.Parse(list.content);
        SetRowTitleUI();
        rankInfoDic = GameObjectManager.Instance.GetTypeRankInfo(CurSecondType) ?? [];
        ShowOwnPlace(Player.MainPlayer.GetMainPlayerRankByType(CurSecondType), list.rankLimit);
        SortList(rankInfoDic);
        Find("RankContent/Empty").SetActive(rankInfoDic.Count == 0);
        Rows.Show(rankInfoDic.Count, SetItemData);
    }

    /// <summary>By place. Rows of one place keep the server's order.</summary>
    private static void SortList(List<RankInfo> rows)
    {
        // OrderBy is stable, which List.Sort isn't, and that keeps equal places in order. The
        // sorted copy must be complete before the list is cleared, or there would be nothing left
        // to read.
        RankInfo[] sorted = [.. rows.OrderBy(static row => row.Place)];
        rows.Clear();
        rows.AddRange(sorted);
    }

    /// <summary>
    /// With a limit of 100, place 100 is shown as a number, while 101 and Unranked both read as not
    /// listed. Zero means that there is no such ranking and is only logged.
    /// </summary>
    private void ShowOwnPlace(int place, int limit)
    {
        if (place == 0) Log.Error("无该类型排行榜");
        else
        {
            myRankLabel.Text =
                $"{RankText.OwnPlace.Format()}[FFF35F]{(place == Unranked || place > limit ? RankText.NotListed.Format() : place)}[-]";
        }
    }

    private void SetRowTitleUI()
    {
        var titles = Find<GridLayout>("RankContent/ranklistTitle/Grid");
        var lines = Find<GridLayout>("RankContent/ranklistTitle/GridLine");
        foreach ((int index, RankColumn column) in _columns.Index())
        {
            Helper.Instance.Instatiate(titles.Object, Find("RankContent/RankContentPanel/itemLabel"), index).Get<Label>()!.Text =
                column.Title == 0 ? "" : LanguageTemplateData.GetString(column.Title);
            // Dividing lines stand between columns, so there is one fewer than there are titles:
            // the line before column 1 has index 0.
            if (index > 0) Helper.Instance.Instatiate(lines.Object, Find("RankContent/ranklistTitle/line"), index - 1);
        }

        Helper.Instance.ClearGridChild(titles.Object, _columns.Length);
        Helper.Instance.ClearGridChild(lines.Object, _columns.Length - 1);
        // With five columns the titles' middles are at -272, -139.5, -7, 125.5 and 258, and the
        // first line is half a column on, at -205.75. SetItemData spreads its cells from the same
        // start, which keeps them under their titles.
        Spread(titles, FirstColumnX);
        Spread(lines, FirstColumnX + ColumnWidth / 2);
    }

    /// <param name="firstX">The middle of its first cell.</param>
    private void Spread(GridLayout grid, float firstX)
    {
        grid.CellWidth = ColumnWidth;
        // The grid is placed by the left edge of its first cell, hence half a column back: -272
        // becomes -338.25 at a width of 132.5.
        grid.Object.LocalPosition = grid.Object.LocalPosition with { X = firstX - ColumnWidth / 2 };
        grid.Arrange();
    }

    /// <summary>
    /// Items are reused for other rows, so each part is set every time, even to an empty sprite
    /// name. An index past the end, as after a change to a shorter list, is ignored.
    /// </summary>
    private void SetItemData(SceneObject item, int index)
    {
        if (index >= rankInfoDic.Count) return;

        RankInfo row = rankInfoDic[index];
        item.Name = $"{RowName}{index}";
        item.Part<Sprite>("special").SpriteName = row.Place switch { 1 => "hong (2)", 2 => "lan", 3 => "huang", _ => "" };

        var cells = item.Part<GridLayout>("Grid");
        foreach ((int position, RankColumn column) in _columns.Index())
        {
            // The cell of a field that the row lacks keeps its room, or those after it would slip under other titles.
            SceneObject cell = CellAt(cells.Object, position, column);
            // The cast turns a negative field into a huge number, so one comparison rejects both
            // ends of the range.
            bool hasField = (uint)column.Field < row.rankinfos.Length;
            cell.Get<Widget>()!.Alpha = hasField ? 1 : 0;
            if (hasField) SetItemContentByShowType(column, row, cell);
        }

        // Cells left from a list with more columns are hidden, not destroyed, and CellAt can take
        // them up again. With six cells and four columns, positions 4 and 5 are hidden.
        for (int position = _columns.Length; position < cells.Object.ChildCount; position++)
        {
            cells.Object.Children[position].SetActiveScale(false);
        }

        Spread(cells, FirstColumnX);
    }

    /// <summary>A cell of another kind is replaced where it stands.</summary>
    private SceneObject CellAt(SceneObject cells, int position, RankColumn column)
    {
        // The kind is read back from the end of the cell's name: "Label4_0" serves any column of
        // kind 0. The underscore keeps kind 1 from matching 11. The number before it is the field
        // the cell was first made for and isn't updated on reuse.
        string kind = $"_{(int)column.Kind}";
        SceneObject? cell = cells.Children.ElementAtOrDefault(position);
        if (cell?.Name.EndsWith(kind, StringComparison.Ordinal) != true)
        {
            cell?.DestroyNow();
            // The order of showItems must follow the values of RankCellKind. The clone is then
            // moved into the place of the old cell, since a cell's position decides its column.
            cell = showItems[(int)column.Kind].Clone(cells);
            cell.Name = $"Label{column.Field}{kind}";
            cell.SiblingIndex = position;
        }

        cell.SetActiveScale(true);
        return cell;
    }

    /// <summary>
    /// "rankItem7" gives row 7. A suffix that isn't a number, an index outside the list and a row
    /// that ranks a guild all end here without a request.
    /// </summary>
    private void ClickItem(string name)
    {
        if (!int.TryParse(name.AsSpan(RowName.Length), out int index)
            || rankInfoDic.ElementAtOrDefault(index) is not { RanksGuilds: false } row)
        {
            return;
        }

        // Where and how the tips open is set before the request, to be in place when the answer
        // comes.
        UIManager.Instance.openUIPos = new Vector3(Touch.Position, 0);
        UIManager.Instance.openTipsType = EOpenBtnListType.EOBLT_Common;
        MsgManager.Instance.ReqSelectPlayerAttributeMessage(row.PlayerId, row.Server);
    }
}
