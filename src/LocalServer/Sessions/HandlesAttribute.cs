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
/// Marks a feature's method <c>(Session or Player, SomeMessage)</c> as the handler of that message. In any state but
/// the given ones the message is dropped unread.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class HandlesAttribute(SessionState states) : Attribute
{
    public SessionState States { get; } = states;

    /// <summary>
    /// For a message that serves several features: the number or enum value of its type field that this method takes.
    /// A handler without one gets the types that nobody has named.
    /// </summary>
    public object? Type { get; set; }

    /// <summary>The name of the type field, where it is neither <c>type</c> nor <c>type1</c>.</summary>
    public string? By { get; set; }
}
