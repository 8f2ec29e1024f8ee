namespace Kel;

public enum AIType
{
    None = 0,
    FindPath = 1,
    Story = 2,
    FindTarget = 3,
    UseSkill = 4,
    UseItem = 5,
}

/// <summary>One step of a task.</summary>
public abstract class AIBase(AIType aiType)
{
    private const float MountRetrySeconds = 2;

    protected TaskBase father = null!; // bound in Init

    /// <summary>The step has issued its movement.</summary>
    protected bool init;

    private double _nextMountRequest;

    public AIType AiType => aiType;

    /// <summary>Takes over when this one is done.</summary>
    public AIBase? NextAI { get; set; }

    public Player Owner { get; set; } = null!; // set by the task before it starts the step

    public Action? Callback { get; set; }

    public virtual void Init(TaskBase task) => father = task;

    public virtual void OnStart() => TurnCameraWithPlayer(false);

    public virtual void OnSceneChange()
    {
    }

    public virtual void OnUserControlMove()
    {
    }

    public virtual void OnQuestUpdate(Quest quest)
    {
    }

    public virtual void OnMapObjectDie(MapObject dead)
    {
    }

    /// <returns>The step to go on with; none to stay.</returns>
    public abstract AIBase? Update();

    public virtual void Reset() => init = false;

    public virtual void Pause()
    {
    }

    protected static void TurnCameraWithPlayer(bool on) => Player.MainPlayer.CMController.SetTargetHeadingEnable(on);

    /// <summary>Asks for the mount, but not five times a second while the server doesn't grant it.</summary>
    protected void Mount()
    {
        if (Owner.IsBeHero || Owner.IsRide || Time.RealtimeSinceStart < _nextMountRequest) return;

        _nextMountRequest = Time.RealtimeSinceStart + MountRetrySeconds;
        Owner.SetMountOn(true, tip: false);
    }

    protected void EndTask() => Owner.AiTaskContainer.RemoveTask(father.AiTaskType);
}
