using com.proto;

namespace Kel;

/// <summary>
/// Every object of the current map, by id: the server's snapshots, and the scene objects built from them.
/// </summary>
public sealed partial class GameObjectManager : MonoSingleton<GameObjectManager>
{
    /// <summary>False from the arrival of the player's data until the first map has loaded.</summary>
    public bool mainPlayerFristInscene = true;

    public override void Start() =>
        StartTimer(nameof(CheckMonsterHeadDialog), CheckMonsterHeadDialog, 0, TalkCheckSeconds);

    /// <summary>The world is left. The local player's object lives on, but is no longer registered.</summary>
    public override void Clear()
    {
        mainPlayerFristInscene = false;
        RemoveAll(spared: null);
        ForgetInspected();
        HatredList.Clear();
        ClearsAttribute.RunAll(this);
    }

    /// <summary>The map changes: only the local player and its companion stay.</summary>
    public void RemoveDiffMapObject()
    {
        Player player = Player.MainPlayer;
        RemoveAll(spared: player.BeautyObject);
        if (player.ID != 0) AddMapObject(player);
        if (player.BeautyObject.Exists()) AddMapObject(player.BeautyObject);
    }

    /// <summary>
    /// Removes an object with its snapshot. The record's <c>tid</c> is the role that has picked a drop up.
    /// </summary>
    public void DestroyMapObject(ExitInfo exit)
    {
        if (exit.id == Player.MainPlayer.ID) return;

        UIManager.Instance.CancelSelectObject(exit.id);
        if (FindMapObject<MapObject>(exit.id) is { } leaving)
        {
            leaving.OwnerID = exit.tid;
            Dismiss(leaving, exit.tid == 0 ? null : GetRoleObject(exit.tid));
        }

        needDialogMonsterCache.Remove(exit.id);
        RemoveMapObject(exit.id);
        RemoveGetMapObjectData(exit.id);
    }

    // One object that fails to go must not keep the others, or its own entries, in the tables.
    private static void Dismiss(MapObject leaving, RoleObject? picker = null)
    {
        try
        {
            bool flies = leaving is DropObject drop && picker is not null && drop.TryFlyTo(picker);
            if (!flies) leaving.Destroy();
        }
        catch (Exception error)
        {
            Faults.Report($"Removing object {leaving.ID}", error);
        }
    }

    private void RemoveAll(MapObject? spared)
    {
        foreach (MapObject leaving in Objects.ToArray())
        {
            if (leaving.Exists() && leaving is not Player && leaving != spared) Dismiss(leaving);
        }

        allMapObject.Clear();
        allMapObjectData.Clear();
        needDialogMonsterCache.Clear();
    }
}
