/*
 * Carries out equipment messages on the player's own state. ChangeEquipment moves an item into a
 * slot and sends the replaced one to the bag, while UnEquip empties a slot. Three places must
 * agree on what is worn: the slots, the records in Attribute.equipment and the bag. RecordAsWorn
 * and DeleteEquip keep the records in step, and the windows are told last, once the state is
 * settled.
 */
using com.proto;

namespace Kel;

// Equipment on its way between the bag and the slots.
public sealed partial class Player
{
    internal const int PutOn = 1;
    internal const int PutOnInstead = 2;

    /// <summary>
    /// As the cell of a removed item, it means that the item gets no place in the bag and is lost.
    /// </summary>
    private const int NoCell = -1;

    /// <summary>
    /// Whether wearing the item would take apart the suit of what it replaces. That passes only to a piece of the same step that can
    /// join it.
    /// </summary>
    internal bool BreaksSuit(Goods item) => item.GoodsBaseInfo is { } row
        && GetEquip((EquipPos)row.q_Equiptype) is { suitType: not 0 and var suit } worn && suit != item.suitType
        && (worn.GoodsBaseInfo?.s_steps != row.s_steps || !row.suitTypeList.Contains(suit));

    public void ChangeEquipment(ResEquipmentGoodMessage msg)
    {
        if (GetALLGoodsPos(msg.EquipID) is not { } item)
        {
            Log.Error($"获取物品：{msg.EquipID} 失败");
            return;
        }

        var slot = (EquipPos)msg.EquipPosType;
        // Read before AddEquipment fills the slot, since afterwards the old item couldn't be found
        // there.
        Goods? replaced = msg.Status == PutOnInstead ? GetEquip(slot) : null;
        // Set before RecordAsWorn, which files the record under this position and copies the suit.
        item.EquipPosition = msg.EquipPosType;
        item.suitType = msg.suitType;
        GoodsManager.Instance.WatchIfExpiring(item);
        if (SoundOf(slot) is { } sound) SoundManager.Instance.Play2DSound(sound);

        AddEquipment(item);
        RecordAsWorn(item);
        DeletePackegGoods(item.ID);
        // A message may name the item that already sits in the slot; without the second test it
        // would be put back into the bag while worn.
        if (replaced is not null && replaced != item)
        {
            // The cell is set first, so that the item already has its new place when it enters the
            // bag.
            PutAside(replaced, msg.AddBackPackPos);
            replaced.suitType = 0;
            AddPackegGoods(replaced);
        }

        SlotChanged(slot);
    }

    /// <summary>The item comes back to the bag with a message of its own.</summary>
    public void UnEquip(ResEquipmentGoodMessage msg)
    {
        var slot = (EquipPos)msg.EquipPosType;
        // An empty slot, or one that holds another item by now, leaves the message without effect.
        if (GetEquip(slot) is not { } item || item.ID != msg.EquipID) return;

        PutAside(item, msg.RemoveBackPackPos);
        if (msg.RemoveBackPackPos == NoCell)
        {
            LoseEquip(slot);
            return;
        }

        DeleteEquip(slot);
        ShowBead(slot);
        UICharacter.Instance?.UnEquip(slot);
    }

    /// <summary>What is worn there leaves the player for good.</summary>
    public void LoseEquip(EquipPos slot)
    {
        DeleteEquip(slot);
        SlotChanged(slot);
    }

    /// <summary>
    /// Removes the item's record along with it and reports the change. An empty slot gives null and
    /// reports nothing.
    /// </summary>
    public override Goods? DeleteEquip(EquipPos pos)
    {
        if (base.DeleteEquip(pos) is not { } item) return null;

        Attribute.equipment.RemoveAll(record => record.id == item.ID);
        BagChanged(item, GoodsChange.Removed);
        return item;
    }

    /// <summary>Figures in windows are dressed from the role's record.</summary>
    private void RecordAsWorn(Goods item)
    {
        // Clearing by position leaves one record per slot. In the new one, addons of type 1 from 5
        // to 9 and type 2 from 3 to 4 become "1_5_9,2_3_4".
        Attribute.equipment.RemoveAll(record => record.EuipPOS == item.EquipPosition);
        Attribute.equipment.Add(new Equipment
        {
            EuipPOS = item.EquipPosition,
            CharEuipID = item.goodindex,
            id = item.ID,
            exp = item.ExperiencePearlExp,
            equipAttr = string.Join(',', item.baseAddon.Select(addon => $"{addon.type}_{addon.min}_{addon.max}")),
            losttime = item.lasthastime,
            suitType = item.suitType,
        });
    }

    private static void PutAside(Goods item, int cell)
    {
        item.PackegPos = cell;
        // Stands for no slot. The item is also taken off the watch list that ChangeEquipment may
        // have put it on.
        item.EquipPosition = int.MaxValue;
        GoodsManager.Instance.goodsList.RemoveAll(watched => watched.ID == item.ID);
    }

    private static void SlotChanged(EquipPos slot)
    {
        PackageData.charaeqimentpos = (int)slot;
        ShowBead(slot);
        UICharacter.Instance?.ReplaceEquip();
    }

    private static void ShowBead(EquipPos slot)
    {
        if (slot == EquipPos.EXP_BEAD) WindowMain.Instance?.uiTopLeft?.ExperiencePearlUI();
    }

    /// <summary>
    /// The ranges follow the numeric order of EquipPos, so a slot moved or inserted there can
    /// change its sound. Null plays nothing.
    /// </summary>
    private static string? SoundOf(EquipPos slot) => slot switch
    {
        EquipPos.WEAPON => "ui_wuqi",
        >= EquipPos.ORNAMENT and <= EquipPos.NECKLACE => "ui_shipin",
        >= EquipPos.HEAD and <= EquipPos.BLET => "ui_fangjv",
        _ => null,
    };
}
