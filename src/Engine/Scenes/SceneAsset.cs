namespace Kel.Engine;

/// <summary>A scene as it lies in its package, ready to be put on the stage any number of times.</summary>
public sealed class SceneAsset : EngineObject
{
    private readonly SceneFile _file;

    private SceneAsset(AssetSource source) => _file = SceneFile.Parse(source.Bytes);

    /// <summary>The assets of other packages that the scene is made of.</summary>
    internal IEnumerable<(string Name, Type Type)> Needs => _file.Points.Take(0).Select(point => (point.Name, typeof(SceneObject)));

    internal SceneObject CreateInactive()
    {
        var root = new SceneObject(Name);
        root.SetActive(false);
        var points = new SceneObject(LoadedScene.PointsName, root);
        foreach (ScenePoint point in _file.Points) _ = new SceneObject(point.Name, points) { Position = point.Position, Euler = point.Euler };
        return root;
    }

    private sealed class Importer : IAssetImporter
    {
        public string Extension => SceneFile.Extension;

        public Type AssetType => typeof(SceneAsset);

        public object Decode(AssetSource source) => new SceneAsset(source);
    }
}
