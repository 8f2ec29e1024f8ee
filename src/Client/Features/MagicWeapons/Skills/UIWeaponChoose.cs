/*
 * Runs the dialog in which weapons are ticked to be given up for the one in data. ShowPanel hides
 * the weapon model through OnHideWeaponModel and keeps the opener's list; clicks on rows then
 * change that list in place. Button_true sends it round through OnChooseItemChange, after which
 * Dismiss brings the model back and releases the rows.
 */
using com.proto;

namespace Kel;

/// <summary>
/// Ticks the weapons that are to be given up for another's skills. The ticks go straight into the opener's list.
/// </summary>
public sealed class UIWeaponChoose : Window
{
    private WeaponList Weapons => field ??= new WeaponList(Object);
    private ItemAttribute? data;
    private List<long> chooseList = [];

    public void ShowPanel(ItemAttribute? weapon, List<long>? chosen)
    {
        SetActive(weapon is not null);
        if (weapon is null) return;

        DelegateManager.OnHideWeaponModel?.Invoke(false);
        data = weapon;
        chooseList = chosen ?? chooseList;
        ShowItem();
    }

    public void ShowItem()
    {
        if (data is null) return;

        Weapons.Show(MagicWeaponManager.Instance.GetIdenticalModelIdByModelId(data.modelId, data.id));
        Weapons.Check(chooseList.Contains);
    }

    public void ClearPanel() => Weapons.Release();

    /// <summary>Goes away without a word about the choice.</summary>
    public void Dismiss()
    {
        // UIWeaponSkill.ClearPanel calls this whether or not the dialog is up, so a hidden one
        // must not raise the model event.
        if (!Object.IsActiveSelf()) return;

        DelegateManager.OnHideWeaponModel?.Invoke(true);
        ClearPanel();
        SetActive(false);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_true")
        {
            DelegateManager.OnChooseItemChange?.Invoke(chooseList);
            Dismiss();
        }
        else if (WeaponList.Clicked(name, obj) is { } clicked && data is not null)
        {
            // Removal is tested before the limit, so with a SkillRoom of 3 and three ticks a
            // ticked row can still be cleared.
            if (chooseList.Contains(clicked.id)) chooseList.Remove(clicked.id);
            else if (chooseList.Count >= data.SkillRoom) WeaponText.NoSkillRoom.Toast();
            else chooseList.Add(clicked.id);

            Weapons.Check(chooseList.Contains);
        }
    }
}
