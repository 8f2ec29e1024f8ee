namespace Kel;

/// <summary>A number for each of some quests.</summary>
public sealed class TaskValue
{
    public readonly List<task_value> ItemList = [];
}

public sealed class task_value
{
    public int chapter;
    public int taskid;
    public float taskvalue;
}
