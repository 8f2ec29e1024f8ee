/*
 * Runs the start-up check against a server whose packages, configuration and network the tests
 * disturb, and follows it to the login or to the prompt it must stop at. Served is the folder the
 * server hands out, and Fetched records what the client got from it. A typical test prepares
 * Served or the server's config, launches, waits for a prompt, mends the cause and clicks the
 * retry. What is to be disturbed must be in place before the launch, and Fetched or the log is
 * cleared where only the retry counts.
 */
using kel.core;
using Kel.LocalServer;

namespace Kel.Tests;

public sealed class ResourceCheckTests : CheckTest
{
    /// <summary>
    /// Leaves out the manifest and other files that are not packages, so the tests can compare
    /// exact lists.
    /// </summary>
    private IEnumerable<string> FetchedPackages =>
        Fetched.Where(name => name.EndsWith(PackageFolder.Suffix, StringComparison.Ordinal));

    [Fact]
    public void An_update_fetches_the_changed_package_only_and_the_game_then_uses_it()
    {
        Served.Add("loading_bg7", "repainted");

        StartToLogin();

        Assert.Equal(["loading_bg7.resbndl"], FetchedPackages);
        Assert.Equal("repainted", Assets.Load<DataAsset>("loading_bg7")?.Text);
        // The manifest is kept under the platform's name with the resource version appended.
        Assert.True(File.Exists(Folder[$"packages/{PackageFolder.Platform}/{PackageFolder.Platform}.{AssetLoader.ResourceVersion}"]));
        // Intersect keeps the order of the registered singletons, so this demands the managers
        // complete and in the order GameApp lists them.
        Assert.Equal(GameApp.Managers, SingletonManager.All.Select(singleton => singleton.GetType()).Intersect(GameApp.Managers));
        Assert.Equal(("本机", GameState.Inited), (App.UserProvice, App.GameState));
    }

    [Fact]
    public void The_operator_can_put_downloads_off_and_close_windows()
    {
        Served.Add("news", "news");
        // The new package is in the manifest, and without this switch it would be downloaded
        // before the login.
        Server.Execute("config UpdateOff true");
        Server.Execute($"config CloseUI {(int)UI_ID_ENUM.UIMessageTip}");

        StartToLogin();

        Assert.Empty(FetchedPackages);
        Assert.False(UIManager.Instance.OpenWindow(UI_ID_ENUM.UIMessageTip));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_scene_is_fetched_when_it_is_needed_and_the_shipped_one_stands_in_if_that_fails(bool available)
    {
        const string Scene = "scenes/loginscene.resbndl";
        // The served copy equals the shipped one, so only the record of fetched packages tells
        // which way the scene came.
        if (available)
            SafeFile.Write(Served.PathOf(Scene), File.ReadAllBytes(Path.Combine(PackageFolder.Shipped, Scene)));
        Server.Execute("config UpdateOff true");
        // Names the scene as one to fetch on demand, which still happens although downloads ahead
        // of the login are off.
        Server.Execute($"config UpdateAssetNames {Scene}");

        StartToLogin();
        RunUntil(() => Scenes.Active is not null);

        // A request for the absent file does not count as fetched. The scene is active in both
        // cases, but without the served copy a fault is logged first.
        Assert.Equal(available, FetchedPackages.Any());
        if (!available) Logged.AssertFault("Can't LoadScene [LoginScene]");
    }

    [Fact]
    public void An_old_application_is_sent_to_the_download_page()
    {
        Uri? opened = null;
        void Note(Uri address) => opened = address;
        Server.Execute("config AppVersion 1.1");
        Launch();
        AwaitPrompt("downProgram");

        Device.AddressOpened += Note;
        Click(Check!, "downProgram/btn_ok_program");
        // The handler is taken off again because Device outlives this step.
        Device.AddressOpened -= Note;

        Assert.Equal(("/download", 0), (opened?.AbsolutePath, Device.ExitCode));
    }

    [Theory]
    [InlineData("btn_ok_down", true)]
    [InlineData("btn_canel_down", false)]
    public void On_mobile_data_nothing_is_downloaded_unasked(string button, bool agrees)
    {
        Served.Add("news", "news");
        Device.Network = NetworkKind.Mobile;
        Launch();
        AwaitPrompt("makeSureDownload");
        // Time enough for a download that did not wait for the answer to show itself.
        Seconds(3);
        Assert.Empty(FetchedPackages);

        Click(Check!, $"makeSureDownload/{button}");
        Seconds(3);

        // Consent gives a download, the login and no exit code. Refusal gives the opposite of all
        // three: nothing fetched, no login, and the game ends.
        Assert.Equal((agrees, agrees, agrees), (FetchedPackages.Any(), IsAtLogin, Device.ExitCode is null));
    }

    [Fact]
    public void A_network_that_goes_before_the_download_is_told_and_the_retry_runs_alone()
    {
        Served.Add("news", "news");
        Launch();
        AwaitPrompt("checkUpdate");
        // The network goes after the update was found but before the download, so the prompt
        // changes to checkAgain. The retry then meets the missing network at once and ends in
        // NetTips.
        Device.Network = NetworkKind.None;
        AwaitPrompt("checkAgain");

        Click(Check!, "checkAgain/btn_ok_again");
        AwaitPrompt("NetTips");

        Device.Network = NetworkKind.Local;
        Click(Check!, "NetTips/Btn_Ok");
        // A second press while the first retry is under way. It must not start another run beside
        // it, which would log the fetched configuration twice.
        Check!._OnClick("Btn_Ok", null);
        // Cleared so that the count below covers the retry and not the first run, which had
        // fetched the configuration too.
        Logged.Clear();
        RunUntil(() => IsAtLogin);

        Assert.Single(Logged.Lines, line => line.StartsWith("远程获取GameConfigure信息成功", StringComparison.Ordinal));
        Assert.Equal(["news.resbndl"], FetchedPackages);
    }

    [Fact]
    public void After_a_failed_package_the_retry_fetches_that_one_only()
    {
        Served.Add("first", "first").Add("broken", "broken").Add("last", "last");
        // Moved away after the manifest was written, so the package is listed but cannot be had.
        File.Move(Served.PathOf("broken.resbndl"), Folder["away"]);
        Launch();
        AwaitPrompt("checkAgain");
        // The bar must not claim completion while a package is missing.
        Assert.True(Check!.Find<Slider>("schedule/Slider").Value < 1);

        Fetched.Clear();
        File.Move(Folder["away"], Served.PathOf("broken.resbndl"));
        Click(Check, "checkAgain/btn_ok_again");
        RunUntil(() => IsAtLogin);

        // "last" is absent from the retry, so the first run went on past the broken package and
        // kept what it got.
        Assert.Equal(["broken.resbndl"], FetchedPackages);
    }

    [Fact]
    public void A_manifest_that_does_not_fit_the_packages_is_asked_for_again()
    {
        Served.Add("news", "stale");
        // Kept before the second Add writes a new package and manifest; its hash belongs to the
        // text "stale".
        byte[] stale = File.ReadAllBytes(Served.PathOf(PackageFolder.Platform));
        Served.Add("news", "fresh");
        // The first request gets the old manifest beside the new package, whose hash does not fit.
        // The retry must ask for the manifest again, since fetching the package alone could never
        // succeed.
        AnswerOnce(PackageFolder.Platform, stale);
        Launch();
        AwaitPrompt("checkAgain");

        Click(Check!, "checkAgain/btn_ok_again");
        RunUntil(() => IsAtLogin);

        Assert.Equal("fresh", Assets.Load<DataAsset>("news")?.Text);
    }

    [Fact]
    public void A_base_window_whose_package_fails_at_first_is_there_at_the_login()
    {
        Logged.Allow("[UIMessageTip]");
        const string Package = "uimessagetip.resbndl";
        SafeFile.Write(Served.PathOf(Package), File.ReadAllBytes(Path.Combine(PackageFolder.Shipped, Package)));
        Server.Execute($"config UpdateAssetNames {Package}");
        // Three bytes are no package. They spoil the first request only, and a later one gets the
        // real file.
        AnswerOnce(Package, [1, 2, 3]);

        StartToLogin();

        Assert.True(WindowMessageTips.Instance.Exists());
    }

    [Fact]
    public void A_disk_that_refuses_the_update_is_named_as_the_reason()
    {
        Logged.Allow("Could not find a part of the path");
        Served.Add("news", "news");
        // No folder can be made where a file has its name, so storing the package fails although
        // the download works.
        File.WriteAllText(Folder["packages"], "a file where the folder should be");
        Launch();
        AwaitPrompt("checkAgain");
        // The word means "disk": the player must learn that the network is not to blame.
        Assert.Contains("磁盘", TextOf(Check!, "checkAgain/label"));

        File.Delete(Folder["packages"]);
        Click(Check!, "checkAgain/btn_ok_again");
        RunUntil(() => IsAtLogin);
    }

    [Fact]
    public void Tables_that_cannot_be_had_end_in_a_question_not_in_a_wait()
    {
        Logged.Allow("[TemplateDataSet]");
        // The package arrives whole and fits its manifest, but it holds no tables, so the failure
        // shows only when they are loaded.
        Served.Add("TemplateDataSet", "no tables");
        Launch();
        AwaitPrompt("checkAgain");

        Click(Check!, "checkAgain/btn_canel_again");
        Assert.Equal(0, Device.ExitCode);
    }

    /// <summary>
    /// In turn: a page that is not well-formed XML, no version, a version that climbs out of its
    /// folder, a resource address on the file scheme, and a version that comes from an entity.
    /// </summary>
    [Theory]
    [InlineData("<html><body>Please log in to the hotel's network")]
    [InlineData("""<Root><Resource Url="http://127.0.0.1:1"/></Root>""")]
    [InlineData("""<Root><Resource Url="http://127.0.0.1:1"/><Version>../../1.0</Version></Root>""")]
    [InlineData("""<Root><Resource Url="file:///etc"/><Version>1.0.1</Version></Root>""")]
    [InlineData("""<!DOCTYPE Root [<!ENTITY v "1.0.1">]><Root><Resource Url="http://127.0.0.1:1"/><Version>&v;</Version></Root>""")]
    public void An_unusable_configuration_gives_way_to_the_stored_one(string document)
    {
        Logged.Allow("has no valid port", "names no usable version", "将使用本地缓存");
        Server.Web.Map("/liar/", _ => WebReply.Text(document));
        ClientSettings.ConfigServer = Server.Web.Address + "/liar";
        Launch();
        AwaitPrompt("NetTips");
        // A refused document must not be stored, or it would stand in as the fallback at the next
        // start.
        Assert.False(Settings.Has("GameConfigure"));

        // The server still gives the bad answer, so only this stored configuration can lead the
        // retry to the login.
        Settings.Set("GameConfigure", Configuration(gateList: ""));
        Click(Check!, "NetTips/Btn_Ok");
        RunUntil(() => IsAtLogin && NetManager.IsConnect);
    }

    [Theory]
    [InlineData("127.0.0.2; ;127.0.0.3", "127.0.0.2")]
    [InlineData("{unresolvable};127.0.0.3;127.0.0.4\n", "127.0.0.3,127.0.0.4")]
    [InlineData("{unresolvable}", "127.0.0.1")]
    public void Gates_that_do_not_resolve_are_passed_over(string list, string gates)
    {
        Logged.Allow("has no valid port");
        // Too long for a host's name, so no name server is asked.
        Server.Web.Map("/list", _ => WebReply.Text(list.Replace("{unresolvable}", new string('x', 300))));
        StartClient();
        App.Gameconfigure = MyXML.LoadData<GameConfigure>(Configuration(Server.Web.Address + "/list"))!;
        Device.Network = NetworkKind.None;

        // Run on its own, without the check, so the list depends only on the configuration set
        // above.
        Routine loading = App.StartRoutine(App.LoadGateServerList());
        RunUntil(() => loading.IsDone);

        Assert.Equal(gates, string.Join(',', App.GateServerList.Select(gate => gate.ServerIP)));
        // Addresses from the list carry no port and get 8500. The fallback brings the port written
        // in its GateInfo.
        Assert.Equal(gates == "127.0.0.1" ? Server.GameEndPoint.Port : 8500, App.ChooseGate().ServerPort);
    }

    private void AnswerOnce(string fileName, byte[] bytes)
    {
        // Counted with Interlocked because requests may be answered on different threads. Null
        // from the second request on leaves the answer to the server's usual handling.
        int asked = 0;
        Server.Web.Map($"/packages/{PackageFolder.Platform}/{fileName}", _ =>
            Interlocked.Increment(ref asked) == 1 ? new WebReply("application/octet-stream", new MemoryStream(bytes)) : null);
    }

    /// <summary>
    /// The first gate has no numeric port and must be passed over; the second leads to the test's
    /// server.
    /// </summary>
    private string Configuration(string gateList) => $"""
        <Root>
          <GateServer GateURL="{gateList}"><GateInfo IP="bad" Port="x"/><GateInfo IP="127.0.0.1" Port="{Server.GameEndPoint.Port}"/></GateServer>
          <Resource Url="{Server.Web.Address}/packages"/>
          <Version>1.0.5</Version>
        </Root>
        """;
}
