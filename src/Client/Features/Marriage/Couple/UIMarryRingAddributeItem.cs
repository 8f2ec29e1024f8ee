namespace Kel;

/// <summary>An attribute of the ring, with its value at the next grade.</summary>
public sealed class UIMarryRingAddributeItem : Component
{
    public void SetData(string attName, string oldValue, string? newValue)
    {
        Object.Write("Lb_Name", attName);
        Object.Write("Lb_OldValue", oldValue);
        Object.Write("Lb_NewValue", newValue ?? "");
        Find("Lb_NewValue").SetActive(newValue is not (null or "" or "0"));
    }
}
