/*
 * Runs the lower edge of the main screen, together with the parts for company and suggestions.
 * Init draws the invitations and hooks the full-bag signal; Open hooks the other delegates, draws
 * the current state and starts a repeated check of the bag. Between those, Update compares the
 * player with what was last drawn and rewrites only what differs. Close undoes the timer and part
 * of the hooks, Clear resets the bag mark and the suggestions, and OnDestroy removes handlers that
 * outlive a Close.
 */
namespace Kel;

/// <summary>
/// The lower edge: the experience bar, the buttons of company, bag and mount, and a slot for small windows.
/// </summary>
[Undrawn("Btn_Maike")]
public sealed partial class UIBottom : UIController
{
    private const int ExperienceText = 700795;
    private const int NotYetText = 720245;
    private const int TeamRequestText = 700240;
    private const int GetOnText = 1119028;
    private const int GetOffText = 1119048;
    private const float BagCheckSeconds = 1;

    private Slider Exp_slider => field ??= Find<Slider>("Slider_playerExp");
    private Label Label_curExp => field ??= Find<Label>("desBg/curExp");
    private SceneObject FunctionButtons => field ??= Find("funcBtn");
    private SceneObject btn_FullPackge => field ??= Find("funcBtn/btn_package/Icon/btn_FullPackge");
    private TweenScale packageIconTween => field ??= Find<TweenScale>("funcBtn/btn_package/Icon");
    private SceneObject Btn_Mount => field ??= Find("funcBtn/Btn_Mount");
    /// <summary>
    /// The level and experience last drawn, which Update compares with the player's to avoid
    /// rewriting the texts each frame.
    /// </summary>
    private (int Level, long Exp) _shown;
    /// <summary>
    /// The riding state that the mount button's label was last written for. It starts false, so the
    /// template's text stands until the first change.
    /// </summary>
    private bool _rides;

    public UIHeroAndChat hac => field ??= Find<UIHeroAndChat>("UIHeroAndChat");

    /// <summary>
    /// Asked anew at each use, so an unlock counts from the next refresh of the button.
    /// </summary>
    private static bool MayRide => DataManager.Instance.FunctionCanUse(Player.RidingFunction);

    public override bool Init()
    {
        BindCompany();
        showFullPackage(false);
        // Hooked here and not in Open, so the signal is heard from Init until OnDestroy, even
        // while the panel is closed.
        DelegateManager.FullPack += showFullPackage;
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // These five are assigned, not added: this panel replaces earlier handlers, and opening it
        // again cannot double them.
        DelegateManager.OnQuestTalk = ShowQuestTalk;
        DelegateManager.OnQuestLongTalk = QuestLongTalk;
        DelegateManager.OnQuestLongTalkClosed = QuestLongTalkClosed;
        DelegateManager.ShowHero = ShowHeroPanel;
        DelegateManager.SetMountButton = SetMountButtonState;
        OpenCompany();
        hac.Open();
        UpdateExp();
        UpdateButtons();
        // A second Open without a Close finds the timer running and must not start another.
        if (!HasTimer(nameof(CheckPackageFull)))
            StartTimer(nameof(CheckPackageFull), CheckPackageFull, 0, BagCheckSeconds);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_AchievementTip);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // Only the handlers that need this instance are taken off; those for quest talk are static
        // and stay.
        DelegateManager.ShowHero -= ShowHeroPanel;
        DelegateManager.SetMountButton -= SetMountButtonState;
        base.Close(showLastWindow, hideBySelf);
        CancelTimer(nameof(CheckPackageFull));
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UI_AchievementTip, showLastWindow: false);
        DelegateManager.UpdateRelationList -= ListApplyMessage;
    }

    public override void Clear()
    {
        // The check stops before the mark is hidden, or its next run could bring the mark back.
        // The next Open starts it again.
        CancelTimer(nameof(CheckPackageFull));
        showFullPackage(false);
        DropSuggestions();
    }

    public override void OnDestroy()
    {
        DelegateManager.OnPrivateUnReadChange -= UpdateChatTips;
        // Repeats what Close does, for a panel destroyed while open; removing an absent handler
        // does nothing.
        DelegateManager.UpdateRelationList -= ListApplyMessage;
        DelegateManager.FullPack -= showFullPackage;
        DelegateManager.SetMountButton -= SetMountButtonState;
        base.OnDestroy();
    }

    public override void Update()
    {
        // The level is compared too, because the experience needed for the next level is part of
        // the text and may change while Exp stays equal.
        if (_shown != (Player.MainPlayer.Level, Player.MainPlayer.Exp)) UpdateExp();
        if (_rides == Player.MainPlayer.IsRide) return;

        // Flipping is enough, since this point is reached only when the two differ.
        _rides = !_rides;
        Btn_Mount.Write("Label", LanguageTemplateData.GetString(_rides ? GetOffText : GetOnText));
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        Player player = Player.MainPlayer;
        if (name is "btn_package" or "btn_FullPackge")
            UIManager.Instance.OpenCharacterUI(player, ECharaType.ECT_BACKPACKAGE);
        else if (name == "socialBtn") UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Social);
        else if (name == "Btn_Mount") player.SetMountOn(!player.IsRide, tip: true);
        else if (name == "Btn_Equipment") SendWearEquimen();
        else if (name == "Btn_CloseCheck") ShowNextCheckeQuipment();
        else if (name == "Btn_Maike") UINormalTips.ShowNormalTip(NotYetText);
    }

    public override void OnMessageBox(int languageId, EBtnType button)
    {
        // Any answer about a team request clears its number, while wearing a piece needs an OK.
        if (languageId == TeamRequestText) ShowTeamQuest();
        else if (languageId == WearQuestionText && button == EBtnType.OK) ReqWearEquiment();
    }

    public void UpdateExp()
    {
        Player player = Player.MainPlayer;
        // Recorded before drawing, so that Update does not draw the same values again in the next
        // frame.
        _shown = (player.Level, player.Exp);
        Exp_slider.Value = player.GetExpSilder();
        Label_curExp.Text =
            $"{LanguageTemplateData.GetString(ExperienceText)}{Shortened(player.Exp)}/{Shortened((long)player.GetNextLvNeedExp())}";

        static string Shortened(long number) => Helper.Instance.GetStringByModelAndNum(0, number);
    }

    /// <summary>Leaves out what is locked.</summary>
    public void UpdateButtons()
    {
        Btn_Mount.SetActiveScale(MayRide);
        hac.FollowUnlock();
        UIHeroBtnList.Instance?.OnPlayerLevelUp();
    }

    public void showFullPackage(bool isFull)
    {
        btn_FullPackge.SetActiveScale(isFull);
        packageIconTween.Enabled = isFull;
        // A stopped tween leaves the icon at whatever size it had reached, so the normal size is
        // restored.
        if (!isFull) packageIconTween.Object.LocalScale = Vector3.One;
    }

    /// <summary>
    /// A caller can hide the button, but cannot show it while riding is locked.
    /// </summary>
    public void SetMountButtonState(bool isShow) => Btn_Mount.SetActiveScale(isShow && MayRide);

    /// <param name="withEdge">The experience, the chat and the heroes.</param>
    /// <param name="withButtons">The buttons of company, bag and mount.</param>
    public void ShowOwnParts(bool withEdge, bool withButtons)
    {
        hac.SetActive(withEdge);
        hac.FollowUnlock();
        Exp_slider.Object.SetActive(withEdge);
        Label_curExp.Object.SetActive(withEdge);
        FunctionButtons.SetActiveScale(withButtons);
        // Follows the unlock alone, whatever withButtons says; the button lies under funcBtn,
        // which the line above governs.
        Btn_Mount.SetActiveScale(MayRide);
    }

    public void ShowHeroPanel() => hac.IsOpen = true;

    private static void ShowQuestTalk(bool isInFilm) =>
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_QuestTalk, isInFilm);

    /// <summary>
    /// Polls the bag instead of waiting for a signal, so the mark corrects itself at the next run
    /// whatever FullPack last said.
    /// </summary>
    private void CheckPackageFull()
    {
        bool full = Player.MainPlayer.PackegIsFull;
        PackageData.showPackageFull = full ? PackageData.Full : PackageData.NoLongerFull;
        showFullPackage(full);
    }

    private static void QuestLongTalk() => WindowMain.Instance?.FollowSituation();

    private static void QuestLongTalkClosed()
    {
        // ScreenSituation takes IsTalking from whether this window is active, so it closes before
        // the screen follows the situation.
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UI_QuestTalk);
        WindowMain.Instance?.FollowSituation();
    }
}
