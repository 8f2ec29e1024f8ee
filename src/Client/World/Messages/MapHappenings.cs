using com.proto;

namespace Kel;

/// <summary>The role's whole record has come: on entering the game, and again after a reconnect.</summary>
public sealed record RoleReceived(PlayerAttribute Record) : IHappening;

/// <summary>The player has another level than a moment ago: draw anew what a level opens.</summary>
public sealed record LevelChanged : IHappening;

/// <summary>A lost connection is back. The server is asked for the role, whose record and map come anew.</summary>
public sealed record GameResuming : IHappening;

/// <summary>The role stands in the world for the first time since its login: the moment to ask for what it brings along.</summary>
public sealed record WorldEntered : IHappening;

/// <summary>The player is about to leave for another map, or for another line of the same.</summary>
/// <param name="Next">None if the tables lack it, which leads back to the login.</param>
public sealed record MapLeaving(MapTemplate? Next) : IHappening;

/// <summary>The scene has loaded, and the player has been put into it.</summary>
public sealed record MapLoaded : IHappening;

/// <summary>A map stands, or a quest's mirror over it, and the server is about to be told.</summary>
public sealed record MapEntering : IHappening;

/// <summary>A map stands, or a quest's mirror over it, and the server has been told.</summary>
/// <param name="Instance">The dungeon or match; 0 on an open map.</param>
public sealed record MapEntered(long Instance) : IHappening
{
    public bool IsInstance => Instance != 0;
}

/// <summary>The loading screen has gone. Those of <see cref="Order.First"/> hear of it in the same frame, each later order in one of its own.</summary>
public sealed record MapShown : IHappening;

/// <summary>The main screen has been put in order for the new map: whatever is offered now will stay. Each order has a frame of its own.</summary>
public sealed record MapReady : IHappening;
