namespace Kel;

/// <summary>
/// Anything that stands in the world as one unit with a model: map objects, effects, weapons and wings.
/// </summary>
public partial class GameBaseObject : Component
{
    private const float LeastRadius = 0.2f;

    protected float localScale = 1;
    protected Vector3 localPosition;
    protected float radius = 0.5f;
    protected float height = 2;

    private CapsuleCollider? _collider;

    /// <summary>The server's id of the object.</summary>
    public long ID { get; set; }

    public ObType Type { get; set; }

    /// <summary>How far above the object the camera looks.</summary>
    public float CameraHeight { get; set; }

    public virtual Vector3 Position
    {
        get => Object.Position;
        set => Object.Position = value;
    }

    /// <summary>Euler angles, of which only the turn about the vertical axis is taken.</summary>
    public virtual Vector3 LocalRotation
    {
        get => Object.LocalEuler;
        set => Object.LocalRotation = Rotations.Yaw(value.Y);
    }

    /// <summary>The offset of the model under the object.</summary>
    public virtual Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            localPosition = value;
            if (mainModel.Exists()) mainModel.LocalPosition = value;
        }
    }

    /// <summary>The scale of the model. What hangs above its head keeps its size.</summary>
    public virtual float LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            ScaleModel();
        }
    }

    /// <summary>
    /// Brings the model to the object's scale, as after a change of the model or of what it hangs on.
    /// </summary>
    public void ScaleModel()
    {
        if (!mainModel.Exists()) return;

        mainModel.LocalScale = new Vector3(localScale);
        if (localScale != 0 && mainModel.Get<BodyPoint>()?.Up is { } top) top.LocalScale = new Vector3(1 / localScale);
    }

    public virtual float Radius
    {
        get => Math.Max(radius, LeastRadius);
        set
        {
            radius = Math.Max(value, LeastRadius);
            Collider.Radius = radius;
        }
    }

    public float Height
    {
        get => height;
        set
        {
            height = value;
            FitCollider();
        }
    }

    /// <summary>The body that rays and triggers find, fitted anew on every read.</summary>
    public CapsuleCollider Collider => FitCollider();

    public override void OnCreate() => Init();

    public virtual void Init()
    {
    }

    public virtual void SetLayer(string layerName)
    {
        if (Layers.ByName(layerName) is var layer and >= 0) Object.SetLayerRecursively(layer);
    }

    /// <summary>Turns about the vertical axis only.</summary>
    public virtual void LookAt(Vector3 target) => Object.LookAt(target with { Y = Position.Y });

    /// <summary>
    /// The place of the body with that number (see <see cref="BindPoints"/>), else the object itself.
    /// </summary>
    public virtual SceneObject GetBindPos(int bindType) => Object;

    public virtual bool HasBindPos(int bindType) => GetBindPos(bindType) != Object;

    /// <summary>Gives the model back and destroys the whole scene object, inside this call.</summary>
    public override void Destroy()
    {
        DestroyModel();
        Object.DestroyNow();
    }

    public virtual void DelayDestroy(float time) => StartTimer(nameof(_DelayDestroy), _DelayDestroy, time);

    public void CancelDelayDestroy() => CancelTimer(nameof(_DelayDestroy));

    public virtual void _DelayDestroy()
    {
        GameObjectManager.Instance.RemoveMapObject(ID);
        Destroy();
    }

    public virtual void DestroyChildsModels()
    {
        foreach (GameBaseObject part in Object.GetAllBelow<GameBaseObject>()) part.DestroyModel();
    }

    public virtual void ClearChildsData()
    {
        foreach (GameBaseObject part in Object.GetAllBelow<GameBaseObject>())
        {
            part.ClearData();
            part.StopAllRoutines();
        }
    }

    /// <summary>Makes it ready for another use. The model and the measures stay.</summary>
    public virtual void ClearData()
    {
        ForgetSkin();
        modelName = "";
        ModelID = 0;
        localScale = 1;
        localPosition = default;
        MaterColor = Color.White;
        Type = ObType.None;
        ID = 0;
        IsLoadingModel = false;
    }

    public override void OnDestroy()
    {
        mainModel = null;
        ForgetSkin();
    }

    private CapsuleCollider FitCollider()
    {
        if (!_collider.Exists()) _collider = Object.GetOrAdd<CapsuleCollider>();
        _collider.Radius = Radius;
        _collider.Height = height;
        _collider.Center = new Vector3(0, height / 2 + localPosition.Y, 0);
        return _collider;
    }
}
