/*
 * Holds the skill callbacks as static fields, each null while nobody listens.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<int>? OnUserActiveUpgrade;
    public static Action<int>? OnUserPassiveUpgrade;
    public static Action<int, int>? OnUserHotKeyChange;
    public static Action<int, int>? OnResLearnSkillMessage;
}
