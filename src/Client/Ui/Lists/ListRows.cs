namespace Kel;

/// <summary>Short lists whose first child is the model of all rows.</summary>
public static class ListRows
{
    /// <summary>Shows one row for each item, with the item's place as its <see cref="UICommonItem.Index"/>, and lays them out.</summary>
    public static void ShowRows<T>(this GridLayout grid, IReadOnlyList<T> items, Action<UICommonItem, T> fill)
    {
        SceneObject list = grid.Object;
        while (list.ChildCount < items.Count) list.Children[0].Clone(list);
        for (int i = 0; i < list.ChildCount; i++)
        {
            list.Children[i].SetActive(i < items.Count);
            if (i >= items.Count) continue;

            UICommonItem row = list.Children[i].GetOrAdd<UICommonItem>();
            row.SetIndex(i);
            fill(row, items[i]);
        }

        grid.Arrange();
    }

    /// <summary>Gives a dialog the height at which its list shows that many rows, and scrolls the list to its start.</summary>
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
