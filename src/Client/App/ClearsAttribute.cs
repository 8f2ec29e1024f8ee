using System.Reflection;

namespace Kel;

/// <summary>
/// Marks a method in a feature's part of a shared manager that forgets what the feature keeps there of a character.
/// The manager's <c>Clear</c> runs them all, in no set order.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ClearsAttribute : Attribute
{
    public static void RunAll(object manager)
    {
        foreach (MethodInfo method in manager.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
        {
            if (method.IsDefined(typeof(ClearsAttribute))) Faults.Guard(method.Name, method.CreateDelegate<Action>(manager));
        }
    }
}
