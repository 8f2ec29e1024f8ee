namespace Kel;

/// <summary>The kind of a quest. The tracker lists them in this order, but for escorts, which come first.</summary>
public enum TaskType
{
    NONE = -1,
    MASTER = 0,
    TEACHING = 5,
    DAY = 10,
    CAMP = 11,
    BRANCH = 20,
    EPIC = 30,
    PARTY = 40,

    /// <summary>A guild's quest.</summary>
    ENCOUNTER = 50,
    ACTIVITY = 60,
    INSTANCE = 61,

    /// <summary>A chapter's quest, which <see cref="ChapterManager"/> keeps.</summary>
    SECTION = 80,
    ACTIVITY_REWARDS_TASK = 90,
    ESCORT = 100,
}

/// <summary>What the client asks about the quests that can be taken.</summary>
public enum QuestAskType
{
    QUEST_LIST = 0,
    QUEST_COUNT = 1,
    QUEST_EVERYDAY = 2,
}
