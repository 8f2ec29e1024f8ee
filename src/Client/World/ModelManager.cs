using System.Collections;

namespace Kel;

/// <summary>
/// Turns an asset's name into an instance from its pool. The answer comes in a later frame, whatever has become of the
/// one who asked: he gives back what he no longer wants.
/// </summary>
public sealed partial class ModelManager : MonoSingleton<ModelManager>
{
    public const string NoModel = "m_empty";

    internal static bool ShowsOrnaments => (QualityLevel)LocalSetting.SysSetting.QualityLevel != QualityLevel.Fast;

    public void CreateModel(
        int modelid, Action<SceneObject>? callback, SceneObject? parent = null, bool DestroyOnChangeScene = true,
        Action<Pool>? poolCallback = null) =>
        CreateModel(ModelTemplateData.GetModelName(modelid), callback, parent, DestroyOnChangeScene, poolCallback);

    /// <summary>A model that can't be loaded arrives as the stand-in.</summary>
    /// <param name="DestroyOnChangeScene">Not used: only the pool callback can keep a model's pool over a
    /// change of map.</param>
    /// <param name="activate">False leaves it to the callback whether the model is shown.</param>
    public void CreateModel(
        string? modelName, Action<SceneObject>? callback, SceneObject? parent = null, bool DestroyOnChangeScene = true,
        Action<Pool>? poolCallback = null, bool activate = true) =>
        StartRoutine(RequestModel(OrNoModel(modelName), callback, parent, poolCallback, standsIn: true, activate));

    /// <summary>As a model, but for pieces of the interface: one that can't be loaded doesn't arrive.</summary>
    public void CreatePrefab(
        string? modelName, Action<SceneObject>? callback, SceneObject? parent = null, bool DestroyOnChangeScene = true,
        Action<Pool>? poolCallback = null) =>
        StartRoutine(RequestModel(OrNoModel(modelName), callback, parent, poolCallback, standsIn: false, activate: true));

    public void CreateEffect(int effectID, SceneObject? parent, Action<Effect>? callback, bool DestroyOnChangeScene = true) =>
        CreateEffect(EffectName(effectID), parent, callback, DestroyOnChangeScene);

    /// <summary>The effect shows itself when it is played.</summary>
    public void CreateEffect(string? effectName, SceneObject? parent, Action<Effect>? callback, bool DestroyOnChangeScene = true) =>
        StartRoutine(RequestEffect(effectName ?? "", parent, callback, DestroyOnChangeScene));

    public void PlayerResidentEffect(int effectID, SceneObject? parent, Action<Effect>? callback, bool ignoreQualitySetting = false) =>
        PlayerResidentEffect(EffectName(effectID), parent, callback, ignoreQualitySetting);

    /// <summary>An effect whose pool outlives changes of map.</summary>
    public void PlayerResidentEffect(string? effectName, SceneObject? parent, Action<Effect>? callback, bool ignoreQualitySetting = false)
    {
        if (ignoreQualitySetting || ShowsOrnaments)
            CreateEffect(effectName, parent, callback, DestroyOnChangeScene: false);
    }

    /// <summary>Models bring their animations with them, so this calls back at once.</summary>
    public void CreateAnimatorController(SceneObject? parent, SceneObject? model, string? animatorController, Action? callback) =>
        callback?.Invoke();

    /// <summary>Attaches the instance, hands it over, and only then activates it.</summary>
    public void SetDefaltInfo(SceneObject obj, Action<SceneObject>? callback, SceneObject? parentTrans, bool activate = true)
    {
        obj.SetParentWithLayer(parentTrans);
        callback?.Invoke(obj);

        // The callback may have given it back.
        if (activate && obj.Exists() && obj.Get<PoolObject>() is not { recycled: true }) obj.SetActive(true);
    }

    public void LoadSound(string name, Action<AudioClip>? onLoaded) => StartRoutine(RequestSound(name, onLoaded));

    private static string OrNoModel(string? name) => string.IsNullOrEmpty(name) ? NoModel : name;

    private static string EffectName(int effectID) => OrNoModel(EffectTemplateData.GetEffect(effectID));

    /// <summary>Ends in a later frame, when the pool has its template or the load has failed.</summary>
    private static IEnumerator AwaitPool<T>(string name) where T : EngineObject
    {
        int askedIn = Time.FrameCount;
        do
        {
            yield return AssetLoader.CreatePool<T>(name);
            if (Time.FrameCount == askedIn) yield return null;
        }
        while (name != "" && !HasSettledPool(name)); // A change of map has dropped it meanwhile, and maybe somebody has begun another.
    }

    private static bool HasSettledPool(string name) =>
        PoolManager.Instance.HasThisPool(name) && PoolManager.Instance.GetPool(name) is { IsLoading: false };

    private IEnumerator RequestModel(
        string name, Action<SceneObject>? callback, SceneObject? parent, Action<Pool>? poolCallback, bool standsIn, bool activate)
    {
        yield return AwaitPool<SceneObject>(name);
        if (PoolManager.Instance.GetPool(name) is not { } pool) yield break;

        if (standsIn && !pool.Validity) pool.Init(name, ModelImporter.StandIn(name), isAsset: true);
        pool.DestroyOnChangeScene = true;
        poolCallback?.Invoke(pool);
        if (pool.GetObject() is SceneObject instance) SetDefaltInfo(instance, callback, parent, activate);
        else Log.Error($"模型{name}未创建出来");
    }

    private static IEnumerator RequestEffect(string name, SceneObject? parent, Action<Effect>? callback, bool destroyOnChangeScene)
    {
        yield return AwaitPool<SceneObject>(name);
        if (PoolManager.Instance.GetPool(name) is not { } pool) yield break;

        pool.DestroyOnChangeScene = destroyOnChangeScene;
        if (pool.GetObject() is not SceneObject body)
        {
            Log.Error("特效未创建出来");
            yield break;
        }

        Effect effect = body.Get<Effect>() ?? new SceneObject(name).Add<Effect>();
        effect.Take(body, parent);
        callback?.Invoke(effect);
    }

    private static IEnumerator RequestSound(string name, Action<AudioClip>? onLoaded)
    {
        yield return AwaitPool<AudioClip>(name);
        if (PoolManager.Instance.GetPool(name) is not { } pool) yield break;

        pool.DestroyOnChangeScene = true;
        if (pool.GetObject() is AudioClip clip) onLoaded?.Invoke(clip);
        else Log.Error("AudioClip未创建出来");
    }
}
