namespace Kel;

// The buttons of functions are there only while these are unlocked.
public sealed partial class UIManager
{
    private const int SkillShowType = 2;
    private const int StaysVisible = 2;
    private const string DodgeButton = "Item_Skill6";

    /// <summary>Parts of the names of buttons that the operator hides, which no unlock brings back.</summary>
    public readonly List<string> SensitiveUiList = [];

    private readonly FunctionButtons _functionButtons = new();

    /// <summary>Shows or hides every button that the function table names, in all loaded windows.</summary>
    public void SetFunctionBtnEnable()
    {
        foreach ((FunctionLimitTemplate function, SceneObject button) in _functionButtons.FindAll(_layers))
        {
            if (button.Name == DodgeButton)
            {
                DelegateManager.OnSetDodgeActive?.Invoke(Player.MainPlayer.FightStatus == PersonBaseStatus.Fight);
            }

            // While the automatic fight runs, another button stands in for its own.
            if (function.functionID != UIBottomRight.AutoFightFunction || !Player.MainPlayer.IsOnHook) ShowByUnlock(function, button);
        }

        OnFunctionButtonsChanged();
    }

    public void SetCurFunctionBtnEnable(int functionid)
    {
        foreach ((FunctionLimitTemplate function, SceneObject button) in _functionButtons.FindAll(_layers))
        {
            if (function.functionID == functionid) ShowByUnlock(function, button);
        }

        OnFunctionButtonsChanged();
    }

    /// <summary>Locks one button, if a function of its name needs that.</summary>
    public void LockByName(SceneObject button)
    {
        foreach ((FunctionLimitTemplate function, _) in _functionButtons.FindOf(button)) ShowByUnlock(function, button);
    }

    /// <summary>
    /// Shows the button of a function that has just been unlocked, and lets it shine if its row says so.
    /// </summary>
    public void SetCurFunctionBtnEffect(int functionid)
    {
        if (FunctionLimitTemplateData.FindTemplate(functionid) is not { BtnName: not "" } function) return;
        if (FindFunctionButton(functionid) is not { } button)
        {
            Log.Error($"按钮名字不对{function.BtnName}");
            return;
        }

        SetCurFunctionBtnEnable(functionid);
        if (function.Zhuanquantexiao != 1) return;

        // A skill's button flashes once; any other shines until it is clicked.
        if (function.ShowType == SkillShowType) PlayUIEffect("UI_gongnengkaiqi", button);
        else if (button.Find(UIEventSend.NewFunctionEffect) is null)
        {
            PlayUIEffect(UIEventSend.NewFunctionEffect, button, autoDestroy: false);
        }
    }

    /// <summary>The button of a function, if its window is loaded.</summary>
    public SceneObject? FindFunctionButton(int functionid) =>
        _functionButtons.FindAll(_layers).Find(found => found.Function.functionID == functionid).Button;

    private void ShowByUnlock(FunctionLimitTemplate function, SceneObject button)
    {
        // The skill panel fills and hides its buttons by itself.
        if (function.ShowType == SkillShowType) return;

        foreach (string sensitive in SensitiveUiList)
        {
            if (function.BtnName.Contains(sensitive)) return;
        }

        bool isLocked = !DataManager.Instance.FunctionCanUse(function.functionID);
        button.SetActiveScale(!isLocked || function.opentype == StaysVisible);
        if (button.Get<UIEventSend>() is { } sender)
        {
            sender.isOpen = !isLocked;
            sender.openTips = function.TipID1;
        }
    }

    partial void OnOpenedById(Window window) => SetFunctionBtnEnable();

    /// <summary>For rows of buttons that close their gaps.</summary>
    partial void OnFunctionButtonsChanged();
}
