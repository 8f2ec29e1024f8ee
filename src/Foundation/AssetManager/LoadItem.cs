using static kel.core.GameAssetConfig;

namespace kel.core;

public delegate void OnMainAssetLoaded(EngineObject? asset);

public delegate void OnAllAssetsLoaded(EngineObject[]? assets);

public delegate void OnBytesLoaded(byte[]? bytes);

/// <param name="error">Null when nothing failed.</param>
public delegate void OnError(string? error);

/// <param name="step"><see cref="LoadItem.DownloadStep"/> or <see cref="LoadItem.LoadStep"/>.</param>
public delegate void OnLoadProgress(int step, float progress);

public delegate string GetAssetbundleUrl(LoadItem li);

public delegate EngineObject[]? LoadAllAssetsAtPath(string assetPath);

public delegate EngineObject? LoadAssetAtPath(string assetPath, Type type);

public enum AssetTypes
{
    Object = 0,
    Manifest = 1,
    Scene = 2,

    /// <summary>The bytes of a file that is no package.</summary>
    Dll = 3,
}

/// <summary>One request to the loader. A routine can yield it to wait for its answer.</summary>
public sealed class LoadItem : IWaitable
{
    public const int DownloadStep = 0;
    public const int LoadStep = 1;

    public required string bundleName;
    public required string assetName;
    public AssetBundleLoadTypes loadType;
    public AssetTypes assetType;
    public SceneMode loadSceneMode;

    /// <summary>The package is closed after the delivery, unless another request wants it kept.</summary>
    public bool unloadAsset;

    public OnAllAssetsLoaded? allAssetLoaded;
    public OnError? onError;
    public OnMainAssetLoaded? mainAssetLoaded;
    public OnBytesLoaded? bytesLoaded;
    public OnLoadProgress? loadProgress;
    public Type type = typeof(EngineObject);

    /// <summary>The request was answered, or dropped with its operation.</summary>
    public bool IsDone { get; internal set; }

    internal bool OnlyDownloads => loadType == AssetBundleLoadTypes.DownLoad;

    internal bool IsWholeFile => assetType is AssetTypes.Manifest or AssetTypes.Dll;
}
