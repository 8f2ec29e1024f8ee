namespace Kel;

/// <summary>
/// A component that hears while it is enabled, as all windows, panels and cells do: happenings with
/// <see cref="OnAttribute"/>, messages with <see cref="MessageHandlerAttribute"/>, and given events with
/// <see cref="HearsAttribute"/>.
/// </summary>
public abstract class HearingComponent : Component
{
    protected override void OnSwitch()
    {
        // The first windows of the start are there before any manager.
        if (MsgManager.Instance.Exists()) MsgManager.Instance.SetListening(this, IsRunning);
        if (IsRunning)
        {
            MessageHandlerAttribute.RegisterAll(this);
            HearsAttribute.AddAll(this);
        }
        else
        {
            MessageHandlerAttribute.RemoveAll(this);
            HearsAttribute.RemoveAll(this);
        }
    }
}
