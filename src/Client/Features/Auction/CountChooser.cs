/*
 * Keeps one count between 0 and Most. Buttons, slider and Offer end in Set, which writes the label
 * and the item's number, then calls the callback. Until Offer has set Most, it is 0 and holds the
 * count at 0.
 */
namespace Kel;

/// <summary>How many of a stack a confirm panel is about: its slider, its label and the number on its item.</summary>
internal sealed class CountChooser
{
    private readonly Slider _slider;
    private readonly Label _label;
    private readonly UIGoodsItem _cell;
    private readonly Action? _changed;

    public CountChooser(Slider slider, Label label, UIGoodsItem cell, Action? changed = null)
    {
        _slider = slider;
        _label = label;
        _cell = cell;
        _changed = changed;
        // The slider gives a share of Most: 0.5 of 5 is 2.5, which rounds to the even 2.
        slider.Changed += value => Set((int)MathF.Round(Most * value), movesSlider: false);
    }

    public int Count { get; private set; }

    public int Most { get; private set; }

    public void Offer(Goods item, int most, int count)
    {
        Most = most;
        _cell.SetData(item, most, showBindIcon: true);
        Set(count);
    }

    public void Set(int count, bool movesSlider = true)
    {
        Count = Math.Clamp(count, 0, Most);
        _label.Text = $"{Count}";
        _cell.goodsNum = Count;
        // The divisor is at least 1, so an empty offer gives 0, not NaN.
        if (movesSlider) _slider.Value = (float)Count / Math.Max(1, Most);
        _changed?.Invoke();
    }
}
