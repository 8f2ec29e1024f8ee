using com.proto;

namespace Kel.LocalServer;

/// <summary>What goes on in one private copy of a map, and the state of that run. Nothing of it is saved.</summary>
public abstract class InstanceRules
{
    public GameServer Server { get; internal set; } = null!; // set on opening

    public MapLine Line { get; internal set; } = null!; // set on opening

    /// <summary>The instance's row of the dungeon table, if it has one.</summary>
    public virtual int DungeonId => 0;

    /// <summary>What the client takes the map for; a mirror differs from its map in this.</summary>
    public virtual int MapType => Line.Map.Type;

    /// <summary>Whether its players stay where they are when they go back to the map that it copies.</summary>
    public virtual bool KeepsPlaces => false;

    /// <summary>Whether all that <c>srv_Spawn</c> puts on the map is here too. Otherwise it starts empty.</summary>
    public virtual bool UsesSpawns => false;

    /// <summary>Whether players see everybody who is here, however far away.</summary>
    public virtual bool IsOpenToView => false;

    /// <summary>Whether a team's bots follow their player in and out, as on an open map.</summary>
    public virtual bool AdmitsFollowers => false;

    /// <summary>False while nobody may strike anybody, as before a battle has begun.</summary>
    public virtual bool AllowsFighting => true;

    /// <summary>The share of their usual force that blows and healing skills have here.</summary>
    public virtual double Force => 1;

    /// <summary>The share of a blow that reaches that fighter here.</summary>
    public virtual double ExposureOf(Fighter victim) => 1;

    /// <summary>What the experience and loot of its monsters are multiplied by.</summary>
    public virtual int RewardTimes => 1;

    protected WorldFeature World => Server.Get<WorldFeature>();

    protected BagFeature Bag => Server.Get<BagFeature>();

    public virtual void OnOpened() { }

    /// <summary>Adds to the entry that a player's client is about to get: fighting modes, no riding.</summary>
    public virtual void DescribeEntry(Player player, ResEnterMapMessage entry) { }

    /// <summary>The player sees the place. This comes again after a reconnect.</summary>
    public virtual void OnLoaded(Player player) { }

    /// <summary>
    /// After each load: its client has fitted the screen to the map, and would no longer undo what a tracker changes.
    /// </summary>
    public virtual void OnReady(Player player) { }

    /// <summary>Whether the player's client may put it there at once, as a film does.</summary>
    public virtual bool AllowsLeap(Player player, Vector3 to) => false;

    /// <summary>False where something that the map doesn't know bars a player's way.</summary>
    public virtual bool AllowsStep(Vector3 from, Vector3 to) => true;

    /// <summary>Called after the features have heard of it.</summary>
    public virtual void OnKilled(Killed killed) { }

    /// <summary>
    /// Whether the dead wait for their time even if they connect again. <see cref="OnReady"/> is to remind them then.
    /// </summary>
    public virtual bool KeepsTheDead => false;

    /// <summary>Where a dead role rises; null when it stays dead for as long as it is here.</summary>
    public virtual Vector3? RevivePoint(Role role) => Line.Map.Spawn.Position;

    /// <summary>Called while there are players, even if they are still loading.</summary>
    public virtual void Tick() { }

    /// <summary>By whatever way: the exit, a journey, logging out, or the closing.</summary>
    public virtual void OnLeft(Role role) { }

    public virtual void OnClosed() { }
}
