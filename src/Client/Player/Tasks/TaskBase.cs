namespace Kel;

public enum AITaskType
{
    None = 0,
    AutoStory = 1,
    AutoFight = 2,
    AutoFindPath = 3,
    AutoPickUp = 4,
}

/// <summary>
/// Something that the player does by itself, as a chain of steps. There is one of each kind, which is
/// used again and again.
/// </summary>
public abstract class TaskBase(AITaskType aiTaskType)
{
    protected AIBase? curAI;

    private readonly OrderedDictionary<AIType, AIBase> aiDir = [];

    public AITaskType AiTaskType => aiTaskType;

    public Player Owner { get; internal set; } = null!; // set by the container before any hook runs

    /// <summary>The task goes on when others start, and when all are stopped.</summary>
    public virtual bool Resident => false;

    public AIType CurAIType => curAI?.AiType ?? AIType.None;

    /// <summary>The task is being started.</summary>
    public virtual void Init()
    {
    }

    public virtual void OnSceneChange()
    {
        foreach (AIBase step in aiDir.Values) step.OnSceneChange();
    }

    public virtual void OnUserControlMove()
    {
        foreach (AIBase step in aiDir.Values) step.OnUserControlMove();
    }

    public virtual void OnMapObjectDie(MapObject dead)
    {
        foreach (AIBase step in aiDir.Values) step.OnMapObjectDie(dead);
    }

    public virtual void OnQuestUpdate(Quest quest)
    {
        foreach (AIBase step in aiDir.Values) step.OnQuestUpdate(quest);
    }

    public virtual void Update()
    {
        if (curAI is not { } step || step.Update() is not { } next || next == step) return;

        step.Reset();
        curAI = next;
    }

    public virtual void Reset()
    {
        foreach (AIBase step in aiDir.Values) step.Reset();
    }

    public void Pause()
    {
        foreach (AIBase step in aiDir.Values) step.Pause();
    }

    public void AddAI(AIBase? step)
    {
        if (step is null) return;

        step.Init(this);
        aiDir[step.AiType] = step;
    }

    public T? GetAIBase<T>(AIType type) where T : AIBase => (T?)aiDir.GetValueOrDefault(type);

    /// <summary>Starts the step of that type, which is made on first use.</summary>
    /// <param name="isReset">The step counts as reset already: true <em>keeps</em> its state.</param>
    public T GetAddAIBase<T>(AIType type, bool isReset) where T : AIBase, new()
    {
        if (GetAIBase<T>(type) is not { } step) AddAI(step = new T());

        step.Owner = Owner;
        if (!isReset) step.Reset();
        step.OnStart();
        return step;
    }
}
