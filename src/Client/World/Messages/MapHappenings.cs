using com.proto;

namespace Kel;

/// <summary>The role's whole record has come: on entering the game, and again after a reconnect.</summary>
public sealed record RoleReceived(PlayerAttribute Record) : IHappening;

/// <summary>The role stands in the world for the first time since its login: the moment to ask for what it brings along.</summary>
public sealed record WorldEntered : IHappening;

/// <summary>A map stands, or a quest's mirror over it, and the server has been told.</summary>
/// <param name="Instance">The dungeon or match; 0 on an open map.</param>
public sealed record MapEntered(long Instance) : IHappening
{
    public bool IsInstance => Instance != 0;
}

/// <summary>The loading screen has gone.</summary>
public sealed record MapShown : IHappening;

/// <summary>The main screen has been put in order for the new map: whatever is offered now will stay.</summary>
public sealed record MapReady : IHappening;
