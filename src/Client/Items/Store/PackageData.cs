namespace Kel;

/// <summary>What the bag's windows share.</summary>
public static class PackageData
{
    public const int Full = 1;
    public const int NoLongerFull = 2;

    /// <summary>0, <see cref="Full"/> or <see cref="NoLongerFull"/>.</summary>
    public static int showPackageFull;

    /// <summary>The name or cooldown group of the item that was used last, and when.</summary>
    public static string goodname = "";

    public static long usetime;

    /// <summary>The slot that changed last.</summary>
    public static int charaeqimentpos;
}

public static class InventoryData
{
    /// <inheritdoc cref="PackageData.showPackageFull"/>
    public static int showPackageFull;
}
