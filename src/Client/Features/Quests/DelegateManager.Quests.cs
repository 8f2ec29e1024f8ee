using com.proto;

namespace Kel;

// Quests and their tracker.
public sealed partial class DelegateManager
{
    public static Action<bool>? OnOpenOrCloseChatUI;
    public static Action<Quest>? Quest_leftupdata;
    public static Action<ResInstanceInfoMessage>? InstanceInfoMessage;
    public static Action<ResInstanceInfoChangeMessage>? InstanceChangeInfoMessage;
    public static Action? UpdateCanGetQuest;
    public static Action? HideMyProgressBar;
}
