namespace Kel;

// What concerns the client as a whole: back to the login, leaving, pausing, a machine that can't keep up.
public sealed partial class GameApp
{
    private const int ToRoleSelection = 1;
    private const int ToAccountLogin = 3;
    private const int ExitDataType = 5;
    private const int ExitQuestionText = 720246;
    private const int GuestsText = 1050008;
    private const int SlowMachineText = 740971;

    private readonly FrameRateWatch _frameRate = new();
    private readonly FrameRateWatch _frameRateInWorld = new();

    /// <summary>The frames of the last second.</summary>
    public int FPS => _frameRate.FPS;

    /// <summary>The average of the last whole minute.</summary>
    public int statisticFPS => _frameRate.statisticFPS;

    public static void QuitGame()
    {
        AssetLoader.Clear(containResident: false);
        Device.Quit();
    }

    /// <summary>
    /// Drops all that belongs to the account or role, and shows the login. The connection is left as it is.
    /// </summary>
    public void ReturnLogin(bool selectRole, bool sendLoginOutMsg, bool CallSdkLoginOut)
    {
        GameState = GameState.Inited;
        if (sendLoginOutMsg)
        {
            Faults.Guard(
                "The logout request", () => MsgManager.Instance.SendReqLoginOutGame(selectRole ? ToRoleSelection : ToAccountLogin));
        }

        SingletonManager.Clear();
        MsgManager.Instance.Init();

        SceneManager scenes = SceneManager.Instance;
        scenes.loginWindow = selectRole ? LoginWindow.SelectRole : LoginWindow.Login;
        if (scenes.IsLoginScene) UIManager.Instance.OpenWindow(UI_ID_ENUM.UILogin, LoginWindow.Login);
        else scenes.LoadScene(SceneManager.LoginScene, showLoading: true);

        if (!selectRole && UseSdkLogin && CallSdkLoginOut) AllSDKManager.Instance.LoginOut(ignoreCallback: true);
    }

    public void OnBeKickout() => ReturnLogin(selectRole: false, sendLoginOutMsg: true, CallSdkLoginOut: true);

    /// <summary>The account, the server lists, the gates and the configuration stay.</summary>
    public override void Clear()
    {
        GameState = GameState.Inited;
        SkillTemplateData.ResetPlayState();
        Player.MainPlayer.Object.DestroyNow();
        base.Clear();
    }

    public void ShowExitGameDialogBox()
    {
        if (WindowMessageTips.Instance is null || UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIMessageTip)) return;

        string question = LanguageTemplateData.GetString(ExitQuestionText);
        string guests = string.Join('、', NameGuests().Select(Markup.Escape));
        if (guests != "") question += "\n" + string.Format(LanguageTemplateData.GetString(GuestsText), guests);
        WindowMessageTips.Confirm(question, Exit);
    }

    public override void Update()
    {
        UpdateInput();
        WatchFrameRate(Time.RealtimeSinceStart, Time.FrameCount);
    }

    public override void OnPause(bool paused)
    {
        // Before the check has named a gate there is nothing to go back to.
        if (!paused && _hasSoughtGate && !NetManager.IsConnect) MsgManager.Instance.Offline();
    }

    public override void OnQuit()
    {
        AssetLoader.Clear(containResident: false);
        NetManager.Close();
    }

    public override void OnLowMemory() => Assets.UnloadUnused();

    // A minimised window is drawn seldom, and how the login runs says little of the world.
    private void WatchFrameRate(double now, int frame)
    {
        if (Screen.IsMinimized) _frameRate.Skip(now, frame);
        else if (_frameRate.Count(now, frame)) OfferFastQuality();

        if (Screen.IsMinimized || SceneManager.Instance is not { IsMainScene: true, IsLoadingScene: false }) _frameRateInWorld.Skip(now, frame);
        else _frameRateInWorld.Count(now, frame);
        LocalSetting.ReviewFirstQuality(_frameRateInWorld.statisticFPS);
    }

    private static void Exit()
    {
        if (SceneManager.Instance.IsMainScene && UseSdkLogin) AllSDKManager.Instance.SubmitData(ExitDataType);
        AllSDKManager.Instance.SubmitData(
            SubmitType.EixtGame, new Dictionary<string, object> { ["ExitGameTimes"] = 1 });
        QuitGame();
    }

    private static void OfferFastQuality()
    {
        if ((QualityLevel)LocalSetting.SysSetting.QualityLevel == QualityLevel.Fast) return;

        WindowMessageTips.Instance?.AskWhenFree(new MessageQuestion
        {
            Text = LanguageTemplateData.GetString(SlowMachineText),
            Buttons = EMessageBtnType.BTN_Tog_OK_CLOSE,
            TickKey = nameof(QualityLevel),
            KeepsRefusal = true,
            Callback = static answer =>
            {
                if (answer == EMessageBtnClickType.Click_OK) LocalSetting.SetQualitySettings(QualityLevel.Fast);
            },
        });
    }

    private void UpdateInput()
    {
        UIManager.Instance.OfferKeys();

        // One that comes while a window is on its way was meant for what was open before.
        if (!Input.WasPressed(Key.Escape) || UIManager.Instance.IsLoadingWindows) return;

        if (UseSdkLogin) AllSDKManager.Instance.ExitGameFormPlat();
        else ShowExitGameDialogBox();
    }
}
