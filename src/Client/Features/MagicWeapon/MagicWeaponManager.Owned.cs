using com.proto;

namespace Kel;

// The local player's own.
public sealed partial class MagicWeaponManager
{
    public int FormationLevel { get; set; }

    public long MainItemId { get; set; }

    public IReadOnlyList<ItemAttribute> BattleWeapons { get; set; } = [];

    /// <summary>The map changes, and only the local player's follows.</summary>
    public void DeleteAllSceneWeapon()
    {
        foreach (long playerId in followWeaponDic.Keys.ToArray()) DeleteSceneWeapon(playerId, force: false);
    }
}
