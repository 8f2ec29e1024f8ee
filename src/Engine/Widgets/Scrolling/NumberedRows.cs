namespace Kel.Engine;

/// <summary>
/// Fills the <see cref="RecyclingList"/> beside it with made-up rows, each showing its number in its first label.
/// </summary>
public sealed class NumberedRows : Component
{
    public int Count { get; set; }

    public override void Start() =>
        Get<RecyclingList>()?.Show(Count, (row, index) => row.GetBelow<Label>()?.Text = $"{index + 1}");
}
