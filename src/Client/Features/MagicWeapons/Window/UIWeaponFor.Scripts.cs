namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIWeaponFor
{
    public void ClearPanel() => ClearOldPanel();
}
