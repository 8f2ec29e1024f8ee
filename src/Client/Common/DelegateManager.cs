using System.Reflection;

namespace Kel;

/// <summary>
/// The hub of change notifications: handlers and managers raise them, windows listen while they are open. The
/// slots are plain fields, so that a sole listener can assign one; they outlast a return to the login.
/// Whoever shares a slot adds and removes.
/// </summary>
public sealed partial class DelegateManager : Singleton<DelegateManager>
{
    static DelegateManager() => FrameLoop.Resetting += EmptySlots;

    private static void EmptySlots()
    {
        foreach (FieldInfo slot in typeof(DelegateManager).GetFields(BindingFlags.Public | BindingFlags.Static))
            slot.SetValue(null, null);
    }
}
