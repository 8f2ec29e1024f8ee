namespace Kel;

/// <summary>On a model's root: the places of its body at which things are hung.</summary>
public sealed class BodyPoint : Component
{
    private const string LowerChest = "Bip001/Bip001_Pelvis/Bip001_Spine/Bip001_Spine1";
    private const string Chest = LowerChest + "/Bip001_Spine2";

    public string animatorController = "";
    public int mountModelId;
    public int weaponModelId;
    public SceneObject? SkinRender;
    public SceneObject? Up;
    public SceneObject? Medium;
    public SceneObject? Down;
    public SceneObject? BindHead;
    public SceneObject? BindSpine;
    public SceneObject? BindLeftHand;
    public SceneObject? BindRightHand;
    public SceneObject? Hit;
    public SceneObject? CurBindShoulder;
    public SceneObject? Wing;
    public SceneObject? BindWeaponPoint;

    // The blob is switched as soon as a model arrives, which is before its owner binds it.
    public SceneObject? DownTransform => Down ??= Search(Object, "Down");

    /// <summary>Fills the places that are still empty.</summary>
    public void InitBind(AnimalObject? bo, SceneObject? MainModel)
    {
        if (!MainModel.Exists()) return;

        SkinRender ??= MainModel.FindChildTransform("skin");
        Up ??= Search(MainModel, "Up");
        Medium ??= Search(MainModel, "Medium");
        Down ??= Search(MainModel, "Down");
        Hit ??= Search(MainModel, "Medium");
        BindSpine ??= Search(MainModel, "01_Spine");
        BindHead ??= Search(MainModel, "01_Head");
        BindLeftHand ??= Search(MainModel, "01_L_Hand");
        BindRightHand ??= Search(MainModel, "01_R_Hand");
        Wing ??= MainModel.Find(Chest + "/wings");
        BindWeaponPoint ??= bo is null ? Search(MainModel, "01_R_Hand") : MainModel.Find(CONST.GetHandPoint(bo.Job));
        if (bo is not null && CurBindShoulder is null) SetCurBindShoulder(bo, MainModel);
    }

    public void SetCurBindShoulder(AnimalObject bo, SceneObject MainModel) => CurBindShoulder = bo.Job switch
    {
        1 or 2 or 3 => MainModel.Find(Chest),
        4 => MainModel.Find(Chest + "/Bip001_Neck"),
        5 => MainModel.Find(LowerChest + "/Bip001_Neck"),
        _ => null,
    };

    /// <summary>Forgets the bones; the skin and the three heights stay.</summary>
    public void Clear() =>
        BindHead = BindSpine = BindLeftHand = BindRightHand = Hit = CurBindShoulder = Wing = BindWeaponPoint = null;

    // A marker of just that name goes first: "Up" is in "UpperArm" too.
    private static SceneObject? Search(SceneObject model, string text) =>
        model.Find(text) ?? model.FindChildTransform(text, isfuzzy: true);
}
