namespace Kel;

/// <summary>
/// A cell for lists that find it by its item's kind. It draws step and stars with widgets of its own.
/// </summary>
public sealed class UIInventoryItem : Item_PackageBox
{
    private const int StepZero = 700930;

    public override void Update() => UpCD();

    public override void SetGridTime(long time)
    {
        base.SetGridTime(time);
        SetIcon("Lock");
    }

    protected override void DrawRank(GoodsTemplate? row)
    {
        Object.Name = row is null ? "Box_PackageItem" : $"Box_PackageItem_{row.q_id}";
        Find<Label>("Label_Order").Text = row is { s_steps: >= 1 }
            ? LanguageTemplateData.GetString(StepZero + row.s_steps)
            : "";

        Find<GridLayout>("StartGrid").ShowCopies(Find("star"), row?.s_stars ?? 0);
    }
}
