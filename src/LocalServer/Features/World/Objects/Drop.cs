using com.proto;

namespace Kel.LocalServer;

/// <summary>An item that lies on the ground for a while.</summary>
/// <param name="ownerId">The role that may pick it up.</param>
/// <param name="goneAt">Unix milliseconds.</param>
public sealed class Drop(int goodsId, long ownerId, long goneAt) : Entity
{
    public override ObjectKind Kind => ObjectKind.Drop;

    public override PlayerAttribute Describe() => new() { id = Id, modelId = goodsId, ownerID = ownerId, disappearTime = goneAt, scale = 1 };

    public override void Tick(GameServer server)
    {
        if (server.Now >= goneAt) Line!.Remove(this);
    }
}
