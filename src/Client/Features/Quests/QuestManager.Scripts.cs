using com.proto;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class QuestManager
{
    /// <summary>The last of the objectives' kinds that has a look of its own.</summary>
    public int GetQuestDistType(IEnumerable<TaskCondition> conditions) =>
        (int)(conditions.Select(ShownKind).LastOrDefault(static kind => kind is not null) ?? StoryType.Quest_Talk);

    /// <summary>The very quest is under way, and not a later step of its chain.</summary>
    public bool GetContainGetQuest(int modelId) =>
        GetQuestByModelID(modelId) is { isComplete: false } quest && quest.modelID == modelId;

    /// <summary>The quest's chain has moved past it, or the held step is done.</summary>
    public bool GetContainFinishQuest(int modelId) =>
        GetQuestByModelID(modelId) is { } quest && (modelId < quest.modelID || quest.isComplete);

    public void AutoMasterQuest()
    {
        if (FirstOfKind(TaskType.MASTER) is { } quest) SetCurQestAndAutoAI(quest);
    }

    private static StoryType? ShownKind(TaskCondition condition) => (StoryType)condition.type switch
    {
        StoryType.Quest_PLAYER_USE_ITEM_COUNT when GoodsTemplateData.HasTemplate(condition.key) && condition.wayKey == 0 =>
            StoryType.Quest_usegoodrandom,
        StoryType.Quest_PLAYER_USE_ITEM_COUNT when GoodsTemplateData.HasTemplate(condition.key)
            && MonsterTemplateData.HasTemplate(condition.wayKey) =>
            StoryType.Quest_usegoodlocal,
        StoryType.Quest_TalkWithSB or StoryType.Quest_KillMonster or StoryType.Quest_Collect or StoryType.Quest_Talk
            or StoryType.Quest_PLAYER_USE_ITEM_COUNT or StoryType.Quest_PLAYER_GET_ITEM_COUNT or StoryType.Quest_KILLANDGETGOODS
            or StoryType.Quest_CatchMonster => (StoryType)condition.type,
        _ => null,
    };
}
