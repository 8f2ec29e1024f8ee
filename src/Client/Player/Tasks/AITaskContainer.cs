using System.Collections;

namespace Kel;

/// <summary>Beside the player: starts, steps and stops what it does by itself.</summary>
public sealed partial class AITaskContainer : Component
{
    /// <summary>How long a change of map is waited for, in seconds.</summary>
    public const float Patience = 5;

    private const float ShortestInterval = 0.2f;
    private const float EscortDelay = 0.8f;
    private const int LastTalkMenu = 2;
    private const int DialogueMenu = 3;

    private readonly OrderedDictionary<AITaskType, TaskBase> taskDir = [];
    private readonly List<TaskBase> curTasks = [];
    private Player owner => field ??= Get<Player>()!;
    private double lastAiUpdateTime;
    private bool pause;
    private double? _mapChangeDue;
    private int _orders;

    /// <summary>Real seconds between two steps of the tasks.</summary>
    public float AiTime { get; set => field = Math.Max(value, ShortestInterval); } = ShortestInterval;

    /// <summary>
    /// Reads true also during a guide, and while a mirror instance lacks its monster. Ending it brings
    /// back what was put aside.
    /// </summary>
    public bool Pause
    {
        get => pause || NoviceGuideManager.Instance.IsOnGuiding || IsMirrorInstance;
        set
        {
            pause = value;
            _mapChangeDue = null;
            if (value) Hold();
            else Resume();
        }
    }

    /// <summary>The player is in a mirror instance, and the quest's target has yet to appear.</summary>
    public bool IsMirrorInstance =>
        SceneManager.Instance.CurMapType == (int)MapType.MirrorInstance
        && LeadingQuest is { targetID: not 0 } quest && !IsOnMap(quest.targetID);

    public Quest? LeadingQuest => GetTask<TaskStory>(AITaskType.AutoStory)?.CurQuest;

    /// <summary>The player fights by itself, or plays a quest.</summary>
    public bool IsPlaying => ContainsAiTask(AITaskType.AutoFight) || ContainsAiTask(AITaskType.AutoStory);

    /// <summary>The player has moved by hand since a task last began.</summary>
    public bool IsSteered { get; private set; }

    /// <summary>The player has asked to be brought somewhere, or walks or fights by hand.</summary>
    public bool IsUnderOrders => ContainsAiTask(AITaskType.AutoFindPath)
        || (IsSteered && (owner.IsUnderWay || owner.FightStatus == PersonBaseStatus.Fight));

    /// <summary>
    /// The quest has come to a question, an answer or a use of something, and automatic questing goes on with what comes of it.
    /// </summary>
    public bool AwaitsAnswer { get; internal set; }

    /// <summary>The door or point that the path finding task is heading for.</summary>
    public Vector3? Waypoint =>
        taskDir.GetValueOrDefault(AITaskType.AutoFindPath)?.GetAIBase<AIFindPath>(AIType.FindPath)?.CurDestination is { } goal
            && goal != default ? goal : null;

    /// <summary>
    /// Starts the task of that kind and takes its first step. Unless it is resident, the others that aren't end.
    /// </summary>
    public void StartTask<T>(AITaskType aiTaskType, Action<T>? callback = null) where T : TaskBase, new()
    {
        Pause = false;
        T task = GetTask<T>(aiTaskType) ?? new T();
        taskDir[aiTaskType] = task;
        task.Owner = owner;
        if (!task.Resident)
        {
            StopOthers(spared: task);
            _orders++;
            IsSteered = false;
            AwaitsAnswer = false;
        }

        if (!curTasks.Contains(task)) curTasks.Add(task);
        task.Init();
        callback?.Invoke(task);
        if (!Pause && !SceneManager.Instance.IsLoadingScene) task.Update();
    }

    public bool ContainsAiTask(AITaskType type) =>
        taskDir.TryGetValue(type, out TaskBase? task) && curTasks.Contains(task);

    /// <summary>Whether it is running or not.</summary>
    public T? GetTask<T>(AITaskType type) where T : TaskBase => (T?)taskDir.GetValueOrDefault(type);

    public void RemoveTask(AITaskType type)
    {
        if (taskDir.TryGetValue(type, out TaskBase? task)) Stop(task);
    }

    public void StopAllAI()
    {
        _orders++;
        owner.CMController.SetTargetHeadingEnable(false);
        StopOthers(spared: null);
        AutoState.Show(AutoState.None);
        AwaitsAnswer = false;

        // Nobody is left who waits, and drops must be picked up again.
        if (_mapChangeDue is not null)
        {
            pause = false;
            _mapChangeDue = null;
        }
    }

    /// <summary>For an order that waits: whether it is still the latest.</summary>
    public Func<bool> UntilNextOrder()
    {
        int order = _orders;
        return () => order == _orders;
    }

    /// <summary>
    /// Pauses until the next map has loaded. If none comes, the server has refused, and the tasks end.
    /// </summary>
    public void AwaitMapChange()
    {
        owner.PauseAI(true);
        _mapChangeDue = Time.RealtimeSinceStart + Patience;
    }

    public void OnUserControlMove()
    {
        StopAllAI();
        IsSteered = true;
        foreach (TaskBase task in taskDir.Values) task.OnUserControlMove();
    }

    public void OnSceneChange()
    {
        _mapChangeDue = null;
        foreach (TaskBase task in taskDir.Values) task.OnSceneChange();
    }

    public void OnMapObjectDie(MapObject dead)
    {
        foreach (TaskBase task in taskDir.Values) task.OnMapObjectDie(dead);
    }

    public void OnQuestUpdate(Quest? quest)
    {
        if (quest is null) return;

        foreach (TaskBase task in taskDir.Values) task.OnQuestUpdate(quest);
    }

    public override void Update()
    {
        if (!SceneManager.Instance.Exists() || SceneManager.Instance.IsLoadingScene) return;

        // Only a server that can be heard has refused.
        if (_mapChangeDue is not null && !NetManager.IsConnect) _mapChangeDue = Time.RealtimeSinceStart + Patience;
        if (Time.RealtimeSinceStart > _mapChangeDue && !MsgManager.Instance.bHeartbeat) StopAllAI();
        if (Time.RealtimeSinceStart - lastAiUpdateTime <= AiTime || Pause) return;

        QuestManager.Instance.LeadOn();

        // A task may stop itself and others.
        for (int i = curTasks.Count - 1; i >= 0; i = Math.Min(i, curTasks.Count) - 1) curTasks[i].Update();
        lastAiUpdateTime = Time.RealtimeSinceStart;
    }

    internal static bool IsOnMap(int modelId) =>
        GameObjectManager.Instance.GetrMapObject<MonsterObject>(monster => monster.Attribute.modelId == modelId) is not null;

    /// <summary>What an NPC has said during a guide also waits for the window in which the guide has left the player.</summary>
    private static IEnumerator ReplayKeptMenu()
    {
        NoviceGuideManager guide = NoviceGuideManager.Instance;
        while (guide.mapObjectMenuMsg is not null && (guide.IsOnGuiding || UIManager.Instance.KeepsTalksWaiting)) yield return null;
        if (guide.mapObjectMenuMsg is not { } menu) yield break;

        guide.mapObjectMenuMsg = null;
        if (!MsgManager.Instance.IsBeforeNpc) yield break;

        if (menu.uiType is >= 0 and <= LastTalkMenu) UIManager.Instance.OpenWindow(UI_ID_ENUM.UINPCTalk);
        else if (menu.uiType == DialogueMenu) MsgManager.StartStoryTalk();
    }

    private static void ReopenWindowPutAside()
    {
        UIManager windows = UIManager.Instance;
        if (windows.winID == UI_ID_ENUM.None || !WindowMain.isShow) return;

        UI_ID_ENUM id = windows.winID;
        windows.winID = UI_ID_ENUM.None;
        windows.OpenWindow(id);
    }

    private void Hold()
    {
        owner.Idle();
        UIManager.Instance.SetSelectObject(null);
        foreach (TaskBase task in taskDir.Values) task.Pause();
    }

    private void Resume()
    {
        StartRoutine(ReplayKeptMenu());
        ReopenWindowPutAside();
        if (owner.BeautyObject.Exists() && Waypoint is { } goal) owner.BeautyObject.SetDestination(goal, EscortDelay);
    }

    private void StopOthers(TaskBase? spared)
    {
        for (int i = curTasks.Count - 1; i >= 0; i = Math.Min(i, curTasks.Count) - 1)
        {
            if (curTasks[i] != spared) Stop(curTasks[i]);
        }
    }

    private void Stop(TaskBase task)
    {
        if (!task.Resident && curTasks.Remove(task)) task.Reset();
    }
}
