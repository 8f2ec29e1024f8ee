namespace Kel.Engine;

/// <summary>A scene on the stage. All that it brought hangs below its root.</summary>
public sealed class LoadedScene(string name, SceneObject root, IReadOnlyList<SceneSound> sounds)
{
    internal const string PointsName = "Points";

    public string Name => name;

    public SceneObject Root => root;

    /// <summary>What is heard there. The game plays it.</summary>
    public IReadOnlyList<SceneSound> Sounds => sounds;

    /// <summary>False once another scene has replaced it.</summary>
    public bool IsLoaded => root.Exists();

    /// <summary>All its named places.</summary>
    public IEnumerable<SceneObject> Points => root.Find(PointsName) is { } points ? points.Children : [];

    /// <summary>A named place with the direction in which it faces.</summary>
    public SceneObject? Point(string pointName) => root.Find(PointsName)?.Find(pointName);
}
