/*
 * Declares the static mail callbacks, null until something is assigned.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action? OnMailListChange;
    public static Action<long, int>? OnMailChange;
}
