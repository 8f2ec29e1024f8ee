using System.Collections.Immutable;

namespace Kel.ContentBuilder.Windows.Code;

/// <summary>What is known at one point of a method: of the values on its stack, and of its local variables.</summary>
internal sealed record CodeState(ImmutableStack<Known?> Stack, ImmutableDictionary<int, Known?> Locals)
{
    public static readonly CodeState Start = new([], ImmutableDictionary<int, Known?>.Empty);

    /// <summary>What holds whichever way the method came here.</summary>
    public CodeState Meet(CodeState other) => new(
        Meet(Stack, other.Stack),
        Locals.Where(local => other.Locals.ContainsKey(local.Key))
            .ToImmutableDictionary(local => local.Key, local => Known.Either(local.Value, other.Locals[local.Key])));

    private static ImmutableStack<Known?> Meet(ImmutableStack<Known?> one, ImmutableStack<Known?> other) =>
        one.IsEmpty || other.IsEmpty
            ? []
            : Meet(one.Pop(out Known? a), other.Pop(out Known? b)).Push(Known.Either(a, b));
}
