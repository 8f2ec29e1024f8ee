/*
 * Hands the server's weapon messages to MagicWeaponManager, whose setters and methods store the
 * news and raise the callbacks that windows redraw on.
 */
using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    /// <summary>
    /// On CancelMain the message's id is ignored and 0 is stored, which means no main weapon.
    /// </summary>
    [MessageHandler]
    public void OnResFightWeaponMessage(ResFightWeaponMessage msg) =>
        MagicWeaponManager.Instance.MainItemID = msg.type == MagicWeaponManager.CancelMain ? 0 : msg.weaponid;

    [MessageHandler]
    public void OnResWeaponUpLevelMessage(ResWeaponUpLevelMessage msg)
    {
        // Each record names its own list through equipWeapon. With first false, a record new to
        // the bag doesn't open the showcase.
        foreach (ItemAttribute record in msg.GoodList)
            MagicWeaponManager.Instance.AddItem(record.equipWeapon, record, first: false);
    }

    [MessageHandler]
    public void OnResWeaponLineUpLevelMessage(ResWeaponLineUpLevelMessage msg) =>
        MagicWeaponManager.Instance.FormationLv = msg.weaponLineLevel;

    [MessageHandler]
    public void OnResWeaponSkillUpLevelMessage(ResWeaponSkillUpLevelMessage msg) =>
        MagicWeaponManager.Instance.ItemSkillChange(msg.weanponId, msg.skillid);

    [On]
    private static void TakeWeapons(RoleReceived received) => MagicWeaponManager.Instance.SetRole(received.Record);
}
