/*
 * Holds the callbacks for welfare changes: one for a type's whole list, one for a single replaced
 * entry.
 */
using com.proto;

namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<int, List<int>>? UpdateUIWelfare;
    public static Action<IndexReward>? UpdateUIWelfareItem;
}
