using com.proto;

namespace Kel;

public sealed partial class Global
{
    /// <summary>What the NPC shop's page and the treasure window show when they open.</summary>
    public ResShopDataMessage? NpcShopDataMsg;
}
