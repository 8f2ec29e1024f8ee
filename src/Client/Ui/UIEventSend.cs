namespace Kel;

/// <summary>Reports the clicks, or the presses and releases, of a control to the panel that owns it.</summary>
public sealed partial class UIEventSend : Component, IClickHandler, IPressHandler
{
    /// <summary>Unless set, the nearest panel on or above the control.</summary>
    public UIController? uiController;

    /// <summary>The receiver gets the control's object besides its name.</summary>
    public bool sendObject;

    /// <summary>What it reports. Presses and releases alternate, whichever of the two is set.</summary>
    public EUIEvent uiEvent;

    public void OnClick()
    {
        if (uiEvent == EUIEvent.OnClick) Report(EUIEvent.OnClick);
    }

    public void OnPress(bool down)
    {
        if (uiEvent != EUIEvent.OnClick) Report(down ? EUIEvent.OnPress : EUIEvent.OnRelease);
    }

    private void Report(EUIEvent happened)
    {
        UIController? receiver = uiController.Exists() ? uiController : Object.GetAbove<UIController>();
        if (sendObject) receiver?.OnUIEvent(Object, happened);
        else receiver?.OnUIEvent(Name, happened);
    }
}
