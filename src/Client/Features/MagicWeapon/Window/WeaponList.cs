using com.proto;

namespace Kel;

/// <summary>A scrolled column of weapons. A weapon keeps its cell for as long as it is listed.</summary>
/// <param name="owner">Has the template of a cell, the scroll view and the note for an empty list.</param>
internal sealed class WeaponList(SceneObject owner, float top = 201, float pitch = 90)
{
    private const string CellName = "Item_Weapon";

    private readonly Dictionary<long, Item_Weapon> itemDic = [];
    private readonly SceneObject obj_item = owner.Find("Sprite_item")!;
    private readonly ScrollArea _scroll = owner.Part<ScrollArea>("ScrollView_item");

    public Item_Weapon this[long id] => itemDic[id];

    /// <summary>The weapon of the clicked object, if that is a cell.</summary>
    public static ItemAttribute? Clicked(string name, SceneObject? clicked) => name.Contains(CellName) ? clicked?.Get<Item_Weapon>()?.data : null;

    public void Show(List<ItemAttribute> weapons)
    {
        foreach (long id in itemDic.Keys.Except(weapons.Select(weapon => weapon.id)).ToArray())
        {
            itemDic[id].Object.Destroy();
            itemDic.Remove(id);
        }

        // On its way into a slot or out of one, a weapon is in both of the roster's lists.
        foreach ((int place, ItemAttribute weapon) in weapons.DistinctBy(weapon => weapon.id).Index())
        {
            if (!itemDic.TryGetValue(weapon.id, out Item_Weapon? cell))
                itemDic[weapon.id] = cell = WeaponLayout.Copy(obj_item, _scroll.Object, $"{CellName}_{weapon.modelId}").Get<Item_Weapon>()!;

            cell.SetData(weapon.id);
            (cell.Object.LocalPosition, cell.Object.SiblingIndex) = (new Vector3(0, top - pitch * place, 0), place);
        }

        owner.Find("Empty").SetActiveScale(weapons.Count == 0);
    }

    public void Check(Func<long, bool> isChosen)
    {
        foreach ((long id, Item_Weapon cell) in itemDic) cell.SetCheck(isChosen(id));
    }

    public void ScrollToTop() => _scroll.ResetToStart();

    public void Release()
    {
        foreach (Item_Weapon cell in itemDic.Values) cell.RemoveIW();
    }
}
