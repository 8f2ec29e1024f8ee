/*
 * Draws one weapon as a row. SetData looks the record up by id and fills the name, level, element,
 * icon and battle mark from it and its goods row. The tick is set apart from that through
 * SetCheck, so a list can change its ticks without filling its rows again.
 */
using com.proto;

namespace Kel;

/// <summary>One magic weapon in a list.</summary>
public sealed partial class Item_Weapon : RowController
{
    private const int NoElement = 906;

    private SceneObject obj_check => field ??= Find("Sprite_check");
    private Label lab_name => field ??= Find<Label>("Label_name");
    private Label lab_level => field ??= Find<Label>("Label_level");
    private Sprite spr_type => field ??= Find<Sprite>("Sprite_type");
    private SceneObject obj_battle => field ??= Find("Sprite_battle");
    private UICostItemShow? cis;

    public ItemAttribute? data { get; private set; }

    /// <summary>
    /// Counts from FirstElement: the third element, at offset 2, gives "zjm_icon_wuxing_03".
    /// </summary>
    public static string GetSpriteByType(int subType) => (subType - MagicWeaponManager.FirstElement) switch
    {
        >= 0 and < MagicWeaponManager.Elements and var element => $"zjm_icon_wuxing_0{element + 1}",
        _ => subType == NoElement ? "null" : "",
    };

    public override bool Init()
    {
        cis = Object.GetBelow<UICostItemShow>(includeInactive: true);
        return base.Init();
    }

    public void SetData(long id)
    {
        TryInit();
        data = MagicWeaponManager.Instance.GetItemByID(id);
        // Without a record or its goods row the widgets keep what they showed before.
        if (data?.Goods is not { } goods) return;

        lab_name.Text = goods.DisplayName;
        lab_level.Text = WeaponText.Level.With(data.level);
        spr_type.SpriteName = GetSpriteByType(goods.s_subType);
        cis?.SetData(goods.q_id, isEnabled: false);

        bool isInSlot = data.equipWeapon == MagicWeaponManager.InBattle;
        obj_battle.SetActiveScale(isInSlot || id == MagicWeaponManager.Instance.MainItemID);
        // A weapon in a slot reads InBattle even if it is the main one too. For a weapon that is
        // neither, the text is written under a hidden mark.
        obj_battle.Write("Label", (isInSlot ? WeaponText.InBattle : WeaponText.IsMain).Format());
    }

    public void SetCheck(bool isChecked) => obj_check.SetActiveScale(isChecked);

    public void RemoveIW() => cis?.ReturnPool();
}
