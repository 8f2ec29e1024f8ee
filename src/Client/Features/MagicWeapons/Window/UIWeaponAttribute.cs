/*
 * Fills a window with one weapon's level, experience, power, attributes and skills, and opens the
 * feeding panel inside it. ShowPanel remembers the weapon in data and draws each section.
 * OnUserWeaponChange redraws when the changed id is the remembered one, then passes the change on
 * to the feeding panel if that is open. WeaponLayout lays out the attributes and UISkillShow the
 * skills.
 */
using com.proto;

namespace Kel;

/// <summary>A weapon's level, power, attributes and skills, and the way to feed it.</summary>
public sealed class UIWeaponAttribute : Window
{
    private const int RowsToABar = 4;
    private static readonly Vector3 DotPlace = new(34, 16, 0);

    private Label lab_lv => field ??= Find<Label>("Panel_msg/Label_lv");
    private Slider sli_exp => field ??= Find<Slider>("Panel_msg/Slider_exp");
    private Label lab_exp => field ??= Find<Label>("Panel_msg/Slider_exp/Label_exp");
    private Label lab_fight => field ??= Find<Label>("Panel_msg/Label_fight");
    private SceneObject Attributes => field ??= Find("Panel_att");
    private SceneObject tra_skill => field ??= Find("Panel_skill");
    private SceneObject btn_upgrade => field ??= Find("Panel_msg/Button_upgrade");
    private UIWeaponExp we => field ??= Find<UIWeaponExp>("Panel_msg/Panel_upgrade");
    private ItemAttribute? data;

    public void ShowPanel(ItemAttribute? weapon)
    {
        SetActive(true);
        // A null weapon leaves the window active, with its former content and data untouched.
        if (weapon is null) return;

        data = weapon;
        ShowItemBaseAtt(weapon);
        ShowItemAtt(weapon);
        ShowItemSkill(weapon);
        // The condition reads the field and not the parameter, so the dot follows the weapon shown
        // last.
        btn_upgrade.ShowDotWhile(() => data?.CanRiseNow == true, DotPlace);
    }

    public void OnUserWeaponChange(long id)
    {
        // Before a weapon has been shown, data?.id is null and no id matches.
        if (id != data?.id) return;

        ShowPanel(MagicWeaponManager.Instance.GetItemByID(id));
        if (we.isOpen) we.OnUserWeaponChange(id);
    }

    public void ClearPanel()
    {
        ClearBaseAtt();
        ClearAttList();
        ClearSkillList();

        // Left open, it would show the next character a weapon of this one's.
        if (we.isOpen) we.ClearPanel();
    }

    public void ClearBaseAtt()
    {
        lab_lv.Text = "";
        lab_exp.Text = "";
        lab_fight.Text = "";
        sli_exp.Value = 0;
    }

    public void ClearAttList() => WeaponLayout.ClearAttributes(Attributes);

    public void ClearSkillList() => tra_skill.DestroyChildsPool(destroyAllChildren: true);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_upgrade" && data is not null) we.SetData(data);
    }

    private void ShowItemBaseAtt(ItemAttribute weapon)
    {
        weapon.ShowProgress(lab_lv, sli_exp, lab_exp);
        lab_fight.Text = WeaponText.Power.With(weapon.fight);
    }

    private void ShowItemAtt(ItemAttribute weapon)
    {
        List<(int Type, int Value)> attributes = weapon.Attributes().FindAll(static attribute => attribute.Value != 0);
        // Four attributes fill two lines and share one bar, rounded up: 5 give (5 + 3) / 4 = 2
        // bars, 4 give 1 and none give 0.
        WeaponLayout.ShowAttributes(
            Attributes, attributes, bars: (attributes.Count + RowsToABar - 1) / RowsToABar, left: -60, columnPitch: 125);
    }

    private void ShowItemSkill(ItemAttribute weapon) =>
        UISkillShow.ShowRow(tra_skill, weapon.skillId, scale: 0.7f, pitch: 70);
}
