using System.Collections;

namespace Kel;

// The way from the engine's start to the login window. Its texts are here because the language table is among what it fetches.
public sealed partial class WindowCheckData
{
    /// <summary>The seconds that a check spends on pauses which let the player read.</summary>
    public const float FixedWaits = FirstPause + ShortPause;

    private const float FirstPause = 1;
    private const float ShortPause = 0.5f;
    private const float LoginSceneLimit = 10;
    private const int CachedPackages = 160;
    private const int MostFailures = 3;

    private const string CheckingText = "正在检查游戏资源,请稍候...";
    private const string DoneText = "资源更新检查完成，即将进入游戏！";
    private const string OfflineText = "网络已断开，无法下载更新。\n请连接网络后重试。";
    private const string DownloadFailedText = "部分资源未能下载完整。\n已下载的内容不会丢失，请重试。";
    private const string DiskFullText = "无法保存更新，磁盘空间可能不足。\n请腾出空间后重试。";
    private const string NoRecordsText = "无法打开存档：磁盘已满、文件夹不能写入、文件属于其他用户，或存档已损坏。\n{0}";
    private const string UnreadableText = "游戏资源读取失败。\n请检查网络后重试。";

    private bool hotFixLoaded;

    private static GameConfigure Configuration => GameApp.Instance.Gameconfigure;

    /// <summary>The longer the list, the finer the percentage, so that it keeps moving.</summary>
    internal static string DownloadingText(float fraction, int packages) =>
        $"正在更新资源，请稍候... {fraction.ToString(packages switch { <= 100 => "0%", < 1000 => "0.0%", _ => "0.00%" })}";

    private static List<IAsset> MissingPackages() =>
    [
        .. AssetsTemplateData.GetDownLoadAsset(static row => row.GetLevel() != AssetsTemplateData.OnDemandLevel)
            .Concat(AssetsTemplateData.GetUnlistedDownLoadAsset())
            .Where(static row => AssetLoader.NeedsDownload(row.GetName())),
    ];

    private IEnumerator CheckData()
    {
        yield return Yielders.WaitForSeconds(FirstPause);
        while (GameApp.UseSdkLogin && AllSDKManager.Instance.CurrChannel == AllSDKManager.UnknownChannel) yield return null;

        Task<bool> hasServer = GameApp.Instance.SeekServer();
        while (!hasServer.IsCompleted) yield return null;
        Settings.TryAgain();
        if (!hasServer.Result || Settings.AreShut)
        {
            AskToTryAgain(string.Format(NoRecordsText, Device.DataFolder));
            yield break;
        }

        // A retry waits for the server under this text, not under the percentage at which the last check broke off.
        ShowProgress(0, CheckingText);
        ScheduleObj.SetActive(true);
        yield return GameApp.Instance.LoadGameConfigure();

        ScheduleObj.SetActiveScale(!Configuration.gameShowInfo.HideSensitiveUI);
        if (GameApp.NeedUpdateApp)
        {
            ScheduleObj.SetActive(false);
            NeedDownProgram(true);
            yield break;
        }

        yield return Configuration.RUrl.Url is null ? ShowNetworkTip() : CheckAssets();
    }

    private IEnumerator CheckAssets()
    {
        ShowProgress(0.2f);
        GameApp.Instance.GameState = GameState.Inited;
        yield return LoadLocalABM_TDA();

        ShowProgress(0.8f);
        if (Device.Network == NetworkKind.None)
        {
            yield return ShowNetworkTip();
            yield break;
        }

        if (!TemplateDataAssets.IsInited)
        {
            AskToTryAgain(UnreadableText);
            yield break;
        }

        // What the cache lacks decides, not whether the manifest is new: an earlier check may have failed on a package.
        if (!Configuration.gameShowInfo.UpdateOff) yield return UpdateAssets(MissingPackages());
        if (!checkAgainObj.ActiveSelf) yield return EnterLogin();
    }

    private IEnumerator LoadLocalABM_TDA()
    {
        AssetLoader.Init(Configuration.RUrl.Url, null, PackageFolder.Suffix);
        AssetLoader.CacheCount = CachedPackages;
        AssetLoader.FullPackage = GameApp.Instance.FullPackage;
        AssetLoader.LoadAssetWithEditorMode = false;
        GameApp.Instance.InitLoadingSettings();
        AssetLoader.SetUpdateAssetNames(Configuration.UpdateAssetNames);
        PoolManager.Instance.destroyBundle = AssetLoader.DestroyBundle;
        ShowProgress(0.5f);

        // First, because a window binds its script controller once, and the base windows come with the tables.
        yield return LoadHotFixAssembly(Configuration.DllVersion);

        ShowProgress(0.7f);
        yield return GameApp.Instance.LoadAssetBundleManifest();
    }

    private IEnumerator LoadHotFixAssembly(string version)
    {
        if (hotFixLoaded) yield break;

        byte[]? assembly = null;
        bool missing = false;
        AssetLoader.LoadDll(ScriptRtInit.AssemblyFile, version, bytes => assembly = bytes, alwaysCompareWWW: false, () => missing = true);
        yield return Wait.Until(() => missing || assembly is not null);

        if (assembly is null) Log.Warning($"There is no {ScriptRtInit.AssemblyFile}; the game runs without scripts");
        else hotFixLoaded = GameApp.StartScripts(assembly);
    }

    private IEnumerator UpdateAssets(List<IAsset> packages)
    {
        if (packages.Count == 0)
        {
            AssetLoader.FinishManifest();
            yield break;
        }

        // A frame for the notice to be seen, however soon the download starts.
        checkUpdateObj.SetActive(true);
        yield return null;

        if (Device.Network == NetworkKind.Mobile) AskForDownload();
        else StartDown = true;
        while (!StartDown) yield return null;

        checkUpdateObj.SetActive(false);
        if (Device.Network == NetworkKind.None) AskToTryAgain(OfflineText);
        else yield return Download(packages);
        StartDown = false;
    }

    private void AskForDownload()
    {
        string size = Configuration.ForceUpdateByte == 0 ? "" : GetFormat(Configuration.ForceUpdateByte);
        labelMakeSureDownLabel.Text = $"当前有{size}资源需要更新，是否立即更新?";
        maskSureDownloadObj.SetActive(true);
    }

    private IEnumerator Download(List<IAsset> packages)
    {
        int count = packages.Count;
        float before = 0;
        string? failure = null;
        int failures = 0;
        yield return AssetLoader.DownloadAsset(
            packages, (_, done) => Show(before = done), (_, part) => Show(before + part / count), OnEnded);

        if (failure is null) yield break;

        // The fault may be the manifest's: kept, one that doesn't fit the server's packages would fail every retry and every start.
        bool diskFull = failure == FetchingAssetOperation.NotStored;
        if (!diskFull) AssetLoader.DoubtManifest();
        AskToTryAgain(diskFull ? DiskFullText : DownloadFailedText);

        void OnEnded(string? error)
        {
            // A silent server would cost its whole time limit for every package of the list.
            failure ??= error;
            if (error is not null && ++failures == MostFailures) packages.Clear();
        }

        void Show(float fraction)
        {
            // The bar stops where a package was lost.
            if (failure is null) ShowProgress(fraction, DownloadingText(fraction, count));
        }
    }

    private IEnumerator EnterLogin()
    {
        ShowProgress(1, DoneText);
        AssetsTemplateData.InitResidentAssets();

        // A base window whose package failed at first is still missing, though the download has brought that package since.
        UIManager.Instance.LoadBaseUI();
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UILogin, preload: true, []);
        yield return Yielders.WaitForSeconds(ShortPause);

        while (UIManager.Instance.IsLoadingWindows) yield return null;
        if (WindowLogin.Instance is null)
        {
            AskToTryAgain(UnreadableText);
            yield break;
        }

        ScheduleObj.SetActive(false);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UILogin, LoginWindow.Login);
        SceneManager.Instance.LoadScene(SceneManager.LoginScene, showLoading: false);

        // The picture stays behind the login page until the scene can take its place.
        double limit = Time.RealtimeSinceStart + LoginSceneLimit;
        while (!SceneManager.Instance.IsLoginScene && Time.RealtimeSinceStart < limit) yield return null;
        Close(showLastWindow: true, hideBySelf: true);
    }

    private IEnumerator ShowNetworkTip()
    {
        yield return Yielders.WaitForSeconds(ShortPause);
        ScheduleObj.SetActive(false);
        NetTips.SetActive(true);
    }
}
