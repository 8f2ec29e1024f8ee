namespace Kel;

/// <summary>Nothing in the game uses this class. Scripts that are loaded at run time may, on an <see cref="UpgradeRow"/>.</summary>
public sealed class HeroAllItem : UIController
{
    public void UpdatePanel(string key, string value, string nextValue = "") => Get<UpgradeRow>()!.Show(key, value, nextValue);
}
