namespace kel.core;

/// <summary>
/// In editor mode: asks the authoring tool's hooks for objects. The script assembly is still read as a file.
/// </summary>
public class PathObjectAssetOperation : FetchingAssetOperation
{
    public override EngineObject? GetAsset(LoadItem request) => Try(nameof(GetAsset), () => LoadOne(request));

    public override EngineObject[]? GetAllAssets() => Try(nameof(GetAllAssets), LoadAll);

    protected virtual EngineObject? LoadOne(LoadItem request) =>
        GameAssetConfig.loadAssetAtPath?.Invoke(url, request.type);

    protected virtual EngineObject[]? LoadAll() => GameAssetConfig.loadAllAssetsAtPath?.Invoke(url);

    protected override void Advance()
    {
        if (LoadItem.assetType == AssetTypes.Dll) Fetch();
        if (step != Step.Downloading) step = Step.Over;
    }

    private T? Try<T>(string what, Func<T?> load) where T : class
    {
        try
        {
            return load();
        }
        catch (Exception failure)
        {
            error = $"{what} bundle assetName [{assetName}], Url {url}, e:{failure}";
            Log.Error(error);
            return null;
        }
    }
}

/// <summary>Takes what the engine finds under the asset's name, inside the frame.</summary>
public sealed class ResourcesObjectAssetOperation : PathObjectAssetOperation
{
    protected override EngineObject? LoadOne(LoadItem request) =>
        Assets.PackageWith(request.assetName, request.type)?.Load<EngineObject>(request.assetName);

    protected override EngineObject[]? LoadAll() => Assets.PackageWith(assetName) is { } package
        ? [.. package.EntryNames
            .Select(entry => package.Load<EngineObject>(Path.GetFileNameWithoutExtension(entry))).OfType<EngineObject>()]
        : null;
}
