using com.proto;

namespace Kel;

// What the server's quest messages do to the list.
public sealed partial class QuestManager
{
    /// <summary>
    /// The daily quest that an NPC gives and takes back. Its end doesn't open the panel of the rings.
    /// </summary>
    private const int FirstDailyQuest = 3002000;

    /// <summary>Adds a quest, or lets it replace the held step of its chain.</summary>
    public void AddQuestNew(TaskInfo info, TaskPanel? panel)
    {
        Quest? quest = GetQuestByModelID(info.modelID) ?? PursuedChapterQuest(info.modelID);
        if (quest is null) Admit(quest = new Quest(info));
        else quest.UpdateData(info);

        if (quest.Kind == TaskType.SECTION) ChapterManager.Instance.AddChapterTask(info);
        if (GameObjectManager.Instance.mainPlayerFristInscene) QuestGuild(quest);

        TriggerTransmitManager.Instance.ShowTTsByMessage(info.taskRecord?.triggerSwitch ?? "");
        quest.TellAutomaticTasks();
        UpdateQuest(quest, info, remove: false, showDaily: false, panel);
    }

    /// <summary>What follows every change of a quest.</summary>
    /// <param name="showDaily">A daily ring that is done opens its panel.</param>
    public void UpdateQuest(Quest? quest, TaskInfo? info, bool remove, bool showDaily, TaskPanel? panel)
    {
        if (quest is null) return;

        if (quest.GroupID == selectTaskGroupID) OnAnswer();
        if (quest is { Kind: TaskType.SECTION, taskRecord: { } record })
            ChapterManager.Instance.UpdateChapterTask(quest.modelID, record);
        if (quest.Kind == TaskType.DAY && !remove)
        {
            quest.taskPanel ??= DailyQuest?.taskPanel;
            DailyQuest = quest;
        }

        if ((panel ?? (remove ? null : info?.taskPanel)) is { } newPanel) DailyQuest?.taskPanel = newPanel;
        if (quest.isComplete) quest.FinishTaskRecord();
        DelegateManager.Quest_leftupdata?.Invoke(quest);
        if (remove)
        {
            // Windows and tasks that still hold it must see that it is gone.
            quest.Clear(all: true);
            AllQuestList.Remove(quest);
        }
        else if (quest.GroupID == DailyQuest?.GroupID)
        {
            if (IsDailyPanelShown) UIEveryDayTask.Instance?.UpdateUI();
            else if (showDaily && AwaitsClaim(DailyQuest)) UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_everyDayTask);
        }
    }

    public void ChangeTask(ResTaskChangeMessage message)
    {
        if (message.taskPanel is { } panel) DailyQuest?.taskPanel = panel;
        foreach (int id in message.delTaskIDs)
        {
            if (GetQuestByModelID(id) is { } lost) Lose(lost);
        }

        foreach (int id in message.finishTaskIDs) Finish(id);

        TaskInfo? added = message.addTaskInfos;
        if (added is not null) Accept(added, message.taskPanel);

        foreach (TaskRecord record in message.taskRecord)
        {
            if (Progress(record) is not { } quest) continue;

            if (UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIQuest)) UIQuest.Instance?.Follow(quest);
            if (quest.isComplete && quest.GroupID == CurQuest?.GroupID) OnCurrentDone(quest, CurQuest.Kind);
        }

        bool needrest = added is not null || message.delTaskIDs.Count > 0
            || message.taskRecord.Exists(static record => record.state == (int)EQuestState.NeeDTalk);
        bool isListNew = added is not null || message.delTaskIDs.Count > 0 || message.finishTaskIDs.Count > 0;
        if (isListNew && UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIQuest)) UIQuest.Instance?.UpdateUI();
        if (needrest) MsgManager.Instance.SendQuestNotGet(QuestAskType.QUEST_COUNT);
    }

    /// <summary>It was given up, or has run out.</summary>
    internal void Lose(Quest quest)
    {
        if (quest.Kind == TaskType.ESCORT) EndEscort(quest.modelID);

        // It may be offered again.
        if (quest.GroupID == selectTaskGroupID) selectTaskGroupID = 0;
        UpdateQuest(quest, null, remove: true, showDaily: true, null);
    }

    /// <summary>Nobody is left to be brought anywhere.</summary>
    private void EndEscort(int id)
    {
        Player player = Player.MainPlayer;
        if (CurQuest?.modelID != id || !player.AiTaskContainer.ContainsAiTask(AITaskType.AutoFindPath)) return;

        player.AiTaskContainer.StopAllAI();
        player.StopMove();
    }

    private static bool AwaitsClaim(Quest quest) =>
        quest is { Kind: TaskType.DAY, isComplete: true, modelID: not FirstDailyQuest };

    private static void CheckFinished(TaskType kind, int id) =>
        DataManager.Instance.CheckFunction(
            kind == TaskType.MASTER ? NewFunType.FINISHQUESTMAIN : NewFunType.FINISHQUEST, id);

    private static void OnCurrentDone(Quest quest, TaskType kind)
    {
        if (kind is TaskType.DAY or TaskType.INSTANCE) Player.MainPlayer.AiTaskContainer.RemoveTask(AITaskType.AutoStory);
        CheckFinished(kind, quest.modelID);
    }

    private void Admit(Quest quest)
    {
        bool isListed = quest.Kind switch
        {
            TaskType.CAMP => Player.MainPlayer.FactionID > 0,
            TaskType.ENCOUNTER => Player.MainPlayer.UnionBaseInfo.guildid > 0,
            _ => quest.Kind != TaskType.SECTION,
        };
        if (isListed) AllQuestList.Add(quest);
    }

    /// <summary>A chapter's quest is in no list, but while it is played it must hear of its progress.</summary>
    private Quest? PursuedChapterQuest(int id) =>
        CurQuest is { Kind: TaskType.SECTION } quest && quest.modelID == id ? quest : null;

    private void Finish(int id)
    {
        if (GetQuestByModelID(id) is not { Kind: var kind } quest) return;

        quest.FinishTaskRecord();
        UpdateQuest(quest, null, remove: true, showDaily: true, null);
        CheckFinished(kind, id);

        // A role's very first step comes with the list, so nothing has unlocked what accepting it brings.
        if (kind == TaskType.MASTER && id % SUBTASKNUM == 1)
            DataManager.Instance.CheckFunction(NewFunType.ANDQUESTMAIN, id);

        EffectManager.Instance.TriggerQuestEffect(
            QuestEffectTriggerType.FINISH_QUEST, id, PoolManager.Instance.RootObject);
    }

    private void Accept(TaskInfo info, TaskPanel? panel)
    {
        UIManager.Instance.SetSelectObject(null);
        AddQuestNew(info, panel);
        DataManager.Instance.CheckFunction(
            info.taskType == (int)TaskType.MASTER ? NewFunType.ANDQUESTMAIN : NewFunType.ANDQUEST, info.modelID);
        if (info.taskType == (int)TaskType.ESCORT)
        {
            MsgManager.Instance.RequestEscortCount();
            SetCurQestAndAutoAI(GetQuestByModelID(info.modelID));
        }

        EffectManager.Instance.TriggerQuestEffect(
            QuestEffectTriggerType.ACCEPT_QUEST, info.modelID, PoolManager.Instance.RootObject);
    }

    /// <returns>The listed quest that has taken the record.</returns>
    private Quest? Progress(TaskRecord record)
    {
        ChapterManager.Instance.UpdateChapterTask(record.modelID, record);
        PursuedChapterQuest(record.modelID)?.UpdateTaskRecord(record);

        Quest? quest = GetQuestByModelID(record.modelID);
        quest?.UpdateTaskRecord(record);
        UpdateQuest(quest, null, remove: false, showDaily: false, null);
        return quest;
    }
}
