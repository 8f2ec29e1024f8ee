/*
 * Callbacks that GameObjectManager invokes after relation tables change; null means no listener.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<bool>? UpdateRelationList;
    public static Action<RelationTable>? UpdateApplyList;
}
