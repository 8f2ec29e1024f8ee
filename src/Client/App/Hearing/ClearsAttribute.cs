namespace Kel;

/// <summary>
/// Marks a method that forgets what a feature, or its part of a shared manager, keeps of a character. On a return to
/// the login all of them run, in no set order.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ClearsAttribute : Attribute
{
    public static void RunAll(object owner)
    {
        foreach (var (method, _) in owner.Marked<ClearsAttribute>())
        {
            Faults.Guard(method.Name, (Action)owner.Bind(method, typeof(Action)));
        }
    }
}
