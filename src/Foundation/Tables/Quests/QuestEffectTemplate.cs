/*
 * Finds the effect that a quest shows at a given event. The key q_ID is the quest's id, so a quest
 * has one row and thus one trigger.
 */
namespace Kel;

/// <summary>An effect that an event of a quest shows.</summary>
[ConfigStructAttr]
public sealed class QuestEffectTemplate : ITemplate<int>
{
    [Holds("Task")] public int q_ID;
    public int q_TriggerType;
    [Holds(CellShapes.Point)] public string q_PosX = "";
    public int q_EffectId;

    public int GetKey() => q_ID;

    public Vector3 EffectPos => q_PosX.ParseVector3();
}

public sealed class QuestEffectTemplateData : TemplateDict<int, QuestEffectTemplate>
{
    public static bool HaveEffectForQuest(int questId, QuestEffectTriggerType triggerType) =>
        GetQuestEffectConfigInfo(questId, triggerType) != null;

    /// <summary>
    /// Null both when the quest has no row and when its row is for another trigger.
    /// </summary>
    public static QuestEffectTemplate? GetQuestEffectConfigInfo(int questId, QuestEffectTriggerType triggerType) =>
        FindTemplate(questId) is { } row && row.q_TriggerType == (int)triggerType ? row : null;
}
