namespace Kel;

/// <summary>A page for a look at another character's information.</summary>
public sealed class UICheckInfo : Window;

/// <summary>A page that closes by scale alone: it stays active, and listed as open.</summary>
public abstract class CheckPanel : Window
{
    public override void Close(bool showLastWindow = true, bool hideBySelf = true) => Object.SetActiveScale(false);
}

public sealed class UICheckMount : CheckPanel;

public sealed class UICheckPet : CheckPanel;
