/*
 * Loads scenes from small packages built in memory and checks what becomes of the stage, the
 * active scene and the log. The helper at the end packs a scene with its places under one name, by
 * which the scene system then finds it. A load is either completed within the call or carried on
 * by frames, so the tests step frames before they judge an asynchronous one.
 */
using System.Runtime.InteropServices;

namespace Kel.Engine.Tests;

public sealed class SceneLoadTests : EngineTest
{
    private static readonly SceneFile Empty = new(Lighting.Day);

    [Fact]
    public void A_held_scene_leaves_the_stage_alone_and_then_replaces_all_but_survivors()
    {
        Open("old", Empty);
        LoadedScene old = Scenes.Load("old")!;
        var (stray, kept) = (new SceneObject("Stray"), new SceneObject("Kept") { SurvivesSceneChange = true });
        AssetPackage package =
            Open("new", new SceneFile(Lighting.Dusk) { Points = [new("gate", new Vector3(1, 2, 3), new Vector3(0, 90, 0))] });
        List<string> announced = [];
        Scenes.Loaded += scene => announced.Add(scene.Name);

        SceneLoad load = Scenes.LoadAsync("new", SceneMode.Single, package)!;
        load.AllowActivation = false;
        package.Unload();
        Frames(10);
        Assert.Equal((SceneLoad.ReadyProgress, false, old), (load.Progress, load.IsDone, Scenes.Active));
        Assert.True(stray.Exists());

        load.AllowActivation = true;
        Frames();
        Assert.Equal((1, true, load.Scene), (load.Progress, load.IsDone, Scenes.Active));
        Assert.Equal((false, false, true), (old.IsLoaded, stray.Exists(), kept.Exists()));
        Assert.Equal(["new"], announced);
        Assert.Equal(Lighting.Dusk, Lighting.Current);
        Assert.Equal(new Vector3(1, 2, 3), load.Scene!.Point("gate")!.Position);
    }

    [Fact]
    public void An_added_scene_joins_the_active_one_and_leaves_with_it()
    {
        foreach (string name in (string[])["first", "extra", "last"]) Open(name, Empty);
        LoadedScene first = Scenes.Load("first")!;

        SceneLoad load = Scenes.LoadAsync("extra", SceneMode.Additive)!;
        RunUntil(() => load.IsDone);
        Assert.Equal((first, true, true), (Scenes.Active, first.IsLoaded, load.Scene!.IsLoaded));

        // This load is not additive, so it takes down the active scene together with the one added
        // to it.
        Scenes.Load("last");
        Assert.False(load.Scene.IsLoaded);
    }

    [Theory]
    [InlineData("cut short")]
    [InlineData("no places")]
    [InlineData("no land")]
    public void A_broken_scene_ends_its_load_with_an_error_and_keeps_the_old_one(string damage)
    {
        Logged.Allow("bad.scene", "The scene 'bad'");
        Open("old", Empty);
        LoadedScene old = Scenes.Load("old")!;
        // The damages are nine bytes missing at the end, a prop although bad.places is empty, and
        // a terrain although bad.land holds four zero bytes.
        byte[] bytes = damage switch
        {
            "cut short" => Empty.ToBytes()[..^9],
            "no places" => (Empty with { Props = [new("tree", "0", 2, 50, true)] }).ToBytes(),
            _ => (Empty with { Terrain = new(0, 64, "detail", "slabs", 0, 0) }).ToBytes(),
        };
        AssetPackage.FromBytes(
            "bad", PackageFile.Pack([new("bad.scene", bytes), new("bad.places", []), new("bad.land", [0, 0, 0, 0])]));

        SceneLoad load = Scenes.LoadAsync("bad")!;
        RunUntil(() => load.IsDone);

        Assert.Contains("'bad'", load.Error);
        // Loading a broken scene in one call gives null, while the asynchronous load exists and
        // carries the error. An unknown name gives no load object to wait for.
        Assert.Null(Scenes.Load("bad"));
        Assert.Null(Scenes.LoadAsync("unheard of"));
        Assert.Equal((old, true), (Scenes.Active, old.IsLoaded));
    }

    [Fact]
    public void A_missing_prop_is_seen_as_a_stand_in()
    {
        Logged.Allow("lost_tree");
        ScenePlace[] places = [new(new Vector3(0, 0, 10), Half.Zero, Half.One, Half.One, Half.One, Half.One)];
        SceneFile file = Empty with { Camera = "eye", Points = [new("eye", default, default)] };
        Open("bare", file);
        Open("yard", file with { Props = [new("lost_tree", "0", 1, 50, false)] }, MemoryMarshal.AsBytes(places.AsSpan()).ToArray());

        // Both scenes share camera and lighting and differ in the one prop, so subtracting their
        // triangles leaves what is drawn in its place.
        long[] triangles = [.. ((string[])["bare", "yard"]).Select(name =>
        {
            Scenes.Load(name);
            Frames();
            return (long)Renderer.Statistics.Triangles;
        })];

        Assert.Equal(12, triangles[1] - triangles[0]);
    }

    private static AssetPackage Open(string name, SceneFile file, byte[]? places = null) =>
        AssetPackage.FromBytes(name, PackageFile.Pack([new($"{name}.scene", file.ToBytes()), new($"{name}.places", places ?? [])]))!;
}
