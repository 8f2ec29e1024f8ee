namespace Kel;

/// <summary>An attribute of the ring, with its value at the next grade.</summary>
public sealed class UIMarryRingAddributeItem : Component
{
    private Label LbName => Find<Label>("Lb_Name");

    private Label LbOldValue => Find<Label>("Lb_OldValue");

    private Label LbNewValue => Find<Label>("Lb_NewValue");

    public void SetData(string attName, string oldValue, string? newValue)
    {
        LbName.Text = attName;
        LbOldValue.Text = oldValue;
        LbNewValue.Text = newValue ?? "";
        LbNewValue.Object.SetActive(newValue is not (null or "" or "0"));
    }
}
