namespace Kel;

// What the overlay has been told to announce. Its template has no place for either yet.
public sealed partial class WindowEffectCenter
{
    /// <summary>The buff whose hint came last.</summary>
    public BuffTemplate? EffectHint { get; private set; }

    /// <summary>The announcement of a maintenance, and the server time at which that begins.</summary>
    public (string Text, long BeginsAt)? MaintainNotice { get; private set; }

    public void ShowEffectHint(BuffTemplate buff) => EffectHint = buff;

    public void HideEffectHint() => EffectHint = null;

    /// <param name="countDown">In milliseconds.</param>
    public void SetServerMaintainNotice(string text, long countDown) => MaintainNotice = (text, GameApp.ServerTime + countDown);
}
