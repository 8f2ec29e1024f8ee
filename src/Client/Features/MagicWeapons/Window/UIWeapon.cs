/*
 * Switches between three tabs: the weapons, the formation and the composing. Open asks
 * MagicWeaponManager which one to show, and clicks on the toggles lead to the same ShowPanel,
 * which clears the old tab, moves curType and shows the new one. Where a tab needs weapons and
 * there are none, NoWeapon stands in its place until the roster changes.
 */
namespace Kel;

/// <summary>The window of the magic weapons. The tab that is shown hears the roster's news itself.</summary>
public sealed class UIWeapon : Window
{
    private static readonly Vector3 TabDotPlace = new(20, 50, 0);

    private UIWeaponAtt wa => field ??= Find<UIWeaponAtt>("Panel_weapon");
    private UIWeaponFor wf => field ??= Find<UIWeaponFor>("Panel_formation");
    private UIWeaponCompose wc => field ??= Find<UIWeaponCompose>("Panel_compose");
    private SceneObject[] toggleDic = [];
    private SceneObject NoWeapon => field ??= Find("Panel_unItem");
    /// <summary>
    /// MaxType_Nomarl stands for no tab yet, so the first ClearOldPanel has nothing to clear. Close
    /// leaves the value alone, and the next Open clears that tab once more.
    /// </summary>
    private Magic_Weapon_Type curType = Magic_Weapon_Type.MaxType_Nomarl;

    /// <summary>
    /// Null also while NoWeapon is up, since the panel is then left hidden, and Show has no model
    /// to bring back.
    /// </summary>
    private UIWeaponAtt? WeaponTab => curType == Magic_Weapon_Type.Weapon_Att && wa.Object.IsActiveSelf() ? wa : null;

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        CreateToggle();
        toggleDic[(int)Magic_Weapon_Type.Weapon_Battle].ShowDotWhile(static () => MagicWeaponManager.Instance.LacksMain, TabDotPlace);
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        ResetToggle();
        ShowPanel((Magic_Weapon_Type)MagicWeaponManager.Instance.GetTotalType());
    }

    /// <summary>Another window has hidden it meanwhile, and the model has gone back to its pool.</summary>
    public override void Show(params object?[] args)
    {
        base.Show(args);
        WeaponTab?.ShowWeapon();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        TryInit();
        ClearOldPanel();
        base.Close(showLastWindow, hideBySelf);
    }

    public void ShowPanel(Magic_Weapon_Type tab)
    {
        // Must come before curType changes, as it picks the panel to clear by curType.
        ClearOldPanel();
        curType = tab;
        WeaponLayout.Mark(toggleDic, (int)tab, "Sprite_check");
        ShowCurPanel();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_close") Close();
        else if (Array.IndexOf(toggleDic, obj) is >= 0 and var tab && tab != (int)curType)
            ShowPanel((Magic_Weapon_Type)tab);
    }

    private void CreateToggle() => toggleDic = WeaponLayout.MakeTabs(
        Object, (int)Magic_Weapon_Type.MaxType_Nomarl, static i => $"Toggle_Weapon_{i}", WeaponText.FirstTab, new(585, 204), new(0, -121));

    private void ResetToggle() => WeaponLayout.Mark(toggleDic, toggleDic.Length - 1, "Sprite_lost");

    [Hears(nameof(DelegateManager.OnUserWeaponListChange))]
    private void OnUserWeaponListChange()
    {
        // Matters while the notice is up: the first weapon then brings in the tab that was
        // waiting. A shown tab updates itself.
        if (NoWeapon.IsActiveSelf()) ShowCurPanel();
    }

    private void ShowCurPanel()
    {
        // Composing is left out, so it opens with an empty roster as well.
        bool needsWeapon = curType is Magic_Weapon_Type.Weapon_Att or Magic_Weapon_Type.Weapon_Battle;
        NoWeapon.SetActiveScale(needsWeapon && MagicWeaponManager.Instance.GetAllItem().Count == 0);
        if (NoWeapon.IsActiveSelf()) return;

        switch (curType)
        {
            case Magic_Weapon_Type.Weapon_Att: wa.ShowPanel(); break;
            case Magic_Weapon_Type.Weapon_Battle: wf.ShowPanel(); break;
            case Magic_Weapon_Type.Weapon_Compose: wc.ShowPanel(); break;
        }
    }

    private void ClearOldPanel()
    {
        switch (curType)
        {
            case Magic_Weapon_Type.Weapon_Att: wa.ClearPanel(); break;
            case Magic_Weapon_Type.Weapon_Battle: wf.ClearOldPanel(); break;
            case Magic_Weapon_Type.Weapon_Compose: wc.ClearPanel(); break;
        }

        // Hides all three, whichever was current, so ShowCurPanel starts from none.
        foreach (Window tab in (Window[])[wa, wf, wc]) tab.SetActiveScale(false);
    }
}
