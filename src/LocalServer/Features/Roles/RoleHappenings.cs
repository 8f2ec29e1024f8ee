namespace Kel.LocalServer;

/// <summary>A character, or a bot, is new in the roster: the moment for what it starts with.</summary>
public sealed record Created(Character Character) : IHappening;

public sealed record Renamed(Character Character) : IHappening;

/// <summary>A character is about to leave the roster for good: whoever keeps its id lets go of it.</summary>
public sealed record Deleting(Character Character) : IHappening;

/// <summary>
/// A client is about to get its role's record, also after a reconnect. Bring the state up to date, but
/// send nothing yet.
/// </summary>
public sealed record Entering(Player Player) : IHappening;

/// <summary>
/// The client has its role's record, also after a reconnect: send what it gets unasked. Its map follows.
/// </summary>
public sealed record Entered(Player Player, bool Reconnected) : IHappening;

/// <summary>
/// A player goes out of the game: it has logged out, or has been waited for in vain. It is still on its map.
/// </summary>
public sealed record Leaving(Player Player) : IHappening;
