using com.proto;

namespace Kel;

/// <summary>What windows hand on to one another during one login.</summary>
public sealed partial class Global : Singleton<Global>
{
    /// <summary>The functions that wait for their announcement.</summary>
    public readonly Queue<int> UpdateNewFunctionID = [];

    /// <summary>What the NPC shop's page and the treasure window show when they open.</summary>
    public ResShopDataMessage? NpcShopDataMsg;

    public ResShowItemMessage? TreasureGoodsMessage;
}
