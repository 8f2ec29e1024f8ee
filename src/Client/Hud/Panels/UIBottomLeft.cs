namespace Kel;

/// <summary>The corner of the joystick.</summary>
public sealed class UIBottomLeft : UIController
{
    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        DelegateManager.OnUIBottomLeftHide?.Invoke();
    }
}
