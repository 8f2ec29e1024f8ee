namespace Kel;

/// <summary>
/// Short lists, which have an object for each of their rows. Long ones recycle theirs: see
/// <see cref="LoopScrollView"/>.
/// </summary>
public static class ListRows
{
    /// <summary>
    /// Shows one row for each item, with the item's place as its <see cref="UICommonItem.Index"/>, and lays them out.
    /// The list's first child is the model of all rows.
    /// </summary>
    public static void ShowRows<T>(this ChildLayout layout, IReadOnlyList<T> items, Action<UICommonItem, T> fill)
    {
        SceneObject list = layout.Object;
        while (list.ChildCount < items.Count) list.Children[0].CloneAfresh(list);
        for (int i = 0; i < list.ChildCount; i++)
        {
            list.Children[i].SetActive(i < items.Count);
            if (i >= items.Count) continue;

            UICommonItem row = list.Children[i].GetOrAdd<UICommonItem>();
            row.SetIndex(i);
            fill(row, items[i]);
        }

        layout.Arrange();
    }

    /// <summary>Like <see cref="ShowRows"/>, and goes back to the top.</summary>
    public static void ShowRowsFromStart<T>(this GridLayout grid, IReadOnlyList<T> items, Action<UICommonItem, T> fill)
    {
        grid.ShowRows(items, fill);
        grid.ScrollToStart();
    }

    /// <summary>
    /// Shows one copy of a model, which may lie anywhere, for each item, and lays them out. The other
    /// children are hidden by scale.
    /// </summary>
    public static void ShowCells<T>(this SceneObject list, SceneObject model, IEnumerable<T> items, Action<SceneObject, T> fill)
    {
        int count = 0;
        foreach (T item in items) fill(Helper.Instance.Instatiate(list, model, count++), item);
        Helper.Instance.ClearGridChild(list, count);
        list.Arrange();
    }

    /// <inheritdoc cref="ShowCells{T}(SceneObject, SceneObject, IEnumerable{T}, Action{SceneObject, T})"/>
    public static void ShowCells<T>(this ChildLayout layout, SceneObject model, IEnumerable<T> items, Action<SceneObject, T> fill) =>
        layout.Object.ShowCells(model, items, fill);

    /// <summary>So many copies that all look the same, such as stars or the shelves behind a list.</summary>
    public static void ShowCopies(this ChildLayout layout, SceneObject model, int count) =>
        layout.ShowCells(model, Enumerable.Range(0, Math.Max(0, count)), static (_, _) => { });

    public static void Arrange(this SceneObject list) => list.Get<ChildLayout>()?.Arrange();

    /// <summary>Lays a row of cells out around its own origin.</summary>
    public static void Centre(this GridLayout grid)
    {
        SceneObject[] shown = [.. grid.Object.Children.Where(static cell => cell.IsActiveSelf())];
        grid.Arrange();
        if (shown is not [var first, ..]) return;

        float middle = (first.LocalPosition.X + shown[^1].LocalPosition.X) / 2;
        grid.Object.LocalPosition = grid.Object.LocalPosition with { X = -middle };
    }

    /// <summary>The row that a clicked object is, or lies in.</summary>
    public static UICommonItem? Row(this SceneObject? clicked) => clicked?.GetAbove<UICommonItem>();

    public static void ScrollToStart(this SceneObject list) => list.GetAbove<ScrollArea>()!.ResetToStart();

    public static void ScrollToStart(this Component list) => list.Object.ScrollToStart();

    /// <summary>Lets a row that scrolls sideways glide on from its start, but not beyond its last cell.</summary>
    public static void GlideTo(this GridLayout row, float distance, int cells, float strength = 8)
    {
        ScrollArea scroll = row.Object.GetAbove<ScrollArea>()!;
        float most = Math.Max(0, cells * row.CellWidth - scroll.Get<ClipPanel>()!.Size.X);
        scroll.Stop();
        scroll.Get<Spring>()!.MoveTo(
            scroll.Object.LocalPosition + Vector3.UnitX * (scroll.Distance - Math.Clamp(distance, 0, most)), strength);
    }

    /// <summary>
    /// Gives a dialog the height at which its list shows that many rows, and scrolls the list to its start.
    /// </summary>
    public static void FitRows(this GrowingBox box, GridLayout grid, float rows)
    {
        ScrollArea scroll = grid.Object.GetAbove<ScrollArea>()!;
        float more = rows * grid.CellHeight - scroll.Get<ClipPanel>()!.Size.Y;
        box.Height += more;

        // The view grows about its middle, and the rows hang from its top.
        grid.Object.LocalPosition += new Vector3(0, more / 2, 0);
        scroll.ResetToStart();
    }
}
