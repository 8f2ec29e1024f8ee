/*
 * Dresses a figure from the ids of the artifacts that it wears: the body, the wings and the magic
 * weapon that follows it. SetArtifactData spreads the ids over the setters, which turn them into
 * model ids through ModelOfArtifact. The body then goes through SetModelID and _LoadModel, and
 * OnModelLoadSuccess sets wings and mount again on the new body. The follower is held by
 * MagicWeaponManager under this object's ID, so it has to be added, hidden and deleted there.
 */
using System.Collections;
using com.proto;

namespace Kel;

public partial class HumanObject
{
    private const string WingParameter = "winAction";

    protected WingObject? wing;
    protected AnimalObject? treasure;
    protected int fashionID;
    protected int wingID;
    protected int wingModelID;
    protected int treasureID;

    private bool _isHidden;

    public List<ArtifactWear>? ArtifactData { get; set; }

    /// <summary>The artifact that is worn in place of the own body.</summary>
    public int FashionID
    {
        get => fashionID;
        set
        {
            fashionID = value;
            SetFashionModelID(ModelOfArtifact(value));
        }
    }

    /// <summary>Setting it loads nothing; see <see cref="SetFashionModelID"/>.</summary>
    public int FashionModelID { get; set; }

    public int WingID
    {
        get => wingID;
        set
        {
            if (value == wingID) return;

            wingID = value;
            WingModelID = ModelOfArtifact(value);
        }
    }

    public int WingModelID
    {
        // NoteArtifacts stores the wing id alone, so the model id may still be 0 here. The first
        // read works it out from wingID and keeps it.
        get => wingModelID != 0 ? wingModelID : wingModelID = ModelOfArtifact(wingID);
        set
        {
            // The field is written only after this call, because SetWingModelID compares with it.
            // Written first, no id would count as new and no wings would be hung.
            if (value != wingModelID) SetWingModelID(value);
            else if (wing.Exists()) wing.Role = this;
            wingModelID = value;
        }
    }

    public override void SetArtifactData(List<ArtifactWear> data)
    {
        ArtifactData = data;
        base.SetArtifactData(data);
        WingID = Worn(WornPlace.Wing);
        ArtifactWeaponID = Worn(WornPlace.Weapon);
        // If no treasure is worn, the goods row of Attribute.fightWeapon gives the id, or 0
        // without a row. The argument is worked out before SetTreasureID overwrites that
        // attribute.
        SetTreasureID(Worn(WornPlace.Treasure) is not 0 and var worn ? worn : FightWeapon?.q_id ?? 0);
        FashionID = Worn(WornPlace.Fashion);

        int Worn(int type) => GameObjectManager.GetArtifactIdBgType(type, data);
    }

    /// <summary>Takes the ids of what is worn, and loads no model.</summary>
    protected void NoteArtifacts(List<ArtifactWear> data)
    {
        // Writes the fields and not the properties, whose setters would load models. A place that
        // is missing from the list keeps its earlier id, and of two entries for one place the last
        // counts.
        foreach (ArtifactWear worn in data)
        {
            if (worn.type == WornPlace.Wing) wingID = worn.modelId;
            if (worn.type == WornPlace.Weapon) artifactWeaponID = worn.modelId;
            if (worn.type == WornPlace.Fashion) fashionID = worn.modelId;
        }
    }

    public void SetFashionModelID(int fashionModelID)
    {
        // Only a repeated id other than 0 is skipped. With 0 the own body is always asked for
        // again, since Attribute.modelId may have changed meanwhile.
        if (fashionModelID != 0 && fashionModelID == FashionModelID) return;

        FashionModelID = fashionModelID;
        SetModelID(fashionModelID != 0 ? fashionModelID : Attribute.modelId);
    }

    public override void SetFashionData(ResOnFashionPosMessage? fashion)
    {
        if (fashionID == 0) SetModelID(Attribute.modelId);
    }

    /// <summary>Whether other wings were put on.</summary>
    public virtual bool SetWingModelID(int wingModelID)
    {
        // Going from 0 to 5 is new and hangs wings. Going from 5 to 0 is not new: existing wings
        // are given model 0, and the result is false.
        bool isNew = wingModelID > 0 && wingModelID != this.wingModelID;
        if (isNew) wing = HangPart(wing, "Wing", GetBindPos(BindPoints.Wing));
        if (!wing.Exists()) return false;

        wing.SetModelID(wingModelID);
        wing.Role = this;
        return isNew;
    }

    public void SetWingAnimator()
    {
        if (!wing.Exists() || wing.Animator is not { } wings) return;

        wings.SetInteger(WingParameter, (int)(IsInBehaviourType(BehaviourType.Run) ? ActionID.FRUN : ActionID.FSTAND));
    }

    /// <param name="treasureID">What floats beside it: a worn treasure, or else the kind of its main
    /// magic weapon.</param>
    public override void SetTreasureID(int treasureID)
    {
        // A figure in a window bears the id of a real player, whose companion is not its business.
        if (treasureID == this.treasureID || ShowModelOnly) return;

        MagicWeaponManager.Instance.DeleteSceneWeapon(ID, true);
        Attribute.fightWeapon = treasureID;
        LoadTreasure(treasureID);
        // Noted even when LoadTreasure loaded nothing because pets are switched off.
        // ApplyDisplaySettings needs it to bring the follower in later.
        this.treasureID = treasureID;
    }

    public void LoadTreasure(int treasureID)
    {
        if (IsPetSwitchedOff) return;

        // The artifact table is asked first, so an id found in both tables counts as an artifact.
        // An id in neither loads nothing.
        if (ArtifactTemplateData.HasTemplate(treasureID))
            MagicWeaponManager.Instance.AddNewSceneWeapon(ID, ModelOfArtifact(treasureID));
        else if (GoodsTemplateData.FindTemplate(treasureID) is { } weapon)
        {
            MagicWeaponManager.Instance.AddNewSceneWeapon(ID, weapon.c_artModelid);
        }
    }

    public override void ApplyDisplaySettings()
    {
        base.ApplyDisplaySettings();
        if (IsPetSwitchedOff) MagicWeaponManager.Instance.DeleteSceneWeapon(ID, true);
        else if ((CurModel.Exists() || IsLoadingModel) && !MagicWeaponManager.Instance.followWeaponDic.ContainsKey(ID))
        {
            LoadTreasure(treasureID);
        }
    }

    public virtual string? GetAvatarModelName() => AvatarID != 0 ? NameOfModel(AvatarID) : null;

    public override IEnumerator _LoadModel(string modelName, Action<SceneObject>? callback, Action<Pool>? poolCallback)
    {
        // The modelName argument is not used: an avatar wins over fashion, and fashion over
        // ModelID. With no avatar, fashion 0 and ModelID 12, the name of model 12 is loaded. As
        // this is no iterator, the choice is made at the call and not at the first step of the
        // routine.
        string body = GetAvatarModelName() is { Length: > 0 } avatar
            ? avatar
            : NameOfModel(FashionModelID != 0 ? FashionModelID : ModelID);
        return base._LoadModel(body, callback, poolCallback);
    }

    public override void OnModelLoadSuccess(SceneObject? go)
    {
        base.OnModelLoadSuccess(go);
        SetWingModelID(wingModelID);
        SetMountID(MountID);
    }

    public override void HideCurModel(bool hide)
    {
        // Remembered for a mount that comes later; GetOn reads it.
        _isHidden = hide;
        ShowPart(treasure, !hide);
        ShowPart(mount, !hide);
        base.HideCurModel(hide);
    }

    public override void HideModel(bool hide)
    {
        if (MagicWeaponManager.Instance.followWeaponDic.GetValueOrDefault(ID) is { } follower)
            follower.Object.SetActive(!hide);
        base.HideModel(hide);
    }

    internal static bool HidesPets(bool ofMainRole) =>
        ofMainRole ? LocalSetting.SysSetting.HideModelSelfPet : LocalSetting.SysSetting.HideModelOtherPet;

    private bool IsPetSwitchedOff => HidesPets(IsMainRole());

    private GoodsTemplate? FightWeapon => GoodsTemplateData.FindTemplate(Attribute.fightWeapon);

    /// <summary>
    /// Job and Gender are read at the moment of the call, so they must be set before an id is
    /// resolved.
    /// </summary>
    private int ModelOfArtifact(int id) => ArtifactTemplateData.GetModleID(id, Job, Gender);
}
