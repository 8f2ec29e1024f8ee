/*
 * Queues a notice, then nudges UIBroadcast; without that window, or while it is busy, the notice
 * waits until a later call finds room.
 */
namespace Kel;

public sealed partial class Global
{
    public readonly NoticeQueue BroadcastTip = new();
    public readonly NoticeQueue HoverringTip = new();

    public void AddBroadcastTip(string text, int priority)
    {
        BroadcastTip.Add(text, priority);
        UIBroadcast.Instance?.ShowBroadcastTips();
    }

    public void AddHoveringTip(string text, int priority)
    {
        HoverringTip.Add(text, priority);
        UIBroadcast.Instance?.ShowHoveringTips();
    }
}
