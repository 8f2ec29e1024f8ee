/*
 * Sends the player's wishes about weapons to the server and follows its answers on equipment. The
 * request methods change no local state; the lists move only when an answer arrives, for equipment
 * through OnEquipped.
 */
using com.proto;

namespace Kel;

public sealed partial class MagicWeaponManager
{
    /// <summary>The <c>type</c> of the messages about the main weapon.</summary>
    public const int SetMain = 1, CancelMain = 2;

    private const int Wear = 2;

    public void OnReqWeaponUpLevelMessage(long id, List<WeaponUpLevelItem> items)
    {
        if (items.Count == 0)
        {
            WeaponText.NothingToFeed.Toast();
            return;
        }

        var request = new ReqWeaponUpLevelMessage { weanponId = id };
        request.item.AddRange(items);
        request.Send();
    }

    public void OnReqWeaponSkillUpLevelMessage(long id, List<long> offered)
    {
        if (offered.Count == 0) return;

        var request = new ReqWeaponSkillUpLevelMessage { weanponId = id };
        request.weanpon.AddRange(offered);
        request.Send();
    }

    public void OnReqWeaponLineUpLevelMessage(List<long> offered)
    {
        var request = new ReqWeaponLineUpLevelMessage();
        request.weanponId.AddRange(offered);
        request.Send();
    }

    /// <summary>Puts a weapon into a slot, or takes it out when it is there.</summary>
    public void OnReqWeaponEquip(int slot, long id)
    {
        if (slot == MainSlot)
        {
            // The main slot works as a switch: the weapon that is already main is cancelled, any
            // other takes its place.
            new ReqFightWeaponMessage { weaponid = id, type = id == mainItemID ? CancelMain : SetMain }.Send();
            return;
        }

        // The other slots are keyed by element, so a weapon of element 903 is accepted for slot
        // 903 only. An unknown id is dropped too.
        if (GetItemByID(id) is not { } weapon || weapon.Element != slot) return;

        if (weapon.equipWeapon != InBag)
            new ReqPlayerRemoveEquipMessage { GoodID = id, BackPackPosIndex = slot }.Send();
        else new ReqUseGoodBackpackMessage { useType = Wear, gID = id, modeID = weapon.modelId, gridId = weapon.gridId }.Send();
    }

    /// <summary>Follows a change of equipment. False when it is not about a magic weapon.</summary>
    internal bool OnEquipped(ResEquipmentGoodMessage msg, bool isPutOn)
    {
        if (GetItemByID(msg.EquipID) is not { } weapon) return false;

        if (isPutOn)
        {
            // Set on the record itself, because OnReqWeaponEquip reads it to choose between
            // putting on and taking off.
            weapon.equipWeapon = InBattle;
            AddItem(InBattle, weapon, first: false);
        }

        // Putting 12 on in place of 7 adds 12 and removes 7 from battle; taking 12 off removes 12.
        long leaving = isPutOn ? msg.UnequipID : msg.EquipID;
        // DeleteItem announces a list change even if it removes nothing, so an id that belongs to
        // no known weapon is kept from it.
        if (GetItemByID(leaving) is not null) DeleteItem(InBattle, leaving);
        return true;
    }
}
