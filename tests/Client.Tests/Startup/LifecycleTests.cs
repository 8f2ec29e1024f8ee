/*
 * Covers the client's life from start to return: going back to the login, being kicked out,
 * pausing, slow frames and the choice of configuration and gate. The first tests start or connect
 * a client and step through frames until the expected state appears. The theories at the end
 * mostly check small pure functions for versions, provinces, sizes and percentages.
 */
using kel.core;

namespace Kel.Tests;

public sealed class LifecycleTests : ClientTest
{
    [Fact]
    public void A_return_to_the_login_clears_everybody_though_one_fails()
    {
        StartClient();
        // The instance must exist before the return to the login, so that its failing Clear is
        // among those called.
        Stubborn stubborn = Stubborn.Instance;
        Helper helper = Helper.Instance;
        UIManager windows = UIManager.Instance;
        Player player = Player.MainPlayer;
        WindowMessageTips.Instance!.ShowMessageTip("left open", EMessageBtnType.BTN_OK, null);
        App.GameState = GameState.OnlineGame;

        App.ReturnLogin(selectRole: true, sendLoginOutMsg: true, CallSdkLoginOut: true);

        Assert.Equal("never", Assert.Single(Caught).Message);
        Caught.Clear();
        Assert.NotSame(stubborn, Stubborn.Instance);
        Assert.NotSame(helper, Helper.Instance);
        // The window manager outlives the return while the other two singletons are replaced, but
        // its open message must be gone.
        Assert.Same(windows, UIManager.Instance);
        Assert.False(player.Exists() || windows.isActiveWindow(UI_ID_ENUM.UIMessageTip));
        Assert.Equal((GameState.Inited, LoginWindow.SelectRole), (App.GameState, SceneManager.Instance.loginWindow));
        RunUntil(() => SceneManager.Instance.IsLoginScene && IsAtLogin);
    }

    [Fact]
    public void Messages_are_handled_again_after_a_kick_out()
    {
        StartConnected();
        App.OnBeKickout();
        bool answered = false;
        // The handler is set after the kick-out, so only an answer dispatched from then on can set
        // the flag.
        DelegateManager.OnHeartBeatMessage = _ => answered = true;

        MsgManager.Instance.SendPING();
        RunUntil(() => answered);

        long then = GameApp.ServerTime;
        Seconds(2);
        // Two seconds of frames must move the server time by about 2000 ms, so the clock neither
        // stands still nor runs double.
        Assert.InRange(GameApp.ServerTime - then, 1900, 2100);
    }

    [Fact]
    public void Coming_back_from_a_pause_reconnects_if_the_connection_has_gone()
    {
        StartConnected();
        NetManager.Close();
        Stage.NotifyPause(paused: true);
        // No attempt to reconnect may start while the client is paused.
        Assert.False(MsgManager.Instance.IsReconnecting);

        Stage.NotifyPause(paused: false);
        RunUntil(() => NetManager.IsConnect);
    }

    /// <summary>
    /// 15 frames a second is the highest rate that brings the offer, and there is none if the
    /// fastest quality is already set.
    /// </summary>
    [Theory]
    [InlineData(15, QualityLevel.Default, true)]
    [InlineData(16, QualityLevel.Default, false)]
    [InlineData(15, QualityLevel.Fast, false)]
    public void A_slow_minute_brings_the_offer_of_the_fastest_quality(int rate, QualityLevel quality, bool offered)
    {
        StartClient();
        LocalSetting.SetQualitySettings(quality);

        // The first minute began with the quick frames of the start.
        for (int i = 0; i < 121 * rate; i++) FrameLoop.Step(1.001f / rate);

        Assert.Equal((rate, offered), (App.statisticFPS, UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIMessageTip)));
    }

    /// <summary>
    /// The later switch wins: the release test over the local network, and that over the store.
    /// Only the local network raises the port, from 8100 to 8500.
    /// </summary>
    [Theory]
    [InlineData(false, false, false, "gameconfigure.xml", 8100)]
    [InlineData(true, false, false, "gameconfigure_kelgame.xml", 8100)]
    [InlineData(true, true, false, "gameconfigure_lan.xml", 8500)]
    [InlineData(true, true, true, "gameconfigure_releasetest.xml", 8100)]
    public void The_switches_of_the_build_choose_document_and_port(bool store, bool lan, bool releaseTest, string file, int port)
    {
        Launch(app =>
        {
            app.SkipsResourceCheck = true;
            app.IsForStore = store;
            app.IsLanNetwork = lan;
            app.IsReleaseTest = releaseTest;
        });
        App.Gameconfigure.gateServer.GateInfoList.Add(new GateInfo { IP = "gate", Port = "8100" });
        AllSDKManager.Instance.CurrChannel = "KelGame";

        Assert.EndsWith($"/game/GameConfig_1.0_std/android/{file}", App.ConfigurationAddress);
        Assert.Equal(new GateServerInfo("gate", port), App.ChooseGate());
    }

    /// <summary>
    /// The application number is the first part times 10000 plus the second, so 1.2.3 gives 10002,
    /// and the third part is the resource number. A missing or unreadable part counts as 0.
    /// </summary>
    [Theory]
    [InlineData("1.2.3", 10002, 3)]
    [InlineData("1.2", 10002, 0)]
    [InlineData("1.x.3", 10000, 3)]
    [InlineData("2", 20000, 0)]
    public void Versions(string text, int application, int resources) =>
        Assert.Equal((application, resources), (GameApp.GetVersion(text, appVersion: true), GameApp.GetVersion(text, appVersion: false)));

    /// <summary>
    /// The first name mixes an escaped and a plain character. An array in place of the object,
    /// broken JSON and empty text all give null.
    /// </summary>
    [Theory]
    [InlineData("""{"content":{"address_detail":{"province":"\u6d59江"}}}""", "浙江")]
    [InlineData("""{"content":{"address_detail":[]}}""", null)]
    [InlineData("""{"content":-}""", null)]
    [InlineData("", null)]
    public void The_province_is_read_from_a_fitting_answer_only(string json, string? province) =>
        Assert.Equal(province, GameApp.ReadProvince(json));

    /// <summary>
    /// Exactly 1 MB is still shown in KB; 3 &lt;&lt; 19 bytes are 1.5 times that and switch to M.
    /// </summary>
    [Theory]
    [InlineData(512, "0.5KB")]
    [InlineData(1 << 20, "1024KB")]
    [InlineData(3 << 19, "1.5M")]
    public void Download_sizes(int bytes, string text) => Assert.Equal(text, WindowCheckData.GetFormat(bytes));

    /// <summary>
    /// Up to 100 packages whole percents do; 101 bring one decimal and 1000 bring two.
    /// </summary>
    [Theory]
    [InlineData(100, " 12%")]
    [InlineData(101, " 12.3%")]
    [InlineData(1000, " 12.34%")]
    public void Longer_downloads_show_finer_percentages(int packages, string end) =>
        Assert.EndsWith(end, WindowCheckData.DownloadingText(0.1234f, packages));

    private sealed class Stubborn : Singleton<Stubborn>
    {
        /// <summary>
        /// The message is what the test above looks for among the caught exceptions.
        /// </summary>
        public override void Clear() => throw new InvalidOperationException("never");
    }
}
