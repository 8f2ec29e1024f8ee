/*
 * Shows one weapon at a time and keeps its record in data. ShowPanel stores the record and redraws
 * each section from it; OnUserWeaponChange does so again when that weapon changes, and passes the
 * news on to the feeding panel if it is open. Init binds the labels and holders, so it has to run
 * before anything is shown or cleared.
 */
using com.proto;

namespace Kel;

/// <summary>A weapon's level, power, attributes and skills, and the way to feed it.</summary>
public sealed class UIWeaponAttribute : Window
{
    private const int RowsToABar = 4;

    private Label lab_lv = null!; // bound in Init
    private Slider sli_exp = null!;
    private Label lab_exp = null!;
    private Label lab_fight = null!;
    private SceneObject _attributes = null!;
    private SceneObject tra_skill = null!;
    private SceneObject btn_upgrade = null!;
    private UIWeaponExp we = null!;
    private ItemAttribute? data;

    public override bool Init()
    {
        lab_lv = Find<Label>("Panel_msg/Label_lv");
        sli_exp = Find<Slider>("Panel_msg/Slider_exp");
        lab_exp = Find<Label>("Panel_msg/Slider_exp/Label_exp");
        lab_fight = Find<Label>("Panel_msg/Label_fight");
        _attributes = Find("Panel_att");
        tra_skill = Find("Panel_skill");
        btn_upgrade = Find("Panel_msg/Button_upgrade");
        we = Find<UIWeaponExp>("Panel_msg/Panel_upgrade");
        return base.Init();
    }

    public void ShowPanel(ItemAttribute? weapon)
    {
        SetActive(true);
        // Null only activates the panel: the texts, the rows and data stay as they were.
        if (weapon is null) return;

        data = weapon;
        ShowItemBaseAtt(weapon);
        ShowItemAtt(weapon);
        ShowItemSkill(weapon);
        ShowRedPoint(weapon);
    }

    public void OnUserWeaponChange(long id)
    {
        // While no weapon has been shown, data?.id is null and equals no id, so the news is
        // dropped.
        if (id != data?.id) return;

        // Fetched anew, because the manager's AddItem puts the new record in the place of the old
        // one, and data would still point to the old.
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

    public void ClearBaseAtt() => (lab_lv.Text, lab_exp.Text, lab_fight.Text, sli_exp.Value) = ("", "", "", 0);

    public void ClearAttList() => WeaponLayout.ClearAttributes(_attributes);

    public void ClearSkillList() => tra_skill.DestroyChildsPool(destroyAllChildren: true);

    public override void _OnClick(string name, SceneObject? obj)
    {
        // The feeding panel needs a weapon, so the button does nothing until one has been shown.
        if (name == "Button_upgrade" && data is not null) we.SetData(data);
    }

    private void ShowItemBaseAtt(ItemAttribute weapon)
    {
        weapon.ShowProgress(lab_lv, sli_exp, lab_exp);
        lab_fight.Text = WeaponText.Power.With(weapon.fight);
    }

    private void ShowItemAtt(ItemAttribute weapon)
    {
        // Zeros go before the bars are counted, or there would be bars for rows that aren't shown.
        List<(int Type, int Value)> attributes = weapon.Attributes().FindAll(static attribute => attribute.Value != 0);
        // Rounds up to whole bars of four rows: 4 attributes give 7 / 4 = 1, 5 give 8 / 4 = 2, and
        // none give 0.
        WeaponLayout.ShowAttributes(_attributes, attributes, bars: (attributes.Count + RowsToABar - 1) / RowsToABar, left: -60, columnPitch: 125);
    }

    private void ShowItemSkill(ItemAttribute weapon) => UISkillShow.ShowRow(tra_skill, weapon.skillId, scale: 0.7f, pitch: 70);

    private void ShowRedPoint(ItemAttribute weapon) => Helper.Instance.SetRedPointShow(btn_upgrade, 34, 16, 0, weapon.CanRiseNow);
}
