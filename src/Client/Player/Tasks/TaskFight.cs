namespace Kel;

/// <summary>The order to fight automatically, and whom.</summary>
public sealed class TaskFight : TaskBase
{
    public const int AnyMonster = 0;

    public int TargetModelId { get; private set; }

    public void SetTask(int targetMonsterModelId) => TargetModelId = targetMonsterModelId;

    public override void Reset()
    {
        Owner.IsAutoFight = false;
        AutoState.Show(AutoState.None);
    }
}
