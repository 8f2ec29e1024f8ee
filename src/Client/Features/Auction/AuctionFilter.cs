namespace Kel;

/// <summary>A drop-down that narrows a page of equipment, on the client, to one value of its items' rows.</summary>
/// <param name="Option">The names of its options, before their values.</param>
/// <param name="Any">The last value, which lets everything through.</param>
/// <param name="IsColoured">The values are qualities, and are written in their colours.</param>
internal sealed record AuctionFilter(
    SceneObject Root, string Option, int First, int Any, Func<GoodsTemplate, int> ValueOf,
    AuctionHouseText AnyText, Func<int, string> TextOf, bool IsColoured = false)
{
    private const int PlainQuality = 2;
    private const int Rim = 13;

    private int _chosen = Any;

    public bool IsOpen
    {
        get => Root.Find("Tween")!.ActiveSelf;
        set => Root.Find("Tween")!.SetActive(value);
    }

    public bool Passes(GoodsTemplate item) => _chosen == Any || _chosen == ValueOf(item);

    public void Build()
    {
        int[] values = [.. Enumerable.Range(First, Any - First + 1)];
        GridLayout grid = Root.Part<GridLayout>("Tween/Grid");
        grid.ShowRows(values, (option, value) =>
        {
            option.Object.Name = $"{Option}{value}";
            Write(option.Find<Label>("name"), value);
        });
        Root.Part<Widget>("Tween/bg").Height = values.Length * (int)grid.CellHeight + Rim;
        IsOpen = false;
        Choose(_chosen);
    }

    public void Choose(int value) => Write(Root.Part<Label>("selectName"), _chosen = value);

    private void Write(Label label, int value)
    {
        label.Text = value == Any ? AnyText.Format() : TextOf(value);
        label.Color = Helper.Instance.GetNameColorByQuality(IsColoured ? value : PlainQuality);
        label.EffectColor = Helper.Instance.GetNameOutLineColorByQuality(PlainQuality);
    }
}
