/*
 * When a map is ready, creates the jump-point pairs listed for it.
 */
namespace Kel;

internal sealed class JumpPoints : ClientFeature
{
    [On(Order.Late)]
    private static void Place(MapReady _) =>
        TriggerTransmitManager.Instance.CreateTriggerTransmitsInScene(Player.MainPlayer.MapModelID);
}
