using com.proto;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class GameObjectManager
{
    public void ResFashionListMessage(ResFashionListMessage msg) => Fashions.Instance.TakeList(msg);

    public void ResTreasurePavilionMessage(ResTreasurePavilionMessage msg) => Fashions.Instance.TakeCabinet(msg);

    public void ResOnFashionPosMessage(ResOnFashionPosMessage msg) => Fashions.Instance.TakeWorn(msg);
}
