using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    public ResLDTRankInfoMessage LDTRankInfo = new();
}
