namespace Kel;

// Handing a quest to the player's automatic tasks, and finding a player who stands idle something to do.
public sealed partial class QuestManager
{
    /// <summary>Time for a click of one's own before automatic questing carries the player off.</summary>
    internal const float SecondsOfRest = 2.5f;

    private static readonly TaskType[] IdlePriority = [TaskType.MASTER, TaskType.DAY, TaskType.ENCOUNTER, TaskType.CAMP];

    private int autotasklevel;
    private int autotaskTime;
    private bool _hasReportedInterval;

    /// <summary>The last step that automatic questing has led to, or that the player has asked for.</summary>
    private (int Quest, EQuestState State, int Target) _ledTo;

    /// <summary>A new level has started the check, which then acts on a busy player too.</summary>
    private bool updateLevel;

    // A chapter's quest is in no list.
    private Quest? Followed => GetQuestByGroupID(selectTaskGroupID)
        ?? (CurQuest is { Kind: TaskType.SECTION, isComplete: false } chapter && chapter.GroupID == selectTaskGroupID ? chapter : null);

    private static bool IsDailyPanelShown => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_everyDayTask);

    private static bool IsHangUpOn => Player.MainPlayer.GetHotkey(HotKetType.AutoOnHook) != 0;

    /// <summary>Who reads a window, gathers or sits at a wedding isn't idle.</summary>
    internal static bool IsPlayerOccupied => UIManager.Instance.IsMainScreenCovered
        || MsgManager.Instance.HasMoreToShow
        || UIManager.Instance.IsLoadingWindows
        || Player.MainPlayer.IsInBehaviourType(BehaviourType.Gather)
        || WindowMain.Instance is { isMarring: true };

    private static bool IsPlayerIdle => Player.MainPlayer.IsInBehaviourType(BehaviourType.Idle);

    /// <summary>Makes it the current quest, and lets it play itself.</summary>
    public void SetCurQestAndAutoAI(Quest? quest) => SetCurQestAndAutoAI(quest, rest: 0);

    private void SetCurQestAndAutoAI(Quest? quest, float rest)
    {
        if (quest is not null && ObstacleTo(quest) is { } obstacle)
        {
            obstacle.Toast();
            return;
        }

        CurQuest = quest;
        if (quest is null || quest.Kind == TaskType.TEACHING) return;

        if (quest.Kind == TaskType.ESCORT)
        {
            DeliverEscort(quest);
        }
        else if (!IsDailyPanelShown)
        {
            Follow(quest);
            Player.MainPlayer.AiTaskContainer.StartTask<TaskStory>(AITaskType.AutoStory, task => task.SetTask(quest, rest));
        }
    }

    /// <summary>Its next steps lead on by themselves. What a dungeon asks for ends with the dungeon.</summary>
    internal void Follow(Quest quest)
    {
        if (quest.Kind is TaskType.INSTANCE or TaskType.ESCORT or TaskType.TEACHING) return;

        // A chapter's quest that only opens a window has no next step.
        if (quest.Kind == TaskType.SECTION && quest != CurQuest) return;

        // What waits for a level leads nowhere yet, so the player keeps the quest that he has, unless that one only waits to be claimed.
        if (quest.CanContinue && Followed is { } followed && followed != quest && !AwaitsClaim(followed)) return;

        selectTaskGroupID = quest.GroupID;
        _ledTo = StepOf(quest);
    }

    /// <summary>
    /// The one way in which a player is led anywhere unasked: to the next step of the quest that he follows, once he is free.
    /// The step is compared, so it doesn't matter which messages told of it, or when.
    /// </summary>
    internal void LeadOn()
    {
        if (Followed is not { } quest || StepOf(quest) == _ledTo) return;

        // Its panel says so already, and may be closed.
        if (AwaitsClaim(quest) && IsDailyPanelShown) Follow(quest);
        if (HasBegunAnew(quest)) selectTaskGroupID = 0;
        if (selectTaskGroupID == 0 || !IsFreeFor(quest)) return;

        // After a talk or a walk by hand the player may have something else in mind.
        AITaskContainer tasks = Player.MainPlayer.AiTaskContainer;
        bool goesOn = tasks.ContainsAiTask(AITaskType.AutoStory) || (quest.mQuestState != EQuestState.Doing && !tasks.IsSteered);
        Follow(quest);
        if (AwaitsClaim(quest)) UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_everyDayTask);
        else SetCurQestAndAutoAI(quest, goesOn ? 0 : SecondsOfRest);
    }

    /// <summary>
    /// A fall or an instance takes the player from the quest that leads him. It leads on, also to the same step, as soon as he is free.
    /// </summary>
    internal void LeadOnAfterwards()
    {
        if (Player.MainPlayer.AiTaskContainer.LeadingQuest?.GroupID == selectTaskGroupID) _ledTo = default;
    }

    /// <summary>The same for whoever has gone in at a dungeon's entrance, whatever led him there.</summary>
    internal void ResumeMainQuest()
    {
        if (FirstOfKind(TaskType.MASTER) is not { } quest) return;

        selectTaskGroupID = quest.GroupID;
        _ledTo = default;
    }

    /// <summary>
    /// Where the player sends himself, he stays, until his quest has something new for him or he clicks it. What an escort or an instance
    /// keeps waiting still leads on afterwards.
    /// </summary>
    /// <param name="goesElsewhere">False for a place in the instance that he is in, or right outside.</param>
    internal void StayBehind(bool goesElsewhere = true)
    {
        if (Followed is { } quest && !Player.MainPlayer.isEscort && (goesElsewhere || !SceneManager.Instance.IsInInstance)) Follow(quest);
    }

    /// <summary>The server has answered. What automatic questing had asked for goes on, be it with the same step.</summary>
    internal void OnAnswer()
    {
        AITaskContainer tasks = Player.MainPlayer.AiTaskContainer;
        if (tasks.AwaitsAnswer) _ledTo.State = EQuestState.None;
        tasks.AwaitsAnswer = false;
    }

    /// <summary>
    /// Rings and errands start over at midnight. That is the next step only for whoever is on them: others may be hunting all night.
    /// </summary>
    private bool HasBegunAnew(Quest quest) => quest.Kind != TaskType.MASTER
        && (quest.modelID, quest.mQuestState).CompareTo((_ledTo.Quest, _ledTo.State)) < 0
        && !Player.MainPlayer.AiTaskContainer.ContainsAiTask(AITaskType.AutoStory);

    private static (int Quest, EQuestState State, int Target) StepOf(Quest quest) => (quest.modelID, quest.mQuestState, quest.targetID);

    /// <summary>What the player has asked for is done, and from here a way leads to the quest.</summary>
    internal static bool IsFreeFor(Quest quest) =>
        Player.MainPlayer is { IsAlive: true, isEscort: false, AiTaskContainer: { IsUnderOrders: false } tasks } player
        && !IsDailyPanelShown
        && (tasks.ContainsAiTask(AITaskType.AutoStory) || !IsPlayerOccupied)
        && !quest.CanContinue
        && (quest.targetMapID == player.MapModelID || !(SceneManager.Instance.IsInInstance || IsWithoutWay(quest)))
        && ObstacleTo(quest) is null;

    private static QuestText? ObstacleTo(Quest quest) => IsHeldInMirror(quest) ? QuestText.MirrorFirst
        : NeedsMirror(quest) && Player.MainPlayer.isEscort ? QuestText.StillEscorting
        : null;

    /// <summary>Its monsters count only in a mirror, which the server opens for nobody who escorts.</summary>
    private static bool NeedsMirror(Quest quest) => quest is { function: "-1", mQuestState: EQuestState.Doing };

    /// <summary>The player is in another quest's mirror, where this one's target can't appear and from where no way leads to it.</summary>
    private static bool IsHeldInMirror(Quest quest) => (MapType)SceneManager.Instance.CurMapType == MapType.MirrorInstance
        && !AITaskContainer.IsOnMap(quest.targetID)
        && Instance.AllQuestList.Exists(static other => !other.isComplete && AITaskContainer.IsOnMap(other.targetID));

    /// <summary>
    /// What a click on a quest does, wherever it is listed: it hands in, opens a window, leads there, or says why not.
    /// </summary>
    public void Pursue(Quest quest)
    {
        if (quest.CanContinue) Follow(quest);

        if (IsFinishedLesson(quest)) MsgManager.Instance.SendMenuQuest(new() { modelID = quest.modelID });
        else if (IsForRingPanel(quest)) UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_everyDayTask);
        else if (quest.CanContinue) UIQuestTrackNew.ShowWaysToGrow(quest);
        else if (NeedsMirror(quest) && ObstacleTo(quest) is { } obstacle) obstacle.Toast();
        else if (!quest.OpensWindow && IsWithoutWay(quest)) LeaveFor(quest);
        else if (quest.OnClick(function => GoOnAfter(function, quest), EQuestState.Doing, runTo: true)) Follow(quest);
        else SetCurQestAndAutoAI(quest);
    }

    /// <summary>Walks to where the escort ends, and asks there whether to hand it in.</summary>
    public static void DeliverEscort(Quest quest)
    {
        int id = quest.modelID;
        Player.MainPlayer.RunTo(quest.targetMapID, quest.destination, () =>
        {
            Player.MainPlayer.StopMove();
            MsgManager.Instance.ShowOnTheSpot(() =>
            {
                if (Instance.IsHeld(id)) UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_EscortConfirm, id);
            });
        });
    }

    internal Readiness WayToClansmanQuest(int modelId) =>
        FindClansmanQuest(modelId) is { } quest ? WayTo(quest) : Readiness.Not(QuestText.NoGuildQuest);

    /// <summary>Acts as a click on the first quest that is the guild's or has that id; false without one.</summary>
    public bool AutoClansmanQuest(int modelId)
    {
        Quest? quest = FindClansmanQuest(modelId);
        if (quest is not null) Pursue(quest);
        return quest is not null;
    }

    private Quest? FindClansmanQuest(int modelId)
    {
        foreach (Quest quest in AllQuestList)
        {
            if (quest.Kind == TaskType.ENCOUNTER || quest.modelID == modelId) return quest;
        }

        return null;
    }

    /// <summary>A new level may open quests, let one go on, or release a chapter's reward.</summary>
    public void OnLevelChanged()
    {
        WindowMain.UpdateChapterUI();
        MsgManager.Instance.SendQuestNotGet(QuestAskType.QUEST_COUNT);
        StartRegularlyCheck(updateLevel: true);
    }

    public void StartRegularlyCheck(bool updateLevel)
    {
        if (!IsHangUpOn) return;

        this.updateLevel = updateLevel;
        if (autotasklevel == 0) autotasklevel = PackedText.IntOrZero(GlobalConfigTemplateData.GetStr("autotasklevel"));
        if (autotaskTime == 0) autotaskTime = PackedText.IntOrZero(GlobalConfigTemplateData.GetStr("autotaskTime"));
        if (autotaskTime <= 0)
        {
            if (!_hasReportedInterval) Log.Warning("The setting autotaskTime is not positive: idle players are left alone");
            _hasReportedInterval = true;
            return;
        }

        bool isDue = updateLevel || (!Player.MainPlayer.IsOnHook && IsPlayerIdle);
        if (isDue && !HasTimer(nameof(RegularlyCheckAutoTask)))
        {
            StartTimer(nameof(RegularlyCheckAutoTask), RegularlyCheckAutoTask, autotaskTime, autotaskTime);
        }
    }

    public void CancelRegularlyCheck()
    {
        if (!updateLevel) CancelTimer(nameof(RegularlyCheckAutoTask));
    }

    public void RegularlyCheckAutoTask()
    {
        if (!(IsPlayerIdle || updateLevel) || !IsHangUpOn)
        {
            CancelTimer(nameof(RegularlyCheckAutoTask));
            return;
        }

        var map = (MapType)SceneManager.Instance.CurMapType;
        if (map == MapType.PUBLIC)
        {
            if (Player.MainPlayer.Level >= autotasklevel || IsPlayerOccupied) return;

            Quest? quest = IdlePriority.Select(GetQuest).FirstOrDefault(static found => found is not null);

            // Whatever an escort bars the way to waits until that has been delivered.
            if (quest is not null && ObstacleTo(quest) is not null) quest = GetQuest(TaskType.ESCORT) ?? quest;
            if (quest is null) GoHunting();
            else if (UIQuestTrackNew.Instance?.OnClickQuestItem(quest) != true) SetCurQestAndAutoAI(quest);
        }
        else if (map == MapType.INSTANCE)
        {
            if (UIQuestTrackNew.Instance?.uiDungeon is { IsShown: true } dungeon) SetCurQestAndAutoAI(dungeon.quest);
        }

        updateLevel = false;
    }

    /// <summary>No door leads to it from this map.</summary>
    private static bool IsWithoutWay(Quest quest) => Player.MainPlayer is var player
        && quest.targetMapID != 0 && quest.targetMapID != player.MapModelID
        && MapRoute.Find(player.MapModelID, quest.targetMapID, player.FactionID).Count == 0;

    private static bool IsFinishedLesson(Quest quest) => quest is { Kind: TaskType.TEACHING, isComplete: true };

    private static bool IsForRingPanel(Quest quest) => quest is { Kind: TaskType.DAY, mQuestState: not EQuestState.Doing };

    /// <summary>Whether <see cref="Pursue"/> leads anywhere from here. What is done in a window is done wherever the player is.</summary>
    public static Readiness WayTo(Quest quest) =>
        quest.CanContinue || quest.OpensWindow || IsFinishedLesson(quest) || IsForRingPanel(quest) ? Readiness.Ready
        : ObstacleTo(quest) is { } obstacle ? Readiness.Not(obstacle)
        : Readiness.When(IsCarriedTo(quest) || !IsWithoutWay(quest), QuestText.LeaveFirst);

    /// <summary>Out of the guild's hall the server carries whoever asks. A fight is left by its own button.</summary>
    private static bool IsCarriedTo(Quest quest) =>
        (!SceneManager.Instance.IsInInstance || (MapType)SceneManager.Instance.CurMapType == MapType.PARTY) && MapRoute.IsPublic(quest.targetMapID);

    private void LeaveFor(Quest quest)
    {
        if (IsCarriedTo(quest))
        {
            Follow(quest);
            Player.MainPlayer.RunTo(quest.targetMapID, quest.destination, () => Pursue(quest));
        }
        else QuestText.LeaveFirst.Toast();
    }

    private void GoOnAfter(int function, Quest quest)
    {
        if (function != (int)UI_ID_ENUM.UIQuest) SetCurQestAndAutoAI(quest);
    }

    private static void GoHunting()
    {
        Player player = Player.MainPlayer;
        HungUpTemplate? spot = Array.FindLast(
            HungUpTemplateData.Rows, row => row.q_minlevel <= player.Level && player.Level <= row.q_maxlevel && row.positionList.Count > 0);
        if (spot is null) return;

        player.RunTo(spot.q_mapid, spot.positionList[Chance.Range(0, spot.positionList.Count)], () => player.SetAutoFight(AutoState.Fight));
    }
}
