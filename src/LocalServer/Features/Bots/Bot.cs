using com.proto;

namespace Kel.LocalServer;

/// <summary>A role that the server plays, by whatever <see cref="Fighter.Brain"/> it has been given.</summary>
/// <param name="weapon">The item in its hand, unless it wears another.</param>
public sealed class Bot(GameServer server, Character character, int weapon) : Role(server, character)
{
    public int Weapon => weapon;

    public override PlayerAttribute Describe()
    {
        PlayerAttribute record = base.Describe();
        if (!record.equipment.Exists(worn => worn.EuipPOS == EquipmentFeature.WeaponSlot))
            record.equipment.Add(new Equipment { EuipPOS = EquipmentFeature.WeaponSlot, CharEuipID = weapon });
        return record;
    }
}
