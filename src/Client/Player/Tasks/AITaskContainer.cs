namespace Kel;

/// <summary>Beside the player: starts, steps and stops what it does by itself.</summary>
public sealed class AITaskContainer : Component
{
    private const float aiTime = 0.2f;

    private readonly Dictionary<AITaskType, TaskBase> taskDir = [];
    private readonly List<TaskBase> curTasks = [];
    private double lastAiUpdateTime;

    public bool Pause
    {
        get;
        set
        {
            field = value;
            if (value) Owner.Idle();
        }
    }

    private Player Owner => Get<Player>()!;

    /// <summary>Starts the task of that kind and takes its first step. Unless it is resident, the others that aren't end.</summary>
    public void StartTask<T>(AITaskType type, Action<T>? setUp = null) where T : TaskBase, new()
    {
        Pause = false;
        if (!taskDir.TryGetValue(type, out TaskBase? task)) taskDir[type] = task = new T { Owner = Owner };
        if (!task.Resident) StopOthers(spared: task);
        if (!curTasks.Contains(task)) curTasks.Add(task);
        setUp?.Invoke((T)task);
        if (!SceneManager.Instance.IsLoadingScene) task.Update();
    }

    public bool ContainsAiTask(AITaskType type) => taskDir.TryGetValue(type, out TaskBase? task) && curTasks.Contains(task);

    public void RemoveTask(AITaskType type)
    {
        if (taskDir.TryGetValue(type, out TaskBase? task)) Stop(task);
    }

    public void StopAllAI()
    {
        Owner.CMController.SetTargetHeadingEnable(false);
        StopOthers(spared: null);
        AutoState.Show(AutoState.None);
    }

    public void OnUserControlMove() => StopAllAI();

    public void OnSceneChange()
    {
        foreach (TaskBase task in taskDir.Values) task.OnSceneChange();
    }

    public void OnMapObjectDie(MapObject dead)
    {
        foreach (TaskBase task in taskDir.Values) task.OnMapObjectDie(dead);
    }

    public override void Update()
    {
        if (Pause || Time.RealtimeSinceStart - lastAiUpdateTime <= aiTime || curTasks.Count == 0 || SceneManager.Instance.IsLoadingScene) return;

        // A task may stop itself and others.
        for (int i = curTasks.Count - 1; i >= 0; i = Math.Min(i, curTasks.Count) - 1) curTasks[i].Update();
        lastAiUpdateTime = Time.RealtimeSinceStart;
    }

    private void StopOthers(TaskBase? spared)
    {
        for (int i = curTasks.Count - 1; i >= 0; i--)
        {
            if (curTasks[i] != spared) Stop(curTasks[i]);
        }
    }

    private void Stop(TaskBase task)
    {
        if (!task.Resident && curTasks.Remove(task)) task.Reset();
    }
}
