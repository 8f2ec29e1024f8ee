/*
 * Keeps a creature's gear and bind points in step with a model that is loaded, replaced and given
 * back at run time. SetAttribute spreads the server's record over the setters; _LoadModel picks
 * the name to load, and OnModelLoadSuccess then sets the weapons and starts the fitting state.
 * GetBindPos goes through the BodyPoint getter, which renews the points after a model change. On
 * the way out, OnModelDestroy cleans the body before the pool gets it, Destroy ends the weapons,
 * and ClearData empties the records.
 */
using System.Collections;
using com.proto;

namespace Kel;

/// <summary>
/// A map object with a body: bind points, worn items, weapons, buffs, and the head lines of all living things.
/// </summary>
public partial class AnimalObject : MapObject
{

    /// <summary>The direction of an automatic jump.</summary>
    public Vector3 AutoJumpDir;

    /// <summary>
    /// A cache that may lag behind mainModel; read it through BodyPoint where the current body
    /// matters.
    /// </summary>
    protected BodyPoint? bodyPoint;

    public int Job { get; set; }

    public int Gender { get; set; }

    /// <summary>The bind points of the main model, found anew when that was replaced.</summary>
    public BodyPoint? BodyPoint
    {
        get
        {
            // Without a model the cached value is returned as it is, which may be null.
            if (!mainModel.Exists() || bodyPoint?.Object == mainModel) return bodyPoint;

            // The field has to be set before InitBind, which returns at once while it is null.
            bodyPoint = mainModel.GetOrAdd<BodyPoint>();
            InitBind(mainModel);
            return bodyPoint;
        }
    }

    public override SceneObject GetBindPos(int bindType)
    {
        if (BodyPoint is not { } body) return Object;

        SceneObject? point = bindType switch
        {
            BindPoints.ModelRoot => body.Object,
            BindPoints.Down or BindPoints.Feet or BindPoints.Ground => body.Down,
            BindPoints.Up => body.Up,
            BindPoints.Medium or BindPoints.Chest => body.Medium,
            BindPoints.LeftHand => body.BindLeftHand,
            BindPoints.RightHand => body.BindRightHand,
            BindPoints.Head => body.BindHead,
            BindPoints.Spine => body.BindSpine,
            BindPoints.Hit => body.Hit,
            BindPoints.Wing => body.Wing,
            BindPoints.Weapon => body.BindWeaponPoint,
            _ => null,
        };
        // A number without a case, such as SecondWeapon, and a point that the model lacks both end
        // at the object itself, so callers get a place in any case.
        return point.Exists() ? point : Object;
    }

    public virtual void InitBind(SceneObject go)
    {
        if (bodyPoint is null || !mainModel.Exists()) return;

        bodyPoint.InitBind(this, go);
        InitHudHead();
    }

    public override void SetAttribute(PlayerAttribute attribute)
    {
        base.SetAttribute(attribute);
        SetTeamID(attribute.teamId);
        // The cast leaves a Job between 0 and 255.
        Job = (byte)attribute.job;
        SetUnionBaseInfo(attribute.guildinfo);
        SetHeadIcon(attribute.icon);
        SetRealm(attribute.realm);
        SetFactionID(attribute.faction);
        SetMountID(attribute.horseID);
        Gender = attribute.sex;
        SetBuffs(attribute.buffs);
        AddEquipment(attribute.equipment);
        SetArtifactData(attribute.artifactWear);
    }

    public virtual void SetHeadIcon(int value) => Attribute.icon = value;

    /// <param name="type">1 charge, 2 chant, 3 warning.</param>
    public virtual void PreSkillAction(SkillTemplate skill, int type, Action? callback = null)
    {
    }

    public override IEnumerator _LoadModel(string modelName, Action<SceneObject>? callback, Action<Pool>? poolCallback)
    {
        // The avatar's name wins over the requested one, and the model id's name is the last
        // resort. As this method has no yield, the choice is made at the call and not when the
        // routine first runs.
        if (NameOfModel(AvatarID) is { Length: > 0 } avatar) modelName = avatar;
        return base._LoadModel(modelName != "" ? modelName : NameOfModel(ModelID), callback, poolCallback);
    }

    public override void OnModelLoadSuccess(SceneObject? go)
    {
        base.OnModelLoadSuccess(go);

        // Now that the top of the body is known.
        if (BodyPoint is not null) ScaleModel();
        // The ids are already held; they are set again because the bind points now belong to the
        // new model.
        SetWeaponModelID(WeaponModelID, BindPoints.Weapon);
        SetWeaponModelID2(WeaponModelID2, BindPoints.SecondWeapon);
        StatusType = StatusType.Run;
        if (BaseStatus is (PersonBaseStatus.STATIC_BORN or PersonBaseStatus.NONE) && !ShowModelOnly) Born(BirthSeconds);
        else if (BaseStatus == PersonBaseStatus.STATIC_DIE) Dead();
        else if (BaseStatus == PersonBaseStatus.STATIC_IDLE || IsStunned) Idle();
    }

    public override void OnModelDestroy(SceneObject? old)
    {
        if (!old.Exists()) return;

        // The next owner may have another job, and so other bones.
        old.Get<BodyPoint>()?.Clear();
        // A cache that already belongs to another body is kept.
        if (bodyPoint?.Object == old) bodyPoint = null;
        old.BreakJoint();
        base.OnModelDestroy(old);
    }

    public override void HideCurModel(bool hide)
    {
        // Showing the weapon again also repeats a load that was refused while it was off.
        ShowPart(weapon, !hide);
        base.HideCurModel(hide);
    }

    public override void Destroy()
    {
        // The weapons are objects of their own, so they are ended here; OnDestroy merely lets go
        // of the references.
        DropPart(ref weapon);
        DropPart(ref weapon2);
        base.Destroy();
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        bodyPoint = null;
        weapon = null;
        weapon2 = null;
    }

    public override void ClearData()
    {
        Equipment.Clear();
        WeaponModelID = 0;
        artifactWeaponID = 0;
        artifactWeaponModelId = 0;
        Gender = 0;
        weaponData = null;
        unionBaseInfo = null;
        bodyPoint = null;
        unionHeadName = "";
        base.ClearData();
    }
}
