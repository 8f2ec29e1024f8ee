/*
 * Tests package loading with two temporary folders, one standing for the packages shipped with the
 * client and one addressed like a server through a file URL. The constructor fills both and points
 * the static ShippedRoot and the loader at them; Dispose puts the root back. Tests add, delete or
 * damage packages, load a manifest where dependencies or the server matter, and read the text of
 * an asset through Load, which runs the loading routine to its end. The static lists of GameAsset
 * show which operations are running or still cached.
 */
using System.Collections;
using kel.core;
using static kel.core.GameAssetConfig;

namespace Kel.Tests;

public sealed class AssetLoaderTests : EngineTest
{
    /// <summary>
    /// A field initializer runs before the constructor body, so this still sees the real root.
    /// </summary>
    private readonly string _realShipped = PackageFolder.ShippedRoot;
    private readonly PackageSet _shipped;
    private readonly PackageSet _served;

    public AssetLoaderTests()
    {
        // The two sets cover the cases: "same" is equal in both, "changed" differs, and "added"
        // exists only on the server.
        _shipped = new PackageSet(Folder["shipped"]).Add("same", "same").Add("changed", "old");
        _served = new PackageSet(Folder["served"]).Add("same", "same").Add("changed", "new").Add("added", "added");
        PackageFolder.ShippedRoot = _shipped.Root;
        AssetLoader.Init($"file://{_served.Root}", null, PackageFolder.Suffix);
    }

    public override void Dispose()
    {
        // The root is static and would otherwise point later tests at this test's folder.
        PackageFolder.ShippedRoot = _realShipped;
        base.Dispose();
    }

    [Fact]
    public void Joined_requests_share_one_operation_and_each_gets_its_own_asset()
    {
        Logged.Allow("is different with Texture");
        List<string?> answers = [];
        // The capital letter must not start a second operation, and the exception must not keep
        // the other callers from their answers.
        AssetLoader.LoadAsset<DataAsset>("Same", _ => throw new InvalidOperationException("a careless callback"));
        AssetLoader.LoadAsset<DataAsset>("second", "same", asset => answers.Add(asset?.Text));
        // The package holds no Texture of this name, so the callback gets null and the failure
        // callback runs as well.
        AssetLoader.LoadAsset<Texture>("same", asset => answers.Add(asset?.Name), failed: () => answers.Add("failed"));
        // The inner request is made while the answers are being given out, and it must still be
        // served.
        AssetLoader.LoadAsset<DataAsset>(
            "same", asset => AssetLoader.LoadAsset<DataAsset>("same", again => answers.Add(again?.Text)));
        Assert.Single(GameAsset.loadingAssetOperationList);

        RunUntil(() => GameAsset.loadingAssetOperationList.Count == 0);

        // In order: the asset named "second", null and "failed" for the Texture, then "same" from
        // the inner request.
        Assert.Equal(["second", null, "failed", "same"], answers);
        Assert.Empty(GameAsset.loadedAssetOperationCache);
        Assert.Single(Caught);
        Caught.Clear();
    }

    /// <summary>
    /// The third name leads to a package that does exist in the served folder, so it must fail
    /// because it leaves the shipped one, not because nothing is there.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("missing")]
    [InlineData("../../served/Android/added")]
    public void A_name_that_leads_nowhere_or_outside_fails(string name)
    {
        Logged.Allow("missing.resbndl", "[added]");
        bool failed = false;
        AssetLoader.LoadAsset<DataAsset>("added", name, asset => Assert.Null(asset), failed: () => failed = true);
        RunUntil(() => failed);
    }

    [Fact]
    public void Dependencies_load_once_stay_cached_and_may_form_a_cycle()
    {
        // The names after the text are dependencies: a and b both need shared, while shared and
        // ring need each other.
        _shipped.Add("a", "a", "shared").Add("b", "b", "shared").Add("shared", "shared", "ring").Add("ring", "ring", "shared");
        Run(AssetLoader.LoadLocalManifest(PlatName));

        // The callback looks at the open packages, which proves that even the indirect dependency
        // is open before the asset is delivered.
        AssetLoader.LoadAsset<DataAsset>(
            "a", _ => Assert.Contains(Assets.OpenPackages, package => package.Name == "ring.resbndl"));
        Assert.Equal("b", Load("b"));
        Assert.Equal("a", Load("a"));
        // The packages a and b are closed after use, but their dependencies stay open.
        Assert.Equal(["ring.resbndl", "shared.resbndl"], Assets.OpenPackages.Select(package => package.Name).Order());

        // A resident package survives this kind of Clear, so ring goes and shared stays until it
        // is destroyed by name.
        AddResidentAssets("Shared");
        AssetLoader.Clear(containResident: false);
        Assert.Equal("shared.resbndl", Assert.Single(GameAsset.loadedAssetOperationCache).assetBundleName);
        AssetLoader.DestroyBundle("shared");
        Assert.Empty(Assets.OpenPackages);
    }

    [Fact]
    public void A_frame_advances_the_first_33_operations()
    {
        for (int i = 0; i < 40; i++)
        {
            _shipped.Add($"p{i}", "text");
            AssetLoader.LoadAsset<DataAsset>($"p{i}", null);
        }

        Frames();

        // The index counts from 0, so operations 0 to 32 have left the first step and the last
        // seven of the 40 have not.
        Assert.Equal(33, GameAsset.loadingAssetOperationList.FindIndex(operation => operation.step == Step.None));
        RunUntil(() => GameAsset.loadingAssetOperationList.Count == 0);
    }

    [Fact]
    public void Loads_that_fill_the_frame_do_not_starve_the_dependency_that_they_wait_for()
    {
        Logged.Allow("lost.resbndl");
        _shipped.Add("lost", "lost");
        for (int i = 0; i <= 40; i++) _shipped.Add($"p{i}", "text", "lost");
        // The file goes but its manifest entry stays, so the loader tries the dependency and
        // fails.
        File.Delete(_shipped.PathOf("lost.resbndl"));
        Run(AssetLoader.LoadLocalManifest(PlatName));
        int answers = 0;

        // The dependency fails in the first frame; the last request then tries it again, behind all the others.
        for (int i = 0; i < 40; i++) AssetLoader.LoadAsset<DataAsset>($"p{i}", _ => answers++);
        Frames();
        AssetLoader.LoadAsset<DataAsset>("p40", _ => answers++);

        // A failed load answers too, so all 41 requests have to call back, whether or not they
        // bring an asset.
        RunUntil(() => answers == 41);
    }

    [Fact]
    public void Only_what_differs_or_is_named_by_the_operator_comes_from_the_server()
    {
        _shipped.Add("named", "named").Add("withdrawn", "kept");
        _served.Add("named", "named");
        // Until a server manifest is loaded, even a package that was never shipped counts as a
        // local one.
        Assert.Equal(AssetBundleLoadTypes.Streaming, GetLoadType("added"));

        // Blanks, letter case and empty entries in the list must not matter. "named" is equal on
        // both sides, so only this list makes it come from the server.
        AssetLoader.SetUpdateAssetNames(" Named ,,");
        LoadManifest("1");

        string[] names = ["same", "changed", "added", "named", "withdrawn"];
        Assert.Equal(["changed", "added", "named"], names.Where(name => GetLoadType(name) == AssetBundleLoadTypes.WWW));
        // "withdrawn" is missing from the server and is still read from the shipped packages.
        Assert.Equal(["same", "new", "added", "named", "kept"], names.Select(Load));
    }

    [Fact]
    public void A_check_that_reaches_the_server_overrides_one_that_did_not()
    {
        File.Delete(_served.PathOf(PlatName));
        LoadManifest("1");
        Assert.False(AssetLoader.NeedDownLoad);
        // The old package is kept open on purpose, so the second check has to replace something
        // already in memory.
        Assert.Equal("old", Load("changed", unload: false));
        Assert.Equal("old", Assets.Load<DataAsset>("changed")?.Text);

        _served.WriteManifest();
        // The version is the same as before, so an equal number must not stop the second check.
        LoadManifest("1");

        Assert.True(AssetLoader.NeedDownLoad);
        Assert.Equal("new", Load("changed"));
        Assert.Equal("new", Assets.Load<DataAsset>("changed")?.Text);
    }

    [Fact]
    public void What_has_arrived_whole_is_never_fetched_again_unless_it_is_damaged()
    {
        AssetLoader.ResourceVersion = 7;
        LoadManifest("7");
        List<float> progress = [];
        // Each of the four rows moves the progress by a quarter, even "same", which needs no
        // download, and "gone", which exists nowhere.
        Run(AssetLoader.DownloadAsset([Row("changed"), Row("same"), Row("added"), Row("gone")], (_, done) => progress.Add(done), null));
        Assert.Equal([0, 0.25f, 0.5f, 0.75f, 1], progress);

        // With the manifest and the package gone from the server, both can only come from what was
        // stored under version 7.
        File.Delete(_served.PathOf(PlatName));
        File.Delete(_served.PathOf("changed.resbndl"));
        LoadManifest("7");
        Assert.False(AssetLoader.NeedDownLoad);
        Assert.Equal("new", Load("changed"));

        string cached = DownloadCache.PathOf(GameAsset.assetBundleManifest!.Find("added.resbndl")!);
        // The file keeps its length and loses its content, so a comparison of sizes would not
        // notice the damage.
        File.WriteAllBytes(cached, new byte[new FileInfo(cached).Length]);
        Assert.Equal("added", Load("added"));
    }

    [Fact]
    public void A_package_that_is_cut_short_is_neither_used_nor_kept()
    {
        Logged.Allow("[changed]");
        LoadManifest("1");
        byte[] whole = File.ReadAllBytes(_served.PathOf("changed.resbndl"));
        File.WriteAllBytes(_served.PathOf("changed.resbndl"), whole[..^10]);

        Assert.Null(Load("changed", unload: false));
        // The package still needs a download, so the shortened file was not kept.
        Assert.True(AssetLoader.NeedsDownload("changed"));

        File.WriteAllBytes(_served.PathOf("changed.resbndl"), whole);
        Assert.Equal("new", Load("changed"));
    }

    /// <summary>
    /// The second text starts like a real manifest, but its entry points outside the package
    /// folder.
    /// </summary>
    [Theory]
    [InlineData("<html>Not found</html>")]
    [InlineData("packages 1\n../outside.resbndl\t1\t1\t\n")]
    public void A_manifest_that_is_none_is_not_stored_and_the_shipped_one_holds(string text)
    {
        File.WriteAllText(_served.PathOf(PlatName), text);
        LoadManifest("1");

        Assert.Equal("old", Load("changed"));
        // Even the folder must be absent, so nothing at all was written.
        Assert.False(Directory.Exists(MobilePersistentDataPath));
    }

    [Fact]
    public void A_stored_file_replaces_its_other_versions_only_once_it_is_written()
    {
        AssetsCache files = AssetsCache.Instance;
        Assert.True(files.SaveAssetbundleSync("HotFix_Project.dll.1.0", [1]));
        Assert.True(files.SaveAssetbundleSync("Android.12", [1]));
        Assert.True(files.SaveAssetbundleSync("HotFix_Project.dll.2.5", [2]));
        // Each of the next three calls must fail and leave Android.12 alone: empty content, a name
        // that leaves the folder, and a rename whose source does not exist.
        Assert.False(files.SaveAssetbundleSync("Android.13", []));
        Assert.False(files.SaveAssetbundleSync("../Android.13", [1]));
        Assert.False(files.ReNamePersistentFile("Android.13_temp", "Android.12"));
        files.StartSaveAssetbundle("queued.1", [1]);
        // The queued save is not written by the call itself, so some frames have to pass.
        Frames(2);

        string[] stored = Directory.GetFiles(MobilePersistentDataPath, "*", SearchOption.AllDirectories);
        Assert.Equal(["Android.12", "HotFix_Project.dll.2.5", "queued.1"], stored.Select(Path.GetFileName).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void A_pool_whose_asset_fails_lets_all_waiters_go_and_can_be_tried_again()
    {
        Logged.Allow("late");
        PoolManager pools = new SceneObject("Pools").Add<PoolManager>();
        // The first routine is stopped right after its start, and the next one for the same pool
        // must not wait for it forever.
        pools.StartRoutine(AssetLoader.CreatePool<DataAsset>("late")).Stop();
        Run(AssetLoader.CreatePool<DataAsset>("late"));
        // The pool exists although its asset failed, and it hands out null.
        Assert.Null(pools.GetPool("late")!.GetObject());

        _shipped.Add("late", "here");
        Run(AssetLoader.CreatePool<DataAsset>("late"));
        Assert.Equal("here", Assert.IsType<DataAsset>(pools.GetPool("late")!.GetObject()).Text);
    }

    private static AssetsTemplate Row(string name) => new() { bundleName = name };

    private static void LoadManifest(string version) =>
        Run(AssetLoader.LoadManifest(PlatName, version, null, AssetBundleLoadTypes.WWW, null));

    private static string? Load(string name) => Load(name, unload: true);

    /// <summary>
    /// The text stays null unless the callback delivers an asset, so a null result means that the
    /// load failed.
    /// </summary>
    private static string? Load(string name, bool unload)
    {
        string? text = null;
        Run(AssetLoader.LoadAssetAsync<DataAsset>(name, asset => text = asset!.Text, unloadAsset: unload));
        return text;
    }

    private static void Run(IEnumerator steps)
    {
        // The routine needs a living component to run on, and AssetsCache serves as that host.
        Routine routine = AssetsCache.Instance.StartRoutine(steps);
        RunUntil(() => routine.IsDone, seconds: 1);
    }
}
