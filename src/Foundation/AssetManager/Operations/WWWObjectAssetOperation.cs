/*
 * Turns fetched bytes or an opened package into results for the requests that share this
 * operation. A whole file is finished once its bytes are there, and only a manifest is parsed as
 * well. For a package, Advance waits for the dependencies, then starts missing loads and polls the
 * running ones on each call until all are done. GetAsset and GetAllAssets read what these steps
 * left in the fields.
 */
namespace kel.core;

/// <summary>The ordinary load: assets out of a shipped or downloaded package, or a whole file.</summary>
public sealed class WWWObjectAssetOperation : FetchingAssetOperation
{
    private readonly Dictionary<(string Name, Type Type), AssetRequest> _assets = [];
    private AssetRequest? _allAssets;
    private AssetBundleManifest? _manifest;

    /// <summary>
    /// A parsed manifest answers whatever name and type is asked for. Otherwise the result is null
    /// if no load was started under this pair.
    /// </summary>
    public override EngineObject? GetAsset(LoadItem request) =>
        _manifest ?? _assets.GetValueOrDefault((request.assetName, request.type))?.Asset;

    public override EngineObject[]? GetAllAssets() => _allAssets?.All.ToArray();

    public override void Dispose()
    {
        base.Dispose();
        _assets.Clear();
        _allAssets = null;
        _manifest = null;
    }

    protected override void Advance()
    {
        Fetch();
        // Must precede OpenWithDependencies, which at DownOver would open the bytes as a package.
        if (step == Step.DownOver && LoadItem.IsWholeFile) TakeWholeFile();
        OpenWithDependencies();
        if (step is not (Step.LoadInit or Step.LoadAsset)) return;

        // Requests may have joined since the last frame.
        step = Step.LoadAsset;
        float progress = 1;
        bool allDone = true;
        foreach (LoadItem request in Requests)
        {
            if (request.allAssetLoaded is not null) Include(_allAssets ??= assetBundle!.LoadAllAsync());
            // With only allAssetLoaded set, the single asset is skipped; with neither callback it
            // is loaded all the same.
            if (request.mainAssetLoaded is not null || request.allAssetLoaded is null) Include(LoadOf(request));
        }

        InvokeProgress(LoadItem.LoadStep, progress);
        if (allDone) step = Step.Over;

        void Include(AssetRequest load)
        {
            // The slowest load sets the figure: 0.9 and 0.4 are reported as 0.4.
            progress = Math.Min(progress, load.Progress);
            allDone = allDone && load.IsDone;
        }
    }

    private AssetRequest LoadOf(LoadItem request)
    {
        (string, Type) key = (request.assetName, request.type);
        // Requests for the same name and type share one load, until its asset is destroyed and has
        // to be loaded anew.
        if (_assets.TryGetValue(key, out AssetRequest? load) && load.Asset is not { IsDestroyed: true }) return load;

        // Of another class, it is still delivered: the entry point then says what is wrong.
        Type? type = assetBundle!.Contains(request.assetName, request.type) ? request.type : null;
        return _assets[key] = assetBundle.LoadAsync(request.assetName, type);
    }

    private void TakeWholeFile()
    {
        // Should it be no manifest, its bytes must not reach whoever would store them.
        byte[] bytes = Bytes!;
        Bytes = null;
        if (LoadItem.assetType == AssetTypes.Manifest) _manifest = ReadManifest(bytes);
        Bytes = bytes;
        step = Step.Over;
    }

    private AssetBundleManifest ReadManifest(byte[] bytes)
    {
        try
        {
            return new AssetBundleManifest(PackageManifest.Parse(bytes));
        }
        catch (InvalidDataException)
        {
            Log.Error($"Can't LoadAsset bundleName [{assetBundleName}], load asset [{assetName}] "
                + $"type [{nameof(DataAsset)}] is different with {nameof(AssetBundleManifest)}");
            // Leaves TakeWholeFile before it restores Bytes or sets the step to Over.
            throw;
        }
    }
}
