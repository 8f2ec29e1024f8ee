using static kel.core.GameAssetConfig;

namespace kel.core;

/// <summary>What the operations share that begin with a file or a download.</summary>
public abstract class FetchingAssetOperation : AssetOperation
{
    /// <summary>The error of a download that arrived, but found no room.</summary>
    public const string NotStored = "The package can't be stored.";

    private PackageRequest? www;

    protected byte[]? Bytes { get; set; }

    /// <summary>How the log calls a failed download.</summary>
    protected virtual string DownloadName => "LoadWWWObject";

    public override byte[]? GetBytes() => Bytes;

    public override void Dispose()
    {
        ReleaseRequest();
        base.Dispose();
        Bytes = null;
    }

    /// <summary>
    /// Runs the steps up to <see cref="Step.DownOver"/>, or up to an open package if it is a shipped one.
    /// </summary>
    protected void Fetch()
    {
        if (step == Step.None) Begin();
        if (step != Step.Downloading) return;

        InvokeProgress(LoadItem.DownloadStep, www!.Progress);
        if (!www.IsDone) return;

        bool onlyDownloads = Requests.TrueForAll(static request => request.OnlyDownloads);
        error = www.Error ?? (onlyDownloads && www.IsUnstored ? NotStored : null);
        Bytes = www.Bytes;
        step = error is null && !onlyDownloads ? Step.DownOver : Step.Over;
        ReleaseRequest();
        if (error is null) return;

        Log.Error($"{DownloadName} bundle assetName [{assetName}], Url {url}, e:{error}");
        OnDownloadFailed();
    }

    /// <summary>Runs the steps from <see cref="Step.DownOver"/> up to <see cref="Step.LoadInit"/>.</summary>
    protected void OpenWithDependencies()
    {
        if (step == Step.DownOver) Opened(AssetPackage.FromBytes(assetBundleName, Bytes!));
        if (step == Step.DependenciesOver && GameAsset.IsAllDependenciesLoaded(this, add: false)) step = Step.LoadInit;
    }

    protected virtual void OnDownloadFailed()
    {
    }

    private void Begin()
    {
        // Names of models and pictures come from the game server too.
        if (!PackageFolder.IsSafeName(assetBundleName))
            throw new InvalidDataException($"'{assetBundleName}' is no name of a package");

        if (LoadItem is { loadType: AssetBundleLoadTypes.Streaming, IsWholeFile: false })
        {
            Opened(AssetPackage.Open(ToFilePath(url)));
            return;
        }

        www = CreateWWW();
        step = Step.Downloading;
    }

    private void Opened(AssetPackage? package)
    {
        assetBundle = package ?? throw new InvalidDataException($"{assetBundleName} can't be opened");
        step = Step.DependenciesOver;
    }

    private PackageRequest CreateWWW()
    {
        // Copies of a whole file bear one name in all their places, so their requests aren't shared.
        if (LoadItem.IsWholeFile) return new PackageRequest(url, null);
        if (GameAsset.GetWWW(assetBundleName) is { } running) return running;

        PackageInfo? listed = GameAsset.assetBundleManifest?.Find(assetBundleName);
        var request = new PackageRequest(url, listed is { Hash.IsValid: true } ? listed : null);
        GameAsset.AddWWW(assetBundleName, request);
        return request;
    }

    private void ReleaseRequest()
    {
        if (www is null) return;

        if (GameAsset.GetWWW(assetBundleName) == www) GameAsset.RemoveWWW(assetBundleName);
        www.Dispose();
        www = null;
    }
}
