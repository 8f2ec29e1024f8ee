namespace Kel;

public sealed partial class GameApp
{
    private const string ManagerName = "Manager";

    /// <summary>In the order of their creation: a manager's <c>Init</c> may rely on the earlier ones only.</summary>
    internal static readonly Type[] Managers =
    [
        typeof(UIManager), typeof(SceneManager), typeof(DataManager), typeof(GameObjectManager), typeof(EffectManager),
        typeof(GoodsManager), typeof(TriggerTransmitManager), typeof(SoundManager), typeof(QuestManager), typeof(NetManager),
        typeof(MsgManager), typeof(TimeLineManager), typeof(ModelManager), typeof(AllSDKManager),
    ];

    private SceneObject manager = null!; // bound in Init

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
        (bFirstInGame, LoadAssetWithEditorMode, IsUseJoystick) = (true, false, true);
        Log.Enabled = false;
        Screen.KeepAwake = true;
        manager = Find(ManagerName);
        foreach (Type type in Managers)
        {
            if (manager.Get(type) is null) manager.Add(type);
        }

        WireNetwork();
        return base.Init();
    }

    private static void WireNetwork()
    {
        NetManager.Instance.decoder = ProtobufExtension.ToProtobuf;
        NetManager.Instance.offlineCallback = MsgManager.Instance.Offline;
    }
}
