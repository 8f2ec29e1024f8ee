/*
 * Passes the map being entered, if any, to OpenBattleFields.
 */
namespace Kel;

public sealed partial class MsgManager
{
    [On]
    private static void CloseEntrances(MapLeaving leaving)
    {
        if (leaving.Next is { } map) OpenBattleFields.CloseEntrancesOnEntering(map);
    }
}
