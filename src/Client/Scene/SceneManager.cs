namespace Kel;

/// <summary>Loads the login scene and the maps.</summary>
public sealed partial class SceneManager : MonoSingleton<SceneManager>
{
    public const string LoginScene = "LoginScene";

    /// <summary>The page that the login window shows once the login scene has loaded.</summary>
    public LoginWindow loginWindow = LoginWindow.Login;

    /// <summary>The heartbeat's timer is running.</summary>
    public bool isSendPING;

    public string currentScene = "";

    public bool IsMainScene => currentScene.StartsWith("map", StringComparison.Ordinal);
}
