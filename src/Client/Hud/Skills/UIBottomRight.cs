/*
 * Ties the corner together: Init finds the tweens and buttons, Open registers the handlers through
 * which other code reaches it and fills the skills before the quick item. Clicks arrive in
 * _OnClick by the button's name, presses of the quick item in OnUIEvent. The menu can be opened
 * and closed elsewhere, so Update compares its real state with the one last drawn and lets
 * FollowMenu catch up. Close drops some handlers, OnDestroy the rest.
 */
namespace Kel;

/// <summary>
/// The corner of the player's actions: skills, jump, quick use, the automatic fight, and the button of
/// the menu that takes their place.
/// </summary>
[Undrawn("Btn_Fly")]
public sealed partial class UIBottomRight : UIController
{
    internal const int AutoFightFunction = 226;
    private const int MenuText = 1110043;
    private const int CloseMenuText = 1110048;
    private const int IntensifyFunction = 311;
    private const int AutomaticText = 1090016;
    private const int StopText = 1090020;

    public SceneObject Btn_AutoFight => field ??= Find("haveTween/Btn_AutoFight");
    public UICampBattleScore CampBattleScorePanel =>
        field ??= Find<UICampBattleScore>("haveTween/CampBattleScorePanel");

    private SceneObject intensifyBtn => field ??= Find("haveTween/Btn_Intensify");
    private Sprite onHookSprite => field ??= Find<Sprite>("haveTween/Btn_AutoFight/Icon");
    /// <summary>
    /// Both arrays are empty until Init, so FollowMenu has nothing to play before that.
    /// </summary>
    private Tween[] _groupTweens = [];
    private Tween[] _menuIconTweens = [];
    /// <summary>
    /// The state last drawn, not the real one, which IsMenuOpen asks of the main window.
    /// </summary>
    private bool _isMenuOpen;

    private static Player Player => Player.MainPlayer;

    /// <summary>
    /// Without a main window the menu counts as closed.
    /// </summary>
    private static bool IsMenuOpen => WindowMain.Instance?.IsSubPanelActive(MainSubPanel.UIFountionBtnList) ?? false;

    public override bool Init()
    {
        _groupTweens = [Find<TweenPosition>("haveTween"), Find<TweenAlpha>("haveTween")];
        _menuIconTweens = [Find<TweenScale>("noTween/btn_bMainMenu/icon"), Find<TweenRotation>("noTween/btn_bMainMenu/icon")];
        // The skill buttons have to be found before Open or Clear, which both walk them.
        InitSkills();
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        // Plain assignment replaces whatever handler was there, unlike the quick item's handlers,
        // which yield to an existing one.
        DelegateManager.SetJumpButtonState = SetJumpButtonState;
        DelegateManager.SetFlyButton = SetFlyButtonState;
        DelegateManager.OnSetDodgeActive = SetDodgeSetActive;
        SetSkillData();
        // Closes the menu and, through FollowMenu, writes its label and plays the tweens even if
        // it was closed already.
        HideFountionUI();
        OpenQuickUse();
        base.Open(args);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // The dodge's and the quick item's handlers stay registered while the corner is closed;
        // OnDestroy removes those.
        DelegateManager.SetJumpButtonState = null;
        DelegateManager.SetFlyButton = null;
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear()
    {
        ClearSkills();
        ClearQuickUse();
        CampBattleScorePanel.Close();
        ShowIntensifyBtn(false);
        SetAutoIcon(AutoState.None);
    }

    public override void OnDestroy()
    {
        // Subtracting takes out this object's own handler only. One that another object has set
        // meanwhile stays, and a null delegate stays null.
        DelegateManager.SetJumpButtonState -= SetJumpButtonState;
        DelegateManager.SetFlyButton -= SetFlyButtonState;
        DelegateManager.OnSetDodgeActive -= SetDodgeSetActive;
        DelegateManager.AddRapidGoods -= UpdatePrimerUI;
        DelegateManager.UseGoodsSucces -= UpdateUseSuccess;
        base.OnDestroy();
    }

    public override void Update()
    {
        // The menu also closes by itself.
        if (_isMenuOpen != IsMenuOpen) FollowMenu();
        StepQuickUse();
    }

    public override void OnUIEvent(string name, EUIEvent uiEvent)
    {
        // Whatever is not OnPress counts as a release. Clicks are kept out because the release
        // itself already uses the item, and a click would come in as a second one.
        if (name == QuickUseButton && uiEvent != EUIEvent.OnClick) PressQuickUse(uiEvent == EUIEvent.OnPress);
        base.OnUIEvent(name, uiEvent);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_AutoFight": OnClickHook(); break;
            case "Btn_Target": Player.AutoSelectObject(next: true, static other => !Player.IsEnemy(other)); break;
            case "Btn_Fly" or "Btn_Jump": Jump(); break;
            case "btn_bMainMenu": ClickBtnMainMenu(); break;
            case "Btn_Intensify": UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Intensify); break;
        }
    }

    /// <summary>Shows or hides what a film for new players goes without.</summary>
    public void _FilmUITop(bool istop)
    {
        // The menu button lies under noTween, so it comes and goes with this.
        Find("noTween").SetActiveScale(istop);
        primerBtn.SetActiveScale(istop);
    }

    public void ClickBtnMainMenu()
    {
        WindowMain.Instance?.SetSubPanelActive(!IsMenuOpen, MainSubPanel.UIFountionBtnList);
        // Follows at once instead of waiting for the next Update, which then finds nothing to do.
        FollowMenu();
    }

    public void HideFountionUI()
    {
        WindowMain.Instance?.SetSubPanelActive(false, MainSubPanel.UIFountionBtnList);
        FollowMenu();
    }

    public void OnClickHook()
    {
        AITaskContainer tasks = Player.AiTaskContainer;

        bool isInDungeon = (MapType)SceneManager.Instance.CurMapType is MapType.INSTANCE or MapType.TOWER
            && DungeonManager.Instance.CurrentType is not (DungeonType.TianTiJJC or DungeonType.DFZC);
        // In such a dungeon or tower, with no task playing and its tracker shown, the press counts
        // as a click on the tracker and leaves the automatic fight alone.
        if (isInDungeon && !tasks.IsPlaying && WindowMain.Instance?.uiLeft?.uiQuestTrack?.uiDungeon is { IsShown: true } tracker)
        {
            tracker.ClickContent();
            return;
        }

        if (Global.Instance.enableskillbutton)
        {
            // The task list decides, not the icon: a running AutoFight task is switched off,
            // anything else starts a fight. While skills are disabled the press does nothing.
            Player.SetAutoFight(tasks.ContainsAiTask(AITaskType.AutoFight) ? AutoState.Off : AutoState.Fight);
        }
    }

    /// <param name="state">One of <see cref="AutoState"/>.</param>
    public void SetAutoIcon(int state)
    {
        // The picture follows the given state, but the label below follows the task list, so the
        // two can differ.
        onHookSprite.SpriteName = state == AutoState.Fight ? "Botton_on-hook01" : "Botton_on-hook";

        // In a quest's fight a press begins one of the player's own.
        bool stops = Player.AiTaskContainer.ContainsAiTask(AITaskType.AutoFight);
        Btn_AutoFight.Write("Label", LanguageTemplateData.GetString(stops ? StopText : AutomaticText));
    }

    public void SetAutoFightBtnScale(Vector3 scale) => Btn_AutoFight.LocalScale = scale;

    public void ShowIntensifyBtn(bool show) =>
        intensifyBtn.SetActiveScale(show && DataManager.Instance.FunctionCanUse(IntensifyFunction));

    /// <summary>Shows the buttons whose functions are unlocked.</summary>
    public void UpdateButtons()
    {
        // Not by its scale, which is the battles' to set.
        Btn_AutoFight.SetActive(DataManager.Instance.FunctionCanUse(AutoFightFunction));
        // Unlocking may also have changed jump and dodge, so their shared place is settled again.
        SetDodgeSetActive(Player.FightStatus == PersonBaseStatus.Fight);
    }

    private void FollowMenu()
    {
        // Stored first, so that Update sees the change as handled.
        _isMenuOpen = IsMenuOpen;
        Write("noTween/btn_bMainMenu/Label", LanguageTemplateData.GetString(_isMenuOpen ? CloseMenuText : MenuText));
        // The two sets run against each other: opening plays the group's position and alpha
        // forward and the icon's scale and rotation back, closing the reverse.
        foreach (Tween tween in _isMenuOpen ? _groupTweens : _menuIconTweens) tween.Forward();
        foreach (Tween tween in _isMenuOpen ? _menuIconTweens : _groupTweens) tween.Reverse();
    }
}
