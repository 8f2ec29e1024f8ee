/*
 * Holds the target of the treasure hunt, filled in by the server's walking order.
 */
namespace Kel;

// The treasure hunt under way.
public sealed partial class Player
{
    private const float DiggingReach = 5;

    public long TreasureGoodsCreateID;
    public long TreasureMonID;
    public Vector3 TreasurePos;
    public int TreasureMap;

    private void WithdrawDiggingWhenAway()
    {
        // A default position means that no target is set. Height does not count towards the
        // distance.
        if (TreasurePos != default && Position.DistanceXZ(TreasurePos) > DiggingReach)
            UIIconTip.Withdraw(UIIconTip.Treasure);
    }
}
