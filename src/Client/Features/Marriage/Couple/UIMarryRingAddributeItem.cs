namespace Kel;

/// <summary>An attribute of the ring, with its value at the next grade.</summary>
public sealed class UIMarryRingAddributeItem : Component
{
    // Nothing in the game uses it. Scripts that are loaded at run time may.
    public void SetData(string attName, string oldValue, string? newValue) =>
        Get<UpgradeRow>()!.Show(attName, oldValue, newValue is null or "0" ? "" : newValue);
}
