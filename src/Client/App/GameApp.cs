namespace Kel;

/// <summary>The application root: it creates the managers, starts the client and holds what all features share.</summary>
public sealed partial class GameApp : MonoSingleton<GameApp>
{
    public const int TCP_PORT_GATE_USER = 8500;

    /// <summary>The resolution from which the lower quality levels derive theirs.</summary>
    public const int designWidth = 1280;

    public const int designHeight = 720;

    /// <summary>Login, logout, exit and payment go through the channel SDK.</summary>
    public static bool UseSdkLogin;

    /// <summary>The round trip of the last heartbeat, in milliseconds.</summary>
    public static long TimePing;

    // The switches of a build: whoever launches the application sets them, the game only reads them.
    public bool IsForStore;
    public bool IsLanNetwork;
    public bool IsReleaseTest;
    public bool UseSettledGate;
    public bool FullPackage;
    public bool IsBuildForAudit;
    public bool IsUseLowShadow = true;
    public int GameChannel = 101;
    public int AuditChannel = 900;

    public bool bFirstInGame;
    public bool LoadAssetWithEditorMode;
    public bool IsUseJoystick;
    public GameState GameState;

    public GameConfigure Gameconfigure = new();

    private static long servertime;
    private static long LoginStartTime;
    private string mProvice = "";

    static GameApp() => FrameLoop.Resetting += () =>
    {
        Account = new AccountInfo();
        AppDomain.Unload();
        UseSdkLogin = false;
        NeedUpdateApp = false;
        TimePing = 0;
        servertime = 0;
        LoginStartTime = 0;
        Helper.ServerZone = null;
    };

    /// <summary>The server's clock in Unix milliseconds: the last value received, moved on by a clock that never jumps.</summary>
    public static long ServerTime
    {
        get => servertime + (LocalMilliseconds - LoginStartTime);
        set
        {
            servertime = value;
            LoginStartTime = LocalMilliseconds;
        }
    }

    /// <summary>Empty unless the lookup by address has succeeded.</summary>
    public string UserProvice => mProvice;

    private static long LocalMilliseconds => Time.UtcNow.ToUnixTimeMilliseconds();
}
