namespace kel.core;

public enum Step
{
    None,
    Init,
    Downloading,
    DownOver,
    DependenciesOver,
    LoadInit,
    LoadAsset,
    LoadOver,
    Over,
    Dispose,
}

/// <summary>
/// Brings one package into memory, and answers every request for it, each with what that request has asked for.
/// </summary>
public abstract class AssetOperation : IWaitable, IDisposable
{
    public AssetPackage? assetBundle { get; protected set; }
    public string assetBundleName { get; private set; } = "";
    public string assetName { get; private set; } = "";
    public string? error { get; protected set; }
    public string url { get; private set; } = "";

    /// <summary>When it last delivered, in real seconds since the start.</summary>
    public double loadTime { get; private set; }

    public Step step { get; protected set; }
    public int refCount { get; internal set; }

    /// <summary>
    /// The first request, which decides where the package comes from. Setting another adds it to those that wait.
    /// </summary>
    public LoadItem LoadItem
    {
        get => field ?? throw new InvalidOperationException("The operation has no request yet.");
        set
        {
            field ??= value;
            url = GameAssetConfig.GetUrl(field);
            assetBundleName = field.bundleName;
            assetName = field.assetName;
            if (Requests.Contains(value)) return;

            Requests.Add(value);
            KeepsPackage |= value is { unloadAsset: false, OnlyDownloads: false, assetType: AssetTypes.Object };
            if (step == Step.Over) Reopen();
        }
    }

    public bool IsDone => step >= Step.Over;

    public bool IsDispose => step == Step.Dispose;

    /// <summary>
    /// The package has been delivered before: those that depend on it needn't wait for its later requests.
    /// </summary>
    internal bool HasDelivered { get; private set; }

    internal bool KeepsPackage { get; set; }

    /// <summary>The requests that are yet to be answered.</summary>
    protected List<LoadItem> Requests { get; } = [];

    /// <summary>Has the callback answered with the asset of the first request.</summary>
    public virtual void SetMainAssetLoaded(OnMainAssetLoaded? callback)
    {
        if (callback is null || IsDispose) return;

        LoadItem = new LoadItem
        {
            bundleName = assetBundleName,
            assetName = assetName,
            type = LoadItem.type,
            unloadAsset = true,
            mainAssetLoaded = callback,
        };
    }

    /// <summary>Does this frame's share of the work; true once it has finished and delivered.</summary>
    public virtual bool Update()
    {
        try
        {
            if (!IsDone) Advance();
        }
        catch (Exception failure)
        {
            Log.Info($"Update {url} e:{failure}");
            error = failure.Message;
            step = Step.Over;
        }

        if (IsDone) OnAssetLoaded();
        return IsDone;
    }

    public abstract EngineObject? GetAsset(LoadItem request);

    public abstract EngineObject[]? GetAllAssets();

    public abstract byte[]? GetBytes();

    /// <summary>Closes the package; what was taken from it lives on. Requests that still wait get no answer.</summary>
    public virtual void Dispose()
    {
        assetBundle?.Unload();
        assetBundle = null;
        error = null;
        url = "";
        loadTime = 0;
        step = Step.Dispose;
        foreach (LoadItem request in Requests) request.IsDone = true;
        Requests.Clear();
    }

    protected abstract void Advance();

    protected void InvokeProgress(int stage, float progress)
    {
        for (int i = 0; i < Requests.Count; i++)
        {
            if (Requests[i].loadProgress is { } report)
                Faults.Guard("A listener to the loader's progress", () => report(stage, progress));
        }
    }

    // A request has come after the end. If the package never opened, it gets a try of its own.
    private void Reopen() => step = assetBundle is null ? Step.None : Step.LoadInit;

    private void OnAssetLoaded()
    {
        if (IsDispose) return;

        // Callbacks may ask for this very package again.
        LoadItem[] answered = [.. Requests];
        Action[] answers = [.. answered.SelectMany(AnswersTo)];
        Requests.Clear();
        loadTime = Time.RealtimeSinceStart;
        HasDelivered = assetBundle is not null;
        error = null;
        foreach (Action answer in answers) Faults.Guard($"A callback for {assetBundleName}", answer);
        foreach (LoadItem request in answered) request.IsDone = true;
        if (step != Step.Over) return;

        // A failure is never cached.
        if (KeepsPackage && assetBundle is not null) GameAsset.UnloadBundle(this);
        else Dispose();
    }

    private IEnumerable<Action> AnswersTo(LoadItem request)
    {
        if (request.allAssetLoaded is { } takeAll) yield return Answer(takeAll.Invoke, GetAllAssets());
        if (request.mainAssetLoaded is { } takeMain) yield return Answer(takeMain.Invoke, GetAsset(request));
        if (request.bytesLoaded is { } takeBytes) yield return Answer(takeBytes.Invoke, GetBytes());
        if (request.onError is { } takeError) yield return Answer(takeError.Invoke, error);

        static Action Answer<T>(Action<T> callback, T value) => () => callback(value);
    }
}
