/*
 * Shows one cell and one line of text for each passive skill of the weapon in data, and gathers
 * the weapons to be spent on raising them. Button_choose opens the dialog with chooseList itself;
 * the confirmed list returns through OnChooseItemChange, and Button_upgrade sends it to
 * MagicWeaponManager. UIWeaponAtt passes on the events, and a change of the weapon leads through
 * ShowPanel, which drops the choice and draws everything again.
 */
using com.proto;

namespace Kel;

/// <summary>A weapon's passive skills, which rise when others of its kind are given up for it.</summary>
public sealed class UIWeaponSkill : Window
{
    private const int RiseEffect = 3028;
    private const float Pitch = 70;

    /// <summary>
    /// Keyed by q_skilltype, which stays the same while the level rises, so a cell outlives an
    /// upgrade and OnWeaponSkillChange can find it.
    /// </summary>
    private readonly Dictionary<int, UISkillShow> skillDic = [];

    private SceneObject obj_skill => field ??= Find("Sprite_skill");
    private SceneObject tra_skill => field ??= Find("Panel_skill");
    private SceneObject tra_item => field ??= Find("Panel_item");
    private Label lab_num => field ??= Find<Label>("Label_num");
    private SceneObject btn_upgrade => field ??= Find("Button_upgrade");
    private UIWeaponChoose wc => field ??= Find<UIWeaponChoose>("Panel_choose");
    private SceneObject Button_Choose => field ??= Find("Button_choose");
    private GridLayout Descriptions => field ??= Find<GridLayout>("Descriptions");
    private ItemAttribute? data;

    /// <summary>Shared with the dialog and with the tab.</summary>
    public List<long> chooseList { get; private set; } = [];

    public void ShowPanel(ItemAttribute? weapon)
    {
        SetActive(true);
        if (weapon is null) return;

        ClearPanel();
        data = weapon;
        ShowSkill();
    }

    public void ClearPanel()
    {
        data = null;
        // Empties the list in place, so whoever holds the same list, such as the tab after a
        // confirmed choice, sees a count of 0 too.
        chooseList.Clear();
        wc.Dismiss();
        ShowChoose();
    }

    public void OnUserWeaponChange(long id) => ShowPanel(MagicWeaponManager.Instance.GetItemByID(id));

    public void OnChooseItemChange(List<long> chosen)
    {
        chooseList = chosen;
        ShowChoose();
        ShowSkill();
    }

    public void OnWeaponSkillChange(List<int> types)
    {
        foreach (UISkillShow cell in types.Where(skillDic.ContainsKey).Select(type => skillDic[type]))
            UIManager.Instance.PlayUIEffect(RiseEffect, cell.Object, cell.Get<Widget>());
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (data is null) return;

        if (name == "Button_choose") wc.ShowPanel(data, chooseList);
        else if (name == "Button_upgrade")
            MagicWeaponManager.Instance.OnReqWeaponSkillUpLevelMessage(data.id, chooseList);
    }

    private void ShowSkill()
    {
        if (data is null) return;

        PassiveSkillTemplate[] skills = [.. data.Skills];
        // Cells of types that this weapon lacks go first. With cells for 5 and 7 and a weapon with
        // 7 and 9, 5 is destroyed, 7 is kept and 9 is made below. ToArray settles the stale types
        // before the loop takes entries out of the dictionary.
        foreach (int type in skillDic.Keys.Except(skills.Select(skill => skill.q_skilltype)).ToArray())
        {
            skillDic[type].Object.Destroy();
            skillDic.Remove(type);
        }

        foreach ((int place, PassiveSkillTemplate skill) in skills.Index())
        {
            // Places count from 0, so the third skill stands at x = 140.
            CreateSkill(skill).LocalPosition = new Vector3(Pitch * place, 0, 0);
        }

        Descriptions.ShowRows(skills, static (row, skill) => row.Get<Label>()!.Text = WeaponLayout.SkillLine(skill));
        // The condition reads data and chooseList each time it runs, so it follows a later choice
        // and is false once data is null.
        Button_Choose.ShowDotWhile(() => data?.CanLearnNow(chooseList.Count) == true, new Vector3(37, 37, 0));
    }

    private SceneObject CreateSkill(PassiveSkillTemplate skill)
    {
        if (!skillDic.TryGetValue(skill.q_skilltype, out UISkillShow? cell))
            skillDic[skill.q_skilltype] = cell = WeaponLayout.Copy(obj_skill, tra_skill, "Item_weapon").Get<UISkillShow>()!;

        cell.SetData(skill.q_skillid, locked: false);
        cell.Find<Label>("Label_lv").Text = skill.q_skilllevel < skill.q_max_level
            ? WeaponText.Level.With(skill.q_skilllevel)
            : WeaponText.TopLevel.Format();
        return cell.Object;
    }

    private void ShowChoose()
    {
        tra_item.DestroyChildsPool(destroyAllChildren: true);
        bool isChosen = chooseList.Count > 0;
        lab_num.Text = isChosen ? WeaponText.Chosen.With(chooseList.Count) : WeaponText.ChooseWeapons.Format();
        btn_upgrade.Offer(() => Readiness.When(chooseList.Count > 0, NotReadyText.NothingChosen));
        Button_Choose.Part<Sprite>("Icon").SpriteName = isChosen ? data?.Goods?.c_icon ?? "" : "";
    }
}
