/*
 * On map readiness, requests the map's jump points; existing ids are skipped.
 */
namespace Kel;

public sealed partial class MsgManager
{
    [On(Order.Late)]
    private static void PlaceJumpPoints(MapReady _) =>
        TriggerTransmitManager.Instance.CreateTriggerTransmitsInScene(Player.MainPlayer.MapModelID);
}
