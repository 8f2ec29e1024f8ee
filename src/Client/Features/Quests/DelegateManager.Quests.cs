/*
 * Declares the static callbacks for quest, chapter and talk events. Each is null until something
 * subscribes, so callers must allow for that.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<Quest>? Quest_leftupdata;
    public static Action? UpdateCanGetQuest;
    public static Action<bool>? OnSetChapterBaseUI;
    public static Action? UpdateChapterBaseUI;
    public static Action<bool>? OnQuestTalk;
    public static Action? OnQuestLongTalk;
    public static Action? OnQuestLongTalkClosed;
    public static Action<QuestEffectType>? OnQuestEffect;
}
