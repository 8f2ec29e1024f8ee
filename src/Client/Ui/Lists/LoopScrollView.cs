using System.Collections;

namespace Kel;

public enum LoopDirection
{
    Horizontal = 0,
    Vertical = 1,
}

/// <summary>On a <c>List</c> element: a recycling list whose cells are named after the row that they show.</summary>
public sealed partial class LoopScrollView : Component
{
    /// <summary>Fills a cell with the row of that index.</summary>
    public Action<SceneObject, int>? SetItemData;

    private string _itemName = "";

    private RecyclingList List => Object.GetOrAdd<RecyclingList>();

    /// <summary>
    /// Starts with <paramref name="itemNum"/> rows, whose cells are the list's children or clones of the item.
    /// </summary>
    public IEnumerator Init(SceneObject item, int itemNum, string itemName, LoopDirection dir)
    {
        _itemName = itemName;
        List.Prototype = item;
        Object.GetAbove<ScrollArea>()?.Direction = dir == LoopDirection.Vertical ? Orientation.Vertical : Orientation.Horizontal;
        yield return UpdateListItem(itemNum);
    }

    /// <summary>Sets the number of rows and goes back to the first.</summary>
    public IEnumerator UpdateListItem(int itemCount)
    {
        List.Show(0, Fill);
        List.Show(itemCount, Fill);
        List.ScrollTo(0);
        yield break;
    }

    /// <summary>Sets the number of rows, and stays at the row that the player has scrolled to.</summary>
    internal void Recount(int itemCount) => List.Show(itemCount, Fill);

    private void Fill(SceneObject cell, int index)
    {
        cell.Name = _itemName + index;
        SetItemData?.Invoke(cell, index);
    }
}
