/*
 * Shows the skill book as a window with three tabs, one panel at a time. Init clones a toggle for
 * each tab; Open hides the toggles whose function can't be used and opens the tab named by the
 * start sequence in UserSkillManager; a click on a toggle changes the tab. Panel derives the shown
 * panel from curSkillType, and events are passed to that panel alone.
 */
namespace Kel;

public enum UISkill_Type
{
    Active_Skill = 0,
    Passive_Skill = 1,
    User_HotKey = 2,
    /// <summary>
    /// Stands for no tab: it is the state before the first ShowTab, when Panel is null, and the end
    /// of the loop in Init. The values of real tabs must stay below it without gaps, since they are
    /// also added to label and function ids.
    /// </summary>
    Nomral_Type = 3,
}

/// <summary>A tab of the skill window.</summary>
public abstract class SkillPanel : Window
{
    protected static UserSkillManager Book => UserSkillManager.Instance;

    protected static Player Me => Player.MainPlayer;

    public abstract void ShowPanel();

    public abstract void ClearPanel();

    /// <summary>Draws again what a new level may have unlocked.</summary>
    public abstract void ShowUnlocked();
}

/// <summary>The frame round the three tabs of the skill book.</summary>
public sealed class UISkill : Window
{
    /// <summary>
    /// Each tab adds its own value, so the passive tab (1) asks for function 228.
    /// </summary>
    private const int FirstTabFunction = 227;

    private static readonly Vector3 TabDot = new(20, 48, 0);
    private static readonly Vector3 CurrencyPlace = new(0, 346, 0);

    private readonly OrderedDictionary<UISkill_Type, SceneObject> toggleDic = [];

    private UIActiveSkill uiActiveSkill => field ??= Find<UIActiveSkill>("Panel_active");
    private UIPassiveSkill uiPassiveSkill => field ??= Find<UIPassiveSkill>("Panel_passive");
    private UIHotkey uiHotkey => field ??= Find<UIHotkey>("Panel_hotkey");
    private UISkill_Type curSkillType = UISkill_Type.Nomral_Type;

    private SkillPanel? Panel => curSkillType switch
    {
        UISkill_Type.Active_Skill => uiActiveSkill,
        UISkill_Type.Passive_Skill => uiPassiveSkill,
        UISkill_Type.User_HotKey => uiHotkey,
        _ => null,
    };

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        for (var type = UISkill_Type.Active_Skill; type < UISkill_Type.Nomral_Type; type++)
        {
            SceneObject toggle = toggleDic[type] = Find("Sprite_toggle").Clone(Object);
            toggle.Name = $"Skill_Toggle_{(int)type}";
            toggle.LocalPosition = PlaceOfToggle((int)type);
            toggle.Write("Label", (SkillBookText.FirstTab + (int)type).Format());
        }

        toggleDic[UISkill_Type.Active_Skill].ShowDotWhile(static () => UserSkillManager.Instance.RaiseAny.IsReady, TabDot);
        toggleDic[UISkill_Type.Passive_Skill].ShowDotWhile(static () => UserSkillManager.Instance.CanRaiseAnyPassive, TabDot);
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Counts only the toggles that stay visible, so that they close up: with the passive tab
        // locked, the hotkey toggle stands at y 56 instead of -60.
        int shown = 0;
        foreach ((UISkill_Type type, SceneObject toggle) in toggleDic)
        {
            toggle.SetActive(DataManager.Instance.FunctionCanUse(FirstTabFunction + (int)type));
            if (toggle.ActiveSelf) toggle.LocalPosition = PlaceOfToggle(shown++);
        }

        ShowTab((UISkill_Type)UserSkillManager.Instance.GetTotalType());
        this.ShowCurrencies(UI_ID_ENUM.UISkill, CurrencyPlace);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // Tested before the base closes the window. Closing a window that is already inactive
        // leaves the currency display alone.
        if (Object.ActiveSelf) UIManager.Instance.HideCurrencyUI();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // First throws when no toggle equals the clicked object, so only toggles may have
        // "Skill_Toggle" in their names. A click on the tab already shown does nothing.
        if (name == "Button_close") Close();
        else if (name.Contains("Skill_Toggle") && toggleDic.First(pair => pair.Value == obj).Key is var type
            && type != curSkillType)
        {
            ShowTab(type);
        }
    }

    private static Vector3 PlaceOfToggle(int place) => new(585, 172 - 116 * place, 0);

    [On]
    private void OnLevelChanged(LevelChanged _) => Panel?.ShowUnlocked();

    /// <summary>
    /// The cast gives null while another tab is shown, and the event is then dropped.
    /// </summary>
    [Hears(nameof(DelegateManager.OnUserActiveUpgrade))]
    private void OnUserActiveUpgrade(int skillId) => (Panel as UIActiveSkill)?.OnSkillLearn(skillId);

    [Hears(nameof(DelegateManager.OnUserPassiveUpgrade))]
    private void OnUserPassiveUpgrade(int type) => (Panel as UIPassiveSkill)?.OnSkillLearn(type);

    [Hears(nameof(DelegateManager.OnUserHotKeyChange))]
    private void OnUserHotKeyChange(int key, int skillId) => (Panel as UIHotkey)?.OnUserHotKeyChange(key, skillId);

    private void ShowTab(UISkill_Type type)
    {
        // Panel follows curSkillType, so the old panel must be cleared and hidden before the
        // assignment below; afterwards the same property gives the new one.
        Panel?.ClearPanel();
        Panel?.SetActive(false);
        curSkillType = type;
        foreach ((UISkill_Type each, SceneObject toggle) in toggleDic)
            toggle.Find("Sprite_check")!.SetActive(each == type);
        Panel?.ShowPanel();
    }
}
