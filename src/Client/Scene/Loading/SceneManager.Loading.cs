using System.Collections;

namespace Kel;

// From the request for a scene until it stands on the stage. Of several requests the newest wins.
public sealed partial class SceneManager
{
    private const string LoginMusic = "theme1";
    private const float FirstProgress = 0.1f;
    private const int MapFailedText = 1100501;

    private Routine? _switching;

    private bool IsSwitching => _switching is { IsDone: false };

    public void LoadScene(MapInfoEnter entry)
    {
        MapTemplate? map = MapTemplateData.FindTemplate(entry.MapModelID);
        MsgManager.Instance.Raise(new MapLeaving(map));
        IsLoadingScene = true;
        CurMapType = NoMapType;
        msgScene = entry;
        PoolManager.MapModelID = entry.MapModelID;
        if (map is null)
        {
            Log.Warning($"Not found this mapinfo: nMapResID={entry.MapModelID}");
            AbandonMap();
            return;
        }

        LoadScene($"{MapPrefix}{map.MAPRESOURCE}", showLoading: true);
    }

    public void LoadScene(string sceneName, bool showLoading)
    {
        if (sceneName == currentScene)
        {
            if (IsMainScene && !IsSwitching && Scenes.Active is { IsLoaded: true }) OnLoadOver();
            return;
        }

        currentScene = sceneName;
        StopArrival();
        SoundManager.Instance.StopAllSound();
        if (showLoading) WindowLoading.Instance?.Open();
        if (IsMainScene) Player.MainPlayer.SetPause(true);
        _Clear();
        if (!IsSwitching) _switching = StartRoutine(_LoadScene());
    }

    public void SetProgress(int step, float progress) => WindowLoading.Instance?.SetProgress(progress);

    public void OnLoadOver()
    {
        if (IsMainScene) GuardArrival(OnMainSceneLoaded);
        else if (IsLoginScene) Faults.Guard("Showing the login", OnLoginSceneLoaded);
    }

    private static void ReleaseMemory(bool behindLoadingScreen) => Assets.UnloadUnused(blocking: behindLoadingScreen);

    private IEnumerator _LoadScene()
    {
        Log.Info("资源释放和回收");
        Time.Scale = 1;
        SetProgress(0, FirstProgress);

        // The loading screen gets its frame before the first long one.
        yield return null;
        ReleaseMemory(behindLoadingScreen: true);

        // A load can't be called off, so a scene that is no longer wanted is loaded to its end and then replaced.
        string loaded;
        bool failed;
        do
        {
            loaded = currentScene;
            failed = false;
            yield return AssetLoader.LoadScene(loaded, SceneMode.Single, SetProgress, () => failed = true);
        }
        while (loaded != currentScene);

        _switching = null;
        if (failed && IsMainScene) AbandonMap();
        else OnLoadOver();
    }

    private void OnLoginSceneLoaded()
    {
        IsLoadingScene = false;
        CloseLoadingScreen();

        // At the start the window is there before its scene, and the player may have left its first page by now.
        if (!UIManager.Instance.isActiveWindow(UI_ID_ENUM.UILogin))
            UIManager.Instance.OpenWindow(UI_ID_ENUM.UILogin, loginWindow);
        loginWindow = LoginWindow.Login;
        SetLightOff(LocalSetting.SysSetting.OffLight);
        if (LocalSetting.SysSetting.CloseBgMusic) SoundManager.Instance.StopAllSound();
        else SoundManager.Instance.PlayMusic(LoginMusic, true);
    }

    private static void CloseLoadingScreen()
    {
        if (WindowLoading.Instance is { Object.ActiveSelf: true } screen) screen.Close();
    }

    /// <summary>A map that can't be shown must not leave the player between login and world.</summary>
    private void AbandonMap()
    {
        IsLoadingScene = false;
        GameApp.Instance.ReturnLogin(selectRole: false, sendLoginOutMsg: true, CallSdkLoginOut: true);
        WindowMessageTips.Instance?.ShowMessageTip(LanguageTemplateData.GetString(MapFailedText), EMessageBtnType.BTN_OK, static _ => { });
    }
}
