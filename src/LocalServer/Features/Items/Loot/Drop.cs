using com.proto;

namespace Kel.LocalServer;

/// <summary>Something that lies on the ground for a while. It becomes an item when it is picked up.</summary>
/// <param name="ownerId">The role that may pick it up; 0 for any.</param>
/// <param name="goneAt">Unix milliseconds.</param>
public sealed class Drop(Amount amount, long ownerId, long goneAt) : Entity
{
    public const int LifeMilliseconds = 60_000;

    public override ObjectKind Kind => ObjectKind.Drop;

    public Amount Amount => amount;

    /// <summary>The role that has picked it up, to which the clients let it fly.</summary>
    public long TakenBy { get; internal set; }

    public bool IsFor(Role role) => ownerId == 0 || Belongs(role);

    public bool Belongs(Role role) => ownerId == role.Id;

    public override PlayerAttribute Describe() =>
        new() { id = Id, modelId = amount.ItemId, ownerID = ownerId, disappearTime = goneAt, scale = 1 };

    public override void Tick(GameServer server)
    {
        if (server.Now >= goneAt) server.Get<LootFeature>().End(this);
    }
}
