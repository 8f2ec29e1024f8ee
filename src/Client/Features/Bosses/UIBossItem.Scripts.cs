namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIBossItem
{
    public void SetCheck(bool check)
    {
        Get<Toggle>()!.SetSilently(check);
        NameLabel.Color = check ? Color.White : Color.Black;
    }
}
