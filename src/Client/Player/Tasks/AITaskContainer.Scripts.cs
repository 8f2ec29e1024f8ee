namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class AITaskContainer
{
    public void ResetTask<T>(AITaskType type) where T : TaskBase => GetTask<T>(type)?.Reset();

    public T? GetAI<T>(AIType type) where T : AIBase =>
        taskDir.Values.Select(task => task.GetAIBase<T>(type)).FirstOrDefault(step => step is not null);
}
