/*
 * Carries quest traffic between the server and the client's stores. Requests go out as single
 * messages, while the handlers write what comes in to QuestManager, ChapterManager or DataManager
 * and then redraw the views concerned. Full lists and additions share AddQuests; a full list first
 * passes through ReplaceQuests, which drops what the server no longer names. The map events at the
 * top place the companion and let automatic questing resume.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    /// <summary>
    /// Compared with the changeType of ResSectionChangeMessage; with another value the quests are
    /// added to those held. It is unrelated to QuestAccepted, which has the same number but belongs
    /// to ResTaskEffectMessage.
    /// </summary>
    private const int ReplacesAllQuests = 1;
    private const int QuestAccepted = 1;
    private const int QuestFinished = 2;
    private const int EscortData = 21;
    private const float ChapterClaimWaitSeconds = 1;

    /// <summary>The reward for all of today's rings has been taken.</summary>
    public bool GetDayTaskWard;

    private static QuestManager Quests => QuestManager.Instance;

    public void SendQuestNotGet(QuestAskType type) => new ReqTaskCanAcceptListMessage { type = (int)type }.Send();

    /// <summary>
    /// When the choice belongs to the followed group, AwaitsAnswer is raised before sending.
    /// QuestManager.OnAnswer later reads it and resets the remembered state, so that automatic
    /// questing may go on even with the same step.
    /// </summary>
    public void SendMenuQuest(MenuChoice? menuChoice)
    {
        // What is answered or claimed besides leads nowhere.
        if (QuestManager.GetGroupID(menuChoice?.modelID ?? 0) == Quests.selectTaskGroupID) Player.MainPlayer.AiTaskContainer.AwaitsAnswer = true;
        new ReqTaskMenuClickMessage { menuChoice = menuChoice }.Send();
    }

    public void ReqTriggerSFunctionMessage(int modelID) => new ReqTriggerSFunctionMessage { modelID = modelID }.Send();

    public void RequestEscortCount() => LoadPlayerData(EscortData);

    [On(Order.Normal, 1)]
    private void AskForQuests(WorldEntered _) => SendQuestNotGet(QuestAskType.QUEST_LIST);

    [On(Order.Late, 2)]
    private void AskForEscorts(WorldEntered _) => RequestEscortCount();

    [On]
    private static void PlaceCompanion(MapLoaded _)
    {
        // Brings the companion to where the player stands on the new map; without one that exists,
        // nothing happens.
        if (Player.MainPlayer is { BeautyObject: { } companion } player && companion.Exists()) companion.InitPosition(player.Position);
    }

    [On]
    private static void GuideQuests(MapEntering _) => Quests.CheckQuestGuild();

    /// <summary>
    /// In an instance the flag decides what leads on: when it is set, the first main quest becomes
    /// the followed one; otherwise the followed quest is led to again, provided it was the one
    /// leading the player.
    /// </summary>
    [On(Order.Late)]
    private static void ResumeQuest(MapEntered entered)
    {
        if (entered.IsInstance && Quests.NeedAutoMasterQuest) Quests.ResumeMainQuest();
        else if (entered.IsInstance) Quests.LeadOnAfterwards();
        // Lowered on entering a map of either sort, so a request left unused outside an instance
        // doesn't take effect in a later one.
        Quests.NeedAutoMasterQuest = false;
    }

    public void SendReqClickSectionAward(int taskID)
    {
        new ReqClickSectionAwardMessage { taskID = taskID }.SendAndWait(ChapterClaimWaitSeconds);
    }

    /// <summary>Pursues the quest, and asks to be carried to its target. The server takes the price.</summary>
    public void SendTransmitMessage(Quest quest)
    {
        Quests.SetCurQestAndAutoAI(quest);
        TeleportShoe.CarryTo(quest);
    }

    [MessageHandler]
    public void TaskListMessage(ResTaskListMessage message)
    {
        ReplaceQuests(message.taskInfos);
        // Has to come after ReplaceQuests, which empties SectionTaskDic; the other way round the
        // new sections would be lost.
        foreach (SectionTasks section in message.sectionInfos) ChapterManager.Instance.SectionTaskDic[section.mainId] = section;
        WindowMain.UpdateChapterUI();
        RefreshTracker();
    }

    [MessageHandler]
    public void ResSectionChangeMessage(ResSectionChangeMessage message)
    {
        if (message.changeType == ReplacesAllQuests) ReplaceQuests(message.taskInfos);
        else AddQuests(message.taskInfos);
        foreach (SectionTasks section in message.sectionInfos)
        {
            ChapterManager.Instance.SectionTaskDic[section.mainId] = section;
            WindowMain.UpdateChapterUI();
        }

        RefreshTracker();
    }

    /// <summary>
    /// Only adds or updates: a held quest that is absent from this message stays, unlike in
    /// TaskListMessage. The log is redrawn here because it may have been opened before the answer
    /// came.
    /// </summary>
    [MessageHandler]
    public void TaskCanAcceptListMessage(ResTaskCanAcceptListMessage message)
    {
        AddQuests(message.taskInfos);
        if (UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIQuest)) UIQuest.Instance?.UpdateUI();
        RefreshTracker();
    }

    [MessageHandler]
    public void ChangeTaskMessage(ResTaskChangeMessage message) => Quests.ChangeTask(message);

    [MessageHandler]
    public void ResTaskCanAcceptCountMessage(ResTaskCanAcceptCountMessage message)
    {
        // The key is a TaskType and the value its count: a key equal to BRANCH with value 3 sets
        // CurBranchCount to 3. Other keys are passed over, and a kind that isn't in the message
        // keeps its earlier count.
        foreach (HotKey count in message.hotKey)
        {
            if (count.key == (int)TaskType.BRANCH) Quests.CurBranchCount = count.value;
            if (count.key == (int)TaskType.ENCOUNTER) Quests.CurGuildCount = count.value;
            if (count.key == (int)TaskType.CAMP) Quests.CurCampCount = count.value;
        }

        // During a chapter's effect the counts are stored all the same, but listeners aren't told.
        if (!TimeLineManager.Instance.chapterEffecting) DelegateManager.UpdateCanGetQuest?.Invoke();
    }

    [MessageHandler]
    public void ResTaskEffectMessage(ResTaskEffectMessage message)
    {
        if (DelegateManager.OnQuestEffect is not { } show || message.type is not (QuestAccepted or QuestFinished)) return;

        bool isFinished = message.type == QuestFinished;
        show(isFinished ? QuestEffectType.finish : QuestEffectType.addit);
        SoundManager.Instance.Play2DSound(isFinished ? "XT_jiaorenwu" : "XT_jierenwu");
        if (!isFinished) return;

        // The quest must still be held for its rounds to be read. With 20 rounds, overCount 20 is
        // the last ring and 19 isn't; the test for a positive maxCount keeps 0 of 0 from passing
        // as finished.
        bool isLastRing = Quests.GetQuestByModelID(message.taskID) is { Kind: TaskType.DAY, maxCount: > 0 } ring
            && ring.overCount == ring.maxCount;
        if (isLastRing && UIEveryDayTask.Instance is { } panel)
        {
            GetDayTaskWard = true;
            panel.ShowRightState();
        }

        RefreshTracker();
    }

    [MessageHandler]
    public void ResIsReceRewardMessage(ResIsReceRewardMessage message)
    {
        // Stored even while the panel is closed; only the redraw of its button depends on the
        // window.
        GetDayTaskWard = message.isReceReward;
        if (UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_everyDayTask)) UIEveryDayTask.Instance?.SetBtnState();
    }

    [MessageHandler]
    public void TaskNpcHeadStateMessage(ResTaskNpcHeadStateMessage message)
    {
        // The marks go by the ids of objects on one map, so those for a map that the player isn't
        // on are dropped whole.
        if (message.mapID != SceneManager.Instance.MapOnlyId) return;

        foreach (TaskNpcHeadState mark in message.taskNpcHeadStates)
        {
            long id = mark.mapObjectID;
            // Stored before the icon's name is asked for, since that call gets only the id. The
            // mark is kept even if no monster object with this id is found; then just the redraw
            // is left out.
            DataManager.Instance.ObjectHeadIcon[id] = mark;
            Registry.FindMapObject<MonsterObject>(id)?.UpdateHeadUI(Helper.Instance.GetQuestStateIconName(id), Hud_Type.HEAD_ICON);
        }
    }

    private static void ReplaceQuests(List<TaskInfo> quests)
    {
        // Loops over a copy, so that Lose can take quests out of the list meanwhile.
        foreach (Quest held in Quests.AllQuestList.ToArray())
        {
            // A held quest stays if one of the new ids leads to that very object. With A and B
            // held and A and C sent, B is lost, A stays for AddQuests to update, and C is added
            // there. An empty message loses them all.
            if (!quests.Exists(quest => Quests.GetQuestByModelID(quest.modelID) == held)) Quests.Lose(held);
        }

        // Callers must fill in their sections after this, not before.
        ChapterManager.Instance.AllChapterTaskDic.Clear();
        ChapterManager.Instance.SectionTaskDic.Clear();
        AddQuests(quests);
    }

    private static void AddQuests(List<TaskInfo> quests)
    {
        foreach (TaskInfo quest in quests) Quests.AddQuestNew(quest, panel: null);
    }

    /// <summary>
    /// Called once the stores are up to date, as the tracker is given no data here. Before the main
    /// window or its left part exists, it does nothing.
    /// </summary>
    private static void RefreshTracker() => WindowMain.Instance?.uiLeft?.ShowQuestTrack();

    [Clears]
    private void ForgetDailyReward() => GetDayTaskWard = false;
}
