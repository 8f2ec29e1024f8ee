/*
 * Builds the recipe menu and keeps the path chosen in it. SetComposeData flattens the usable
 * recipes into _recipes and must run before SetRightBtnList. Choosing an entry notes its key in
 * _chosen and lists the next level from the recipes below it, down to a single recipe or a list of
 * goods. A jump puts its keys in _pending, where each level picks up its own, and clicks come
 * through ClickMenu into the same handlers.
 */
namespace Kel;

// The menu's five levels. An entry is named after its key, and each level lists what lies under the keys
// chosen above it.
public sealed partial class UICompose
{
    private const int First = 0, Second = 1, Third = 2, Fourth = 3, Fifth = 4;

    /// <summary>
    /// In the order of the levels. ClickMenu takes the first prefix that the clicked name contains,
    /// so none may be part of another.
    /// </summary>
    private static readonly string[] Prefixes = ["SwitchBtnItem_", "topTypeBtn_", "composeItem_", "composeSubItem_", "GoodsItem_"];
    private const string ReadyRecipe = "ReadyRecipe";
    private const int MostReadyShown = 5;

    private static readonly Vector3[] DotPlaces = [new(17, 45, 0), new(63, 15, 0), new(120, 25, 0), new(107, 20, 0)];

    /// <summary>By level: the key that the opening has asked for, until it is used.</summary>
    private readonly int[] _pending = new int[Prefixes.Length];
    /// <summary>
    /// By level: the key of the last entry chosen. Levels below the latest choice may still hold
    /// keys of an older path, so a reader compares only the levels above the one it lists.
    /// </summary>
    private readonly int[] _chosen = new int[Prefixes.Length];

    /// <summary>The recipes that the player could use when the window opened, in the menu's order.</summary>
    private HechengTemplate[] _recipes = [];

    /// <summary>
    /// Only the first three levels have a fixed grid here. The fourth lies inside each third-level
    /// branch, the fifth in GoodsTypeList.
    /// </summary>
    private SceneObject[] Levels =>
        field ??= [Find("SwitchBtnList"), Find("TopTypeList/Panel/Grid"), Find("ComposeList/Panel/Table")];
    private SceneObject? selectSubObj;

    /// <summary>Marks the recipes that need no choice and can be paid, and the listed entries above them.</summary>
    public void SetRedPoint()
    {
        HechengTemplate[] ready = [.. _recipes.Where(row => row is { q_label5: 0, q_minnum: 0 } && HoldsFixedCosts(row))];
        ShowReady(ready);
        Mark(Levels[First], First, ready);

        // The set shrinks on the way down: the first level is marked from all ready recipes, the
        // second from those under the chosen first key, and the branches from those under both.
        ready = [.. ready.Where(row => IsUnderChosen(row, Second))];
        Mark(Levels[Second], Second, ready);

        ready = [.. ready.Where(row => IsUnderChosen(row, Third))];
        Mark(Levels[Third], Third, ready);
        foreach (SceneObject branch in Levels[Third].Children) Mark(SubEntries(branch), Fourth, ready);

        static void Mark(SceneObject grid, int level, HechengTemplate[] ready)
        {
            foreach (SceneObject entry in grid.Children)
                Helper.Instance.SetRedPointShow(
                    entry, DotPlaces[level], Array.Exists(ready, row => entry.Name == NameOf(row, level)));
        }
    }

    private static int KeyOf(HechengTemplate row, int level) =>
        level switch { First => row.q_label1, Second => row.q_label2, Third => row.q_label3, Fourth => row.q_label4, _ => row.LeafKey };

    /// <summary>
    /// The name carries the key: q_label3 of 12 gives composeItem_12, and Note reads the 12 back
    /// from it.
    /// </summary>
    private static string NameOf(HechengTemplate row, int level) => Prefixes[level] + KeyOf(row, level);

    private static SceneObject SubEntries(SceneObject branch) => branch.Find("Tween/Grid")!;

    /// <summary>
    /// Makes one entry for each distinct key, filled from the first row that has it: rows with keys
    /// 3, 3 and 7 give two entries. The grid's first child serves as the pattern, so it must exist.
    /// </summary>
    private static void List(SceneObject grid, int level, IEnumerable<HechengTemplate> rows, Action<SceneObject, HechengTemplate> fill) =>
        grid.ShowCells(grid.Children[0], rows.DistinctBy(row => KeyOf(row, level)), (entry, row) =>
        {
            entry.Name = NameOf(row, level);
            fill(entry, row);
        });

    private static void CaptionTab(SceneObject tab, int text)
    {
        tab.Write("name", LanguageTemplateData.GetString(text));
        tab.Write("On/Label", LanguageTemplateData.GetString(text));
    }

    /// <summary>
    /// Compares the levels above the given one, not that level itself. Level 2 checks q_label1 and
    /// q_label2; level 0 checks nothing and lets every row through.
    /// </summary>
    private bool IsUnderChosen(HechengTemplate row, int level) =>
        Enumerable.Range(0, level).All(above => KeyOf(row, above) == _chosen[above]);

    private IEnumerable<HechengTemplate> RowsAt(int level) => _recipes.Where(row => IsUnderChosen(row, level));

    /// <summary>The entry that the opening has asked for, once; null without one, or when the menu lacks it.</summary>
    private SceneObject? TakePending(SceneObject grid, int level)
    {
        // The name is built before the key is cleared, so a key is used up even when no entry
        // matches. Hidden entries are passed over, whatever name they bear.
        string name = Prefixes[level] + _pending[level];
        _pending[level] = 0;
        return grid.Children.FirstOrDefault(entry => entry.IsActiveSelf() && entry.Name == name);
    }

    private void Note(SceneObject entry, int level) => _chosen[level] = entry.Name.NumberAfter(Prefixes[level]);

    private void SetComposeData()
    {
        _fixedCosts.Clear();
        // The condition is true for rows the player cannot use: those of another job, or with
        // q_unlock above his level. A q_job of 0 suits every job.
        _recipes =
        [
            .. HechengTemplateData.GetFiltrateData(row => (row.q_job != 0 && row.q_job != role.Job) || role.Level < row.q_unlock).Values
                .SelectMany(second => second.Values)
                .SelectMany(third => third.Values)
                .SelectMany(fourth => fourth.Values)
                .SelectMany(leaves => leaves.Values),
        ];
    }

    private void SetRightBtnList()
    {
        SceneObject grid = Levels[First];
        List(grid, First, _recipes, (entry, row) => CaptionTab(entry, row.q_labeltxt1));
        // Choosing an entry here fills the second and third levels as well. Without recipes there
        // is nothing to choose, so all three grids are emptied instead.
        if (_recipes.Length > 0) OnClickSwitchBtnItemEvent(TakePending(grid, First) ?? grid.Children[0]);
        else foreach (SceneObject below in Levels) Helper.Instance.ClearGridChild(below);
        // Comes last, as the marks depend on the entries just listed and on the keys just chosen.
        SetRedPoint();
    }

    private void OnClickSwitchBtnItemEvent(SceneObject entry)
    {
        entry.Choose();
        Note(entry, First);
        SetTopTypeList();
    }

    private void SetTopTypeList()
    {
        SceneObject grid = Levels[Second];
        List(grid, Second, RowsAt(Second), (entry, row) => CaptionTab(entry, row.q_labeltxt2));
        // The key chosen above came from a recipe, so at least one entry is listed and the first
        // can serve as default.
        OnTopTypeEvent(TakePending(grid, Second) ?? grid.Children[0]);
    }

    private void OnTopTypeEvent(SceneObject entry)
    {
        entry.Choose();
        Note(entry, Second);
        SetComposeList();
    }

    private void SetComposeList()
    {
        SceneObject table = Levels[Third];
        List(table, Third, RowsAt(Third), (branch, row) =>
        {
            branch.SnapShut();
            branch.Write("btnName", LanguageTemplateData.GetString(row.q_labeltxt3));
            SetSubComposeItemUI(branch, row.q_label3);
        });
        table.ScrollToStart();
        // Unlike the two levels above, this one has no default: the branches stay shut until one
        // is clicked or asked for.
        if (TakePending(table, Third) is { } wanted) OnComposeListItemEvent(wanted);
    }

    /// <summary>
    /// The key is passed in because every branch is filled before any is chosen, when _chosen does
    /// not yet hold a third key that fits.
    /// </summary>
    private void SetSubComposeItemUI(SceneObject branch, int key) => List(
        SubEntries(branch),
        Fourth,
        RowsAt(Third).Where(row => row.q_label3 == key),
        (entry, row) => entry.Write("itemName", LanguageTemplateData.GetString(row.q_labeltxt4)));

    private void OnComposeListItemEvent(SceneObject branch)
    {
        UnfoldOnly(branch);
        Note(branch, Third);
        OnComposeListSubItemEvent(TakePending(SubEntries(branch), Fourth) ?? SubEntries(branch).Children[0]);
    }

    private void OnComposeListSubItemEvent(SceneObject entry)
    {
        // The former entry may lie in another branch, so it is switched off before the new one is
        // switched on.
        ForgetSubEntry();
        Helper.Instance.SetToggle(entry.Get<UICommonItem>()!.trans, true, entry.Parent);
        selectSubObj = entry;
        selectGoodsList.Clear();
        Note(entry, Fourth);
        // A row with q_label5 of 0 is the recipe itself and opens at once. Otherwise the fifth
        // level is offered as a list of goods.
        if (RowsAt(Fifth).FirstOrDefault(row => row.q_label5 == 0) is { } recipe) SetComposeUI(recipe);
        else SetGoodsTypeList();
    }

    private void SetGoodsTypeList()
    {
        selectData = null;
        ShowView(Find("GoodsTypeList"));
        SceneObject grid = Find("GoodsTypeList/Panel/Grid");
        List(grid, Fifth, RowsAt(Fifth), (entry, row) =>
        {
            entry.Write("name", LanguageTemplateData.GetString(row.q_labeltxt5));
            entry.Part<Sprite>("icon").SpriteName = row.q_label5_icon;
            if (Helper.GetConfigGoods(row.q_goods) is [var first, ..])
                entry.Part<Sprite>("qualityFrame").SpriteName =
                    GoodsManager.GetPlateIconName(GoodsTemplateData.FindTemplate(first.goodsId)?.s_quality ?? 0);
        });
        if (TakePending(grid, Fifth) is { } wanted) OnGoodsItemEvent(wanted);
    }

    /// <summary>
    /// Finds the recipe by building each name again. First throws without a match, so the entry
    /// must come from the list of the present path.
    /// </summary>
    private void OnGoodsItemEvent(SceneObject entry) =>
        SetComposeUI(RowsAt(Fifth).First(row => NameOf(row, Fifth) == entry.Name));

    private void ResetSelectList()
    {
        UnfoldOnly(null);
        ForgetSubEntry();
        ShowView(Find("SelectTips"));
    }

    /// <summary>While no recipe is chosen, the bench offers those that need nothing more, the open page's first.</summary>
    private void ShowReady(HechengTemplate[] ready)
    {
        GridLayout grid = Find<GridLayout>("SelectTips/Ready");
        // True sorts before false and the sort is stable, so recipes of the open page lead and the
        // menu's order holds within both groups. At most five are shown.
        grid.ShowRows([.. ready.OrderByDescending(row => IsUnderChosen(row, Third)).Take(MostReadyShown)], static (cell, recipe) =>
        {
            // ClickMenu reads this index back as the q_id of the recipe to go to.
            cell.SetIndex(recipe.q_id);
            if (GoalOf(recipe) is not { } goal) return;

            cell.Get<Sprite>()!.SpriteName = GoodsManager.GetPlateIconName(goal.s_quality);
            cell.Find<Sprite>("icon").SpriteName = goal.c_icon;
            cell.Find<Label>("name").ShowNameOf(goal);
        });
        grid.Centre();
        Find("SelectTips/ReadyCaption").SetActive(ready.Length > 0);
    }

    private void GoTo(HechengTemplate recipe)
    {
        // All five keys are set first, because the single call below runs down the levels and each
        // takes its own. The recipe must be in _recipes, or the first level finds no entry.
        for (int level = 0; level < _pending.Length; level++) _pending[level] = KeyOf(recipe, level);
        OnClickSwitchBtnItemEvent(TakePending(Levels[First], First)!);
        // Drops keys that no level took. A recipe with q_label5 of 0 opens at the fourth level, so
        // its fifth key would otherwise linger until a later listing.
        Array.Clear(_pending);
        SetRedPoint();
    }

    /// <summary>
    /// Null folds every branch.
    /// </summary>
    private void UnfoldOnly(SceneObject? open)
    {
        foreach (SceneObject branch in Levels[Third].Children)
        {
            branch.Unfold(branch == open);
            branch.Get<Toggle>()!.Value = branch == open;
            branch.Find("Arrow")!.LocalEuler = new Vector3(0, 0, branch == open ? 180 : 0);
        }
    }

    private void ForgetSubEntry()
    {
        Helper.Instance.SetToggle(selectSubObj?.Get<UICommonItem>()!.trans, false);
        selectSubObj = null;
    }

    private void ShowView(SceneObject shown)
    {
        // Exactly one of the three views stays visible, provided that the caller passes one of
        // them.
        foreach (SceneObject view in (SceneObject[])[Find("SelectTips"), Find("GoodsTypeList"), Content])
        {
            view.SetActiveScale(view == shown);
        }
    }

    private void ClickMenu(string name, SceneObject? entry)
    {
        if (entry is null) return;
        if (name == ReadyRecipe)
        {
            GoTo(_recipes.First(recipe => recipe.q_id == entry.Row()!.Index));
            return;
        }

        // Names without a known prefix give -1, which matches no case below, so such clicks do
        // nothing.
        int level = Array.FindIndex(Prefixes, name.Contains);
        // Runs before the new choice, which lists other branches and may open a recipe of its own;
        // resetting afterwards would hide it.
        if (level is First or Second) ResetSelectList();
        switch (level)
        {
            case First: OnClickSwitchBtnItemEvent(entry); break;
            case Second: OnTopTypeEvent(entry); break;
            // The guarded case has to precede the plain one: a click on an open branch folds it, a
            // click on a shut one opens it.
            case Third when entry.IsUnfolded(): ResetSelectList(); break;
            case Third: OnComposeListItemEvent(entry); break;
            case Fourth:
                // Climbs from the entry over Grid and Tween to its branch. The third key must be
                // right before the recipes below the entry are looked up.
                Note(entry.Parent!.Parent!.Parent!, Third);
                OnComposeListSubItemEvent(entry);
                break;
            case Fifth: OnGoodsItemEvent(entry); break;
        }

        // The marks are narrowed only by the first two keys, so choices further down leave them
        // unchanged.
        if (level is First or Second) SetRedPoint();
    }
}
