using com.proto;

namespace Kel.LocalServer;

// LATER(items): list the real warehouse, and delete this file
public sealed class NoWarehouseYet : Feature
{
    [Handles(SessionState.Playing, Type = BagType.store, By = nameof(ReqBackpackListMessage.bagType))]
    private void OnList(Player player, ReqBackpackListMessage request) => Bag.SendList(player, new Container { Type = BagType.store }, request.type);
}
