/*
 * Carries a scene load through the steps of its operation. Advance calls the stages for fetching,
 * opening and loading in a row, and each picks up at its own step, so one call can pass through
 * several. From LoadInit the scene moves through LoadAsset and LoadOver to Over, with step, error
 * and assetBundle shared with the base class. The local variant enters at LoadInit and so skips
 * the fetch.
 */
namespace kel.core;

/// <summary>Loads a scene out of its package, shipped or downloaded.</summary>
public class WWWSceneAssetOperation : FetchingAssetOperation
{
    private SceneLoad? asyncOperation;

    protected override string DownloadName => "LoadWWWScene";

    public override EngineObject? GetAsset(LoadItem request) => null;

    public override EngineObject[]? GetAllAssets() => null;

    public override void Dispose()
    {
        base.Dispose();
        asyncOperation = null;
    }

    protected override void Advance()
    {
        Fetch();
        OpenWithDependencies();
        AdvanceScene();
    }

    /// <summary>The caller learns of the failure, but the shipped scene is better than none.</summary>
    protected override void OnDownloadFailed()
    {
        if (!Scenes.IsShipped(assetName)) return;

        // Fetch has already set error and the step Over, so this operation stays failed. The
        // shipped scene runs in a second operation with an item of its own.
        var shipped = new LoadItem
        {
            bundleName = assetBundleName,
            assetName = assetName,
            assetType = AssetTypes.Scene,
            loadType = GameAssetConfig.AssetBundleLoadTypes.Resource,
            loadSceneMode = LoadItem.loadSceneMode,
            loadProgress = LoadItem.loadProgress,
        };
        GameAsset.AddLoadingAssetOperation(new LocalSceneAssetOperation { LoadItem = shipped });
    }

    /// <summary>Runs the steps from <see cref="Step.LoadInit"/> on.</summary>
    protected void AdvanceScene()
    {
        if (step == Step.LoadInit) BeginScene();
        if (asyncOperation is not { } load || IsDone) return;

        InvokeProgress(LoadItem.LoadStep, load.Progress);
        // Activation is released once the scene is ready. LoadOver keeps this branch from running
        // again, while Over has to wait for load.IsDone.
        if (step == Step.LoadAsset && load.Progress >= SceneLoad.ReadyProgress)
        {
            step = Step.LoadOver;
            load.AllowActivation = true;
        }

        if (load.IsDone)
        {
            step = Step.Over;
            error = load.Error;
        }
    }

    private void BeginScene()
    {
        asyncOperation = Scenes.LoadAsync(assetName, LoadItem.loadSceneMode, assetBundle);
        if (asyncOperation is null)
        {
            step = Step.Over;
            error = $"LoadScene bundle assetName [{assetName}], Url {url}";
            Log.Error(error);
            return;
        }

        // A Resource scene may activate at once; others are held until AdvanceScene sees
        // ReadyProgress.
        asyncOperation.AllowActivation = LoadItem.loadType == GameAssetConfig.AssetBundleLoadTypes.Resource;
        step = Step.LoadAsset;
    }
}

/// <summary>Loads a scene that the engine finds by itself, with nothing to fetch.</summary>
public sealed class LocalSceneAssetOperation : WWWSceneAssetOperation
{
    protected override void Advance()
    {
        if (step == Step.None) step = Step.LoadInit;
        AdvanceScene();
    }
}
