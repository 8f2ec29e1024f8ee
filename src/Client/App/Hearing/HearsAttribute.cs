using System.Reflection;

namespace Kel;

/// <summary>Marks a method of a <see cref="HearingComponent"/> as a listener of an event that has a given name.</summary>
/// <param name="slot">A field of <see cref="DelegateManager"/>, as <c>nameof</c> writes it.</param>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class HearsAttribute(string slot) : Attribute
{
    private FieldInfo Slot => field ??=
        typeof(DelegateManager).GetField(slot) ?? throw new InvalidOperationException($"{nameof(DelegateManager)} has no {slot}.");

    internal static void AddAll(object owner) => Change(owner, Delegate.Combine);

    internal static void RemoveAll(object owner) => Change(owner, Delegate.Remove);

    private static void Change(object owner, Func<Delegate?, Delegate?, Delegate?> change)
    {
        foreach (var (method, mark) in owner.Marked<HearsAttribute>())
        {
            var present = (Delegate?)mark.Slot.GetValue(null);
            mark.Slot.SetValue(null, change(present, owner.Bind(method, mark.Slot.FieldType)));
        }
    }
}
