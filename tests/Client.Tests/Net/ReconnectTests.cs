/*
 * Puts the client through lost, muted and delayed connections and checks when it returns, when it
 * gives up and what state remains. EnterGame logs in, creates a character and marks the client as
 * in the game, with a handler that collects each ResPlayerInfoMessage in _entries. The reconnected
 * flag of an entry tells a return from a first arrival. Tests cause trouble through Server.Execute
 * and then step the clock with Seconds, so long outages cost little real time.
 */
using com.proto;
using kel.core;
using Kel.LocalServer;

namespace Kel.Tests;

/// <summary>The real client connection and the real server, in lockstep.</summary>
public sealed class ReconnectTests : ClientTest
{
    private readonly List<ResPlayerInfoMessage> _entries = [];

    private static MsgManager Hub => MsgManager.Instance;

    [Fact]
    public void A_request_is_answered_within_its_frame_and_the_heartbeat_sets_the_clock()
    {
        EnterGame();
        // Far from the server's clock, so only the heartbeat's reply can bring it within the
        // tolerance.
        GameApp.ServerTime = 5;
        Hub.SendPING();
        Frames();

        Assert.False(Hub.bHeartbeat);
        Assert.Equal(Server.Now, GameApp.ServerTime, tolerance: 20.0);
        Assert.DoesNotContain(
            Logged.Lines, line => line.Contains(HeadlessClient.Password) || line.Contains(GameApp.Instance.CurLoginToken));
    }

    /// <summary>
    /// The client must not be back at soonest but must be by latest: after "drop 6" there is still
    /// one entry at 6 seconds and a second by 9.
    /// </summary>
    [Theory]
    [InlineData("drop", 0, 3)]
    [InlineData("drop 6", 6, 9)]
    [InlineData("drop 80", 80, 83)]
    [InlineData("mute", 60, 68)]
    public void A_lost_connection_comes_back_with_the_role_and_the_heartbeat(string trouble, float soonest, float latest)
    {
        EnterGame();
        Server.Execute(trouble);
        Seconds(soonest);
        Assert.Single(_entries);

        Seconds(latest - soonest);
        // A second false would mean that the role had entered anew instead of being resumed.
        Assert.Equal([false, true], _entries.Select(entry => entry.reconnected));
        Assert.Equal(1u, Hub.reconnectCount);

        long lastPing = Hub.pingTime;
        // Longer than the five seconds between heartbeats, so a new one must have gone out and
        // been answered.
        Seconds(6);
        Assert.True(Hub.pingTime > lastPing && !Hub.bHeartbeat);
    }

    [Theory]
    [InlineData("map3800", true)]
    [InlineData(SceneManager.LoginScene, false)]
    public void Only_in_the_game_does_it_give_up_and_not_before_the_role_is_gone(string scene, bool givesUp)
    {
        EnterGame();
        SceneManager.Instance.currentScene = scene;
        Server.Execute("drop 200");
        // Two seconds before the role's time runs out the client must still be trying. The next
        // five seconds end three beyond it.
        Seconds(RoleFeature.LingerMilliseconds / 1000 - 2);
        Assert.True(Hub.IsReconnecting);

        Seconds(5);
        Assert.Equal(givesUp, !Hub.IsReconnecting);
        Assert.Equal(givesUp, UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIMessageTip));
        if (!givesUp) return;

        Click(WindowMessageTips.Instance!, "Box/btn_ok");
        RunUntil(() => IsAtLogin);
        Assert.Equal(1u, Hub.reconnectCount);
    }

    [Theory]
    [InlineData(0.15f, 1)]
    [InlineData(0.45f, 2)]
    public void A_second_click_buys_once_more_unless_it_is_the_other_half_of_a_double_one(float pause, int bought)
    {
        EnterGame();
        Seconds(1);
        // Shorter than both pauses, so the wait for an answer should be over by the second click.
        // What stops the one at 0.15 is its closeness to the first.
        Server.Execute("delay 0.1");
        Shop shop = new SceneObject("Shop", UIManager.Instance.GetUIRoot()).Add<Shop>();
        SceneObject button = new("Buy", shop.Object);
        button.Add<Sprite>().Size = new Vector2(40);
        button.Add<HitArea>();
        button.Add<UIEventSend>();
        button.Offer(static () => Readiness.Ready);
        Click(shop, "Buy");
        Seconds(pause);
        Input.Post(InputEvent.Press(Touch.Position, PointerButton.Left));
        Input.Post(InputEvent.Release(Touch.Position, PointerButton.Left));
        Frames();
        Assert.Equal(bought, shop.Bought);
    }

    [Fact]
    public void A_night_asleep_is_no_reason_to_give_up()
    {
        EnterGame();
        SceneManager.Instance.currentScene = "map3800";
        Server.Execute("drop 40000");
        Seconds(3);
        // The night passes in a single frame. The drop of 40000 outlasts it and the waits around
        // it, so the client stays cut off throughout.
        FrameLoop.Step(30_000);
        Seconds(30);
        Assert.True(Hub.IsReconnecting);
    }

    private void EnterGame()
    {
        StartConnected();

        // The connection alone: no map is loaded.
        NetManager.RemoveOn((int)Protos_LoginData.ResPlayerInfo);
        NetManager.RemoveOn((int)Protos_Move.ResEnterMap);
        // Registered after the removals, which go by message id, and before the login request,
        // whose answers arrive during Frames.
        NetManager.On<ResPlayerInfoMessage>(_entries.Add);
        NetManager.On<Login_ResTokenLoginMessage>(reply =>
        {
            GameApp.Instance.CurUserID = reply.userID;
            GameApp.Instance.CurLoginToken = reply.loginToken;
            new ReqSelectServerMessage { serverID = HeadlessClient.FirstServer }.Send();
            new ReqCreateCharacterMessage { name = "提灯", job = 1, sex = RoleRules.Male }.Send();
        });
        Hub.SendReqTokenLoginMessage(
            new Login_ReqTokenLoginMessage { username = "watchman", token = HeadlessClient.Password, channel = "100" });
        Frames();

        // Takes the id the server gave the new character, and fails unless there was exactly one
        // entry.
        GameApp.Account.SelectPlayerID = Assert.Single(_entries).playerAttribute!.id;
        SceneManager.Instance.currentScene = "map3800";
        GameApp.Instance.GameState = GameState.OnlineGame;
        Hub.StartShowDelayTime();
    }

    private sealed class Shop : UIController
    {
        public int Bought { get; private set; }

        public override void _OnClick(string name, SceneObject? obj)
        {
            Bought++;
            // Gives the server something to answer, since the button rests until an answer comes.
            new ReqLineInfosMessage().Send();
        }
    }
}
