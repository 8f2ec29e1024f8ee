namespace Kel.Engine;

/// <summary>
/// A scene on its way to the stage: first its file, then all that the file names, then its activation.
/// </summary>
public sealed class SceneLoad : IWaitable
{
    /// <summary>The progress at which only the activation is left.</summary>
    public const float ReadyProgress = 0.9f;

    private const float FileProgress = 0.3f;

    private readonly SceneMode _mode;
    private readonly AssetRequest _file;
    private AssetRequest[]? _needs;

    internal SceneLoad(AssetPackage package, string name, SceneMode mode)
    {
        Name = name;
        _mode = mode;
        _file = package.LoadAsync(name, typeof(SceneAsset));
        Background.NextFrame(Step);
    }

    public string Name { get; }

    /// <summary>While false, the load waits at <see cref="ReadyProgress"/> and the stage stays as it is.</summary>
    public bool AllowActivation { get; set; } = true;

    /// <summary>From 0 to 1; it never falls.</summary>
    public float Progress { get; private set; }

    public bool IsDone { get; private set; }

    /// <summary>Why the load ended without a scene. The stage was then left as it was.</summary>
    public string? Error { get; private set; }

    /// <summary>The scene, once it is on the stage.</summary>
    public LoadedScene? Scene { get; private set; }

    private void Step()
    {
        try
        {
            if (_file.IsDone)
                Advance(_file.Asset as SceneAsset ?? throw new InvalidDataException("its file is broken"));
        }
        catch (Exception error)
        {
            // Whatever went wrong, the load must end: a loading screen waits for it.
            Error = $"The scene '{Name}' can't be loaded: {error.Message}";
            Log.Fault(Error);
            IsDone = true;
        }

        if (!IsDone) Background.NextFrame(Step);
    }

    private void Advance(SceneAsset asset)
    {
        if (Progress < ReadyProgress)
        {
            _needs ??= [.. asset.Needs.Select(need => Assets.PackageWith(need.Name, need.Type)?.LoadAsync(need.Name, need.Type))
                .OfType<AssetRequest>()];
            int arrived = _needs.Count(request => request.IsDone);
            Progress = arrived == _needs.Length
                ? ReadyProgress
                : Maths.Lerp(FileProgress, ReadyProgress, (float)arrived / _needs.Length);
        }
        else if (AllowActivation)
        {
            Scene = Scenes.Activate(asset, _mode);
            Progress = 1;
            IsDone = true;
        }
    }
}
