/*
 * Builds the ranking menu for one page and turns a click in it into a request. InitUIByPageType
 * leads: it reads the table into rankSortList, makes the headings and list buttons, then selects a
 * list. SetSortbtnState unfolds the category, marks the button and puts the choice in _chosen;
 * when the timer ends, DelaySendRequest makes it the current one and asks the server. itemSortBtns
 * and rankSortList must keep the same order, because a heading's index is what finds its category.
 */
namespace Kel;

/// <summary>A category of rankings, with its lists in the table's order.</summary>
public readonly record struct RankFirstSort(int firstType, int typeNameLanguageID, OrderedDictionary<int, RankSecondSort> secondList);

/// <param name="rankLimit">The last place that counts as being on the list.</param>
public readonly record struct RankSecondSort(int secondType, int typeNameLanguageID, int rankLimit, string content);

// The two pages, and the menu of one: categories, of which the chosen one is unfolded.
public sealed partial class UIRank
{
    private const int ThisServer = 1;
    private const int AllServers = 2;
    private const float RequestDelay = 0.3f;
    private const string CategoryName = "itemSortBtn_";
    private const string ListName = "ItemBtn";

    private readonly OrderedDictionary<int, RankFirstSort> rankSortList = [];
    /// <summary>
    /// Keyed by the list's q_id, the same number that sortType and the request use.
    /// </summary>
    private readonly Dictionary<int, SceneObject> rankSortBtnList = [];
    private readonly List<SceneObject> itemSortBtns = [];

    private int pageType = ThisServer;

    /// <summary>The list to select when the menu is built.</summary>
    private int sortType;

    /// <summary>
    /// The choice that waits for the timer. Until it ends, CurFirstType and CurSecondType still
    /// name the list asked for before.
    /// </summary>
    private (int Category, int List) _chosen;
    private TableLayout Menu => field ??= Find<TableLayout>("RankList/Table");

    public static void ToggleChage(bool value, Sprite plate, TweenRotation arrow)
    {
        plate.SpriteName = value ? "button_new02" : "Botton_anniu2";
        if (value) arrow.Forward();
        else arrow.Reverse();
    }

    public static void valueChage(bool value, Sprite plate, Label label) =>
        (plate.SpriteName, label.Color) = value ? ("Button_xuanzhong2", Color.White) : ("button_new01", Color.FromBytes(90, 78, 62));

    /// <summary>
    /// Three steps up: from the button to Grid, to Tween, to the heading. It breaks if the scene
    /// gains or loses a level between them.
    /// </summary>
    private static SceneObject CategoryOf(SceneObject listButton) => listButton.Parent!.Parent!.Parent!;

    private void OnMenuClick(string name, SceneObject? obj)
    {
        if (name is "curSerBtn" or "AllSerBtn")
        {
            pageType = name == "curSerBtn" ? ThisServer : AllServers;
            InitUIByPageType();
        }
        else if (obj is not null && name.StartsWith(ListName, StringComparison.Ordinal))
            SetSortbtnState(CategoryOf(obj), obj);
        else if (obj is not null && name.StartsWith(CategoryName, StringComparison.Ordinal)) SetSortbtnState(obj, null);
    }

    private void InitUIByPageType()
    {
        InitRankSortList();
        descBtn.SetActiveScale(false);
        SetDescUI(false);
        SetRankSortBtn();
        // The wanted list may be on the other page; then the first category opens with its first
        // list. A page without rows selects nothing.
        if (rankSortBtnList.TryGetValue(sortType, out SceneObject? wanted)) SetSortbtnState(CategoryOf(wanted), wanted);
        else if (itemSortBtns is [var first, ..]) SetSortbtnState(first, null);
    }

    private void InitRankSortList()
    {
        rankSortList.Clear();
        // All rows are kept, not just this page's, because ShowTab below asks about both pages.
        RankingTemplate[] rows = [.. RankingTemplateData.GetAll() ?? []];
        foreach (RankingTemplate row in rows.Where(row => row.q_rankpaging == pageType))
        {
            // Only a category's first row creates it and gives its name. Rows of types 3, 1, 3
            // give the categories 3 and 1, with two lists in the first if their q_id differ.
            rankSortList.TryAdd(row.q_ranktypes, new RankFirstSort(row.q_ranktypes, row.q_ranklanguage, []));
            rankSortList[row.q_ranktypes].secondList.TryAdd(
                row.q_id, new RankSecondSort(row.q_id, row.q_typeslanguage, row.q_ranknumber, row.q_rankcontent));
        }

        ShowTab("switchPanel/curSerBtn", ThisServer);
        ShowTab("switchPanel/AllSerBtn", AllServers);

        void ShowTab(string path, int page)
        {
            var tab = Find<Toggle>(path);
            // A page without a single row in the table doesn't offer its tab.
            tab.SetActiveScale(Array.Exists(rows, row => row.q_rankpaging == page));
            if (page == pageType) tab.Value = true;
        }
    }

    private void SetRankSortBtn()
    {
        itemSortBtns.Clear();
        rankSortBtnList.Clear();
        foreach (RankFirstSort category in rankSortList.Values)
        {
            // Until the heading is added below, Count is its own index: 0 for the first, which is
            // then named itemSortBtn_0.
            SceneObject heading = Helper.Instance.Instatiate(
                Menu.Object, Find("RankList/itemSortBtn"), itemSortBtns.Count);
            heading.Name = $"{CategoryName}{itemSortBtns.Count}";
            heading.Write("Lb_text", LanguageTemplateData.GetString(category.typeNameLanguageID));
            itemSortBtns.Add(heading);

            var lists = heading.Part<GridLayout>("Tween/Grid");
            lists.ShowCells(Find("RankList/ItemBtn"), category.secondList.Values, (button, list) =>
            {
                rankSortBtnList[list.secondType] = button;
                button.Name = $"{ListName}{category.firstType}:{list.secondType}";
                button.Write("BtnLabel", LanguageTemplateData.GetString(list.typeNameLanguageID));
            });
        }

        // Runs after the loop, when Count is the number of headings in use, so that those left
        // from a longer page can go.
        Helper.Instance.ClearGridChild(Menu.Object, itemSortBtns.Count);
    }

    /// <param name="button">None for the category's first list.</param>
    private void SetSortbtnState(SceneObject category, SceneObject? button)
    {
        foreach (SceneObject heading in itemSortBtns)
        {
            ToggleChage(heading == category, heading.Part<Sprite>("plate"), heading.Part<TweenRotation>("check"));
            var fold = heading.Part<TweenScale>("Tween");
            // Read before SetActive changes it. The unfolding then plays only for a category that
            // was shut, and not again when another of its lists is chosen.
            bool wasOpen = fold.Object.IsActiveSelf();
            fold.Object.SetActive(heading == category);
            if (heading == category && !wasOpen) fold.Restart();
        }

        // There is a first child, since InitRankSortList adds a list to each category it creates.
        button ??= category.Part<GridLayout>("Tween/Grid").Object.Children[0];
        foreach ((int list, SceneObject other) in rankSortBtnList)
        {
            other.Get<Toggle>()!.Value = other == button;
            valueChage(other == button, other.Get<Sprite>()!, other.Part<Label>("BtnLabel"));
            // The third heading has index 2, and GetAt(2) gives the category it was built from.
            if (other == button) _chosen = (rankSortList.GetAt(itemSortBtns.IndexOf(category)).Key, list);
        }

        // Of several quick choices only the last is asked for.
        CancelTimer(nameof(DelaySendRequest));
        StartTimer(nameof(DelaySendRequest), DelaySendRequest, RequestDelay);
    }

    private void DelaySendRequest()
    {
        (CurFirstType, CurSecondType) = _chosen;
        SendRequestData(CurSecondType);
    }
}
