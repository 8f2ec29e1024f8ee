/*
 * Holds the callback that GameObjectManager invokes after merging new flags, so that listening
 * buttons redraw their dots.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action? UpdateRedPointUI;
}
