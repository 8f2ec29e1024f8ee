using com.proto;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class QuestManager
{
    /// <summary>The last of the objectives' kinds that has a look of its own.</summary>
    public int GetQuestDistType(IEnumerable<TaskCondition> conditions) =>
        (int)(conditions.Select(ShownKind).LastOrDefault(static kind => kind is not null) ?? StoryType.Quest_Talk);

    /// <summary>The very quest is under way, and not a later step of its chain.</summary>
    public bool GetContainGetQuest(int modelId) => GetQuestByModelID(modelId) is { isComplete: false } quest && quest.modelID == modelId;

    /// <summary>The quest's chain has moved past it, or the held step is done.</summary>
    public bool GetContainFinishQuest(int modelId) =>
        GetQuestByModelID(modelId) is { } quest && (modelId < quest.modelID || quest.isComplete);
}
