namespace Kel;

// The magic weapons and treasures that float behind players, one to a player.
public sealed partial class MagicWeaponManager
{
    private const string CompanionTemplate = "FollowWeapon";

    public readonly Dictionary<long, FollowWeapon> followWeaponDic = [];

    /// <summary>The model for each player whose companion is still loading.</summary>
    private readonly Dictionary<long, int> _awaitedCompanions = [];

    /// <summary>The player's object need not be built yet.</summary>
    public void AddNewSceneWeapon(long playerId, int modelId)
    {
        if (followWeaponDic.GetValueOrDefault(playerId) is { IsDestroyed: false } companion)
        {
            companion.RemoveModel(modelId);
            return;
        }

        if (modelId == 0)
        {
            _awaitedCompanions.Remove(playerId);
            return;
        }

        _awaitedCompanions[playerId] = modelId;
        ModelManager.Instance.CreatePrefab(CompanionTemplate, arrived => Adopt(arrived, playerId));
    }

    /// <param name="force">Also that of the local player.</param>
    public void DeleteSceneWeapon(long playerId, bool force)
    {
        if (!force && playerId == GameApp.Account.SelectPlayerID) return;

        _awaitedCompanions.Remove(playerId);
        if (followWeaponDic.Remove(playerId, out FollowWeapon? companion) && companion.Exists()) companion.DestroyFW();
    }

    /// <summary>The map changes, and only the local player's follows.</summary>
    public void DeleteAllSceneWeapon() => DeleteCompanions(force: false);

    private void DeleteCompanions(bool force)
    {
        foreach (long playerId in followWeaponDic.Keys.Concat(_awaitedCompanions.Keys).ToArray())
            DeleteSceneWeapon(playerId, force);
    }

    private void Adopt(SceneObject arrived, long playerId)
    {
        if (!_awaitedCompanions.Remove(playerId, out int modelId))
        {
            arrived.BackPool();
            return;
        }

        arrived.SetActive(true);
        (followWeaponDic[playerId] = arrived.Get<FollowWeapon>()!).SetData(playerId, modelId);
    }
}
