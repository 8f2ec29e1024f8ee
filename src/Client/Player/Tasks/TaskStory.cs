namespace Kel;

/// <summary>Plays a quest: travels to its target, and fights, gathers or talks there.</summary>
public sealed class TaskStory() : TaskBase(AITaskType.AutoStory)
{
    private int curTaskID;
    private double _restsUntil;

    public Quest? CurQuest { get; private set; }

    /// <param name="rest">Seconds before the first step.</param>
    public void SetTask(Quest quest, float rest = 0)
    {
        // Every kill updates the quest, and must not interrupt the fight for it.
        bool fightsOn = quest == CurQuest
            && !quest.isComplete
            && curAI is AIUseSkill { ModelID: > 0 } fight
            && fight.ModelID == quest.targetID;
        curTaskID = quest.modelID;
        CurQuest = quest;
        _restsUntil = Time.RealtimeSinceStart + rest;

        // The first step says at once that the player is on his way.
        if (!fightsOn) curAI = rest > 0 ? null : GetAddAIBase<AIStory>(AIType.Story, isReset: true);
    }

    public override void Update()
    {
        // Handed in, given up or lost, a quest is emptied.
        if (CurQuest is { Kind: TaskType.NONE })
        {
            Owner.AiTaskContainer.RemoveTask(AiTaskType);
            Owner.Idle();
        }

        if (Time.RealtimeSinceStart < _restsUntil)
        {
            // Whoever has turned to something else meanwhile isn't carried off from it.
            if (QuestManager.IsPlayerOccupied) _restsUntil = Time.RealtimeSinceStart + QuestManager.SecondsOfRest;
            return;
        }

        if (curAI is null && CurQuest is { } quest) SetTask(quest);
        base.Update();
    }

    public override void OnSceneChange()
    {
        if (CurQuest is { Kind: TaskType.INSTANCE }) Owner.AiTaskContainer.RemoveTask(AiTaskType);
        curAI = null;
        base.OnSceneChange();
    }

    public override void OnQuestUpdate(Quest quest)
    {
        if (CurQuest is not null)
        {
            // The record that is pursued may have moved on to the next step of its chain.
            if (quest.modelID == curTaskID || quest == CurQuest) SetTask(quest, (float)(_restsUntil - Time.RealtimeSinceStart));
            else if (quest.Kind == TaskType.DAY) return;
        }

        base.OnQuestUpdate(quest);
    }

    public override void Reset()
    {
        curTaskID = 0;
        CurQuest = null;
        curAI = null;
        base.Reset();
        Owner.CMController.SetTargetHeadingEnable(false);
        AutoState.Show(AutoState.None);
    }
}
