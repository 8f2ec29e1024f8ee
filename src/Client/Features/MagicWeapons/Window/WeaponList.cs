using com.proto;

namespace Kel;

/// <summary>A scrolled column of weapons.</summary>
/// <param name="owner">Has the scroll view and the note for an empty list.</param>
internal sealed class WeaponList(SceneObject owner)
{
    private const string CellName = "Item_Weapon";
    private static readonly Vector3 DotPlace = new(114, 32, 0);

    private readonly RecyclingList _cells = owner.Part<RecyclingList>("ScrollView_item/List");
    private ItemAttribute[] _weapons = [];
    private Func<long, bool> _isChosen = static _ => false;

    /// <summary>The weapon of the clicked object, if that is a cell.</summary>
    public static ItemAttribute? Clicked(string name, SceneObject? clicked) =>
        name.Contains(CellName) ? clicked?.Get<Item_Weapon>()?.data : null;

    /// <param name="isMarked">Says which weapons have a red point.</param>
    public void Show(List<ItemAttribute> weapons, Func<ItemAttribute, bool>? isMarked = null)
    {
        // On its way into a slot or out of one, a weapon is in both of the roster's lists.
        _weapons = [.. weapons.DistinctBy(weapon => weapon.id)];
        _cells.Show(_weapons.Length, (cell, place) =>
        {
            ItemAttribute weapon = _weapons[place];
            cell.Name = $"{CellName}_{weapon.modelId}";
            Item_Weapon row = cell.Get<Item_Weapon>()!;
            row.SetData(weapon.id);
            row.SetCheck(_isChosen(weapon.id));
            cell.ShowDotWhile(() => isMarked?.Invoke(weapon) == true, DotPlace);
        });
        owner.Find("Empty").SetActiveScale(weapons.Count == 0);
    }

    public void Check(Func<long, bool> isChosen)
    {
        _isChosen = isChosen;
        for (int place = 0; place < _weapons.Length; place++)
        {
            _cells.CellOf(place)?.Get<Item_Weapon>()!.SetCheck(isChosen(_weapons[place].id));
        }
    }

    public void ScrollToTop() => _cells.ScrollTo(0);

    public void Release()
    {
        foreach (SceneObject cell in _cells.Object.Children) cell.Get<Item_Weapon>()!.RemoveIW();
    }
}
