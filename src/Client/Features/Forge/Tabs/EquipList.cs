namespace Kel;

/// <summary>
/// The list of equipment on a tab's left. While it is empty it says so, in place of the tab's right side.
/// </summary>
internal sealed class EquipList(UIController tab)
{
    public const string CellName = "equipItem";

    private const int PooledRows = 6;

    private readonly SceneObject curGrid = tab.Find("EquipList/Panel_Equip/Grid");
    private readonly SceneObject equipItemPrefab =
        tab.Object.Find("EquipList/Panel_Equip/EquipItem") ?? tab.Find("EquipList/Panel_Equip/Grid/EquipItem");

    /// <summary>What it shows. A piece may be put on and keep its place in the list.</summary>
    private (long Id, bool IsWorn)[] _listed = [];

    /// <summary>What is worn in the slots that can be forged.</summary>
    public static IEnumerable<Goods> Worn => Player.MainPlayer.Equipment.Values.Where(IsForgeable);

    /// <summary>The cells that show an item.</summary>
    public UIEquipItem[] Cells =>
        [.. curGrid.Children.Where(cell => cell.IsActiveSelf()).Select(cell => cell.Get<UIEquipItem>()!)];

    /// <summary>What is worn and then the bag's equipment, each marked as the one or the other.</summary>
    public static IEnumerable<Goods> WornAndCarried()
    {
        Player role = Player.MainPlayer;
        foreach (Goods item in role.Equipment.Values.Concat(role.PackegGoods))
        {
            if (item.GoodsBaseInfo?.Type != GoodsKind.Equipment || !IsForgeable(item)) continue;

            item.isEquip = role.GetEquip(item.ID) is not null;
            yield return item;
        }
    }

    /// <summary>Whether it still shows these. Pieces are put on, won and taken apart while the forge is open.</summary>
    public bool IsUpToDate(IEnumerable<Goods> items) => items.Select(Entry).SequenceEqual(_listed);

    /// <summary>One cell for each item, none of them chosen.</summary>
    public void Show(IEnumerable<Goods> items, bool isEquip)
    {
        _listed = [.. items.Select(Entry)];
        curGrid.ShowCells(equipItemPrefab, items, (cell, item) =>
        {
            cell.Name = CellName;
            cell.Get<Toggle>()!.Value = false;
            cell.Get<UIEquipItem>()!.SetData(item, isEquip);
        });
        ShowEmpty(Cells.Length == 0);
        curGrid.ScrollToStart();
    }

    /// <summary>A recycling list, whose cells are named after their rows.</summary>
    public void Show(OrderedDictionary<long, Goods> items, Func<int> chosenRow)
    {
        Helper.Instance.UpdateLoopScrollView(items.Count, curGrid, equipItemPrefab, PooledRows, CellName, (cell, index) =>
        {
            if (index >= items.Count) return;

            Goods item = items.GetAt(index).Value;
            cell.Get<Toggle>()!.Value = index == chosenRow();
            cell.GetOrAdd<UIEquipItem>().SetData(item, item.isEquip);
        }, LoopDirection.Vertical);
        _listed = [.. items.Values.Select(Entry)];
        ShowEmpty(items.Count == 0);
    }

    public static void Refill(OrderedDictionary<long, Goods> list, IEnumerable<Goods> items)
    {
        list.Clear();
        foreach (Goods item in items) list.TryAdd(item.ID, item);
    }

    /// <summary>The recycling list's items have become others. It stays where the player has scrolled it.</summary>
    public void Follow(OrderedDictionary<long, Goods> items)
    {
        curGrid.Get<LoopScrollView>()!.Recount(items.Count);
        _listed = [.. items.Values.Select(Entry)];
        ShowEmpty(items.Count == 0);
    }

    /// <summary>The cell of that slot, or else the first, in view.</summary>
    public UIEquipItem? CellOf(int slot)
    {
        UIEquipItem[] cells = Cells;
        UIEquipItem? found = Array.Find(cells, cell => cell.goodsData?.q_Equiptype == slot) ?? cells.FirstOrDefault();
        found?.Object.GetAbove<ScrollArea>()!.ScrollIntoView(found.Object);
        return found;
    }

    public void Redraw()
    {
        foreach (UIEquipItem cell in Cells) cell.UpdateUI();
    }

    public void Hide() => Helper.Instance.ClearGridChild(curGrid, hideToggle: true);

    private static (long Id, bool IsWorn) Entry(Goods item) => (item.ID, Player.MainPlayer.GetEquip(item.ID) is not null);

    private static bool IsForgeable(Goods item) =>
        (EquipPos)item.Slot() is not (EquipPos.EXP_BEAD or EquipPos.EXP_Baby or EquipPos.Wedding_Ring);

    private void ShowEmpty(bool isEmpty)
    {
        tab.Find("NoEquipLabel").SetActiveScale(isEmpty);
        tab.Find("EquipDetail").SetActiveScale(!isEmpty);
    }
}
