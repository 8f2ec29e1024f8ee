using System.Reflection;

namespace Kel;

/// <summary>Marks a method of a <see cref="HearingComponent"/> as a listener of an event that has a given name.</summary>
/// <param name="slot">A field of <see cref="DelegateManager"/> or an event of <see cref="MsgManager"/>, as <c>nameof</c> writes it.</param>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class HearsAttribute(string slot) : Attribute
{
    // An event keeps its listeners in a private field of its own name.
    private FieldInfo Slot => field ??=
        typeof(DelegateManager).GetField(slot)
        ?? typeof(MsgManager).GetField(slot, BindingFlags.Static | BindingFlags.NonPublic)
        ?? throw new InvalidOperationException($"There is no event {slot}.");

    internal static void AddAll(object owner) =>
        Change(owner, static (present, heard) => Delegate.Combine(Delegate.Remove(present, heard), heard));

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
