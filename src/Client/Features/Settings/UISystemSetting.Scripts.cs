namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UISystemSetting
{
    /// <summary>Lets the player choose the first medicine (1) or the second.</summary>
    public void SetMedGood(int type) => Find<FightSettingsPage>("Box/Fight").ChooseMedicine(first: type == 1);
}
