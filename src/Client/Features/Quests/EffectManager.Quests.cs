namespace Kel;

public sealed partial class EffectManager
{
    private const int QuestEffectMilliseconds = 10_000;

    /// <summary>Shows the effect that the table has for this event of a quest; false when it has none.</summary>
    public bool TriggerQuestEffect(QuestEffectTriggerType triggerType, int questId, SceneObject? parent)
    {
        if (QuestEffectTemplateData.GetQuestEffectConfigInfo(questId, triggerType) is not { } row) return false;

        row.EffectPos.PlayerResidentEffect(row.q_EffectId, static effect =>
        {
            effect.EffectPointType = EffectPointType.BodyPointFollow;
            effect.SetLastTime(QuestEffectMilliseconds);
        }, parent);
        return true;
    }
}
