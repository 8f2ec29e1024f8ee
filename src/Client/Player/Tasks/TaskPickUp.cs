using com.proto;

namespace Kel;

/// <summary>Once a second, asks for the player's drops within reach.</summary>
public sealed class TaskPickUp() : TaskBase(AITaskType.AutoPickUp)
{
    private const int LeastRange = 5;
    private const float CheckSeconds = 1;

    private readonly ReqPickUpMessage msg = new();
    private int range = LeastRange;
    private double lastTime;

    public override bool Resident => true;

    public bool AutoPickGoods(Goods goods) => true;

    public override void Init() => range = Math.Max(Helper.Instance.GlobalConfigIntValue("PickObject"), LeastRange);

    public override void Update()
    {
        if (!Owner.IsAlive || Time.RealtimeSinceStart <= lastTime) return;

        lastTime = Time.RealtimeSinceStart + CheckSeconds;
        msg.itemids.Clear();
        foreach (MapObject candidate in GameObjectManager.Instance.Objects)
        {
            if (candidate is DropObject { IsDestroyed: false } drop && MayTake(drop)) msg.itemids.Add(drop.ID);
        }

        if (msg.itemids.Count > 0) msg.Send();
    }

    private bool MayTake(DropObject drop)
    {
        if (drop.Goods.GoodsBaseInfo is not { } row || (row.Type != GoodsKind.Currency && Owner.PackegIsFull)) return false;

        return drop.IsOwner(Owner.ID) && Owner.Position.DistanceXZ(drop.Position) < range;
    }
}
