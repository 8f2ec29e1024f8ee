/*
 * Hangs a weapon's model on its owner and sets its look. Both a new Role and a newly loaded model
 * lead to SetParent, which attaches the weapon and starts ShowLight for the glow. BindType is only
 * read there, so it should be set before Role.
 */
using System.Collections;

namespace Kel;

/// <summary>The weapon in a role's hand.</summary>
public class WeaponObject : GameBaseObject
{
    private const string LitShader = "KEL/MainRole";
    private const float LightDelay = 0.1f;

    /// <summary>The owner's bind point that it hangs on.</summary>
    public int BindType { get; set; }

    public AnimalObject? Role
    {
        get;
        set
        {
            field = value;
            SetParent();
        }
    }

    public bool HasLight
    {
        get;
        set
        {
            field = value;
            ApplyLight();
        }
    }

    protected override bool HasBody => false;

    /// <summary>
    /// The pool is told to outlive a change of scene, and this takes the place of the caller's
    /// poolCallback.
    /// </summary>
    public override IEnumerator _LoadModel(string modelName, Action<SceneObject>? callback, Action<Pool>? poolCallback) =>
        base._LoadModel(modelName, callback, static pool => pool.DestroyOnChangeScene = false);

    public override void SetModelID(int modelID)
    {
        // An artifact weapon of the owner wins over the requested id, which works only if Role is
        // set by then.
        ModelID = Role.Exists() && Role.ArtifactWeaponModel != 0 ? Role.ArtifactWeaponModel : modelID;
        if (ModelID == 0) DestroyModel();
        ModelName = NameOfModel(ModelID);
    }

    public override void OnModelLoadSuccess(SceneObject? go)
    {
        base.OnModelLoadSuccess(go);
        if (!go.Exists()) return;

        ApplyLight();
        SetParent();
        go.GetBelow<Animator>()?.Enabled = false;
    }

    public void SetParent()
    {
        if (!Role.Exists() || !MainModel.Exists()) return;

        // Without the bind point the weapon stays hidden until a later SetParent finds one.
        if (!Role.HasBindPos(BindType))
        {
            HideModel(true);
            return;
        }

        Object.SetParentWithLayer(Role.GetBindPos(BindType));
        MsgManager.Instance.StartRoutine(ShowLight());
        // A weapon whose owner has no model yet would hang in the air, so it's attached but
        // hidden.
        HideModel(!Role.MainModel.Exists());
    }

    /// <summary>
    /// Runs from the setter and after loading, so the light may be set before or after the model
    /// comes.
    /// </summary>
    private void ApplyLight()
    {
        if (!HasLight || !MainModel.Exists()) return;

        // Only the shader changes: the weapon keeps its colours.
        foreach (ModelRenderer part in MainModel.GetAllBelow<ModelRenderer>().Where(part => !Helper.HasGlow(part)))
            part.Material?.Shader = ShaderLibrary.Find(LitShader)!;
    }

    private IEnumerator ShowLight()
    {
        yield return Yielders.WaitForSeconds(LightDelay);
        // The routine runs on MsgManager and not on the weapon, so model and owner may both have
        // gone during the wait.
        if (!MainModel.Exists() || !Role.Exists()) yield break;

        // The model comes from a pool, and may still glow for its last owner.
        GoodsUpTemplate? row = Role.GetWeaponStrongData();
        Helper.SetModelLightColor(MainModel, row?.q_weapon_color ?? 0, row?.q_weapon_shine ?? 0);
        if (row is null) Log.Error("武器强化数据为空");
    }
}
