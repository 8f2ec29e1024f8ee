/*
 * Static callbacks for fight state, each null until something subscribes.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<int>? PKstatechange;
    public static Action<bool>? OnPlayerRelive;
    public static Action<int>? SetBattleResurgenceRemainTime;
}
