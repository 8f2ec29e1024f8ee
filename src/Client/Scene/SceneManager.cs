using System.Collections;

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

    public bool IsLoginScene => currentScene == LoginScene;

    public bool IsMainScene => currentScene.StartsWith("map", StringComparison.Ordinal);

    public void LoadScene(string sceneName, bool showLoading) => StartRoutine(Load(sceneName, showLoading));

    private IEnumerator Load(string sceneName, bool showLoading)
    {
        if (showLoading) UIManager.Instance.OpenWindow(UI_ID_ENUM.UILoading);
        yield return AssetLoader.LoadScene(sceneName);

        currentScene = sceneName;
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UILoading, showLastWindow: false);
        if (sceneName != LoginScene) yield break;

        // The player may have left the first page while the scene was loading behind it.
        if (!UIManager.Instance.isActiveWindow(UI_ID_ENUM.UILogin)) UIManager.Instance.OpenWindow(UI_ID_ENUM.UILogin, loginWindow);
        loginWindow = LoginWindow.Login;
    }
}
