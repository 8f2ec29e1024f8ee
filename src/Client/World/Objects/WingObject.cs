/*
 * Hangs a wing model on its role's wing bind point. Role and model can arrive in either order, so
 * the Role setter and OnModelLoadSuccess both call SetParent, which does nothing until both exist.
 */
using System.Collections;

namespace Kel;

/// <summary>The wings on a role's back.</summary>
public class WingObject : GameBaseObject
{
    private Animator? animator;

    public HumanObject? Role
    {
        get;
        set
        {
            field = value;
            SetParent();
        }
    }

    public Animator? Animator => animator.Exists() ? animator : animator = Object.GetBelow<Animator>();

    protected override bool HasBody => false;

    public override IEnumerator _LoadModel(string modelName, Action<SceneObject>? callback, Action<Pool>? poolCallback) =>
        base._LoadModel(modelName, callback, static pool => pool.DestroyOnChangeScene = false);

    public override void SetModelID(int modelID)
    {
        ModelID = modelID;
        if (modelID == 0) DestroyModel();
        ModelName = NameOfModel(modelID);
    }

    public override void OnModelLoadSuccess(SceneObject? go)
    {
        base.OnModelLoadSuccess(go);
        SetParent();
    }

    public override void OnModelDestroy(SceneObject? old)
    {
        // The cached animator belongs to the model that is going, so it is dropped and looked up
        // anew at the next read.
        animator = null;
        base.OnModelDestroy(old);
    }

    public void SetParent()
    {
        if (!Role.Exists() || !MainModel.Exists()) return;

        // A role without this bind point keeps its wings hidden; one that has it gets them
        // attached and shown.
        bool hasBack = Role.HasBindPos(BindPoints.Wing);
        if (hasBack) Object.SetParentWithLayer(Role.GetBindPos(BindPoints.Wing));
        HideModel(!hasBack);
    }
}
