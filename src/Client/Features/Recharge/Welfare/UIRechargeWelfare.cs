namespace Kel;

public sealed class UIRechargeWelfare : WindowSingleton<UIRechargeWelfare>
{
    /// <summary>The page that the next opening shows.</summary>
    public static int defaultType { get; set; }
}
