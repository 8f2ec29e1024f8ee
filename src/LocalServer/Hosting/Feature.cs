using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// One part of the game on the server's side. Every subclass is found and made when the server starts, along with its
/// <see cref="HandlesAttribute"/> and <see cref="ConsoleCommandAttribute"/> methods. All of it runs on the game's one thread.
/// </summary>
public abstract class Feature
{
    public GameServer Server { get; internal set; } = null!; // set right after construction

    /// <summary>Reads tables and adds web routes. All features exist by now, but they start in no particular order.</summary>
    public virtual void Start() { }

    /// <summary>Called every <see cref="GameServer.TickSeconds"/>.</summary>
    public virtual void Tick() { }

    /// <summary>Adds this feature's share to the record that a player's own client gets on entering the game.</summary>
    public virtual void Describe(Player player, PlayerAttribute record) { }

    /// <summary>The client asks for a group of its data. Whoever owns that group answers.</summary>
    public virtual void OnDataWanted(Player player, ReqLoadPlayerDataMessage request) { }

    /// <summary>The player has clicked or entered something on the same line. How near it must be is for the feature to check.</summary>
    public virtual void OnTouched(Player player, Monster target) { }

    /// <summary>The connection has ended, for whatever reason.</summary>
    public virtual void OnDisconnected(Session session) { }

    /// <summary>The server shuts down in good order.</summary>
    public virtual void Stop() { }
}
