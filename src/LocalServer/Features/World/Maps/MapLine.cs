using com.proto;

namespace Kel.LocalServer;

/// <summary>One running copy of a map, and all that stands on it.</summary>
public sealed class MapLine
{
    private const int MaxPlayers = 100;
    private const int BusyFrom = 10;
    private const int CrowdedFrom = 60;
    private const long IdsPerLine = 1L << 32;

    private readonly List<Entity> _entities = [];
    private readonly List<Player> _players = [];
    private readonly List<Entity> _ticking = [];
    private long _lastEntityId;

    internal MapLine(MapInfo map, int number) : this(map, map.Id * 100L + number, rules: null) => Number = number;

    internal MapLine(MapInfo map, long id, InstanceRules? rules)
    {
        (Map, Id, Rules) = (map, id, rules);
        _lastEntityId = Id * IdsPerLine;
    }

    /// <summary>Tells this copy from every other.</summary>
    public long Id { get; }

    public MapInfo Map { get; }

    public int Number { get; } = 1;

    /// <summary>The rules of an instance; null on a line that is open to all.</summary>
    public InstanceRules? Rules { get; }

    /// <summary>An instance that has ended. Nobody can enter it.</summary>
    public bool IsClosed { get; internal set; }

    /// <summary>What the client takes the map for.</summary>
    public int MapType => Rules?.MapType ?? Map.Type;

    /// <summary>Until this uptime a new instance stays open without players.</summary>
    internal long AwaitsPlayersUntil { get; set; }

    public IReadOnlyList<Entity> Entities => _entities;

    /// <summary>With those who are still loading.</summary>
    public IReadOnlyList<Player> Players => _players;

    public bool IsFull => _players.Count >= MaxPlayers;

    /// <summary>1 smooth, 2 busy, 3 crowded.</summary>
    public int Load => _entities.Count(entity => entity is Role) switch
    {
        >= CrowdedFrom => 3,
        >= BusyFrom => 2,
        _ => 1,
    };

    public Entity? Find(long id) => _entities.Find(entity => entity.Id == id);

    /// <summary>The players learn of it in the next tick. Roles come by <see cref="WorldFeature.Enter"/>.</summary>
    public void Add(Entity entity)
    {
        entity.Line?.Remove(entity);
        if (entity.Id == 0) entity.Id = ++_lastEntityId;
        entity.Line = this;
        _entities.Add(entity);
        if (entity is not Player player) return;

        _players.Add(player);
        AwaitsPlayersUntil = 0;
    }

    public void Remove(Entity entity)
    {
        _entities.Remove(entity);
        entity.Line = null;
        if (entity is Player leaving) _players.Remove(leaving);
        foreach (Player player in _players) player.View.Forget(entity);
    }

    /// <summary>Sends to the other players who have the entity in view.</summary>
    public void SendToWatchers(Entity entity, IMessage message)
    {
        byte[]? frame = null;
        foreach (Player player in _players)
        {
            if (player.View.Shows(entity)) player.Session?.Send(frame ??= Frame.Encode(message));
        }
    }

    public void SendToAll(IMessage message)
    {
        byte[] frame = Frame.Encode(message);
        foreach (Player player in _players) player.Session?.Send(frame);
    }

    public void TellAll(Enum text, params ReadOnlySpan<object> values)
    {
        foreach (Player player in _players) player.Tell(text, values);
    }

    internal void Tick(GameServer server, Introductions introductions)
    {
        // Where nobody looks, time stands still.
        if (_players.Count == 0) return;

        // A copy, since they come and go as they act.
        _ticking.AddRange(_entities);
        foreach (Entity entity in _ticking)
        {
            if (entity.Line == this) GameServer.Guard((entity, server), static turn => turn.entity.Tick(turn.server));
        }

        // No later tick would let go of whoever leaves last.
        _ticking.Clear();
        foreach (Player player in _players)
        {
            if (player.HasLoadedMap) player.View.Update(player, introductions);
        }

        foreach (Entity entity in _entities) entity.HasNews = false;
    }
}
