/*
 * Switches between the page of battle slots and the page that raises the formation, and forwards
 * weapon events to the open one. Slots and Formation give the page that matches curType and null
 * for the other, so the null-conditional calls skip the closed page. Init makes the tabs in the
 * order of the enum's values, which lets an index in toggleDic stand for a page.
 */
namespace Kel;

/// <summary>The tab of the weapons in battle: their slots, and the formation that decides what they pass on.</summary>
public sealed partial class UIWeaponFor : Window
{
    /// <summary>The red point waits for so many spare weapons, whatever the next level costs.</summary>
    private const int SparesForRedPoint = 5;

    private UIWeaponBattle wb => field ??= Find<UIWeaponBattle>("Panel_for_battle");
    private UIWeaponFormation wf => field ??= Find<UIWeaponFormation>("Panel_for_upgrade");
    private SceneObject[] toggleDic = [];
    private Magic_Weapon_Formation curType = Magic_Weapon_Formation.Weapon_Battle;

    private UIWeaponBattle? Slots => curType == Magic_Weapon_Formation.Weapon_Battle ? wb : null;

    /// <summary>
    /// A missing row, or one with a count or quality of 0, gives no red point. Four spares are too
    /// few even where q_num is 3.
    /// </summary>
    private static bool HasSpares =>
        WeaponFormationTemplateData.FindTemplate(MagicWeaponManager.Instance.FormationLv) is { q_num: not 0, q_quality: not 0 } row
            && MagicWeaponManager.Instance.CountSpares(row.q_quality) >= SparesForRedPoint;

    private UIWeaponFormation? Formation => curType == Magic_Weapon_Formation.Weapon_Formation ? wf : null;

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        toggleDic = WeaponLayout.MakeTabs(
            Object,
            (int)Magic_Weapon_Formation.MaxType_Nomarl,
            static i => $"For_Toggle_{i}",
            WeaponText.FirstFormationTab,
            new(156, 236),
            new(115, 0));
        toggleDic[(int)Magic_Weapon_Formation.Weapon_Formation].ShowDotWhile(static () => HasSpares, WeaponLayout.TabDotPlace);
        return base.Init();
    }

    public void ShowPanel()
    {
        SetActive(true);
        // The wanted page is read before the start sequence is reset.
        ShowWeaponMsg((Magic_Weapon_Formation)MagicWeaponManager.Instance.GetSecondaryType());
        MagicWeaponManager.Instance.ResetStartSequence();
    }

    public void ClearOldPanel()
    {
        StopHearing();
        Slots?.ClearPanel();
        Formation?.ClearPanel();
        wb.SetActiveScale(false);
        wf.SetActiveScale(false);
    }

    [Hears(nameof(DelegateManager.OnUserWeaponListChange))]
    public void OnUserWeaponListChange()
    {
        Slots?.OnUserWeaponListChange();
        Formation?.OnUserWeaponListChange();
    }

    [Hears(nameof(DelegateManager.OnBattleWeaponChange))]
    public void OnBattleWeaponChange() => Slots?.OnBattleWeaponChange();

    [Hears(nameof(DelegateManager.OnWeaponFormationLevelUp))]
    public void OnWeaponFormationLevelUp() => Formation?.OnWeaponFormationLevelUp();

    public override void _OnClick(string name, SceneObject? obj)
    {
        // A click on the open page's own tab is ignored, so that page isn't cleared and built
        // again.
        if (Array.IndexOf(toggleDic, obj) is >= 0 and var page && page != (int)curType)
            ShowWeaponMsg((Magic_Weapon_Formation)page);
    }

    private void ShowWeaponMsg(Magic_Weapon_Formation page)
    {
        // This must run while curType still names the old page, because it clears through Slots
        // and Formation. It also stops the hearing, so Hear has to come after it.
        ClearOldPanel();
        Hear();
        curType = page;
        WeaponLayout.Mark(toggleDic, (int)page);
        Slots?.ShowPanel();
        Formation?.ShowPanel();
    }
}
