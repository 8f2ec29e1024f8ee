using com.proto;

namespace Kel;

/// <summary>A quest's objectives. They are those of its first record; later records only move them on.</summary>
public sealed class QuestRecord(IEnumerable<TaskCondition> conditions, TaskCondition? current)
{
    public readonly List<TaskCondition> taskConditionList = [.. conditions];

    /// <summary>The one that is being followed.</summary>
    public TaskCondition? taskCondition = current;

    internal static bool IsMissing(TaskCondition condition) => condition.curValue < condition.value;

    public void UpdateData(IEnumerable<TaskCondition> changed, TaskCondition? followed)
    {
        foreach (TaskCondition change in changed)
        {
            // Many kinds have no key, so that alone doesn't tell them apart.
            foreach (TaskCondition kept in taskConditionList.Where(kept => kept.type == change.type && kept.key == change.key))
            {
                kept.curValue = change.curValue;
            }
        }

        taskCondition = followed;
    }

    public void Finish()
    {
        taskCondition?.curValue = taskCondition.value;
        foreach (TaskCondition condition in taskConditionList) condition.curValue = condition.value;
    }
}

public sealed partial class QuestRewards
{
    public List<PayGood> mGoods = [];

    /// <param name="texts">Each as "id:count".</param>
    public void SetData(IReadOnlyList<string> texts) => mGoods = PayGood.GetPayGoodNew(texts);
}
