namespace Kel;

// Lists that hide their cells and use them again, and groups of which one is chosen.
public sealed partial class Helper
{
    /// <summary>Hides all cells, or the one of that name.</summary>
    /// <param name="hideToggle">Switches their toggles off too.</param>
    public void ClearGridChild(SceneObject gridTrans, bool hideToggle, string? clearName = "")
    {
        bool all = string.IsNullOrEmpty(clearName);
        foreach (SceneObject cell in gridTrans.Children)
        {
            if (!all && cell.Name != clearName) continue;

            cell.SetActiveScale(false);
            if (hideToggle) SetToggle(cell.Get<Toggle>(), false);
            if (!all) break;
        }

        ScrollBack(gridTrans);
    }

    /// <summary>Hides the cells from that one on.</summary>
    public void ClearGridChild(SceneObject gridTrans, int index = 0)
    {
        for (int i = Math.Max(index, 0); i < gridTrans.ChildCount; i++) gridTrans.Children[i].SetActiveScale(false);
        ScrollBack(gridTrans);
    }

    /// <summary>Hides all cells and gives them this name, unless it is empty.</summary>
    public void ClearGridChild(SceneObject gridTrans, string? name)
    {
        ClearGridChild(gridTrans);
        if (string.IsNullOrEmpty(name)) return;

        foreach (SceneObject cell in gridTrans.Children) cell.Name = name;
    }

    /// <summary>
    /// Shows the cell at the index, or for -1 the first hidden one; without such a cell it adds an untouched copy of the template.
    /// </summary>
    public SceneObject Instatiate(SceneObject parentTrans, SceneObject instatePref, int index = -1)
    {
        SceneObject? cell = index < 0
            ? parentTrans.Children.FirstOrDefault(static child => !child.IsActiveSelf())
            : parentTrans.Children.ElementAtOrDefault(index);
        if (cell is null)
        {
            cell = instatePref.CloneAfresh(parentTrans);
            cell.SetParentWithLayer(parentTrans);
        }

        cell.SetActiveScale(true);
        return cell;
    }

    /// <param name="parent">The toggles of its other children are switched off when this one is switched on.</param>
    public void SetToggle(Toggle? toggle, bool isToggle = true, SceneObject? parent = null)
    {
        if (!toggle.Exists()) return;

        if (isToggle && parent.Exists())
        {
            foreach (SceneObject child in parent.Children)
            {
                if (child != toggle.Object) SetToggle(child.Get<Toggle>(), false);
            }
        }

        // The toggle itself fades its mark, so that a later click can still bring it back.
        if (isToggle) toggle.Mark.SetActiveScale(true);
        toggle.Value = isToggle;
    }

    /// <summary>Shows or hides the check mark of a <see cref="UICommonItem"/>.</summary>
    /// <param name="parent">The marks of its other children are hidden when this one is shown.</param>
    public void SetToggle(SceneObject? checkTrans, bool isToggle = true, SceneObject? parent = null)
    {
        if (!checkTrans.Exists()) return;

        if (isToggle && parent.Exists())
        {
            foreach (SceneObject item in parent.Children)
            {
                if (item != checkTrans.Parent) item.Get<UICommonItem>()?.trans.SetActiveScale(false);
            }
        }

        checkTrans.SetActiveScale(isToggle);
    }

    /// <summary>Fills a recycling list with so many rows.</summary>
    /// <param name="itemNum">How many cells it starts with.</param>
    public void UpdateLoopScrollView(int length, SceneObject parent, SceneObject item, int itemNum, string itemName,
        Action<SceneObject, int> SetItemData, LoopDirection dir = LoopDirection.Horizontal)
    {
        LoopScrollView list = parent.GetOrAdd<LoopScrollView>();
        list.SetItemData = SetItemData;
        UIManager.Instance.StartRoutine(list.Init(item, Math.Min(itemNum, length), itemName, dir));
        UIManager.Instance.StartRoutine(list.UpdateListItem(length));
    }

    private static void ScrollBack(SceneObject grid)
    {
        if (grid.Parent?.Get<ScrollArea>() is not null) grid.Parent.Get<ResetPanelPosition>()?.InitPanelPos();
    }
}
