namespace Kel;

/// <summary>Brings the player to a point of any map, and ends there.</summary>
public sealed class TaskFindPath() : TaskBase(AITaskType.AutoFindPath)
{
    /// <returns>The step, which takes the id of a target.</returns>
    public AIFindPath SetTask(int targetMap, Vector3 destination, AIBase? nextAI, Action? callback)
    {
        // Reset, or a new order in the middle of a walk would follow the old route to the old target.
        AIFindPath step = GetAddAIBase<AIFindPath>(AIType.FindPath, isReset: false);
        step.TargetMap = targetMap;
        step.FinalDestination = destination;
        step.NextAI = nextAI;
        step.Callback = callback;
        curAI = step;
        return step;
    }

    public override void Reset()
    {
        base.Reset();
        AutoState.Show(AutoState.None);
    }
}
