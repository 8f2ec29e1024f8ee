/*
 * Joins the weapon list to a model view and two pages, the attributes and the skills. ShowPanel
 * starts hearing events and picks the weapon and page that MagicWeaponManager asks for; ClearPanel
 * stops hearing and lets go of the rows and the model. A choice of weapon runs through curItemId:
 * ShowItem makes sure that it exists, ShowWeapon reads data from it, and ShowCurPanel hands data
 * to the page, so they run in that order. Events that concern a page are passed on if that page is
 * current.
 */
using com.proto;

namespace Kel;

/// <summary>The list of weapons, and the chosen one with its attributes or its skills.</summary>
public sealed class UIWeaponAtt : Window
{
    private WeaponList WeaponRows => field ??= new WeaponList(Find("Panel_item"));
    private Label lab_name => field ??= Find<Label>("Label_name");
    private ModelView tra_model => field ??= Find<ModelView>("Sprite_model_bg");
    private UIWeaponAttribute wa => field ??= Find<UIWeaponAttribute>("Panel_weapon_att");
    private UIWeaponSkill ws => field ??= Find<UIWeaponSkill>("Panel_weapon_skill");
    private SceneObject[] toggleDic = [];
    /// <summary>
    /// After OnChooseItemChange this is the very list that UIWeaponSkill holds, so clearing it
    /// there clears it here. Before that, and after a click on another weapon, it is a separate
    /// empty one.
    /// </summary>
    private List<long> chooseList = [];
    private Magic_Weapon_Att curType = Magic_Weapon_Att.MaxType_Nomarl;
    /// <summary>
    /// The chosen weapon, or 0 for none. It may be ahead of data, which follows in ShowWeapon.
    /// </summary>
    private long curItemId;
    private ItemAttribute? data;

    private static MagicWeaponManager Weapons => MagicWeaponManager.Instance;

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        toggleDic = WeaponLayout.MakeTabs(
            Object,
            (int)Magic_Weapon_Att.MaxType_Nomarl,
            static i => $"Att_Toggle_{i}",
            WeaponText.FirstWeaponTab,
            new(156, 235),
            new(115, 0));
        toggleDic[(int)Magic_Weapon_Att.Weapon_Skill].ShowDotWhile(
            () => data?.CanLearnNow(chooseList.Count) == true, WeaponLayout.TabDotPlace);
        return base.Init();
    }

    public void ShowPanel()
    {
        SetActive(true);
        Hear();
        // The dialog may have hidden the model and been dismissed after this tab stopped hearing,
        // so the view is turned on here.
        OnHideWeaponModel(true);
        curItemId = Weapons.GetDetailedTarget();
        ShowItem();
        ShowWeapon();
        WeaponRows.ScrollToTop();
        ShowWeaponMsg((Magic_Weapon_Att)Weapons.GetSecondaryType());
        // Comes last, once the target and the page have been read from the manager.
        Weapons.ResetStartSequence();
    }

    public void ClearPanel()
    {
        StopHearing();
        curItemId = 0;
        data = null;
        ClearModel();
        ClearOldPanel();
        WeaponRows.Release();
    }

    /// <summary>Rebuilds the list. The first weapon takes the place of a chosen one that isn't there.</summary>
    public void ShowItem()
    {
        List<ItemAttribute> weapons = Weapons.GetAllItem();
        // Keeps the choice while its weapon exists. With an empty roster the id becomes 0, and
        // ShowWeapon then clears the name and model.
        if (Weapons.GetItemByID(curItemId) is null) curItemId = weapons.FirstOrDefault()?.id ?? 0;
        WeaponRows.Show(weapons, weapon => weapon.CanLearnNow(chooseList.Count) || weapon.CanRiseNow);
    }

    public void ShowWeapon()
    {
        WeaponRows.Check(id => id == curItemId);
        data = Weapons.GetItemByID(curItemId);
        if (data?.Goods is not { } goods)
        {
            ClearModel();
            return;
        }

        // Goods without a model still show their name.
        if (goods.c_artModelid == 0) tra_model.Clear();
        else tra_model.Show(ModelTemplateData.GetModelName(goods.c_artModelid), EModelUIType.EMUIT_Weapon);

        lab_name.Text = goods.DisplayName;
    }

    [Hears(nameof(DelegateManager.OnUserWeaponListChange))]
    public void OnUserWeaponListChange()
    {
        ShowItem();
        // Compared before ShowWeapon replaces data. If 11 is gone and ShowItem has moved on to 12,
        // the page is built anew; if 11 is still there, the page is left alone, which also keeps
        // the chosen list from being emptied by UIWeaponSkill.ShowPanel.
        bool isAnother = data?.id != curItemId;
        ShowWeapon();
        if (isAnother) ShowWeaponMsg(curType);
    }

    [Hears(nameof(DelegateManager.OnUserWeaponChange))]
    public void OnUserWeaponChange(long id)
    {
        ShowItem();
        // The rows are rebuilt for any weapon, as their dots may change, but the details belong to
        // the chosen one.
        if (id != curItemId) return;

        ShowWeapon();
        if (curType == Magic_Weapon_Att.Weapon_Att) wa.OnUserWeaponChange(id);
        // Ends in UIWeaponSkill.ClearPanel, so after an upgrade the choice starts again from
        // nothing.
        if (curType == Magic_Weapon_Att.Weapon_Skill) ws.OnUserWeaponChange(id);
    }

    [Hears(nameof(DelegateManager.OnChooseItemChange))]
    public void OnChooseItemChange(List<long> chosen)
    {
        if (curType == Magic_Weapon_Att.Weapon_Skill) ws.OnChooseItemChange(chosen);

        chooseList = chosen;
        // Refreshes the list for the new count. The chosen weapon is normally unchanged, so the
        // skill page isn't reopened.
        OnUserWeaponListChange();
    }

    [Hears(nameof(DelegateManager.OnWeaponSkillChange))]
    public void OnWeaponSkillChange(List<int> types)
    {
        if (curType == Magic_Weapon_Att.Weapon_Skill) ws.OnWeaponSkillChange(types);
    }

    [Hears(nameof(DelegateManager.OnHideWeaponModel))]
    public void OnHideWeaponModel(bool isShown) => tra_model.SetActiveScale(isShown);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (Array.IndexOf(toggleDic, obj) is >= 0 and var page && page != (int)curType)
        {
            ShowWeaponMsg((Magic_Weapon_Att)page);
        }
        else if (WeaponList.Clicked(name, obj) is { } clicked && clicked.id != curItemId)
        {
            // What was chosen was meant for the weapon before.
            curItemId = clicked.id;
            chooseList = [];
            ShowItem();
            ShowWeapon();
            // Needs the data that ShowWeapon has just read; earlier it would show the weapon
            // before.
            ShowCurPanel();
        }
    }

    private void ClearModel()
    {
        lab_name.Text = "";
        tra_model.Clear();
    }

    private void ShowWeaponMsg(Magic_Weapon_Att page)
    {
        // Goes before curType changes, because it clears the page that curType names.
        ClearOldPanel();
        curType = page;
        WeaponLayout.Mark(toggleDic, (int)page);
        ShowCurPanel();
    }

    private void ShowCurPanel()
    {
        if (curType == Magic_Weapon_Att.Weapon_Att) wa.ShowPanel(data);
        else if (curType == Magic_Weapon_Att.Weapon_Skill) ws.ShowPanel(data);
    }

    private void ClearOldPanel()
    {
        if (curType == Magic_Weapon_Att.Weapon_Att) wa.ClearPanel();
        else if (curType == Magic_Weapon_Att.Weapon_Skill) ws.ClearPanel();

        wa.SetActiveScale(false);
        ws.SetActiveScale(false);
    }
}
