namespace Kel;

/// <summary>Plays a quest: travels to its target, and fights, gathers or talks there.</summary>
public sealed class TaskStory() : TaskBase(AITaskType.AutoStory)
{
    public Quest? CurQuest { get; private set; }

    // LATER(quests): auto adds AIStory and this class's rules as soon as Quest has its members
    internal bool LacksTarget => false;

    public void SetTask(Quest quest) => CurQuest = quest;

    internal static void ResumeDialogue()
    {
    }
}
