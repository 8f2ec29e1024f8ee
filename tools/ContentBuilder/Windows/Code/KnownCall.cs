using System.Reflection;

namespace Kel.ContentBuilder.Windows.Code;

/// <summary>A call in the game's code, with what is known of its arguments.</summary>
/// <param name="Target">The object whose method is called; nothing for a static one.</param>
internal sealed record KnownCall(MethodBase Caller, int Offset, MethodBase Method, Known? Target, IReadOnlyList<Known?> Arguments)
{
    /// <summary>
    /// The class as it was written: the compiler moves lambdas and routines into hidden classes within it.
    /// </summary>
    public Type User
    {
        get
        {
            Type user = Caller.DeclaringType!;
            while (user.Name.StartsWith('<') && user.DeclaringType is { } outer) user = outer;
            return user;
        }
    }

    public IReadOnlyList<string> TextsAt(int argument) => (Arguments[argument] as Known.Text)?.Choices ?? [];
}
