using kel.core;
using Kel.Game;
using Kel.LocalServer;

namespace Kel.Tests;

/// <summary>
/// A test on the real client without a screen: its managers, the built tables and packages and, if wanted, the local server.
/// </summary>
public abstract class ClientTest : EngineTest
{
    private HostedServer? _hosted;

    static ClientTest() => DecodedAssets.AreKept = true;

    protected static GameApp App => GameApp.Instance;

    /// <summary>The local server, started on first use. It moves in step with the frames.</summary>
    protected GameServer Server => (_hosted ??= new HostedServer(Folder["server"], AdjustServer)).Game;

    /// <summary>Starts the client without the resource check and without a server: tables and base windows are then loaded.</summary>
    protected static void StartClient()
    {
        Launch(app => app.SkipsResourceCheck = true);
        RunUntil(() => App.GameState == GameState.Inited && !UIManager.Instance.IsLoadingWindows);
    }

    /// <summary>Puts the application root on the stage, with the log left on.</summary>
    protected static void Launch(Action<GameApp>? prepare = null)
    {
        GameApp.Launch(prepare);
        Log.Enabled = true;
    }

    /// <summary>Opens a window by its id, and waits for it.</summary>
    protected static T Open<T>(UI_ID_ENUM id, params object?[] args) where T : Window
    {
        Assert.True(UIManager.Instance.OpenWindow(id, args), $"{id} was refused.");
        RunUntil(() => UIManager.Instance.isActiveWindow(id));
        return Assert.IsAssignableFrom<T>(UIManager.Instance.GetActiveWindow(id));
    }

    /// <summary>Whether a click on that button would do what the button says.</summary>
    protected static bool IsOffered(Component view, string path) => view.Find(path).Get<FollowsReadiness>()?.Ask() is not { IsReady: false };

    /// <summary>Clicks with the real pointer, which fails on a control that is hidden or covered.</summary>
    protected static void Click(Component view, string path)
    {
        Frames();
        SceneObject control = view.Find(path);
        Assert.True(control.IsShown, $"{control.Path} is hidden.");

        Vector3[] corners = control.Get<Widget>()!.WorldCorners;
        Vector2 point = WidgetScreen.ToPointer((corners[0] + corners[2]) / 2);

        // What has come to lie there only just now takes no press at first.
        RunUntil(() =>
        {
            Input.Post(InputEvent.Move(point));
            Input.Post(InputEvent.Press(point, PointerButton.Left));
            Frames();
            Assert.True(Touch.Pressed == control, $"{control.Path} is covered by {Touch.Pressed?.Path ?? "nothing"}.");

            Input.Post(InputEvent.Release(point, PointerButton.Left));
            Frames();
            return !Touch.IsIgnored;
        });
    }

    /// <summary>As a hand does that trembles, or strikes again because nothing seems to happen.</summary>
    protected static void StrikeTwice(Key key)
    {
        Strike(key);
        Seconds(0.15f);
        Strike(key);
    }

    protected static void Strike(Key key)
    {
        Input.Post(InputEvent.KeyDown(key));
        Input.Post(InputEvent.KeyUp(key));
        Frames();
    }

    protected static string TextOf(Component view, string path) => view.Find<Label>(path).Text;

    protected static string[] ShownTexts(Component view) =>
        [.. view.Object.GetAllBelow<Label>().Where(label => label.Object.IsShown && label.Text != "").Select(label => label.Text)];

    /// <summary>Like <see cref="StartClient"/>, and connected to the local server.</summary>
    protected void StartConnected()
    {
        StartClient();
        App.Gameconfigure.gateServer.GateInfoList.Add(new GateInfo { IP = "127.0.0.1", Port = $"{Server.GameEndPoint.Port}" });
        App.CreateGateConnect(forceConnect: false);
        RunUntil(() => NetManager.IsConnect);
    }

    /// <summary>A new role stands on the ferry pier of the local server, with all that is around it built.</summary>
    protected void EnterWorld(string roleName = "提灯")
    {
        StartConnected();
        DirectEntry.Begin(roleName);
        RunUntil(() => DirectEntry.IsInWorld);
        Seconds(1.5f);
    }

    /// <summary>
    /// The whole start as a player has it: the resource check against the local server, then the login window in its scene.
    /// </summary>
    protected void StartToLogin()
    {
        ClientSettings.ConfigServer = Server.Web.Address;
        Launch();
        RunUntil(() => IsAtLogin && NetManager.IsConnect, seconds: 20);
    }

    protected static bool IsAtLogin => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UILogin) && Stage.FindAll<WindowCheckData>().Count == 0;

    protected virtual ServerOptions AdjustServer(ServerOptions options) => options;
}
