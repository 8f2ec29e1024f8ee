using System.Collections;

namespace Kel;

public partial class GameBaseObject
{
    private const string ColorProperty = "_Color";

    protected string modelName = "";
    protected SceneObject? mainModel;

    private string _awaitedModel = "";
    private ModelSkin _skin;
    private Material? _material;

    public SceneObject? MainModel => mainModel;

    /// <summary>The model that stands for the object now.</summary>
    public virtual SceneObject? CurModel => mainModel;

    public bool IsLoadingModel { get; set; }

    /// <summary>Setting it loads nothing; see <see cref="SetModelID"/>.</summary>
    public int ModelID { get; set; }

    /// <summary>Setting it loads that model; the empty name gives the shown one back.</summary>
    public string ModelName
    {
        get => modelName != "" ? modelName : NameOfModel(ModelID);
        set
        {
            modelName = value;
            if (value != "" || !mainModel.Exists()) LoadModel();
            else DestroyModel();
            modelName = value;
        }
    }

    /// <summary>The skin's material, which only this object uses.</summary>
    public Material? SkinMaterial
    {
        get => _material ?? _skin.Own;
        set
        {
            _material = value;
            if (value is not null) MaterColor = value.GetColor(ColorProperty);
        }
    }

    /// <summary>The shader that the skin had when the model arrived.</summary>
    public Shader? SkinShader { get; set; }

    public Color MaterColor { get; private set; }

    /// <summary>Whether its model gets colliders, so that clicks and triggers find it.</summary>
    protected virtual bool HasBody => true;

    public virtual void SetModelID(int modelID)
    {
        string name = NameOfModel(modelID);
        if (name == "") return;

        ModelID = modelID;
        ModelName = name;
    }

    /// <param name="callback">Gets the model, if it was taken.</param>
    public virtual bool LoadModel(Action<SceneObject>? callback = null)
    {
        if (!Object.ActiveSelf) return false;

        // The manager outlives this object, so that a late model still finds its way back to the pool.
        ModelManager.Instance.StartRoutine(_LoadModel(ModelName, callback, null));
        return true;
    }

    /// <summary>Whether that model has to be fetched.</summary>
    public virtual bool _PreLoadModel(string modelName)
    {
        CancelDelayDestroy();
        Object.SetActive(true);
        if (modelName is "" or ModelManager.NoModel) return false;

        // Asking for the shown model calls off the load of another.
        IsLoadingModel = !mainModel.Exists() || mainModel.Name != modelName;
        if (IsLoadingModel) this.modelName = modelName;
        return IsLoadingModel;
    }

    public virtual IEnumerator _LoadModel(string modelName, Action<SceneObject>? callback, Action<Pool>? poolCallback)
    {
        if (!_PreLoadModel(modelName)) yield break;

        _awaitedModel = modelName;
        ModelManager.Instance.CreateModel(modelName, Receive, null, true, poolCallback, activate: false);

        void Receive(SceneObject model)
        {
            if (IsDestroyed || _awaitedModel != modelName) model.BackPool();
            else if (TryTake(model)) callback?.Invoke(model);
        }
    }

    /// <summary>Whether the instance became the main model.</summary>
    public virtual bool OnModelLoad(SceneObject? go)
    {
        if (!go.Exists()) return false;

        if (!IsLoadingModel)
        {
            go.BackPool();
            return false;
        }

        // Before the hooks, which may ask for the next model.
        IsLoadingModel = false;
        SceneObject? previous = mainModel;
        mainModel = go;
        if (previous != go)
        {
            OnModelDestroy(previous);
            RememberSkin(go);
        }

        go.SetParentWithLayer(Object);
        go.SetLayerRecursively(Object.Layer);
        HideModel(false);
        OnModelLoadSuccess(go);
        if (HasBody && !IsDestroyed) FitCollider();
        return true;
    }

    /// <param name="go">None for an object that goes without its model.</param>
    public virtual void OnModelLoadSuccess(SceneObject? go)
    {
        if (!go.Exists())
        {
            DestroyModel();
        }
        else if (HasBody)
        {
            CapsuleCollider body = go.GetOrAdd<CapsuleCollider>();
            body.Center = new Vector3(0, height / 2, 0);
            body.Radius = radius;
            body.Height = height;
        }

        LocalRotation = Object.LocalEuler;
        LocalPosition = localPosition;
    }

    public virtual void OnModelDestroy(SceneObject? old)
    {
        if (!old.Exists()) return;

        _skin.Restore();
        old.BackPool();
        ForgetSkin();
    }

    /// <summary>Gives the shown model back, and calls off a pending load.</summary>
    public virtual void DestroyModel()
    {
        IsLoadingModel = false;
        if (mainModel.Exists()) OnModelDestroy(mainModel);
        mainModel = null;
    }

    public virtual void HideCurModel(bool hide) => mainModel?.SetActive(!hide);

    public virtual void HideModel(bool hide)
    {
        HideCurModel(hide);
        ScaleModel();
    }

    /// <summary>The asset name of a model id; empty for 0 and for an unknown id.</summary>
    protected static string NameOfModel(int modelID) => modelID == 0 ? "" : ModelTemplateData.GetModelName(modelID);

    /// <summary>
    /// Switches something that it carries, and makes up for a load that was refused while that was off.
    /// </summary>
    protected static void ShowPart(GameBaseObject? part, bool show)
    {
        if (!part.Exists() || part.Object.ActiveSelf == show) return;

        part.Object.SetActive(show);
        if (show) part.LoadModel();
    }

    /// <summary>The part, made first if there is none, hung under the holder.</summary>
    protected static T HangPart<T>(T? part, string name, SceneObject holder) where T : GameBaseObject, new()
    {
        if (!part.Exists()) part = new SceneObject(name, holder).Add<T>();
        part.Object.SetParentWithLayer(holder);
        return part;
    }

    protected static void DropPart<T>(ref T? part) where T : GameBaseObject
    {
        if (part.Exists()) part.Destroy();
        part = null;
    }

    private bool TryTake(SceneObject model)
    {
        try
        {
            return OnModelLoad(model);
        }
        catch (Exception error)
        {
            Faults.Report($"Model {model.Name} on {Name}", error);
            if (mainModel == model) DestroyModel();
            else model.BackPool();
            return false;
        }
    }

    private void RememberSkin(SceneObject model)
    {
        _skin = new ModelSkin(model);
        if (_skin.Shared is not { } material) return;

        SkinShader = material.Shader;
        MaterColor = material.GetColor(ColorProperty);
    }

    private void ForgetSkin()
    {
        _skin = default;
        _material = null;
        SkinShader = null;
    }
}
