using System.Collections;

namespace Kel;

public sealed partial class GameApp
{
    private const string ManagerName = "Manager";
    private const string CheckWindow = "windowcheckdata";
    private const float StartReportDelay = 2;

    /// <summary>In the order of their creation: a manager's <c>Init</c> may rely on the earlier ones only.</summary>
    internal static readonly Type[] Managers =
    [
        typeof(UIManager), typeof(SceneManager), typeof(DataManager), typeof(GameObjectManager), typeof(EffectManager),
        typeof(GoodsManager), typeof(TriggerTransmitManager), typeof(SoundManager), typeof(QuestManager), typeof(NetManager),
        typeof(MsgManager), typeof(TimeLineManager), typeof(ModelManager), typeof(AllSDKManager),
    ];

    /// <summary>
    /// For tests and tools: no resource check and no web request; the start ends with tables and base windows loaded.
    /// </summary>
    public bool SkipsResourceCheck;

    /// <summary>
    /// Sets <see cref="ClientSettings.ConfigServer"/>, for which it may have to start a server, and says
    /// whether it could.
    /// </summary>
    public Func<Task<bool>>? ProvideServer;

    /// <summary>Who else plays on a server that ends with this game.</summary>
    public Func<IEnumerable<string>> NameGuests = static () => [];

    private Task<bool>? _providing;
    private SceneObject manager => field ??= Find(ManagerName);

    /// <summary>
    /// PERF: compiles the game's code while the player logs in, so that neither the first frames of the world nor a window's
    /// first opening wait for their own.
    /// </summary>
    public static Task Precompiling => field ??= Task.Factory.StartNew(
        static () => Precompiler.Compile(
            new[] { typeof(Component), typeof(ISingleton), typeof(GameApp) }.SelectMany(static type => type.Assembly.GetTypes())),
        TaskCreationOptions.LongRunning);

    /// <summary>Puts the application root on the stage, which starts the client.</summary>
    /// <param name="prepare">Sets the switches of the build.</param>
    public static GameApp Launch(Action<GameApp>? prepare = null)
    {
        var root = new SceneObject(nameof(GameApp));
        _ = new SceneObject(ManagerName, root);
        return root.Add(prepare);
    }

    public override bool Init()
    {
        bFirstInGame = true;
        LoadAssetWithEditorMode = false;
        IsUseJoystick = true;
        Log.Enabled = false;
        Screen.KeepAwake = true;
        Joystick.IsUseJoystick = IsUseJoystick;
        GameVersion = ReadBuiltInVersion();
        _providing = ProvideServer?.Invoke();
        StartRoutine(InitApp());
        return base.Init();
    }

    /// <summary>The check's call for a build's own settings of the loader. This build has none.</summary>
    public void InitLoadingSettings()
    {
    }

    /// <summary>
    /// Makes the right manifest current, then loads the tables and the windows that are always there.
    /// </summary>
    public IEnumerator LoadAssetBundleManifest()
    {
        yield return AssetLoader.LoadManifest(
            GameAssetConfig.PlatName, $"{AssetLoader.ResourceVersion}", null, GameAssetConfig.AssetBundleLoadTypes.WWW,
            static () => Log.Fault("LoadManifest failed"));
        yield return LoadTemplateDataAssets();
    }

    /// <summary>Whether there is a server to ask. One that has failed to start gets another try.</summary>
    internal Task<bool> SeekServer()
    {
        if (_providing is { IsCompleted: true, Result: false }) _providing = ProvideServer?.Invoke();
        return _providing ?? Task.FromResult(true);
    }

    private static string ReadBuiltInVersion()
    {
        using var text = new StreamReader(typeof(GameApp).Assembly.GetManifestResourceStream("Version")!);
        return text.ReadToEnd().Trim();
    }

    private static IEnumerator LoadTemplateDataAssets()
    {
        // The set of an earlier check must not pass for the one that is asked for now.
        TemplateDataAssets.Clear();
        return AssetLoader.LoadAssetAsync<SceneObject>(PackedTableSet.ClientAsset, static tables =>
        {
            tables!.Clone();
            UIManager.Instance.LoadBaseUI();
            DataManager.Instance.LoadLocalData();
            if (!Time.IsDriven) _ = Precompiling;
        });
    }

    private static IEnumerator LoadCheckData()
    {
        SceneObject? template = null;
        yield return AssetLoader.LoadLocalManifest(GameAssetConfig.PlatName);
        yield return AssetLoader.LoadAssetAsync<SceneObject>(CheckWindow, loaded => template = loaded);
        if (template is null)
        {
            // Without this window there is nothing in which to tell the player.
            Log.Fault($"The installation is damaged: the packages in {PackageFolder.Shipped} can't be read");
            Device.Quit(GameHost.CannotStart);
            yield break;
        }

        AssetLoader.Clear(containResident: true);
        UIManager.Instance.Instantiate(template).GetOrAdd<WindowCheckData>().Open();

        // Behind the first picture, in the second that the check waits anyway.
        yield return Wait.EndOfFrame;
        yield return null;
        ShaderLibrary.WarmUp();
        Assets.UnloadUnused();
    }

    private IEnumerator InitApp()
    {
        foreach (Type type in Managers)
        {
            if (manager.Get(type) is null) manager.Add(type);
        }

        if (!IsUseLowShadow) new SceneObject(nameof(MobileFastShadow)).Add<MobileFastShadow>();
        AssetLoader.Init(null, null, PackageFolder.Suffix);
        NetManager.Instance.decoder = ProtobufExtension.ToProtobuf;
        NetManager.Instance.offlineCallback = MsgManager.Instance.Offline;
        RegistBroadcastSingleton();
        if (SkipsResourceCheck)
        {
            AssetLoader.FullPackage = true;
            PoolManager.Instance.destroyBundle = AssetLoader.DestroyBundle;
            yield return LoadAssetBundleManifest();
            GameState = GameState.Inited;
            yield break;
        }

        StartRoutine(AllSDKManager.Instance.InitAnalytics());
        StartRoutine(Helper.DelayToInvokeDo(
            static () => AllSDKManager.Instance.SubmitData(SubmitType.StartGame, new SubmitDataInfo()), StartReportDelay));
        StartRoutine(GetLocation());
        yield return LoadCheckData();
    }
}
