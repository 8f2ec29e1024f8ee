namespace Kel.Tests;

/// <summary>A test that goes through the real login pages, against the local server.</summary>
public abstract class LoginTest : ClientTest
{
    protected const string Password = "lamp-oil-7";

    protected static WindowLogin Login => WindowLogin.Instance!;

    /// <summary>What the shown page says has gone wrong.</summary>
    protected static string Notice => Login.Object.GetBelow<LoginPage>()!.Notice;

    protected static bool IsWaiting => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIWaitServer);

    /// <summary>
    /// Clicks a control of the login window by its name, and waits for the answer to what that has asked.
    /// </summary>
    protected static void Press(string control)
    {
        Robot.Play($"click UILogin/*/{control}");
        RunUntil(() => !IsWaiting || !Login.Session.IsInLobby);
    }

    protected static void Fill(string field, string text) =>
        Robot.Play($"click UILogin/*/{field}", "key Control+A", $"type \"{text}\"");

    protected static void CreateRoleNamed(string name)
    {
        Fill("Bottom/Name", name);
        Press("Btn_Create");
    }

    /// <summary>Waits for the world, and comes back from there.</summary>
    protected static void ReturnFromWorld(bool selectRole)
    {
        RunUntil(() => Game.DirectEntry.IsInWorld, seconds: 30);
        App.ReturnLogin(selectRole, sendLoginOutMsg: true, CallSdkLoginOut: true);
        RunUntil(
            () => IsAtLogin && !IsWaiting && !UIManager.Instance.isActiveWindow(UI_ID_ENUM.UILoading), seconds: 30);
    }

    protected void StartToCreation()
    {
        StartToLogin();
        Press("Btn_Quick");
        Press("Btn_Enter");
        Assert.Equal(LoginWindow.CreateRole, Login.Page);
    }
}
