using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// What one client knows of its line. Roles and drops enter and leave with the view. Monsters are all announced, since
/// the client's map lists only those, and are then merely shown and hidden.
/// </summary>
internal sealed class PlayerView
{
    public const float Radius = 60;

    // Wider, so that nothing flickers at the edge.
    public const float LeavingRadius = 70;

    /// <summary>All that the client has a snapshot of, and whether it is shown.</summary>
    private readonly Dictionary<Entity, bool> _known = [];
    private ResMapObjectEnterMapMessage _entering = new();
    private ResMapObjectExitMapMessage _leaving = new();
    private ResMapObjectSyncMessage _changes = new();

    public bool Shows(Entity entity) => _known.GetValueOrDefault(entity);

    public void Forget(Entity entity)
    {
        if (_known.Remove(entity))
            _leaving.exitInfos.Add(new ExitInfo { id = entity.Id, tid = (entity as Drop)?.TakenBy ?? 0 });
    }

    /// <summary>The client has dropped all its objects.</summary>
    public void Clear()
    {
        _known.Clear();
        (_entering, _leaving, _changes) = (new(), new(), new());
    }

    /// <summary>Begins afresh with the player's own snapshot and all that is around.</summary>
    public void Open(Player viewer, Introductions introductions)
    {
        Clear();
        _entering.mapObjects.Add(viewer.Snapshot());
        Update(viewer, introductions);
    }

    /// <summary>What there are no introductions left for enters in one of the next ticks.</summary>
    public void Update(Player viewer, Introductions introductions)
    {
        MapLine line = viewer.Line!;
        for (int i = 0; i < line.Entities.Count; i++)
        {
            if (line.Entities[i] != viewer) Consider(viewer, line.Entities[i], introductions);
        }

        // Objects that leave come first: the same role may have left and come back within one tick.
        _entering.mapID = line.Id;
        _entering.mapModelID = line.Map.Id;
        _entering.mapType = line.MapType;
        Flush(viewer, _leaving, _leaving.exitInfos);
        Flush(viewer, _entering, _entering.mapObjects);
        Flush(viewer, _changes, _changes.absInfos);
    }

    private static void Flush<T>(Player viewer, IMessage message, List<T> items)
    {
        if (items.Count > 0) viewer.Send(message);
        items.Clear();
    }

    private void Consider(Player viewer, Entity entity, Introductions introductions)
    {
        bool isKnown = _known.TryGetValue(entity, out bool wasShown);
        bool isShown = entity switch
        {
            Monster { IsLandmark: true } => true,
            Player { IsSheltered: true } => false,
            Role { Line.Rules.IsOpenToView: true } => true,
            _ => viewer.Position.FlatDistanceTo(entity.Position) <= (wasShown ? LeavingRadius : Radius),
        };
        Visibility visibility = isShown ? Visibility.Shown : Visibility.Hidden;

        if (!isShown && entity is not Monster)
        {
            Forget(entity);
        }
        else if (!isKnown)
        {
            if (!introductions.TryTake()) return;

            _known[entity] = isShown;
            _entering.mapObjects.Add(entity.Snapshot(visibility));
        }
        else if (isShown != wasShown)
        {
            _known[entity] = isShown;
            _changes.absInfos.Add(entity.Place(visibility));

            // It may have changed hands unseen.
            if (isShown && entity is Monster { IsBoss: true } boss) viewer.Send(boss.Change(boss.OwnerNews));
        }
        else if (isShown && entity.HasNews)
        {
            _changes.absInfos.Add(entity.Place());
        }
    }
}
