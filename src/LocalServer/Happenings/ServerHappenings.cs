namespace Kel.LocalServer;

/// <summary>Every feature has started, and no client has been served yet.</summary>
public sealed record Started : IHappening;

/// <summary>
/// All is about to be written: the moment to copy into saved state what is kept elsewhere while it changes.
/// </summary>
public sealed record Saving : IHappening;

/// <summary>A connection has ended, for whatever reason. Its role, if it has one, stays for a while.</summary>
public sealed record Disconnected(Session Session) : IHappening;
