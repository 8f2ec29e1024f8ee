namespace Kel.LocalServer;

[Flags]
public enum SessionState
{
    Anonymous = 1,
    ChoosingServer = 2,
    ChoosingRole = 4,
    LoadingMap = 8,
    InWorld = 16,

    Playing = LoadingMap | InWorld,
    Lobby = ChoosingServer | ChoosingRole,
    Any = Anonymous | Lobby | Playing,
}

/// <summary>
/// Marks a feature's method <c>(Session or Player, SomeMessage)</c> as the handler of that message. In any state but the given
/// ones the message is dropped unread.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class HandlesAttribute(SessionState states) : Attribute
{
    public SessionState States { get; } = states;
}
