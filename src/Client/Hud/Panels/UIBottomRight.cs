namespace Kel;

/// <summary>The corner of the player's actions: the main menu's button, and what stands on the skill buttons.</summary>
public sealed class UIBottomRight : UIController
{
    /// <summary>The skill of each button, from the normal attack on; 0 for none.</summary>
    public int[] SkillIds { get; } = new int[(int)HotKetType.Skill_6 + 1];

    /// <summary>The skills that the server has taken away for now.</summary>
    public HashSet<int> BarredSkills { get; } = [];

    /// <summary>The button that is held down to repeat its skill.</summary>
    public HotKetType? HeldSkill { get; set; }

    public bool ShowsAutoFight { get; private set; }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        HideFountionUI();
        SetSkillData();
    }

    public override void Clear() => BarredSkills.Clear();

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "btn_bMainMenu") ClickBtnMainMenu();
    }

    public void ClickBtnMainMenu()
    {
        if (WindowMain.Instance is not { } main) return;

        main.SetSubPanelActive(!main.IsSubPanelActive(MainSubPanel.UIFountionBtnList), MainSubPanel.UIFountionBtnList);
    }

    public void HideFountionUI() => WindowMain.Instance?.SetSubPanelActive(false, MainSubPanel.UIFountionBtnList);

    public void SetSkillData()
    {
        for (int slot = 0; slot < SkillIds.Length; slot++) SkillIds[slot] = Player.MainPlayer.GetHotkey((HotKetType)slot);
    }

    public void UpdateSkillCDTime() => SetSkillData();

    public void ResetSkill() => HeldSkill = null;

    public void SetSkillButtonUse(bool canUse, int skillid)
    {
        if (canUse) BarredSkills.Remove(skillid);
        else BarredSkills.Add(skillid);
    }

    public void SetAutoIcon(int state) => ShowsAutoFight = state == AutoState.Fight;
}
