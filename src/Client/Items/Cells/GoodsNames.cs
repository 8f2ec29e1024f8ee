namespace Kel;

public static class GoodsNames
{
    // Quality0 to Quality7 of the styles.
    private static readonly uint[] PaperColors = [0x5E5A50, 0x35701F, 0x1A638F, 0x7A3AA3, 0x9A5206, 0xB02A1C, 0xA91C52, 0x7C5F14];

    public static void ColorForPaper(this Label label, int quality)
    {
        label.Color = Color.FromRgb(PaperColors[Math.Clamp(quality, 0, PaperColors.Length - 1)]);
        label.Effect = LabelEffect.None;
    }

    /// <summary>Writes an item's name in the colours of its quality.</summary>
    public static void ShowNameOf(this Label label, GoodsTemplate goods)
    {
        label.Text = goods.DisplayName;
        label.Color = Helper.Instance.GetNameColorByQuality(goods.s_quality);
        label.EffectColor = Helper.Instance.GetNameOutLineColorByQuality(goods.s_quality);
    }
}
