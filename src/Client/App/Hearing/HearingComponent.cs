namespace Kel;

/// <summary>
/// A component that hears while it is enabled, as windows, panels and cells do: happenings with
/// <see cref="OnAttribute"/>, messages with <see cref="MessageHandlerAttribute"/>, and given events with
/// <see cref="HearsAttribute"/>.
/// </summary>
public abstract class HearingComponent : Component
{
    /// <summary>
    /// For a window that must miss nothing while another covers it, and a page that is hidden by scale: it hears
    /// from its opening to its closing instead.
    /// </summary>
    protected virtual bool HearsWhileOpen => false;

    protected override void OnSwitch()
    {
        if (HearsWhileOpen) return;

        if (IsRunning) Hear();
        else StopHearing();
    }

    /// <summary>Doing so again changes nothing, also while something is being told.</summary>
    protected void Hear()
    {
        // The first windows of the start are there before any manager.
        if (MsgManager.Instance.Exists()) MsgManager.Instance.AddListener(this);
        MessageHandlerAttribute.RegisterAll(this);
        HearsAttribute.AddAll(this);
    }

    protected void StopHearing()
    {
        if (MsgManager.Instance.Exists()) MsgManager.Instance.RemoveListener(this);
        MessageHandlerAttribute.RemoveAll(this);
        HearsAttribute.RemoveAll(this);
    }
}
