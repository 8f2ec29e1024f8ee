using System.Collections;

namespace Kel;

/// <summary>
/// The parked instances of one asset, and the template of new ones. A routine can yield it to wait for that template.
/// </summary>
public sealed class Pool : Component, IWaitable
{
    private const string ParkedMessage = "OnBackPool";

    private readonly Queue<EngineObject> cache = new(32);
    private EngineObject? _base;
    private int initMapModelId;

    public string PoolName { get; set; } = "";

    public bool IsLoading { get; set; }

    /// <summary>How many instances are made before anybody asks.</summary>
    public int PreloadAmount { get; set; } = 1;

    public float PreloadDelay { get; set => field = Math.Max(value, 0); }

    /// <summary>The pool is dropped with the first map on which it isn't used.</summary>
    public bool DestroyOnChangeScene
    {
        get;
        set
        {
            field = value;
            if (value) initMapModelId = PoolManager.MapModelID;
        }
    }

    public bool Validity => !IsLoading && _base.Exists();

    public bool CanRemove => DestroyOnChangeScene && initMapModelId != PoolManager.MapModelID;

    /// <summary>Also after a failed load: ask <see cref="Validity"/> then.</summary>
    bool IWaitable.IsDone => !IsLoading || IsDestroyed;

    internal int ParkedCount => cache.Count;

    public void Init(string poolName, EngineObject? template, bool isAsset)
    {
        IsLoading = false;
        PoolName = poolName;
        SetBase(template, isAsset);
    }

    /// <summary>The first template stays; a later one is destroyed.</summary>
    /// <param name="isAsset">False for an object of the stage, which the pool then takes away.</param>
    public void SetBase(EngineObject? template, bool isAsset)
    {
        if (!template.Exists() || template == _base) return;
        if (_base.Exists())
        {
            template.Destroy();
            return;
        }

        _base = template;
        try
        {
            template.Name = PoolName;
            if (!isAsset && template is SceneObject live) Park(live);
            StartRoutine(PreloadInstances());
        }
        catch (Exception error)
        {
            Log.Error($"PoolName e{error}");
        }
    }

    /// <summary>An instance, still inactive and under the pool; none without a template.</summary>
    public EngineObject? GetObject()
    {
        initMapModelId = PoolManager.MapModelID;
        EngineObject? instance = TakeParked() ?? CreateGO();
        if (instance is not SceneObject sceneObject) return instance;

        PoolObject mark = sceneObject.GetOrAdd<PoolObject>();
        mark.poolName = PoolName;
        mark.recycled = false;
        return instance;
    }

    public void BackPool(EngineObject? obj)
    {
        if (!obj.Exists() || obj == _base) return;

        obj.Name = PoolName;
        if (obj is not SceneObject instance)
        {
            if (!cache.Contains(obj)) cache.Enqueue(obj);
            return;
        }

        PoolObject mark = instance.GetOrAdd<PoolObject>();
        if (mark.recycled) return;

        mark.recycled = true;
        instance.Send(ParkedMessage);
        Park(instance);
        instance.ResetLocal();
        cache.Enqueue(instance);
    }

    /// <summary>Destroys the parked instances; those in use stay.</summary>
    public void DestroyPool()
    {
        while (TakeParked() is { } parked) parked.Destroy();
        _base = null;
        IsLoading = false;
        Object.Destroy();
    }

    /// <summary>A new instance. An asset that is neither scene object nor sound is shared instead of copied.</summary>
    public EngineObject? CreateGO()
    {
        if (!_base.Exists()) return null;
        if (_base is AudioClip sound) return sound.Clone();
        if (_base is not SceneObject template) return _base;

        SceneObject instance = template.Clone(Object, active: false);
        instance.Name = PoolName;
        instance.ResetLocal();
        return instance;
    }

    public IEnumerator PreloadInstances()
    {
        for (int i = 0; i < PreloadAmount && cache.Count < PreloadAmount; i++)
        {
            if (CreateGO() is { } instance && instance != _base) cache.Enqueue(instance);
            yield return Yielders.WaitForSeconds(PreloadDelay);
        }
    }

    public override void OnDestroy()
    {
        // A successor may bear the name by now.
        if (PoolManager.Instance.Exists() && !PoolManager.Instance.HasOtherPool(this))
            PoolManager.Instance.RemovePool(PoolName);
    }

    private void Park(SceneObject instance)
    {
        instance.SetActive(false);
        instance.SetParent(Object, keepWorld: false);
    }

    private EngineObject? TakeParked()
    {
        // An object leaves its parent as soon as somebody dooms it.
        while (cache.TryDequeue(out EngineObject? parked))
        {
            if (parked.Exists() && (parked is not SceneObject instance || instance.Parent == Object)) return parked;
        }

        return null;
    }
}
