using com.proto;

namespace Kel;

/// <summary>
/// One quest that the player holds: the server's description of it, joined with its latest progress record.
/// </summary>
public sealed class Quest
{
    private const int QuestLog = (int)UI_ID_ENUM.UIQuest;

    public int modelID;

    /// <summary>The steps of a chain share it.</summary>
    public int GroupID;
    public bool canGiveup;
    public int targetMapID;

    /// <summary>Rounds done, of <see cref="maxCount"/>.</summary>
    public int overCount;
    public int maxCount;
    public Vector3 destination;

    /// <summary>The row of the monster or NPC that automatic questing goes to.</summary>
    public int targetID;

    /// <summary>
    /// What a click does: "-1" or "23" asks the server, anything else is a link to a window. Between semicolons stands one for each
    /// objective.
    /// </summary>
    public string function = "";

    /// <summary>The scene id of an object whose click runs the function.</summary>
    public int triggerID;
    public string name = "";
    public string briefAccept = "";

    /// <summary>A <see cref="TaskType"/>.</summary>
    public int taskType;
    public string briefFinish = "";
    public readonly QuestRewards m_pQuestPay = new();
    public int m_nQuestState = (int)EQuestState.Failed;

    /// <summary>As "id:count"; the NPC's page shows these.</summary>
    public readonly List<string> rewards = [];
    public int rewardLevel;

    /// <summary>Replaces the objectives' own text; its {0} is the progress.</summary>
    public string targetBrief = "";
    public TaskTemplate? taskTemplate;
    public QuestRecord? questRecord;
    public TaskRecord? taskRecord;
    public TaskPanel? taskPanel;

    public Quest()
    {
    }

    /// <summary>A copy to be shown. It lacks kind and function, so the automatic tasks don't hear of it.</summary>
    public Quest(TaskRecord record) => Apply(record);

    public Quest(TaskInfo info) => UpdateData(info);

    public EQuestState mQuestState
    {
        get => (EQuestState)m_nQuestState;
        set => m_nQuestState = (int)value;
    }

    public TaskType Kind => (TaskType)taskType;

    public bool isComplete => mQuestState == EQuestState.Over;

    /// <summary>True while the player's level holds it back.</summary>
    public bool CanContinue => taskTemplate is { isLimitLevel: true } row && Player.MainPlayer.Level < row.limitLevel;

    /// <summary>A click opens a window, since it is done there.</summary>
    public bool OpensWindow => mQuestState == EQuestState.Doing && function is not ("" or "-1" or "23");

    /// <summary>All its objectives.</summary>
    public IReadOnlyList<TaskCondition> Conditions => questRecord?.taskConditionList ?? [];

    public void UpdateData(TaskInfo info)
    {
        Clear(all: true);
        taskType = info.taskType;
        name = info.name;
        triggerID = info.triggerID;
        function = info.function;
        canGiveup = info.canGiveup;
        maxCount = info.maxCount;
        rewardLevel = info.rewardsLevel;
        briefAccept = info.brief_accept;
        briefFinish = info.brief_finish != "" ? info.brief_finish : info.brief_accept;
        m_pQuestPay.SetData(info.rewards);
        if (info.taskRecord is { } record) UpdateTaskRecord(record);
        else Identify(info.modelID);
    }

    public void UpdateTaskRecord(TaskRecord record)
    {
        Apply(record);
        TellAutomaticTasks();
    }

    /// <param name="all">False keeps the group.</param>
    public void Clear(bool all)
    {
        if (all) GroupID = 0;
        modelID = triggerID = targetID = targetMapID = overCount = maxCount = 0;
        targetBrief = briefFinish = function = name = briefAccept = "";
        questRecord = null;
        taskRecord = null;
        mQuestState = EQuestState.None;
        taskType = (int)TaskType.NONE;
        canGiveup = false;
        rewards.Clear();
    }

    public void FinishTaskRecord()
    {
        mQuestState = EQuestState.Over;
        questRecord?.Finish();
        TellAutomaticTasks();
    }

    /// <summary>Runs its function, if it has one and is in that state.</summary>
    /// <param name="callback">Gets the function's number after a walk to the target, or when the quest
    /// log has opened.</param>
    /// <param name="runTo">A function of the server's is asked for only at the target.</param>
    public bool OnClick(Action<int>? callback, EQuestState condition, bool runTo)
    {
        string link = LinkToWhatIsMissing();
        string[] fields = link.Split('|');
        if (mQuestState != condition || !int.TryParse(fields[0], out int number)) return false;

        if (link is "-1" or "23") TriggerOnServer(runTo, () => callback?.Invoke(number));
        else UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig(link));
        if (number == QuestLog) callback?.Invoke(number);
        return true;
    }

    private string LinkToWhatIsMissing()
    {
        string[] links = function.Split(';');
        return links.ElementAtOrDefault(questRecord?.taskConditionList.FindIndex(QuestRecord.IsMissing) ?? 0) ?? links[0];
    }

    internal void TellAutomaticTasks() => Player.MainPlayer.AiTaskContainer.OnQuestUpdate(this);

    private void TriggerOnServer(bool runTo, Action arrived)
    {
        // The record may hold the chain's next step by the time the player is there.
        int id = modelID;
        if (!runTo || targetMapID == 0 || destination == default)
        {
            MsgManager.Instance.ReqTriggerSFunctionMessage(id);
            return;
        }

        Player.MainPlayer.RunTo(targetMapID, destination, () =>
        {
            MsgManager.Instance.ReqTriggerSFunctionMessage(id);
            arrived();
        });
    }

    private void Identify(int id)
    {
        modelID = id;
        GroupID = Kind is TaskType.ACTIVITY or TaskType.TEACHING ? id : QuestManager.GetGroupID(id);
        taskTemplate = TaskTemplateData.FindTemplate(id);
    }

    private void Apply(TaskRecord record)
    {
        taskRecord = record;
        Identify(record.modelID);
        record.curCondition ??= record.conditions.FirstOrDefault();
        rewards.Clear();
        rewards.AddRange(record.dropItems);
        targetBrief = record.targetBrief;
        m_nQuestState = record.state;
        overCount = record.count;
        targetMapID = record.targetMapID;
        targetID = record.targetID;
        if (record.position is { } position) destination = position.ToVector3();
        if (questRecord is null) questRecord = new QuestRecord(record.conditions, record.curCondition);
        else questRecord.UpdateData(record.conditions, record.curCondition);
    }
}
