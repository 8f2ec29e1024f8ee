namespace Kel;

/// <summary>The magic weapons and treasures that float behind players.</summary>
public sealed partial class MagicWeaponManager : Singleton<MagicWeaponManager>
{
    public readonly Dictionary<long, FollowWeapon> followWeaponDic = [];

    /// <summary>The player's object need not be built yet.</summary>
    public void AddNewSceneWeapon(long playerId, int modelId)
    {
        if (modelId == 0) return;

        DeleteSceneWeapon(playerId, true);
        FollowWeapon follower = new SceneObject("FollowWeapon", PoolManager.Instance.RootObject).Add<FollowWeapon>();
        follower.ID = playerId;
        follower.SetModelID(modelId);
        followWeaponDic[playerId] = follower;
    }

    /// <param name="force">Also that of the local player.</param>
    public void DeleteSceneWeapon(long playerId, bool force)
    {
        if (!force && playerId == GameApp.Account.SelectPlayerID) return;

        if (followWeaponDic.Remove(playerId, out FollowWeapon? follower) && follower.Exists()) follower.Destroy();
    }
}
