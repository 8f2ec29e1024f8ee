using com.proto;

namespace Kel;

public sealed partial class DataManager
{
    /// <summary>The cards to draw from after the last dungeon.</summary>
    public ResCardsListMessage? ResCardsList;

    [Clears]
    private void ForgetCards() => ResCardsList = null;
}
