global using FashionGroup = System.Collections.Generic.OrderedDictionary<int, Kel.FashionInfo>;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class FashionManager
{
    public int GetOwnFashionNum() => fashionDataCache.Values
        .SelectMany(static looks => looks.Values)
        .SelectMany(static group => group.Values)
        .Count(static fashion => fashion.serverFashionInfo.unlock);
}
