/*
 * Keeps the remarks under their own q_id and also grouped by q_triggerid in a static dictionary.
 * OnFinished fills the groups from the rows and Clear empties them, so the two trigger lookups
 * find nothing before the one or after the other.
 */
namespace Kel;

/// <summary>One of a group of remarks that a trigger shows.</summary>
[ConfigStructAttr]
public sealed class TriggerCaseTemplate : ITemplate<int>
{
    public int q_id;
    public int q_triggerid;
    public int q_index;
    [TextId] public int q_trigger_name;
    [Holds("Sprite")] public string q_trigger_icon = "";
    [TextId] public int q_trigger_language;
    public string q_trigger_voice = "";
    public int q_delay_time;
    public int q_life_span;

    public int GetKey() => q_id;
}

public sealed class TriggerCaseTemplateData : TemplateDict<int, TriggerCaseTemplate>
{
    public static readonly Dictionary<int, List<TriggerCaseTemplate>> groupTriggerCaseDic = [];

    /// <summary>
    /// Null, not an empty list, for a trigger without remarks. A list that is found is the stored
    /// one, so changing it changes the group for later callers.
    /// </summary>
    public static List<TriggerCaseTemplate>? GetTriggerCases(int triggerId) =>
        groupTriggerCaseDic.GetValueOrDefault(triggerId);

    public static bool IsTriggerIdAalid(int triggerId) => groupTriggerCaseDic.ContainsKey(triggerId);

    public override void OnFinished() => groupTriggerCaseDic.Regroup(Rows, row => row.q_triggerid);

    public override void Clear() => groupTriggerCaseDic.Clear();
}
