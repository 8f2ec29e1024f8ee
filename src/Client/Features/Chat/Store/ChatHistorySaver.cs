namespace Kel;

/// <summary>
/// Has the private history stored soon after a change, and before the game pauses or ends. The server keeps no copy.
/// </summary>
internal sealed class ChatHistorySaver : Component
{
    private const float Seconds = 5;

    public void SaveSoon()
    {
        if (!HasTimer(nameof(Save))) StartTimer(nameof(Save), Save, Seconds);
    }

    public override void OnPause(bool paused) => Save();

    public override void OnQuit() => Save();

    private static void Save() => ChatManagerNew.Instance.OnUISocialHide();
}
