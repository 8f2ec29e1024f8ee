using com.proto;

namespace Kel;

/// <summary>The quests that the player holds. The server decides all progress; this keeps what it says.</summary>
public sealed partial class QuestManager : MonoSingleton<QuestManager>
{
    /// <summary>The ids of one chain lie in one block of this size.</summary>
    public const int SUBTASKNUM = 1000;

    public const int NoTab = -1;

    /// <summary>The lines that the story talk plays when it opens next.</summary>
    public List<DialogueModel>? dialogueModel = [];

    /// <summary>The kind of quest on which the log opens.</summary>
    public int OpenQuestPanelEQuestType = NoTab;

    /// <summary>How many quests of that kind can still be taken.</summary>
    public int CurBranchCount, CurGuildCount, CurCampCount;

    /// <summary>The daily quest. When it is removed it stays here, cleared, so that the next one can take over its panel.</summary>
    public Quest? DailyQuest;

    /// <summary>The group that automatic questing follows.</summary>
    public int selectTaskGroupID;

    public bool DeletDayTask;

    /// <summary>The main quest is followed from the next map on, if that is an instance.</summary>
    public bool NeedAutoMasterQuest;

    /// <summary>The menu of the object that was clicked last.</summary>
    public ResMapObjectMenuMessage? SelectObjectMenuMessage { get; set; }

    /// <summary>In the order of arrival, until the tracker sorts them.</summary>
    public List<Quest> AllQuestList { get; } = [];

    /// <summary>The one that the player pursues. It may have left the list.</summary>
    public Quest? CurQuest { get; set; }

    public int MaterTaskID => FirstOfKind(TaskType.MASTER)?.modelID ?? 0;

    public static int GetGroupID(int modelId) => modelId / SUBTASKNUM;

    /// <summary>The very quest, else the held step of its chain.</summary>
    public Quest? GetQuestByModelID(int modelId) =>
        AllQuestList.Find(quest => quest.modelID == modelId) ?? GetQuestByGroupID(GetGroupID(modelId));

    public bool IsHeld(int modelId) => AllQuestList.Exists(quest => quest.modelID == modelId);

    // PERF: asked several times a second, so without a lambda that captures.
    public Quest? GetQuestByGroupID(int groupId)
    {
        foreach (Quest quest in AllQuestList)
        {
            if (quest.GroupID == groupId) return quest;
        }

        return null;
    }

    /// <summary>Nothing for 0, which stands for "no trigger".</summary>
    public Quest? GetQuestByTriggerID(int triggerId) => triggerId == 0 ? null : AllQuestList.Find(quest => quest.triggerID == triggerId);

    /// <summary>The first of that kind that the player's level doesn't hold back.</summary>
    public Quest? GetQuest(TaskType kind) => AllQuestList.Find(quest => quest.Kind == kind && !quest.CanContinue);

    public void RemoveQuest(Quest quest) => AllQuestList.Remove(quest);

    /// <summary>Starts the guide that belongs to the quest's state, if there is one.</summary>
    public void QuestGuild(Quest quest)
    {
        const int ObjectivesMet = 5;
        int? trigger = quest.mQuestState switch
        {
            EQuestState.NeeDTalk or EQuestState.Doing => (int)GuideTriggerType.AcceptTask,
            EQuestState.Over => ObjectivesMet,
            _ => null,
        };
        if (trigger is not null) TimeLineManager.Instance.TriggerGuideBegin(trigger.Value, quest.modelID);
    }

    public void CheckQuestGuild()
    {
        foreach (Quest quest in AllQuestList.ToArray()) QuestGuild(quest);
    }

    public override void Clear()
    {
        AllQuestList.Clear();
        CurQuest = null;
        DailyQuest = null;
        SelectObjectMenuMessage = null;
        dialogueModel = [];
        selectTaskGroupID = CurBranchCount = CurGuildCount = CurCampCount = 0;
        OpenQuestPanelEQuestType = NoTab;
        NeedAutoMasterQuest = updateLevel = false;
        _ledTo = default;
        CancelAllTimers();
        base.Clear();
    }

    private Quest? FirstOfKind(TaskType kind) => AllQuestList.Find(quest => quest.Kind == kind);
}
