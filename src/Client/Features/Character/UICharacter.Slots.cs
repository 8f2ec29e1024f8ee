/*
 * Draws the boxes of worn items and answers clicks on them. BindSlots fills _slots from SlotTable;
 * EquipEquipment then redraws a box from what the role wears at that position, and EuqipClick goes
 * back from a box's name to its position to show the item's tips. Init must bind first, as a
 * position that isn't bound is passed over in silence.
 */
namespace Kel;

// The worn items round the figure.
public sealed partial class UICharacter
{
    private const string SlotPrefix = "Box_Equip_";
    private const string FullBeadEffect = "goodsExpEffect";
    private const int FullBead = 2;

    /// <summary>
    /// The box names are the template's and don't always suit the position: SHOE sits in Belt and
    /// BLET in Armor. Clicks are matched by these names, so no two may be alike.
    /// </summary>
    private static readonly (EquipPos Pos, string Box, string Placeholder)[] SlotTable =
    [
        (EquipPos.WEAPON, "Weapon", "wuqi"), (EquipPos.ORNAMENT, "Bangle", "shoushi"), (EquipPos.RING, "Ring", "jiezhi"),
        (EquipPos.NECKLACE, "Necklace", "xianglian"), (EquipPos.HEAD, "Helm", "toukui"), (EquipPos.CLOTHES, "Shoulder", "shangyi"),
        (EquipPos.PANTS, "Boots", "kuzi"), (EquipPos.CUFF, "Glove", "huwan"), (EquipPos.SHOE, "Belt", "xiezi"),
        (EquipPos.BLET, "Armor", "yaodai"), (EquipPos.EXP_Baby, "EXPBaby", "shouhu"), (EquipPos.Wedding_Ring, "WeddingRing", "shouhu2"),
        (EquipPos.EXP_BEAD, "experiencePearl", "hint_bead"),
    ];

    private readonly Dictionary<EquipPos, SceneObject> _slots = [];

    /// <summary>The player has put something on.</summary>
    public void ReplaceEquip() => UnEquip((EquipPos)PackageData.charaeqimentpos);

    /// <summary>
    /// Serves putting on as well as taking off, because the box is drawn from what is worn now. The
    /// figure holds the weapon too, so that position also updates the model.
    /// </summary>
    public void UnEquip(EquipPos pos)
    {
        if (role != Player.MainPlayer) return;

        EquipEquipment(pos);
        if (pos == EquipPos.WEAPON) UpdeateModelShow();
    }

    public void EquipEquipment(EquipPos pos)
    {
        if (!bShow || role is null || !_slots.TryGetValue(pos, out SceneObject? box)) return;

        Goods? item = role.GetEquip(pos);
        // Null for an empty slot or an item without a template row; the lines below then fall back
        // to the empty look and leave nothing of the former item.
        GoodsTemplate? row = item?.GoodsBaseInfo;
        Sprite icon = box.Part<Sprite>("Icon");
        icon.SpriteName = row?.c_icon ?? "";
        box.Find("icon_bg").SetActiveScale(row is null);
        box.Part<Sprite>("Frame").SpriteName = GoodsManager.GetPlateIconName(row?.s_quality ?? GoodsManager.EmptyPlate);
        box.Part<Sprite>("Quality").SpriteName = row is null ? "" : $"frame_q{row.s_quality}";
        UIGoodsItem.SetStarsAndTraits(icon.Object, row?.s_stars ?? 0, row?.s_steps ?? 0, row is not null);

        // The role keeps strength by position, not by item, so an empty box has to force 0. A
        // level of 12 shows as +12, and 0 as nothing.
        int strength = row is null ? 0 : role.WeaponStrongData.GetValueOrDefault(pos)?.q_uplevel ?? 0;
        box.Write("Label_Strength", strength > 0 ? $"+{strength}" : "");

        if (pos == EquipPos.EXP_BEAD && item?.ExperiencePearState == FullBead)
        {
            icon.PlayerUIEffect(GlobalConfigTemplateData.GetStr(FullBeadEffect), null, clearAll: true);
        }
        else Helper.Instance.SetItemEffect(icon, row?.q_showeffect ?? 0);
    }

    private void BindSlots()
    {
        foreach ((EquipPos pos, string name, string placeholder) in SlotTable)
        {
            SceneObject group = Find(pos == EquipPos.EXP_BEAD ? Area : $"{Area}/EquipBox_Group");
            _slots[pos] = group.Find(SlotPrefix + name)!;
            _slots[pos].Part<Sprite>("icon_bg").ShowFitted(placeholder);
        }
    }

    private void EuqipClick(string name)
    {
        EquipPos pos = _slots.FirstOrDefault(slot => slot.Value.Name == name).Key;
        if (role?.GetEquip(pos) is not { } item) return;

        // The record of a worn item doesn't say so, but wearing binds.
        item.bBind = true;
        DataManager.Instance.SetEquipPos(pos);
        UIManager.Instance.ShowGoodsTips(item, ShowType.SHOW_EQUIP);
    }
}
