/*
 * Static callbacks by which guide triggers, targets and places reach the window playing the guide.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<int>? OnTriggerNoviceGuide;
    public static Action? OnNoviceGuideListenner;
    public static Action? OnNoviceGuideTargetObjectUnreachable;
    public static Action? OnNoviceGuideCollider;
}
