using com.proto;

namespace Kel;

public sealed class UIMall : WindowSingleton<UIMall>
{
    /// <summary>The shop that the next opening shows.</summary>
    public static ResShopDataMessage? ShopData { get; set; }
}
