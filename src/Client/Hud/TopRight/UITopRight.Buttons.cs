namespace Kel;

// The buttons of features and events: which are there, and what they do.
public sealed partial class UITopRight
{
    private const string ButtonPanel = "Panel/ActiveBtnPanel";
    private const string LimitedTimeButton = "Btn_LimitTimeActivity";
    private const int LimitedTimeIcon = 581;
    private const int OperationEvent = 60;
    private const int SurveyText = 742514;
    private const int SurveyAnswerText = 742513;

    private GridLayout btnGrid => field ??= Find<GridLayout>(ButtonPanel);
    private List<EventButton> EventButtons =>
        field ??= RightActiveBtnPanel.GetAllBelow<EventButton>(includeInactive: true);
    private SceneObject? oprateBtn;
    private Sprite? SpLimiteTimeBtnIcon;
    private Label? LbLimiteTimeBtn;

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name.StartsWith(LineRow, StringComparison.Ordinal)) ChooseLine(name.AsSpan(LineRow.Length));
        else if (name == "bg") lineUI.SetActiveScale(false);
        else if (name == "Label_name") AskForLines();
        else if (name == "HadeBtn") Unfold(false);
        else if (name == "ShowRightBtn") OnSetTopRightButList(true);
        else if (name == "btn_MainMenu") WindowMain.Instance?.uiBottomRight?.ClickBtnMainMenu();
        else if (name == "Btn_onHook") WindowMain.Instance?.uiBottomRight?.OnClickHook();
        else if (name == "Btn_Survey") OfferSurvey();
        else if (name == "Btn_ExitStation") WaysOut.LeaveStation();
        else if (name == "Btn_LeaveDungeon") WaysOut.LeaveDungeon(() => RightActiveBtnPanel.SetActiveScale(true));
        else if (name == "Btn_returning") WaysOut.ReturnToTown();
        else if (RightActiveBtnPanel.Find(name)?.Get<FeatureButton>() is { } button) button.Open();
        else TopRightLinks.Buttons.Click(name);
    }

    /// <summary>Shows the events that are on, and the survey if there is one.</summary>
    public void UpdateButtons()
    {
        oprateBtn.SetActiveScale(IsOperationEventOn());
        foreach (EventButton button in EventButtons) button.SetActiveScale(button.IsOn && !IsSensitive(button.Name));

        if (UITemplateData.IsShowIcon(LimitedTimeIcon))
        {
            SpLimiteTimeBtnIcon?.SpriteName = UITemplateData.BtnIconName(LimitedTimeIcon);
            LbLimiteTimeBtn?.Text = UITemplateData.BtnText(LimitedTimeIcon);
        }

        RightActiveBtnPanel.Find("Btn_Survey").SetActiveScale(ClientSettings.HasSurvey);
    }

    private static bool IsSensitive(string button) =>
        UIManager.Instance.SensitiveUiList.Exists(path => path.Contains(button));

    private static bool IsOperationEventOn() =>
        GameObjectManager.Instance.rewardsList.GetValueOrDefault(OperationEvent)?.indexRewards is [{ activityTime: [_, ..] time }, ..]
        && Helper.IsMeetLimitTimeNow(time, out _, out _);

    private static void OfferSurvey() => WindowMessageTips.Instance?.ShowMessageTip(
        LanguageTemplateData.GetString(SurveyText), EMessageBtnType.BTN_OK_CLOSE, static answer =>
        {
            if (answer == EMessageBtnClickType.Click_OK) Helper.ShowSurveyWeb();
        },
        megOk: LanguageTemplateData.GetString(SurveyAnswerText), isAutoHight: true);

    private void BindButtons()
    {
        oprateBtn = RightActiveBtnPanel.Find("Btn_shouce");
        SpLimiteTimeBtnIcon = RightActiveBtnPanel.Find($"{LimitedTimeButton}/Frame_ChoseModel")?.Get<Sprite>();
        LbLimiteTimeBtn = RightActiveBtnPanel.Find($"{LimitedTimeButton}/Label")?.Get<Label>();
        if (!GameApp.HidesSensitiveUI) return;

        foreach (string name in EventButtons.Select(static button => button.Name).Append("Btn_discoverTreasure"))
        {
            RightActiveBtnPanel.Find(name).SetActiveScale(false);
            UIManager.Instance.SensitiveUiList.Add($"{ButtonPanel}/{name}");
        }
    }
}
