namespace Kel;

public static class GoodsNames
{
    /// <summary>Writes an item's name in the colours of its quality.</summary>
    public static void ShowNameOf(this Label label, GoodsTemplate goods)
    {
        label.Text = goods.DisplayName;
        label.Color = Helper.Instance.GetNameColorByQuality(goods.s_quality);
        label.EffectColor = Helper.Instance.GetNameOutLineColorByQuality(goods.s_quality);
    }
}
