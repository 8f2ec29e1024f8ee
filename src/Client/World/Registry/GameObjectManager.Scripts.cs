using System.Collections;
using com.proto;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class GameObjectManager
{
    public int MaxPage = 4;

    public void sendmountask() => new ReqMountInfoMessage().Send();

    /// <summary>Always none: no row is kept by player. It only logs a type whose list is missing.</summary>
    public RankInfo? GetPlayerRankInfo(int type, long playerId)
    {
        GetTypeRankInfo(type);
        return null;
    }

    public static bool CheckDeleagetHaveFuntion(Delegate? listeners) => listeners is not null;

    /// <summary>Asks the team's leader to do something to a player.</summary>
    public void RequestLeaderToGetSomeOne(long id, InteractType eType) => new ReqDeliverMessage
    {
        type = eType,
        targetID = id,
        playerSnap = new PlayerSnap(),
        deliver = GameApp.Account.SelectPlayerID,
        deliverName = Player.MainPlayer.DisName,
    }.Send();

    /// <summary>Whether the local player stands on the ground in its own shape.</summary>
    public bool GetUserStatus() => Player.MainPlayer is { IsFly: false, IsJump: false, IsBeHero: false };

    public bool HasMapObject(long id) => allMapObject.ContainsKey(id);

    public bool GetAroundHaveMonster<T>(Func<T, bool>? predicate = null) where T : MapObject =>
        GetMapObject(predicate) is not null;

    public void InvokeMapObject<T>(long id, Action<T>? callback) where T : MapObject
    {
        if (GetMapObject<T>(id) is { } found) callback?.Invoke(found);
    }

    /// <summary>
    /// The objects nearer to the local player than the distance, measured on the ground plane; nearest first.
    /// </summary>
    public List<T> GetNearMapObjects<T>(float distance) where T : MapObject
    {
        Vector3 centre = Player.MainPlayer.Position;
        return [.. GetMapObjects<T>(other => centre.DistanceXZ(other.Position) < distance)
            .OrderBy(other => centre.DistanceXZ(other.Position))];
    }

    public void InvokeRoleObject(long playerId, Action<RoleObject>? callback)
    {
        if (GetRoleObject(playerId) is { } role) callback?.Invoke(role);
    }

    public bool HasMapObjectData(long id) => allMapObjectData.ContainsKey(id);

    /// <summary>The first that passes; none without a test.</summary>
    public Snapshot? GetMapObjectData(Func<Snapshot, bool>? predicate) =>
        predicate is null ? null : GetrComMapObject(predicate);

    /// <summary>After the wait, a monster that is built under this id may speak again.</summary>
    public IEnumerator ReshowDialog(int seconds, long id)
    {
        yield return Wait.Seconds(seconds);
        DataManager.Instance.ShowedDialogID.Remove(id);
    }

    public void UpdateNpcHeadIcon(string name)
    {
        if (name != "")
            GetMapObjects<Monster>(monster => monster.OrgName == name).ForEach(monster => monster.ShowNpcIcon());
    }

    public bool ContainIndex(int index, int type, out IndexReward? rewardItem) =>
        (rewardItem = rewardsList[type].indexRewards.Find(reward => reward.index == index)) is not null;
}
