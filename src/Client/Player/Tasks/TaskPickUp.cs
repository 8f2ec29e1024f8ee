/*
 * Scans the scene's objects for drops that belong to the player and lie in reach, and asks for
 * them in one message. Init takes the range from the configuration, but never less than
 * LeastRange. Update does the rest, and returns early while the player is dead or the last scan is
 * under a second old.
 */
using com.proto;

namespace Kel;

/// <summary>
/// Once a second, asks for the player's drops within reach, and says so when a full bag leaves some lying.
/// </summary>
public sealed partial class TaskPickUp() : TaskBase(AITaskType.AutoPickUp)
{
    private const int LeastRange = 5;
    private const float CheckSeconds = 1;
    private const float SecondsBetweenWarnings = 600;

    /// <summary>
    /// Reused by every scan, so Update clears its ids first; otherwise the drops of the last scan
    /// would be asked for again.
    /// </summary>
    private readonly ReqPickUpMessage msg = new();
    private int range = LeastRange;
    private double lastTime;
    private double _nextWarning;

    public override bool Resident => true;

    public override void Init() => range = Math.Max(Helper.Instance.GlobalConfigIntValue("PickObject"), LeastRange);

    public override void Update()
    {
        if (!Owner.IsAlive || Time.RealtimeSinceStart <= lastTime) return;

        lastTime = Time.RealtimeSinceStart + CheckSeconds;
        msg.itemids.Clear();
        bool leavesSome = false;
        foreach (MapObject candidate in GameObjectManager.Instance.Objects)
        {
            if (candidate is not DropObject { IsDestroyed: false, Goods.GoodsBaseInfo: { } row } drop
                || !IsInReach(drop)) continue;

            // Currency is asked for even with a full bag; other goods then stay and raise the
            // warning.
            if (row.Type != GoodsKind.Currency && Owner.PackegIsFull) leavesSome = true;
            else msg.itemids.Add(drop.ID);
        }

        if (msg.itemids.Count > 0) msg.Send();
        if (!leavesSome || Time.RealtimeSinceStart < _nextWarning) return;

        _nextWarning = Time.RealtimeSinceStart + SecondsBetweenWarnings;
        GoodsText.LootStays.Toast();
    }

    private bool IsInReach(DropObject drop) =>
        drop.IsOwner(Owner.ID) && Owner.Position.DistanceXZ(drop.Position) < range;
}
