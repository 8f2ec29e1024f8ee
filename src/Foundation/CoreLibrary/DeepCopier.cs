/*
 * Clones an object shallowly. CopyElements or CopyFields then passes whatever mutable content the
 * clone still shares with its original back through Copy, which recurses through the graph. Copies
 * are remembered for the life of this instance, so a second request for the same original returns
 * the first copy, even if the original has changed since.
 */
using System.Reflection;

namespace Kel;

/// <summary>
/// Copies a graph of plain records and containers field by field; what was shared or cyclic stays so in the copy.
/// </summary>
public sealed class DeepCopier
{
    private const BindingFlags OwnFields =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Func<object, object> ShallowCopy = typeof(object)
        .GetMethod(nameof(MemberwiseClone), BindingFlags.Instance | BindingFlags.NonPublic)!
        .CreateDelegate<Func<object, object>>();

    private readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);

    public object? Copy(object? original)
    {
        if (original is null || IsImmutable(original.GetType())) return original;
        if (original is Delegate or EngineObject)
            throw new NotSupportedException($"A {original.GetType().Name} can't be copied.");
        if (_copies.TryGetValue(original, out object? known)) return known;

        // Recorded before its contents are visited, so a cycle leading back here finds this copy
        // instead of recursing without end.
        object copy = _copies[original] = ShallowCopy(original);
        if (copy is Array array) CopyElements(array);
        else CopyFields(copy);
        return copy;
    }

    private static bool IsImmutable(Type type) =>
        type.IsPrimitive || type.IsEnum || type == typeof(string) || type.IsAssignableTo(typeof(MemberInfo));

    private void CopyElements(Array array)
    {
        // The shallow clone already holds such elements, so an int[,] passes here despite its
        // rank.
        if (IsImmutable(array.GetType().GetElementType()!)) return;
        if (array.Rank != 1)
            throw new NotSupportedException("Arrays of records with several dimensions can't be copied.");

        for (int i = 0; i < array.Length; i++) array.SetValue(Copy(array.GetValue(i)), i);
    }

    private void CopyFields(object copy)
    {
        // GetFields doesn't report a base type's private fields, so each type in the chain is
        // asked for its own.
        for (Type? type = copy.GetType(); type is not null; type = type.BaseType)
        {
            foreach (FieldInfo field in type.GetFields(OwnFields))
            {
                if (!IsImmutable(field.FieldType)) field.SetValue(copy, Copy(field.GetValue(copy)));
            }
        }
    }
}
