namespace Kel;

/// <summary>Fights whatever is near, and by the player's setting keeps to the place where it began.</summary>
public sealed class TaskFight() : TaskBase(AITaskType.AutoFight)
{
    public const int AnyMonster = 0;

    private Vector3? startPosition;
    private bool backing;

    /// <summary>The place that the fight keeps to; null when it may stray.</summary>
    public Vector3? Post => SceneManager.Instance.IsInInstance ? null : startPosition;

    private bool KeepsToStart => Owner.HuntingRange == HuntingRange.AroundStart;

    public void SetTask(int targetMonsterModelId, AIBase? nextAI = null)
    {
        AIUseSkill step = GetAddAIBase<AIUseSkill>(AIType.UseSkill, isReset: true);
        step.ModelID = targetMonsterModelId;
        step.NextAI = nextAI;
        curAI = step;
    }

    public override void Init() => startPosition = null;

    public override void Update()
    {
        if (!KeepsToStart) startPosition = null;
        else if (startPosition is null) KeepHere();

        if (!Owner.IsAlive) Owner.AiTaskContainer.RemoveTask(AiTaskType);
        else if (!IsOnWayBack()) base.Update();
    }

    public override void OnSceneChange()
    {
        Reset();
        base.OnSceneChange();
    }

    public override void Reset()
    {
        base.Reset();
        startPosition = null;
        backing = false;
        Owner.IsAutoFight &= Owner.AiTaskContainer.ContainsAiTask(AiTaskType);
        AutoState.Show(AutoState.None);
    }

    // Whoever chooses that during a fight may be on the way to a far enemy.
    private void KeepHere()
    {
        startPosition = Owner.Position;
        Owner.StopMove();
    }

    private bool IsOnWayBack()
    {
        if (Post is not { } start) return false;
        if (Owner.IsJump || (backing && Owner.IsUnderWay)) return true;

        backing = Owner.Position.DistanceXZ(start) > UIManager.SELECTDIS;
        if (!backing) return false;

        // The player would set out for a selected target again, however far it is, and however many
        // monsters come back nearby.
        UIManager.Instance.SetSelectObject(null);
        Owner.RunTo(start, null);
        return true;
    }
}
