namespace Kel.Engine;

/// <summary>What becomes of the stage when a scene arrives.</summary>
public enum SceneMode
{
    /// <summary>Everything that doesn't survive a scene change is destroyed.</summary>
    Single,

    /// <summary>The scene joins what is there, and the active scene stays the same.</summary>
    Additive,
}

/// <summary>Loads scenes and knows the one that is being shown.</summary>
public static class Scenes
{
    static Scenes() => FrameLoop.Resetting += () => (Active, Loaded) = (null, null);

    /// <summary>
    /// A scene has come onto the stage, and the creation and enable hooks of its components have run.
    /// </summary>
    public static event Action<LoadedScene>? Loaded;

    /// <summary>The scene that was last loaded in single mode, or else the first that was added.</summary>
    public static LoadedScene? Active { get; private set; }

    /// <summary>Whether the scene came with the program.</summary>
    public static bool IsShipped(string name) =>
        Assets.Shipped.Find(PackageFolder.FileName(PackageFolder.OfScene(name))) is not null;

    /// <summary>Starts loading in the background; none when there is no such scene.</summary>
    /// <param name="package">Holds the scene, and its dependencies are open. Otherwise any open or
    /// shipped package will do.</param>
    public static SceneLoad? LoadAsync(string name, SceneMode mode = SceneMode.Single, AssetPackage? package = null)
    {
        package ??= PackageWith(name);
        return package is not null && package.Contains(name, typeof(SceneAsset))
            ? new SceneLoad(package, name, mode)
            : null;
    }

    /// <summary>
    /// Loads inside the call. None, a line in the log and an untouched stage when it is missing or broken.
    /// </summary>
    public static LoadedScene? Load(string name, SceneMode mode = SceneMode.Single)
    {
        if (PackageWith(name)?.Load<SceneAsset>(name) is { } asset)
        {
            // Begun together, they are decoded side by side while the first is waited for.
            foreach ((string need, Type type) in asset.Needs) Assets.PackageWith(need, type)?.LoadAsync(need, type);
            return Activate(asset, mode);
        }

        Log.Fault($"The scene '{name}' is missing or broken");
        return null;
    }

    internal static LoadedScene Activate(SceneAsset asset, SceneMode mode)
    {
        // Made while switched off, so that the old scene lets go of light and navigation before the new one takes them.
        SceneObject root = asset.CreateInactive();
        if (mode == SceneMode.Single)
        {
            root.SurvivesSceneChange = true;
            Stage.ClearScene();
            root.SurvivesSceneChange = false;
        }

        var scene = new LoadedScene(asset.Name, root, asset.Sounds);
        if (mode == SceneMode.Single || Active is null) Active = scene;
        root.SetActive(true);
        Faults.Guard("A listener to loaded scenes", () => Loaded?.Invoke(scene));
        return scene;
    }

    private static AssetPackage? PackageWith(string name) =>
        Assets.PackageWith(name, typeof(SceneAsset)) ?? Assets.OpenShipped(PackageFolder.OfScene(name));
}
