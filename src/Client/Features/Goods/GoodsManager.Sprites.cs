namespace Kel;

public sealed partial class GoodsManager
{
    private static readonly string[] Plates = ["b", "ll", "l", "z", "c", "h", "w", "d"];

    /// <summary>The plate behind an item of quality 0 to 7; empty for any other.</summary>
    public static string GetPlateIconName(int Quality) => Quality >= 0 && Quality < Plates.Length ? Plates[Quality] : "";
}
