namespace Kel;

public sealed partial class UIManager
{
    /// <summary>The page is a <see cref="TaskType"/>, whose first quest the log shows.</summary>
    [OpensLink(UI_ID_ENUM.UIQuest)]
    private bool OpenQuestLink(Link link)
    {
        if (link[0] is { } kind) QuestManager.Instance.OpenQuestPanelEQuestType = kind;
        return OpenWindow(link.Window);
    }
}
